namespace Quorlane.Client.Graphics;

public static class FadeConst
{
    /// <summary>
    /// The layers that a curtain can cover. TOP is the whole screen. The two UI_BACK layers are only the 3D world behind the user interface. FOOTER_BACK is
    /// never drawn.
    /// </summary>
    public enum Pattern { TOP, FOOTER_BACK, UI_BACK, UI_BACK_COLORFILTER, PATTERN_MAX }
}
