using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Drawing;

/// <summary>Draws in the style of the game: flat colours, one step of shade on the side away from the light, and an ink line that is thicker there.</summary>
sealed class Sketch(SKCanvas canvas)
{
    /// <summary>The direction of shadows. The light comes from the upper left.</summary>
    static readonly SKPoint ShadowDirection = new(0.55f, 0.85f);

    public SKCanvas Canvas => canvas;

    /// <summary>Draws the shadow that a shape casts on everything drawn before it.</summary>
    public Sketch DrawShadow(SKPath path, float reach)
    {
        using var paint = new SKPaint { Color = new SKColor(0x48301C58), IsAntialias = true, BlendMode = SKBlendMode.SrcATop };
        using var fallen = Moved(path, ShadowDirection.X * reach, ShadowDirection.Y * reach);
        canvas.DrawPath(fallen, paint);
        return this;
    }

    /// <param name="shade">How far the shade reaches into the shape; 0 for none.</param>
    public Sketch DrawShape(SKPath path, Tone tone, float shade = 9, float line = 3)
    {
        Fill(path, tone.Base);
        if (shade > 0)
            DrawInside(path, () =>
            {
                // Move the shape towards the light. The part that is then uncovered is in the shade.
                using var lit = Moved(path, -ShadowDirection.X * shade, -ShadowDirection.Y * shade);
                using var shadow = path.Op(lit, SKPathOp.Difference);
                Fill(shadow, tone.Dark);
            });
        return DrawOutline(path, tone.Line, line);
    }

    /// <summary>Draws a shape that seems to grow out of the one below it: it is invisible at "root", and fully visible at "full".</summary>
    /// <param name="filled">Whether the colour covers the whole shape. Only its shade and its outline then fade in.</param>
    public Sketch DrawGrowing(SKPath path, Tone tone, SKPoint root, SKPoint full, bool filled = false, float shade = 5, float line = 2.4f)
    {
        SKShader Fading(SKColor c) => SKShader.CreateLinearGradient(root, full, [c.WithAlpha(0), c.WithAlpha(0), c], [0, 0.4f, 1],
            SKShaderTileMode.Clamp);
        using var fill = Fading(tone.Base);
        using var dark = Fading(tone.Dark);
        using var ink = Fading(tone.Line);
        if (filled) Fill(path, tone.Base);
        else Fill(path, fill);
        using var lit = Moved(path, -ShadowDirection.X * shade, -ShadowDirection.Y * shade);
        using var shadow = path.Op(lit, SKPathOp.Difference);
        Fill(shadow, dark);
        using var pen = new SKPaint { Shader = ink, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = line,
            StrokeJoin = SKStrokeJoin.Round };
        canvas.DrawPath(path, pen);
        return this;
    }

    public Sketch Fill(SKPath path, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawPath(path, paint);
        return this;
    }

    public Sketch Fill(SKPath path, SKShader shader)
    {
        using var paint = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawPath(path, paint);
        return this;
    }

    /// <summary>
    /// Draws an even outline, and a second one that is shifted away from the light. Together they look like an ink line that changes its width.
    /// </summary>
    public Sketch DrawOutline(SKPath path, SKColor color, float width)
    {
        if (width <= 0) return this;
        using var paint = new SKPaint { Color = color, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width * 0.8f,
            StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
        canvas.DrawPath(path, paint);
        using var lower = Moved(path, ShadowDirection.X * width * 0.3f, ShadowDirection.Y * width * 0.3f);
        canvas.DrawPath(lower, paint);
        return this;
    }

    /// <summary>Draws a line with a brush, thin at both ends.</summary>
    public Sketch DrawLine(SKColor color, float width, params IReadOnlyList<Dot> dots)
    {
        using var path = Outline.Stroke(width, dots);
        return Fill(path, color);
    }

    public Sketch DrawInside(SKPath path, Action draw)
    {
        canvas.Save();
        canvas.ClipPath(path, SKClipOperation.Intersect, antialias: true);
        draw();
        canvas.Restore();
        return this;
    }

    public static SKPath Moved(SKPath path, float x, float y)
    {
        var moved = new SKPath(path);
        moved.Transform(SKMatrix.CreateTranslation(x, y));
        return moved;
    }
}
