using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Lets the last pictures shine through the new one, a little larger each time, as if everything rushed by.</summary>
public sealed class MotionBlur : PostPass
{
    /// <summary>How much of the last picture stays.</summary>
    public float Strength { get; set; } = 0.6f;
    public float Growth { get; set; } = 1.03f;

    /// <summary>How slowly the whole picture follows, without growing.</summary>
    public float Lag { get; set; }

    /// <summary>What stays loses its edges.</summary>
    public bool Softens { get; set; }

    RenderTarget? last;

    internal override void Apply(Camera camera, RenderTarget picture)
    {
        var kept = NeedTarget(0, picture.Width, picture.Height);
        var edge = new Vector2((Growth - 1) / 2);
        if (kept == last)
        {
            if (Softens) Soften(kept);
            Painter.Use(picture);
            ScreenQuad.Draw(null, kept.Sprite, Color.White.WithAlpha(Math.Clamp(Strength, 0, 0.95f)), -edge, Vector2.One + edge);
            if (Lag > 0) ScreenQuad.Draw(null, kept.Sprite, Color.White.WithAlpha(MathF.Min(Lag, 0.95f)));
        }
        last = kept;
        Redraw(picture, kept, Solid);
        Painter.Use(picture);
    }

    void Soften(RenderTarget kept)
    {
        var small = NeedTarget(1, kept.Width / 4, kept.Height / 4);
        Redraw(kept, small, Solid);
        Redraw(small, kept, Solid);
    }
}
