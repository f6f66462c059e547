using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Music;

/// <summary>Changes to a whole track.</summary>
static class Effects
{
    /// <summary>Adds two copies that drift in time, one for each ear.</summary>
    public static void Chorus(Span<Vector2> frames, float strength)
    {
        const float middle = 0.012f * SoundClip.Rate, reach = 0.003f * SoundClip.Rate, hz = 0.7f;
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
        var (left, right) = (new StateFilter(FilterKind.High), new StateFilter(FilterKind.High));
        left.Aim(hz, 0.7f);
        right.Aim(hz, 0.7f);
        foreach (ref var frame in frames) frame = new(left.Pass(frame.X), right.Pass(frame.Y));
    }

    static Vector2 At(Vector2[] frames, float place)
    {
        int whole = (int)MathF.Floor(place);
        return whole < 0 ? Vector2.Zero : Vector2.Lerp(frames[whole], frames[whole + 1], place - whole);
    }
}

/// <summary>The echo of a room: eight long delays that feed each other, each losing its highs a little at every turn.</summary>
sealed class Room(float seconds)
{
    /// <summary>Lengths without a common measure, so that no pitch of their own rings out.</summary>
    static readonly int[] lengths = [1453, 1759, 2011, 2309, 2693, 3067, 3449, 3853];

    /// <summary>Time until the first walls answer.</summary>
    const int FirstAnswer = SoundClip.Rate / 80;

    const float Dullness = 0.35f;

    readonly Blur left = new(211, 331, 487, 719), right = new(229, 349, 461, 743);
    readonly float[][] lines = [.. lengths.Select(length => new float[length])];
    readonly float[] keep = [.. lengths.Select(length => MathF.Pow(10, -3f * length / (seconds * SoundClip.Rate)))];
    readonly float[] soft = new float[8], heard = new float[8];
    readonly int[] at = new int[8];

    /// <summary>What the room answers to those frames, alone.</summary>
    public Vector2[] Answer(ReadOnlySpan<Vector2> frames)
    {
        var answer = new Vector2[frames.Length];
        for (int i = FirstAnswer; i < frames.Length; i++) answer[i] = Step(left.Pass(frames[i - FirstAnswer].X), right.Pass(frames[i - FirstAnswer].Y));
        Effects.CutBelow(answer, 180);
        return answer;
    }

    Vector2 Step(float fromLeft, float fromRight)
    {
        float sum = 0;
        for (int i = 0; i < 8; i++) sum += heard[i] = lines[i][at[i]];
        var output = Vector2.Zero;
        for (int i = 0; i < 8; i++)
        {
            soft[i] += (1 - Dullness) * ((heard[i] - sum / 4) * keep[i] - soft[i]);
            lines[i][at[i]] = soft[i] + (i % 2 == 0 ? fromLeft : fromRight) * (i < 4 ? 0.35f : -0.35f);
            if (++at[i] == lengths[i]) at[i] = 0;
            if (i % 2 == 0) output.X += heard[i];
            else output.Y += heard[i];
        }
        return output;
    }

    /// <summary>Turns a click into a short rustle without changing any tone, as rough walls do.</summary>
    sealed class Blur(params int[] lengths)
    {
        const float Strength = 0.6f;

        readonly float[][] lines = [.. lengths.Select(length => new float[length])];
        int time;

        public float Pass(float value)
        {
            foreach (var line in lines)
            {
                ref float old = ref line[time % line.Length];
                float now = value + Strength * old;
                value = old - Strength * now;
                old = now;
            }
            time++;
            return value;
        }
    }
}
