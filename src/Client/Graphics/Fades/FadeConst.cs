namespace Quorlane.Client.Graphics;

public static class FadeConst
{
    /// <summary>The layers that a curtain can cover: the whole screen (TOP), or only the 3D world (UI_BACK). FOOTER_BACK is never drawn.</summary>
    public enum Pattern { TOP, FOOTER_BACK, UI_BACK, UI_BACK_COLORFILTER, PATTERN_MAX }
}
