namespace Quorlane.Client.Graphics;

public static class FadeConst
{
    /// <summary>
    /// The layers that can be covered. TOP is everything, and the two UI_BACK layers are only the world behind the interface. FOOTER_BACK is never drawn.
    /// </summary>
    public enum Pattern { TOP, FOOTER_BACK, UI_BACK, UI_BACK_COLORFILTER, PATTERN_MAX }
}
