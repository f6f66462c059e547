using System.Numerics;

namespace Quorlane.Engine;

/// <summary>An effect on all sounds of a group, such as an echo.</summary>
public abstract class SoundEffect
{
    /// <summary>Seconds in which the effect fades in or out when it is switched on or off.</summary>
    const float SwitchTime = 0.02f;

    readonly List<GlidingValue> values = [];
    readonly GlidingValue presence;
    /// <summary>How strong the effect was at the end of the last block.</summary>
    float lastStrength;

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

    /// <summary>The volume of what the effect adds to the sound, such as an echo. The sound itself keeps its volume.</summary>
    public GlidingValue Wet { get; }

    /// <summary>Creates a value of the effect that changes gradually.</summary>
    protected GlidingValue Value(float initial)
    {
        var value = new GlidingValue(initial, isVolume: false);
        values.Add(value);
        return value;
    }

    /// <summary>Called before each block of audio frames, so that an effect can use the new values of its settings.</summary>
    protected virtual void Prepare() { }

    /// <summary>Returns what the effect adds to an audio frame.</summary>
    protected abstract Vector2 EffectOn(Vector2 frame);

    /// <summary>Adds the effect to a block of audio frames. Only the mixer's thread calls this.</summary>
    internal void AddTo(Span<Vector2> frames)
    {
        foreach (var value in values) value.Advance(frames.Length);
        Prepare();
        // Presence goes from 0 to 1 when the effect is switched on. Wet is the volume of the effect.
        float wanted = presence.Value * Wet.Value;
        float step = (wanted - lastStrength) / frames.Length;
        foreach (ref var frame in frames)
        {
            lastStrength += step;
            frame += EffectOn(frame) * lastStrength;
        }
        lastStrength = wanted;
    }
}

/// <summary>Makes the sound quieter and louder again in regular waves.</summary>
public sealed class Tremolo : SoundEffect
{
    float turn;

    public Tremolo()
    {
        Depth = Value(0.5f);
        Frequency = Value(5);
    }

    /// <summary>How far the volume falls in each wave of the tremolo: 0 for not at all, 1 for silence.</summary>
    public GlidingValue Depth { get; }

    /// <summary>How often the volume falls and rises again per second.</summary>
    public GlidingValue Frequency { get; }

    protected override Vector2 EffectOn(Vector2 frame)
    {
        turn = (turn + Frequency.Value / SoundClip.Rate) % 1;
        return frame * (Depth.Value * (MathF.Cos(turn * MathF.Tau) - 1) / 2);
    }
}

/// <summary>Adds the echo of a room. All its values go from 0 to 1.</summary>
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

    /// <summary>How large the room is. A larger room has a longer echo.</summary>
    public GlidingValue Size { get; }

    /// <summary>How quickly the echo loses its high tones.</summary>
    public GlidingValue Damp { get; }

    /// <summary>How far the echo spreads to the left and the right. At 0 it comes from the middle.</summary>
    public GlidingValue Width { get; }

    /// <summary>If this is at least 0.5, the current echo goes on forever, and new sounds do not join it.</summary>
    public GlidingValue Frozen { get; }

    protected override void Prepare()
    {
        room.IsFrozen = Frozen.Value >= 0.5f;
        room.Dullness = Damp.Value;
        room.Seconds = float.Lerp(ShortestEcho, LongestEcho, Size.Value);
    }

    protected override Vector2 EffectOn(Vector2 frame)
    {
        var echo = room.AddFrame(frame);
        return Vector2.Lerp(new((echo.X + echo.Y) / 2), echo, Width.Value);
    }
}
