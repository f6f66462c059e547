namespace Quorlane.Engine;

/// <summary>How a change is spread over its time. "In" begins slowly, "Out" ends slowly, and "InOut" does both.</summary>
public enum Ease
{
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InSine, OutSine, InOutSine,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
}

public static class Easing
{
    /// <summary>Converts the elapsed part of a change's time, from 0 to 1, into its progress: 0 at the start, and 1 at the end.</summary>
    public static float At(this Ease ease, float time)
    {
        if (time <= 0) return 0;
        if (time >= 1) return 1;
        if (ease == Ease.Linear) return time;
        const int In = 0, Out = 1;
        // After Linear, the values of this enum are in groups of three: In, Out and InOut of the same shape.
        var (shape, variant) = Math.DivRem((int)ease - 1, 3);
        return variant switch
        {
            In => EaseIn(shape, time),
            // "Out" is "In" played backwards.
            Out => 1 - EaseIn(shape, 1 - time),
            // "InOut" is "In" for the first half of the way, and "Out" for the second half.
            // FarBack only matters for "InOutBack", which first goes backwards. It makes up for halving the result.
            _ when time < 0.5f => EaseIn(shape, 2 * time, back: FarBack) / 2,
            _ => 1 - EaseIn(shape, 2 - 2 * time, back: FarBack) / 2,
        };
    }

    /// <summary>The strength with which the shape "Back" first goes backwards. With this value, it goes back by a tenth of the whole way.</summary>
    const float Back = 1.70158f;
    /// <summary>
    /// The strength for "InOutBack", which draws the shape at half its size. With this larger value, it also goes back by a tenth of the whole way.
    /// </summary>
    const float FarBack = Back * 1.525f;

    /// <summary>Returns the progress of a change that begins slowly, from 0 to 1.</summary>
    /// <param name="shape">The index of the shape in <see cref="Ease"/>: 0 for Quad, 1 for Cubic, and so on.</param>
    static float EaseIn(int shape, float t, float back = Back) => shape switch
    {
        0 => t * t,
        1 => t * t * t,
        2 => t * t * t * t,
        3 => t * t * t * t * t,
        4 => 1 - MathF.Cos(t * MathF.PI / 2),
        5 => MathF.Pow(2, 10 * (t - 1)),
        6 => 1 - MathF.Sqrt(1 - t * t),
        7 => t * t * ((back + 1) * t - back),
        8 => MathF.Pow(2, 10 * (t - 1)) * MathF.Cos((t - 1) * MathF.Tau / 0.3f),
        _ => 1 - Fall(1 - t),
    };

    /// <summary>Returns how far a ball has fallen from a height of 1. It bounces three times.</summary>
    static float Fall(float t)
    {
        // Count the time in lengths of the first fall. The fall takes 1, and the three bounces after it take 1, 1/2 and 1/4.
        t *= 2.75f;
        // Find the top of the current bounce: when the ball is there, and how high it is. The first fall begins at its top.
        var (timeAtTop, height) = t switch
        {
            < 1 => (0f, 1f),
            < 2 => (1.5f, 0.25f),
            < 2.5f => (2.25f, 0.0625f),
            _ => (2.625f, 0.015625f),
        };
        // The depth is measured from where the ball was dropped: 1 is the ground.
        float depthAtTop = 1 - height;
        float fallenSinceTop = (t - timeAtTop) * (t - timeAtTop);
        return depthAtTop + fallenSinceTop;
    }
}
