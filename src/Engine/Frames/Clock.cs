namespace Quorlane.Engine;

/// <summary>The engine's time. Game time stands still while <see cref="Scale"/> is 0; real time and the fixed step's length never do.</summary>
public static class Clock
{
    const int UsualRate = 60;

    /// <summary>The length of a fixed step: a frame as long as the game asks for.</summary>
    public static float FixedDelta => 1f / TargetRate;

    /// <summary>Number of the current frame, from 1.</summary>
    public static int Frame { get; private set; }

    /// <summary>Seconds of game time since the last frame.</summary>
    public static float Delta { get; private set; }
    public static float RealDelta { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public static double Now { get; private set; }
    public static double RealNow { get; private set; }

    public static float Scale { get; set; } = 1;

    /// <summary>Frames a second that the game asks for: 30 or 60. Rules count frames, so the display's own rate is never used.</summary>
    public static int TargetRate { get; set; } = UsualRate;

    internal static void Advance(float realDelta)
    {
        Frame++;
        RealDelta = realDelta;
        Delta = realDelta * Scale;
        Now += Delta;
        RealNow += RealDelta;
    }

    internal static void Reset()
    {
        Frame = 0;
        Delta = 0;
        RealDelta = 0;
        Now = 0;
        RealNow = 0;
        Scale = 1;
        TargetRate = UsualRate;
    }
}
