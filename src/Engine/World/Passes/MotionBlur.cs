using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Lets the last pictures shine through the new one, a little larger each time, as if everything rushed by.</summary>
public sealed class MotionBlur : PostPass
{
    /// <summary>How much of the last picture stays.</summary>
    public float Strength { get; set; } = 0.6f;
    public float Growth { get; set; } = 1.03f;

    RenderTarget? last;

    internal override void Apply(Camera camera, RenderTarget picture)
    {
        var kept = NeedTarget(0, picture.Width, picture.Height);
        var edge = new Vector2((Growth - 1) / 2);
        if (kept == last) ScreenQuad.Draw(null, kept.Sprite, Color.White.WithAlpha(Math.Clamp(Strength, 0, 0.95f)), -edge, Vector2.One + edge);
        last = kept;
        Redraw(picture, kept, Solid);
        Painter.Use(picture);
    }
}
