/*
 * Changes stereo frames in place, with X as the left ear and Y as the right.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Music;

/// <summary>Effects for the sound of a whole track.</summary>
static class Effects
{
    /// <summary>Adds two copies of the sound with a changing delay, one for each ear.</summary>
    public static void Chorus(Span<Vector2> frames, float strength)
    {
        // In frames, the delay swings between 9 and 15 milliseconds, once in about 1.4 seconds.
        const float middle = 0.012f * SoundClip.Rate, reach = 0.003f * SoundClip.Rate, hz = 0.7f;
        // Read from a copy, because the loop overwrites frames and would otherwise echo its own
        // output.
        var dry = frames.ToArray();
        for (int i = 0; i < frames.Length; i++)
        {
            float turn = MathF.Tau * hz * i / SoundClip.Rate;
            float left = At(dry, i - middle - reach * MathF.Sin(turn)).X, right = At(dry, i - middle - reach * MathF.Cos(turn)).Y;
            frames[i] += new Vector2(left, right) * (strength * 0.7f);
        }
    }

    public static void CutBelow(Span<Vector2> frames, float hz)
    {
        // Each ear needs its own filter, because a filter carries state from sample to sample.
        var (left, right) = (new StateFilter(FilterKind.High), new StateFilter(FilterKind.High));
        left.SetFrequency(hz, 0.7f);
        right.SetFrequency(hz, 0.7f);
        foreach (ref var frame in frames) frame = new(left.Filter(frame.X), right.Filter(frame.Y));
    }

    static Vector2 At(Vector2[] frames, float place)
    {
        int whole = (int)MathF.Floor(place);
        // Before the start there is silence. The next frame exists because the delay is longer
        // than one frame.
        return whole < 0 ? Vector2.Zero : Vector2.Lerp(frames[whole], frames[whole + 1], place - whole);
    }
}
