namespace Quorlane.Client.Graphics;

/// <summary>The settings of the motion blur. While blurAlpha is 0, the blur is off and costs no time.</summary>
public sealed class QelMotionBlur : Component
{
    /// <summary>The highest allowed value of blurAmount.</summary>
    const float MaxAmount = 0.92f;

    /// <summary>The opacity, from 0 to 1, at which the previous frame is drawn enlarged over the new one.</summary>
    public float blurAlpha { get; set; }

    /// <summary>The scale of the enlarged previous frame; 1 for its original size.</summary>
    public float blurRateScale { get; set; } = 1.1f;

    /// <summary>The previous frame is drawn twice: enlarged, and in its original size. This is the opacity of the second drawing, up to MaxAmount.</summary>
    public float blurAmount { get; set; } = 0.4f;

    /// <summary>Whether the previous frames are softened before they are drawn.</summary>
    public bool extraBlur { get; set; }

    public bool IsValid => IsRunning && blurAlpha > 0;
    public void Reset() => blurAlpha = 0;

    /// <summary>Copies the settings to the render pass that draws the blur. Called once a frame, before the pass runs.</summary>
    public void Apply(MotionBlur pass)
    {
        pass.Enabled = IsValid;
        blurAmount = Math.Clamp(blurAmount, 0, MaxAmount);
        // The pass draws the last frame twice over the new one: enlarged, and in its original size.
        pass.EnlargedOpacity = blurAlpha;
        pass.EnlargedScale = blurRateScale;
        pass.UnscaledOpacity = blurAmount;
        pass.SoftensLastFrame = extraBlur;
    }
}
