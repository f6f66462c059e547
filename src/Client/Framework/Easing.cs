namespace Quorlane.Client.Framework;

/// <summary>Returns a number on the way from start to end. <c>value</c> is the time, from 0 at the start to 1 at the end.</summary>
public delegate float EasingDelegate(float start, float end, float value);

public enum EasingType
{
    Linear, Clerp, Spring,
    EaseInQuad, EaseOutQuad, EaseInOutQuad,
    EaseInCubic, EaseOutCubic, EaseInOutCubic,
    EaseInQuart, EaseOutQuart, EaseInOutQuart,
    EaseInQuint, EaseOutQuint, EaseInOutQuint,
    EaseInSine, EaseOutSine, EaseInOutSine,
    EaseInExpo, EaseOutExpo, EaseInOutExpo,
    EaseInCirc, EaseOutCirc, EaseInOutCirc,
    EaseInBounce, EaseOutBounce, EaseInOutBounce,
    EaseInBack, EaseOutBack, EaseInOutBack,
    EaseInElastic, EaseOutElastic, EaseInOutElastic,
}

/// <summary>Finds easing functions by name. Most of them are the engine's; a few exist only here.</summary>
public static class Easing
{
    public static EasingDelegate GetFunction(this EasingType easingType)
    {
        if (easingType == EasingType.Clerp) return Clerp;
        if (easingType == EasingType.Spring) return Spring;
        // The engine uses the same names, but without "Ease".
        var ease = Enum.TryParse<Ease>($"{easingType}".Replace("Ease", ""), out var found) && Enum.IsDefined(found) ? found : Ease.Linear;
        return (start, end, value) => float.Lerp(start, end, ease.At(value));
    }

    /// <summary>Blends two angles in degrees, and turns the shorter way round.</summary>
    public static float Clerp(float start, float end, float value)
    {
        float turn = end - start;
        if (turn < -180) end += 360;
        else if (turn > 180) end -= 360;
        return float.Lerp(start, end, value);
    }

    /// <summary>Moves from start to end like a spring: it swings past the end, and then settles there.</summary>
    public static float Spring(float start, float end, float value)
    {
        float time = Math.Clamp(value, 0, 1);
        float remaining = 1 - time;
        // The constants only shape the swing. The movement always begins at the start and ends at the end.
        float swing = MathF.Sin(time * MathF.PI * (0.2f + 2.5f * time * time * time)) * MathF.Pow(remaining, 2.2f);
        return float.Lerp(start, end, (swing + time) * (1 + 1.2f * remaining));
    }

    /// <summary>Swings around 0 with decreasing strength, and ends at 0.</summary>
    public static float Punch(float amplitude, float value) =>
        value is 0 or 1 ? 0 : amplitude * MathF.Pow(2, -10 * value) * MathF.Sin(value * MathF.Tau / 0.3f);
}
