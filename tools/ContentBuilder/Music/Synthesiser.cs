using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Music;

/// <summary>Turns the notes of one instrument into sound.</summary>
sealed class Synthesiser(Instrument instrument)
{
    /// <summary>The number of frames after which loudness, filters and pitch are calculated again.</summary>
    const int BlockLength = 32;

    /// <summary>How much louder a note becomes when it is played harder.</summary>
    const float ForceCurve = 1.35f;
    const float Silence = 1e-4f;

    public void Play(Note note, Span<Vector2> into)
    {
        foreach (var layer in instrument.Layers)
            for (int player = 0; player < (int)layer.Players.Count; player++) Play(note, layer, player, into);
    }

    void Play(Note note, Layer layer, int player, Span<Vector2> frames)
    {
        int count = (int)layer.Players.Count;
        // Several players sit side by side, from -1 on the left to 1 on the right.
        float side = count == 1 ? 0 : player * 2f / (count - 1) - 1;
        var random = new Random(note.Seed * 31 + player);
        // Detune all layers of a player by the same amount. Otherwise they would not be in tune with each other.
        float pitch = note.Pitch + (side * layer.Players.Cents + (random.NextSingle() - 0.5f) * 3) / 100;
        float frequency = layer.Hz ?? 440 * MathF.Pow(2, (pitch - 69) / 12) * layer.Ratio;
        if (frequency > SoundClip.Rate * 0.45f) return;

        var source = Source.Make(layer, frequency, note.Force, random, count > 1);
        var envelope = new Envelope(layer, note.Seconds, frequency / layer.Ratio);
        var filters = new FilterChain(layer, frequency / layer.Ratio, note.Force);
        var volume = new Vector2(1 - side * 0.6f, 1 + side * 0.6f) * (layer.Level * MathF.Pow(note.Force, ForceCurve * layer.Touch) / MathF.Sqrt(count));
        float level = 0;
        Span<float> values = stackalloc float[BlockLength];
        for (int blockStart = note.Start; blockStart < frames.Length; blockStart += BlockLength)
        {
            float seconds = (float)(blockStart - note.Start) / SoundClip.Rate;
            float nextLevel = envelope.LevelAt(seconds + (float)BlockLength / SoundClip.Rate) * (1 - ValueOf(instrument.Tremolo, seconds, 0) * 0.5f);
            if (nextLevel < Silence && envelope.IsFalling(seconds)) return;
            source.SetFrequency(frequency * MathF.Pow(2, PitchOffset(note, layer, seconds) / 12), seconds);
            filters.SetTime(seconds);
            float step = (nextLevel - level) / BlockLength;
            source.Fill(values);
            filters.Filter(values);
            var target = frames[blockStart..];
            for (int i = 0; i < BlockLength && i < target.Length; i++)
            {
                level += step;
                target[i] += volume * (values[i] * level);
            }
            level = nextLevel;
        }
    }

    /// <summary>Returns the difference between the sound at this moment and the pitch of the note, in semitones.</summary>
    float PitchOffset(Note note, Layer layer, float seconds)
    {
        float offset = ValueOf(instrument.Vibrato, seconds, note.Seed) / 100;
        if (layer.Fall.Amount != 0) offset += layer.Fall.Amount * MathF.Exp(-seconds / layer.Fall.Seconds);
        if (note.From is { } from) offset += (from - note.Pitch) * MathF.Exp(-seconds / 0.03f);
        return offset;
    }

    static float ValueOf(Shaking shaking, float seconds, int seed)
    {
        if (shaking.Depth == 0 || seconds < shaking.Delay) return 0;
        // Give the vibrato of each note a slightly different speed.
        float speed = shaking.Hz * (1 + seed % 7 * 0.01f);
        return shaking.Depth * MathF.Min(1, (seconds - shaking.Delay) * 4) * MathF.Sin(MathF.Tau * speed * (seconds - shaking.Delay));
    }
}

/// <summary>How loud a note is over time.</summary>
sealed class Envelope(Layer layer, float length, float hz)
{
    /// <summary>The natural logarithm of 1/1000. A sound that has become this soft can no longer be heard.</summary>
    const float Gone = -6.9f;

    readonly float decay = layer.Decay * (layer.Hz == null ? Math.Clamp(MathF.Sqrt(330 / hz), 0.3f, 2.5f) : 1);
    readonly float sustainLevel = layer.Sustain ?? (layer.Decay > 0 ? 0 : 1);
    readonly float? release = layer.Release ?? UsualRelease(layer);

    /// <summary>Returns null for sounds that die away by themselves. They continue to ring after the end of the note.</summary>
    static float? UsualRelease(Layer layer)
    {
        bool diesAway = layer.Decay > 0 && layer.Sustain is null or 0;
        return diesAway ? null : 0.1f;
    }

    public float LevelAt(float seconds)
    {
        float level = 1;
        if (seconds < layer.Attack) level = MathF.Pow(MathF.Sin(seconds / layer.Attack * MathF.PI / 2), 2);
        else if (decay > 0) level = sustainLevel + (1 - sustainLevel) * MathF.Exp(Gone * (seconds - layer.Attack) / decay);
        if (release is { } end && seconds > length) level *= MathF.Exp(Gone * (seconds - length) / end);
        return level;
    }

    public bool IsFalling(float seconds) => seconds > layer.Attack;
}

/// <summary>The filters of a layer, one after the other. Their frequencies follow the pitch and the force of the note.</summary>
sealed class FilterChain
{
    readonly List<(StateFilter Filter, float Hz, float Resonance)> filters = [];
    readonly Layer layer;
    readonly float shift;

    public FilterChain(Layer layer, float hz, float force)
    {
        this.layer = layer;
        shift = MathF.Pow(hz / 330, layer.Follow) * MathF.Pow(2, (force - 0.68f) * 2 * layer.Touch);
        if (layer.High is { } high) filters.Add((new(FilterKind.High), high.Hz, high.Resonance));
        if (layer.Band is { } band) filters.Add((new(FilterKind.Band), band.Hz, band.Resonance));
        if (layer.Low is { } low) filters.Add((new(FilterKind.Low), low.Hz, low.Resonance));
    }

    public void SetTime(float seconds)
    {
        float open = layer.Open.Amount == 0 ? 1 : MathF.Pow(2, layer.Open.Amount * MathF.Exp(-seconds / layer.Open.Seconds));
        foreach (var (filter, hz, resonance) in filters) filter.SetFrequency(hz * shift * open, resonance);
    }

    public void Filter(Span<float> values)
    {
        foreach (var (filter, _, _) in filters)
            foreach (ref float value in values) value = filter.Filter(value);
    }
}
