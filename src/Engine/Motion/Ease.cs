namespace Quorlane.Engine;

/// <summary>How a change spreads over its time: "In" sets off slowly, "Out" arrives slowly, "InOut" both.</summary>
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
    /// <summary>How much of the change is done at a part (0 to 1) of the time: exactly none at 0 and all at 1.</summary>
    public static float At(this Ease ease, float time)
    {
        if (time <= 0) return 0;
        if (time >= 1) return 1;
        if (ease == Ease.Linear) return time;
        // After the straight line the names come in threes, all drawn from the shape of the first.
        var (shape, way) = Math.DivRem((int)ease - 1, 3);
        return way switch
        {
            0 => SetOff(shape, time),
            1 => 1 - SetOff(shape, 1 - time),
            _ when time < 0.5f => SetOff(shape, 2 * time, FarBack) / 2,
            _ => 1 - SetOff(shape, 2 - 2 * time, FarBack) / 2,
        };
    }

    /// <summary>How far a movement swings back before it sets off. Within half the time it has to swing farther to be seen.</summary>
    const float Back = 1.70158f, FarBack = Back * 1.525f;

    static float SetOff(int shape, float t, float back = Back) => shape switch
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

    /// <summary>The height lost by a ball that falls from 1 and bounces three times, each time to a quarter of its height.</summary>
    static float Fall(float t)
    {
        // In units of the first fall's time, the bounces take 1, 1/2 and 1/4 of it up and down again.
        t *= 2.75f;
        float middle = t < 1 ? 0 : t < 2 ? 1.5f : t < 2.5f ? 2.25f : 2.625f;
        float height = t < 1 ? 1 : t < 2 ? 0.25f : t < 2.5f ? 0.0625f : 0.015625f;
        return 1 - height + (t - middle) * (t - middle);
    }
}
