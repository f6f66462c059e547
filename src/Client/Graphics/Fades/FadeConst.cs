namespace Quorlane.Client.Graphics;

public static class FadeConst
{
    /// <summary>Over everything, or between the world and the interface.</summary>
    public enum Pattern { TOP, FOOTER_BACK, UI_BACK, UI_BACK_COLORFILTER, PATTERN_MAX }
}
