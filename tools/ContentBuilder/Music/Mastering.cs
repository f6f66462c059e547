using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Music;

/// <summary>Measures and sets how loud something is to the ear.</summary>
static class Mastering
{
    const int Window = SoundClip.Rate * 4 / 10, Hop = Window / 4;

    /// <summary>Waves go no higher than this.</summary>
    const float Ceiling = 0.84f;

    /// <summary>
    /// Loudness in decibels below full, by the usual measure of broadcasters: highs count more, depths less, and pauses not at all.
    /// </summary>
    public static float Loudness(ReadOnlySpan<Vector2> frames)
    {
        var windows = Windows(frames);
        float Mean(float above) => windows.Where(w => w > above).DefaultIfEmpty(0).Average();
        return Decibels(Mean(Mean(Power(-70)) * 0.1f));
    }

    /// <summary>Multiplies everything so that it is as loud as wished. Silence stays silent.</summary>
    public static void SetLoudness(Span<Vector2> frames, float wanted)
    {
        float now = Loudness(frames);
        if (now < -90) return;
        float change = MathF.Pow(10, (wanted - now) / 20);
        foreach (ref var frame in frames) frame *= change;
    }

    /// <summary>Turns down the moments that would go too high, beginning shortly before them.</summary>
    public static void Limit(Span<Vector2> frames)
    {
        const int ahead = SoundClip.Rate / 200;
        var room = new float[frames.Length + ahead];
        Array.Fill(room, 1);
        for (int i = 0; i < frames.Length; i++)
        {
            float highest = MathF.Max(MathF.Abs(frames[i].X), MathF.Abs(frames[i].Y));
            if (highest <= Ceiling) continue;
            foreach (ref float gain in room.AsSpan(i, ahead + 1)) gain = MathF.Min(gain, Ceiling / highest);
        }
        float now = 1;
        for (int i = 0; i < frames.Length; i++)
        {
            // What is too high at a moment was written to that moment and those after it, so the wish is read ahead.
            float wanted = room[i + ahead];
            now += (wanted - now) * (wanted < now ? 0.03f : 0.0002f);
            frames[i] *= now;
        }
    }

    static List<float> Windows(ReadOnlySpan<Vector2> frames)
    {
        var (left, right) = (new Ear(), new Ear());
        var hops = new float[frames.Length / Hop + 4];
        for (int i = 0; i < frames.Length; i++) hops[i / Hop] += new Vector2(left.Weigh(frames[i].X), right.Weigh(frames[i].Y)).LengthSquared();
        return [.. Enumerable.Range(0, hops.Length - 3).Select(i => (hops[i] + hops[i + 1] + hops[i + 2] + hops[i + 3]) / Window)];
    }

    static float Power(float decibels) => MathF.Pow(10, (decibels + 0.7f) / 10);
    static float Decibels(float power) => power <= 0 ? -100 : 10 * MathF.Log10(power) - 0.7f;

    /// <summary>Hardly hears the deepest, and the highs better.</summary>
    sealed class Ear
    {
        readonly StateFilter deep = new(FilterKind.High), bright = new(FilterKind.High);

        public Ear()
        {
            deep.Aim(38, 0.5f);
            bright.Aim(1700, 0.7f);
        }

        public float Weigh(float value) => deep.Pass(value + 0.58f * bright.Pass(value));
    }
}
