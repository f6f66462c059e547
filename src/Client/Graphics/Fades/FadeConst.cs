namespace Quorlane.Client.Graphics;

public static class FadeConst
{
    /// <summary>The layers that a curtain can cover: the whole screen (TOP), or only the 3D world behind the user interface (all others).</summary>
    public enum Pattern { TOP, FOOTER_BACK, UI_BACK, UI_BACK_COLORFILTER, PATTERN_MAX }
}
