namespace Quorlane.Client.Graphics;

/// <summary>The settings of the blur for quick moves. Camera rides and cut-scenes set its strength. At a strength of 0 it is off and costs nothing.</summary>
public sealed class QelMotionBlur : Component
{
    /// <summary>The highest allowed value of blurAmount.</summary>
    const float MaxAmount = 0.92f;

    /// <summary>How strongly the enlarged last picture shows through the new one, from 0 for not at all to 1.</summary>
    public float blurAlpha { get; set; }

    /// <summary>How large the last picture is drawn, where 1 is its own size.</summary>
    public float blurRateScale { get; set; } = 1.1f;

    /// <summary>
    /// How strongly the last picture also shows through in its own size, so that all movement lags behind. From 0 to <see cref="MaxAmount"/>.
    /// </summary>
    public float blurAmount { get; set; } = 0.4f;

    /// <summary>Whether the last pictures are drawn without sharp edges.</summary>
    public bool extraBlur { get; set; }

    public bool IsValid => IsRunning && blurAlpha > 0;
    public void Reset() => blurAlpha = 0;

    /// <summary>Copies the settings to the pass that draws the blur. Called once a frame, before the picture is drawn.</summary>
    public void Apply(MotionBlur pass)
    {
        pass.Enabled = IsValid;
        blurAmount = Math.Clamp(blurAmount, 0, MaxAmount);
        pass.Strength = blurAlpha;
        pass.Growth = blurRateScale;
        pass.Lag = blurAmount;
        pass.Softens = extraBlur;
    }
}
