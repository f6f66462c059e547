using System.Numerics;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Plays effects until the client reports their end. Effects that repeat forever are stopped after some time.</summary>
sealed class Sparks(CommandQueue commands, ControlIds ids)
{
    /// <summary>Seconds until an effect is asked to end: the first value for effects that repeat, the second for all others.</summary>
    const float Round = 1.2f, Long = 6;

    /// <summary>Seconds that an effect has to end by itself. After that it is removed.</summary>
    const float Grace = 3;

    /// <summary>
    /// The width of the shadow from which a figure fills more than one cell. The client uses the same value: figures of this size become transparent if they
    /// hide others.
    /// </summary>
    const float Great = 1.25f;

    /// <summary>Seconds until each effect is asked to end, by the number of the effect. Negative while the effect ends.</summary>
    readonly Dictionary<int, float> left = [];
    readonly Dictionary<(int Model, string Effect), int> auras = [];

    /// <summary>Plays an effect for a limited time.</summary>
    /// <param name="on">The figure to which the effect belongs; null for none. The effect begins at its body, and is visible only while the figure is.</param>
    public void Play(string effect, Vector3 place, Figure? on) => Begin(effect, place, on, LookOf(effect) is { Loops: true } ? Round : Long);

    /// <summary>Surrounds each figure with its effects, and ends those that are no longer in the list.</summary>
    public void Surround(IEnumerable<(Figure Figure, string Effect)> wanted)
    {
        var now = wanted.DistinctBy(aura => (aura.Figure.Id, aura.Effect)).ToDictionary(aura => (aura.Figure.Id, aura.Effect), aura => aura.Figure);
        foreach (var gone in auras.Keys.Except(now.Keys).ToArray())
            if (auras.Remove(gone, out int id) && left.ContainsKey(id)) left[id] = 0;
        foreach (var (aura, figure) in now)
            if (!auras.ContainsKey(aura)) auras[aura] = Begin(aura.Effect, figure.Place, figure, float.PositiveInfinity);
    }

    public void Pass(float time)
    {
        foreach (var (id, before) in left.ToArray())
        {
            float now = left[id] = before - time;
            if (before >= 0 && now < 0) EFFECT__RETIRE.Write(commands.Next(), id);
            if (now < -Grace) End(id);
        }
    }

    public void End(int id)
    {
        if (!left.Remove(id)) return;
        EFFECT__DESTROY.Write(commands.Next(), id);
        ids.Free(id);
    }

    public void Clear()
    {
        foreach (int id in left.Keys.ToArray()) End(id);
        auras.Clear();
    }

    int Begin(string effect, Vector3 place, Figure? on, float seconds)
    {
        int id = ids.Take();
        left[id] = seconds;
        EFFECT__CREATE.Write(commands.Next(), id, Crc32.Of(effect), place, 0);
        if (on == null) return id;
        if (on.Breadth >= Great && LookOf(effect) is { Size: > 0 } look)
        {
            EFFECT__SET_SCALE.Write(commands.Next(), id, look.Size);
            EFFECT__SET_OFFSET_POSITION.Write(commands.Next(), id, look.Offset);
        }
        EFFECT__SET_MASTER_MODEL_ATTACH_OR_APPEAR_MODEL.Write(commands.Next(), id, on.Id, true, true);
        return id;
    }

    static Data.EffectLook? LookOf(string effect) => Core.Effects.GetValueOrDefault(Crc32.Of(effect));
}
