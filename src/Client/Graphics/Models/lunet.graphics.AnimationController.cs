namespace Quorlane.Client.lunet.graphics;

/// <summary>Moves the parts of a model.</summary>
[Pending]
public static class AnimationController
{
    /// <summary>Pictures a second of animations that count frames; 0 when they follow the clock.</summary>
    public static float FIXED_MODE_FRAME_RATE { get; set; } = 30;
}
