namespace Quorlane.Client.Graphics;

public static class FadeConst
{
    /// <summary>The layers that can be covered: everything, or only the world behind the interface.</summary>
    public enum Pattern { TOP, FOOTER_BACK, UI_BACK, UI_BACK_COLORFILTER, PATTERN_MAX }
}
