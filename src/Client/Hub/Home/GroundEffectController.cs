using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

/// <summary>The effects that stand free in the hub's rooms, each under a name. One that is over goes by itself, and all go with their room.</summary>
public sealed class GroundEffectController : SingletonComponent<GroundEffectController>, IUpdate
{
    readonly Dictionary<uint, BMEffect> dicEffect_ = [];
    int nAutoCounter_;

    /// <summary>How many are running.</summary>
    public int Count => dicEffect_.Count;

    /// <param name="controlSymbol">Its name. One that runs under the same name gives way.</param>
    /// <param name="gfxSymbol">What it looks like.</param>
    public void Create(string controlSymbol, string gfxSymbol, Vector3 position)
    {
        uint key = Crc32.Of(controlSymbol);
        lunet.Frame.Destroy(dicEffect_.GetValueOrDefault(key));
        var effect = dicEffect_[key] = BMEffect.Create(Crc32.Of(gfxSymbol), position, Vector3.Zero, GraphicsSystem.LayerId.DEFAULT);
        effect.SetAutoDestroy(false);
        effect.StartEffect();
    }

    public void CreateOnece(string gfxSymbol, Vector3 position) => Create($"AUTO_EFFECT_{nAutoCounter_++}", gfxSymbol, position);

    public void AllClear()
    {
        foreach (var effect in dicEffect_.Values) lunet.Frame.Destroy(effect);
        dicEffect_.Clear();
    }

    public void Update()
    {
        foreach (var (key, effect) in dicEffect_)
        {
            if (effect.IsValid) continue;
            lunet.Frame.Destroy(effect);
            dicEffect_.Remove(key);
        }
    }
}
