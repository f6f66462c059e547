using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;

namespace Quorlane.Client.Dungeon;

/// <summary>Lets a monster that stands behind something shine through it.</summary>
public sealed class SeeThrough : Component, IUpdate
{
    const float Thin = 0.5f, FadeTime = 0.2f, BodyWidth = 60;

    bool isThin;

    protected override void OnCreate() => Object.GetOrAdd<AlphaGroup>();

    public void Update()
    {
        bool hides = SceneObjectManager.Instance.GetCharacterModelList().Exists(Hides);
        if (hides == isThin) return;
        isThin = hides;
        Object.FadeTo(isThin ? Thin : 1, FadeTime);
    }

    bool Hides(CharacterModel character)
    {
        if (!character.IsMonster || !character.IsVisibled) return false;
        var pixel = MainCamera.Instance.GetMainCameraWorldToScreen(character.GetBonePosition("Center"));
        var place = Object.FromWorld(new(Engine.Screen.ToCanvas(new(pixel.X, pixel.Y)), 0));
        var (at, rect) = (new Vector2(place.X, place.Y), Object.Rect!);
        return Vector2.Distance(at, Vector2.Clamp(at, rect.Min, rect.Min + rect.Size)) < BodyWidth / 2;
    }
}
