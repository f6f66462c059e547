using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Music;

/// <summary>Makes the raw wave of a layer, before filters and loudness.</summary>
abstract class Source
{
    /// <summary>Sets the frequency for the next frames.</summary>
    public abstract void SetFrequency(float hz, float seconds);
    public abstract void Fill(Span<float> values);

    /// <param name="free">Whether the wave begins at a random point. Otherwise several players would sound like one.</param>
    public static Source Make(Layer layer, float hz, float force, Random random, bool free) => layer.Wave switch
    {
        // Give each layer a noise of its own, because two layers with the same noise would partly cancel each other.
        Wave.Noise => new Noise(new Random(random.Next() + layer.Number)),
        Wave.String => new PluckedString(layer, hz, force, random),
        _ => new Oscillator(layer.Wave, layer.Fm, force, free ? random.NextSingle() : 0),
    };
}

sealed class Noise(Random random) : Source
{
    uint state = (uint)random.Next() | 1;

    public override void SetFrequency(float hz, float seconds) { }

    public override void Fill(Span<float> values)
    {
        foreach (ref float value in values)
        {
            state ^= state << 13;
            state ^= state >> 17;
            state ^= state << 5;
            value = (int)state * (1f / int.MaxValue);
        }
    }
}

/// <summary>
/// Makes a wave that repeats. All types of wave begin by rising, so that layers add up. The steps of saw and square waves are rounded, because sharp steps
/// would add wrong notes.
/// </summary>
sealed class Oscillator(Wave wave, Bending? bending, float force, float phase) : Source
{
    float step, bendPhase, bendStep, depth;

    public override void SetFrequency(float hz, float seconds)
    {
        step = hz / SoundClip.Rate;
        if (bending is not { } bend) return;
        bendStep = step * bend.Ratio;
        depth = (bend.Rest + (bend.Depth - bend.Rest) * MathF.Exp(-4 * seconds / bend.Seconds)) * (0.3f + force) / MathF.Tau;
    }

    public override void Fill(Span<float> values)
    {
        foreach (ref float value in values)
        {
            float at = phase;
            phase = Wrap(phase + step);
            if (depth > 0)
            {
                at = Wrap(at + depth * MathF.Sin(bendPhase * MathF.Tau) + 16);
                bendPhase = Wrap(bendPhase + bendStep);
            }
            value = wave switch
            {
                Wave.Saw => Saw(at),
                Wave.Square => Saw(at) - Saw(Wrap(at + 0.5f)),
                Wave.Triangle => 4 * MathF.Abs(Wrap(at + 0.75f) - 0.5f) - 1,
                _ => MathF.Sin(at * MathF.Tau),
            };
        }
    }

    /// <summary>Returns the fractional part of a phase. The phase must not be negative.</summary>
    static float Wrap(float phase) => phase - (int)phase;

    float Saw(float at)
    {
        float value = 1 - 2 * at;
        if (at < step) return value - Square(at / step - 1);
        return at > 1 - step ? value + Square((at - 1) / step + 1) : value;
    }

    static float Square(float value) => value * value;
}

/// <summary>Simulates a plucked string: a short noise runs through a buffer again and again, and loses some of its high overtones each time.</summary>
sealed class PluckedString : Source
{
    readonly float[] buffer;
    readonly float fading, softness, tuning;
    int position;
    float lastValue, lastOutput, lastInput;

    public PluckedString(Layer layer, float hz, float force, Random random)
    {
        softness = 0.5f * Math.Clamp(layer.Dull, 0, 1);
        // The softening and the tuning in Fill also delay the wave a little, so make the buffer shorter by that.
        float length = SoundClip.Rate / hz - softness;
        int whole = (int)(length - 0.3f);
        tuning = (1 - (length - whole)) / (1 + (length - whole));
        buffer = new float[Math.Max(whole, 2)];
        // The string itself fades only slowly, because the envelope of the note fades the sound too.
        fading = MathF.Pow(10, -1.5f / (hz * Math.Max(layer.Decay, 0.05f)));
        Pluck(force, random);
    }

    void Pluck(float force, Random random)
    {
        float brightness = 0.25f + force * 0.6f, value = 0;
        for (int i = 0; i < buffer.Length; i++) buffer[i] = value += brightness * (random.NextSingle() * 2 - 1 - value);
        // Pluck the string at a fifth of its length, which removes every fifth overtone. Then move the middle of the wave to 0.
        var original = buffer.ToArray();
        for (int i = 0; i < buffer.Length; i++) buffer[i] -= original[(i + buffer.Length / 5) % buffer.Length];
        float mean = buffer.Average();
        for (int i = 0; i < buffer.Length; i++) buffer[i] -= mean;
    }

    public override void SetFrequency(float hz, float seconds) { }

    public override void Fill(Span<float> values)
    {
        foreach (ref float value in values)
        {
            value = buffer[position];
            float softened = fading * ((1 - softness) * value + softness * lastValue);
            lastValue = value;
            lastOutput = tuning * (softened - lastOutput) + lastInput;
            lastInput = softened;
            buffer[position] = lastOutput;
            if (++position == buffer.Length) position = 0;
        }
    }
}
