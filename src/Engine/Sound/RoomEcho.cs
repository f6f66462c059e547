using System.Numerics;

namespace Quorlane.Engine;

/// <summary>The echo of a room, made of eight long delays that feed each other.</summary>
public sealed class RoomEcho
{
    const int DelayCount = 8;
    /// <summary>The lengths of the delays in audio frames. They have no common divisor, so that no tone stands out in the echo.</summary>
    static readonly int[] delayLengths = [1453, 1759, 2011, 2309, 2693, 3067, 3449, 3853];

    /// <summary>Audio frames until the nearest walls send the sound back.</summary>
    const int FirstDelayLength = SoundClip.Rate / 80;

    /// <summary>The volume with which the sound enters each delay.</summary>
    const float InputShare = 0.35f;

    readonly Vector2[] firstDelay = new Vector2[FirstDelayLength];
    readonly AllPassFilter left = new(211, 331, 487, 719), right = new(229, 349, 461, 743);
    readonly float[][] delays = [.. delayLengths.Select(length => new float[length])];
    readonly float[] decays = new float[DelayCount], filtered = new float[DelayCount], outputs = new float[DelayCount];
    readonly int[] positions = new int[DelayCount];
    /// <summary>The index of the oldest audio frame in <see cref="firstDelay"/>.</summary>
    int indexOfOldest;

    /// <summary>Seconds until the echo has faded to a thousandth.</summary>
    public float Seconds
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            for (int i = 0; i < DelayCount; i++) decays[i] = MathF.Pow(10, -3f * delayLengths[i] / (value * SoundClip.Rate));
        }
    }

    /// <summary>How much of the high frequencies the echo loses each time it passes through a delay, from 0 to 1.</summary>
    public float Dullness { get; set; } = 0.35f;

    /// <summary>Whether the current echo goes on forever. New sounds do not join it then.</summary>
    public bool IsFrozen { get; set; }

    /// <summary>Sends an audio frame into the room. Returns the echo that is heard at this moment, without the frame itself.</summary>
    public Vector2 AddFrame(Vector2 frame)
    {
        // The oldest frame in firstDelay now comes back from the nearest walls. The new frame takes its place.
        var returningFrame = firstDelay[indexOfOldest];
        firstDelay[indexOfOldest] = frame;
        indexOfOldest = (indexOfOldest + 1) % FirstDelayLength;
        // While the echo is frozen, it goes on forever, and no new sound joins it.
        var (fromLeft, fromRight) = IsFrozen ? (0, 0) : (left.Filter(returningFrame.X), right.Filter(returningFrame.Y));
        return AdvanceDelays(fromLeft, fromRight);
    }

    /// <summary>Moves all delays on by one audio frame, and returns the echo that they put out.</summary>
    Vector2 AdvanceDelays(float fromLeft, float fromRight)
    {
        // This is a feedback delay network: the mixed outputs of all delays enter the delays again, together with the new sound.
        // ReadOutputs stores what comes out of each delay now in the array "outputs".
        float sumOfOutputs = ReadOutputs();
        // Subtracting twice the average from each output mixes the outputs, but keeps their total power.
        float twiceAverage = sumOfOutputs * 2 / DelayCount;
        var echo = Vector2.Zero;
        for (int i = 0; i < DelayCount; i++)
        {
            float mixedOutput = outputs[i] - twiceAverage;
            // A frozen echo stays as it is. Otherwise, it fades and loses high tones.
            filtered[i] = IsFrozen ? mixedOutput : Smooth(before: filtered[i], now: mixedOutput * decays[i]);
            // Even delays belong to the left ear, odd ones to the right ear.
            bool isLeft = i % 2 == 0;
            float newSound = isLeft ? fromLeft : fromRight;
            WriteToDelay(i, filtered[i] + newSound * InputGainOf(i));
            if (isLeft) echo.X += outputs[i];
            else echo.Y += outputs[i];
        }
        return echo;
    }

    /// <summary>Reads the current outputs of all delays, and returns their sum.</summary>
    float ReadOutputs()
    {
        float sum = 0;
        for (int i = 0; i < DelayCount; i++)
        {
            outputs[i] = delays[i][positions[i]];
            sum += outputs[i];
        }
        return sum;
    }

    /// <summary>Returns the factor with which the new sound enters a delay. It is negative for the second half of the delays.</summary>
    static float InputGainOf(int delay) => delay < DelayCount / 2 ? InputShare : -InputShare;

    /// <summary>Overwrites the oldest value in the buffer of a delay, and moves on to the next one.</summary>
    void WriteToDelay(int delay, float value)
    {
        delays[delay][positions[delay]] = value;
        positions[delay]++;
        if (positions[delay] == delayLengths[delay]) positions[delay] = 0;
    }

    /// <summary>Returns a value between the last one and the new one. This weakens quick changes, so high tones become quieter.</summary>
    float Smooth(float before, float now) => before + (1 - Dullness) * (now - before);

    /// <summary>An all-pass filter. It turns a click into a short rustle, as rough walls do, but keeps the volume of each frequency.</summary>
    sealed class AllPassFilter(params int[] lengths)
    {
        const float Strength = 0.6f;

        readonly float[][] delays = [.. lengths.Select(length => new float[length])];
        uint time;

        public float Filter(float value)
        {
            // Each all-pass filter mixes the sound with the sound that entered the filter some time ago.
            foreach (var delay in delays)
            {
                long index = time % delay.Length;
                float delayed = delay[index];
                float stored = value + Strength * delayed;
                delay[index] = stored;
                value = delayed - Strength * stored;
            }
            time++;
            return value;
        }
    }
}
