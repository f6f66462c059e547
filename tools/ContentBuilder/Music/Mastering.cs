using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Music;

/// <summary>Measures and changes how loud a sound is to the human ear.</summary>
static class Mastering
{
    const int Window = SoundClip.Rate * 4 / 10, Hop = Window / 4;

    /// <summary>The highest amplitude that a sound may have.</summary>
    const float Ceiling = 0.84f;

    /// <summary>
    /// Returns the loudness in decibels, where 0 is the loudest possible sound. It is measured as broadcasters do: high sounds count more, low sounds less,
    /// and pauses not at all.
    /// </summary>
    public static float Loudness(ReadOnlySpan<Vector2> frames)
    {
        var windows = Windows(frames);
        float Mean(float above) => windows.Where(w => w > above).DefaultIfEmpty(0).Average();
        return Decibels(Mean(Mean(Power(-70)) * 0.1f));
    }

    /// <summary>Changes the loudness of a sound to the wanted value. Silence stays silent.</summary>
    public static void SetLoudness(Span<Vector2> frames, float wanted)
    {
        float now = Loudness(frames);
        if (now < -90) return;
        float change = MathF.Pow(10, (wanted - now) / 20);
        foreach (ref var frame in frames) frame *= change;
    }

    /// <summary>Turns the sound down where its amplitude would be too high, beginning shortly before.</summary>
    public static void Limit(Span<Vector2> frames)
    {
        const int lookAhead = SoundClip.Rate / 200;
        var allowedVolumes = new float[frames.Length + lookAhead];
        Array.Fill(allowedVolumes, 1);
        for (int i = 0; i < frames.Length; i++)
        {
            float amplitude = MathF.Max(MathF.Abs(frames[i].X), MathF.Abs(frames[i].Y));
            if (amplitude <= Ceiling) continue;
            foreach (ref float allowed in allowedVolumes.AsSpan(i, lookAhead + 1)) allowed = MathF.Min(allowed, Ceiling / amplitude);
        }
        float volume = 1;
        for (int i = 0; i < frames.Length; i++)
        {
            // Read the allowed volume a little ahead of the sound, so that the sound is already turned down when a peak comes.
            float wanted = allowedVolumes[i + lookAhead];
            volume += (wanted - volume) * (wanted < volume ? 0.03f : 0.0002f);
            frames[i] *= volume;
        }
    }

    static List<float> Windows(ReadOnlySpan<Vector2> frames)
    {
        var (left, right) = (new Ear(), new Ear());
        var hops = new float[frames.Length / Hop + 4];
        for (int i = 0; i < frames.Length; i++) hops[i / Hop] += new Vector2(left.Filter(frames[i].X), right.Filter(frames[i].Y)).LengthSquared();
        return [.. Enumerable.Range(0, hops.Length - 3).Select(i => (hops[i] + hops[i + 1] + hops[i + 2] + hops[i + 3]) / Window)];
    }

    static float Power(float decibels) => MathF.Pow(10, (decibels + 0.7f) / 10);
    static float Decibels(float power) => power <= 0 ? -100 : 10 * MathF.Log10(power) - 0.7f;

    /// <summary>Weighs frequencies as the ear does: it hardly hears very low sounds, and hears high sounds better.</summary>
    sealed class Ear
    {
        readonly StateFilter deep = new(FilterKind.High), bright = new(FilterKind.High);

        public Ear()
        {
            deep.SetFrequency(38, 0.5f);
            bright.SetFrequency(1700, 0.7f);
        }

        public float Filter(float value) => deep.Filter(value + 0.58f * bright.Filter(value));
    }
}
