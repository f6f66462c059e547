using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>Lets monsters and things behind it shine through it, and lets the taps through that mean them.</summary>
public sealed class SeeThrough : Component, IUpdate
{
    const float Thin = 0.5f, FadeTime = 0.2f;
    /// <summary>Whoever reaches no farther behind it is seen well enough.</summary>
    const float Edge = 10;

    bool isThin;

    static IEnumerable<ItemModel> Things => SceneObjectManager.Instance.GetObjectList<ItemModel>().Where(thing => thing.IsVisibled);

    /// <summary>Whoever is large would shut off whole buttons, and can be touched beside them.</summary>
    protected override void OnCreate() => Object.GetOrAdd<AlphaGroup>().Spares = at => isThin && GameData.Instance.dungeon is { HearsFloor: true }
        && (MainCamera.Instance.SeenAt(at).Any(character => character is { IsMonster: true, BigMonster: false }) || Things.Any(thing => thing.Covers(at)));

    public void Update()
    {
        bool hides = SceneObjectManager.Instance.GetCharacterModelList().Exists(character => character.IsMonster && character.IsVisibled && Hides(character)) || Things.Any(Hides);
        if (hides == isThin) return;
        isThin = hides;
        Object.FadeTo(isThin ? Thin : 1, FadeTime);
    }

    bool Hides(ModelBase model)
    {
        var (min, max) = model.OnCanvas;
        var rect = Object.Rect!;
        Vector3 low = Vector3.Transform(new(rect.Min, 0), Object.ToWorld), high = Vector3.Transform(new(rect.Min + rect.Size, 0), Object.ToWorld);
        return min.X + Edge < high.X && max.X - Edge > low.X && min.Y + Edge < high.Y && max.Y - Edge > low.Y;
    }
}
