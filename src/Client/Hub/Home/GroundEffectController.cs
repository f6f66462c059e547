using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

/// <summary>Runs the visual effects in the hub's 3D rooms, each under a name, until they end or the room is removed.</summary>
public sealed class GroundEffectController : SingletonComponent<GroundEffectController>, IUpdate
{
    readonly Dictionary<uint, BMEffect> dicEffect_ = [];
    int nAutoCounter_;

    /// <summary>The number of running effects.</summary>
    public int Count => dicEffect_.Count;

    /// <param name="controlSymbol">The name of the effect. A running effect with this name is removed first.</param>
    /// <param name="gfxSymbol">The name of the effect's graphics.</param>
    public void Create(string controlSymbol, string gfxSymbol, Vector3 position)
    {
        uint key = Crc32.Of(controlSymbol);
        lunet.Frame.Destroy(dicEffect_.GetValueOrDefault(key));
        var effect = BMEffect.Create(Crc32.Of(gfxSymbol), position, Vector3.Zero, GraphicsSystem.LayerId.DEFAULT);
        dicEffect_[key] = effect;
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
