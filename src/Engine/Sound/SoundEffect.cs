using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Adds something to all that a group plays.</summary>
public abstract class SoundEffect
{
    const float SwitchTime = 0.02f;

    readonly List<GlidingValue> values = [];
    readonly GlidingValue presence;
    float strength;

    protected SoundEffect()
    {
        presence = Value(1);
        Wet = Value(1);
    }

    public bool Enabled
    {
        get => presence.Goal > 0;
        set => presence.To(value ? 1 : 0, SwitchTime);
    }

    /// <summary>How much of the effect is heard beside the plain sound.</summary>
    public GlidingValue Wet { get; }

    /// <summary>A value of the effect that glides.</summary>
    protected GlidingValue Value(float initial)
    {
        var value = new GlidingValue(initial, isLevel: false);
        values.Add(value);
        return value;
    }

    /// <summary>Takes over what has glided since the last block.</summary>
    protected virtual void Prepare() { }

    /// <summary>What the effect adds to that frame.</summary>
    protected abstract Vector2 Answer(Vector2 frame);

    internal void Pass(Span<Vector2> frames)
    {
        foreach (var value in values) value.Advance(frames.Length);
        Prepare();
        float wanted = presence.Value * Wet.Value, step = (wanted - strength) / frames.Length;
        foreach (ref var frame in frames) frame += Answer(frame) * (strength += step);
        strength = wanted;
    }
}

/// <summary>Lets the sound get softer and louder in waves.</summary>
public sealed class Tremolo : SoundEffect
{
    float turn;

    public Tremolo()
    {
        Depth = Value(0.5f);
        Frequency = Value(5);
    }

    /// <summary>1 reaches silence.</summary>
    public GlidingValue Depth { get; }

    /// <summary>Waves a second.</summary>
    public GlidingValue Frequency { get; }

    protected override Vector2 Answer(Vector2 frame)
    {
        turn = (turn + Frequency.Value / SoundClip.Rate) % 1;
        return frame * (Depth.Value * (MathF.Cos(turn * MathF.Tau) - 1) / 2);
    }
}

/// <summary>The echo of a room. All values are from 0 to 1.</summary>
public sealed class Reverb : SoundEffect
{
    const float ShortestEcho = 0.3f, LongestEcho = 5;

    readonly RoomEcho room = new();

    public Reverb()
    {
        Size = Value(0.3f);
        Damp = Value(0.35f);
        Width = Value(1);
        Frozen = Value(0);
    }

    public GlidingValue Size { get; }

    /// <summary>How soon the highs are lost.</summary>
    public GlidingValue Damp { get; }

    /// <summary>At 0 the echo comes from the middle.</summary>
    public GlidingValue Width { get; }

    /// <summary>From a half on, what rings goes on for ever and nothing new joins it.</summary>
    public GlidingValue Frozen { get; }

    protected override void Prepare()
    {
        room.IsFrozen = Frozen.Value >= 0.5f;
        room.Dullness = Damp.Value;
        room.Seconds = float.Lerp(ShortestEcho, LongestEcho, Size.Value);
    }

    protected override Vector2 Answer(Vector2 frame)
    {
        var echo = room.Answer(frame);
        return Vector2.Lerp(new((echo.X + echo.Y) / 2), echo, Width.Value);
    }
}
