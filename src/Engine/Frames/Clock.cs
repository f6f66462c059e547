namespace Quorlane.Engine;

/// <summary>The engine's two clocks. Game time runs at the speed <see cref="Scale"/>, and stops while that is 0. Real time always runs.</summary>
public static class Clock
{
    const int UsualRate = 60;

    /// <summary>Seconds of game time that one fixed step covers: the length of a frame at <see cref="TargetRate"/>.</summary>
    public static float FixedDelta => 1f / TargetRate;

    /// <summary>The number of the current frame. The first frame is 1.</summary>
    public static int Frame { get; private set; }

    /// <summary>Seconds of game time since the last frame.</summary>
    public static float Delta { get; private set; }
    public static float RealDelta { get; private set; }

    /// <summary>Seconds of game time since the program started.</summary>
    public static double Now { get; private set; }
    public static double RealNow { get; private set; }

    /// <summary>The speed of game time: 1 is normal, 0 stops it.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Frames per second: 30 or 60, independent of the display's own rate, because the game's rules count frames.</summary>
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
