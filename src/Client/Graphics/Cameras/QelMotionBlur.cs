namespace Quorlane.Client.Graphics;

/// <summary>The blur of quick moves. Camera rides and cut-scenes set its strength; without any it costs nothing.</summary>
public sealed class QelMotionBlur : Component
{
    /// <summary>How much of the last picture stays at most.</summary>
    const float Most = 0.92f;

    /// <summary>How strongly the last pictures shine through the new one, enlarged.</summary>
    public float blurAlpha { get; set; }
    public float blurRateScale { get; set; } = 1.1f;

    /// <summary>How slowly the whole picture follows.</summary>
    public float blurAmount { get; set; } = 0.4f;

    /// <summary>What stays of the last pictures loses its edges.</summary>
    public bool extraBlur { get; set; }

    public bool IsValid => IsRunning && blurAlpha > 0;
    public void Reset() => blurAlpha = 0;

    /// <summary>Once a picture, before it is drawn.</summary>
    public void Apply(MotionBlur pass)
    {
        pass.Enabled = IsValid;
        blurAmount = Math.Clamp(blurAmount, 0, Most);
        pass.Strength = blurAlpha;
        pass.Growth = blurRateScale;
        pass.Lag = blurAmount;
        pass.Softens = extraBlur;
    }
}
