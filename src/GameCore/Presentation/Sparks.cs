using System.Numerics;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Plays effects until the client reports their end. Effects that repeat forever are stopped after some time.</summary>
sealed class Sparks(CommandQueue commands, ControlIds ids)
{
    /// <summary>Seconds after which an effect that repeats forever is asked to end.</summary>
    const float RepeatedTime = 1.2f;
    /// <summary>Seconds after which an effect that does not repeat is asked to end, if it has not ended by itself.</summary>
    const float UsualTime = 6;

    /// <summary>Seconds that an effect has to fade out after it was asked to end. After that it is removed.</summary>
    const float EndTime = 3;

    /// <summary>From this width of its shadow on, a figure fills more than one cell. The client uses the same limit.</summary>
    const float LargeShadow = 1.25f;

    /// <summary>Seconds until each effect is asked to end, by the id of the effect. Negative while the effect ends.</summary>
    readonly Dictionary<int, float> secondsLeft = [];
    /// <summary>The ids of the effects that surround figures, such as while a status lasts.</summary>
    readonly Dictionary<(int Model, string Effect), int> auras = [];

    /// <summary>Plays an effect for a limited time.</summary>
    /// <param name="figure">The figure to which the effect belongs; null for none. The effect is visible only while the figure is.</param>
    public void Play(string effect, Vector3 place, Figure? figure) =>
        Begin(effect, place, figure, LookOf(effect) is { Loops: true } ? RepeatedTime : UsualTime);

    /// <summary>Surrounds each figure with its effects, and ends those that are no longer in the list.</summary>
    public void Surround(IEnumerable<(Figure Figure, string Effect)> wanted)
    {
        var wantedAuras = new Dictionary<(int Model, string Effect), Figure>();
        foreach (var (figure, effect) in wanted) wantedAuras.TryAdd((figure.Id, effect), figure);
        foreach (var (aura, id) in auras.ToArray())
        {
            if (wantedAuras.ContainsKey(aura)) continue;
            auras.Remove(aura);
            // Set the remaining time to 0, so that the effect ends in the next frame.
            if (secondsLeft.ContainsKey(id)) secondsLeft[id] = 0;
        }
        foreach (var (aura, figure) in wantedAuras)
            if (!auras.ContainsKey(aura)) auras[aura] = Begin(aura.Effect, figure.Place, figure, float.PositiveInfinity);
    }

    /// <summary>Called in each frame. Ends the effects whose time is over.</summary>
    /// <param name="seconds">Seconds since the last call.</param>
    public void AdvanceTime(float seconds)
    {
        foreach (var (id, leftBefore) in secondsLeft.ToArray())
        {
            float leftNow = leftBefore - seconds;
            secondsLeft[id] = leftNow;
            // When the time is up, ask the client to end the effect.
            bool isTimeUpNow = leftBefore >= 0 && leftNow < 0;
            if (isTimeUpNow) EFFECT__RETIRE.Write(commands.Next(), id);
            // Remove the effect if it still exists EndTime seconds after the client was asked to end it.
            bool shouldHaveEnded = leftNow < -EndTime;
            if (shouldHaveEnded) End(id);
        }
    }

    public void End(int id)
    {
        if (!secondsLeft.Remove(id)) return;
        EFFECT__DESTROY.Write(commands.Next(), id);
        ids.Free(id);
    }

    public void Clear()
    {
        foreach (int id in secondsLeft.Keys.ToArray()) End(id);
        auras.Clear();
    }

    /// <summary>Starts an effect, and returns its id.</summary>
    /// <param name="seconds">Seconds until the effect is asked to end.</param>
    int Begin(string effect, Vector3 place, Figure? figure, float seconds)
    {
        int id = ids.Take();
        secondsLeft[id] = seconds;
        const float Yaw = 0;
        EFFECT__CREATE.Write(commands.Next(), id, Crc32.Of(effect), place, Yaw);
        if (figure == null) return id;
        bool isLarge = figure.ShadowWidth >= LargeShadow;
        if (isLarge && LookOf(effect) is { Size: > 0 } look)
        {
            EFFECT__SET_SCALE.Write(commands.Next(), id, look.Size);
            EFFECT__SET_OFFSET_POSITION.Write(commands.Next(), id, look.Offset);
        }
        // Attach the effect to the figure. It is invisible whenever the figure is, also if that is because of darkness.
        const bool IsHiddenInDark = true, IsHiddenWithFigure = true;
        EFFECT__SET_MASTER_MODEL_ATTACH_OR_APPEAR_MODEL.Write(commands.Next(), id, figure.Id, IsHiddenInDark, IsHiddenWithFigure);
        return id;
    }

    static Data.EffectLook? LookOf(string effect) => Core.Effects.GetValueOrDefault(Crc32.Of(effect));
}
