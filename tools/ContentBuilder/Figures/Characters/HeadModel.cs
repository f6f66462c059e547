using System.Numerics;
using Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Builds the 3D head with its hair from the measures of the drawn head. Also draws the texture of the face.</summary>
static class HeadModel
{
    public const float Chin = Middle - 106 * Unit;
    const float Middle = 0.895f, Unit = Mannequin.Unit;

    /// <summary>The part of the drawn head that the texture of the face shows.</summary>
    static readonly SKRect texturedArea = new(-104, -36, 104, 104);
    /// <summary>How many pixels the texture of the face has for each unit of the drawing.</summary>
    const float Density = 1.8f;

    /// <summary>The expressions in the texture of the face, from top to bottom. The game switches between them.</summary>
    static readonly Mood[] expressions =
    [
        Moods.Normal,
        new("damage", Eyes.Pressed, Mouth.Teeth, BrowsUp: -5, BrowsTurn: 12),
        new("close", Eyes.Shut, Mouth.Smile),
        new("happy", Eyes.Smiling, Mouth.Laugh, BrowsUp: 4, Blush: true),
    ];

    public static void Build(Mannequin body, Look look)
    {
        var head = Solids.Stack(16, [.. HeadDrawing.Skull.Reverse()
            .Select(d => new Level(Middle - d.Y * Unit, d.X * Unit, Depth(d.Y, d.X), ForwardShift(d.Y)))]);
        body.AddToHead(WithFaceTexture(head.In(look.Skin.Base)).LitTowards(new(0, 0.55f, 0.5f)), "PG_Neck", Sculpture.Face);
        body.Add(Solids.Stack(8, new Level(0.63f, 0.04f), new(0.72f, 0.036f)).In(look.Skin.Dark), "PG_Neck");
        HairModel.Build(body, look);
    }

    /// <summary>Returns the height of a point of the drawn head on the 3D figure, in metres.</summary>
    public static float HeightOf(float y) => Middle - y * Unit;

    /// <summary>Returns the point on the surface of the 3D head that is drawn at (x, y). A positive "lift" moves the point away from the head.</summary>
    public static Vector3 PointOnHead(float x, float y, float lift = 0)
    {
        float half = HalfWidth(y) + lift, side = Math.Clamp(x / MathF.Max(half, 1), -1, 1);
        return new(-x * Unit, Middle - y * Unit, (Depth(y, half) + lift * Unit) * MathF.Sqrt(1 - side * side) + ForwardShift(y));
    }

    public static float HalfWidth(float y)
    {
        var skull = HeadDrawing.Skull;
        int next = Array.FindIndex(skull, d => d.Y > y);
        if (next <= 0) return next == 0 ? 0 : 45;
        float t = (y - skull[next - 1].Y) / (skull[next].Y - skull[next - 1].Y);
        return float.Lerp(skull[next - 1].X, skull[next].X, t);
    }

    static float Depth(float y, float half) => half * Unit * (y > 40 ? 0.92f : 1);

    /// <summary>Returns how far the face is moved forward at a height, in metres; 0 for its upper part.</summary>
    static float ForwardShift(float y) => Math.Clamp((y - 20) / 86, 0, 1) * 0.045f;

    /// <summary>
    /// Puts the texture of the face on the front of the head. Triangles that reach the back of the head show only the empty corner of the texture. Otherwise
    /// they would show a stretched part of the face.
    /// </summary>
    static Solid WithFaceTexture(Solid head) => new([.. head.Corners.Chunk(3)
        .SelectMany(t => t.Any(c => c.At.Z < 0) ? t : t.Select(c => c with { Uv = PointInTexture(c.At) }))]);

    static Vector2 PointInTexture(Vector3 at)
    {
        float x = Math.Clamp(-at.X / Unit, texturedArea.Left, texturedArea.Right), y = Math.Clamp((Middle - at.Y) / Unit, texturedArea.Top, texturedArea.Bottom);
        return new((x - texturedArea.Left) / texturedArea.Width, (y - texturedArea.Top) / texturedArea.Height / expressions.Length);
    }

    public static SKBitmap DrawFaceTexture(Look look)
    {
        int width = (int)(texturedArea.Width * Density), height = (int)(texturedArea.Height * Density);
        var bitmap = new SKBitmap(width, height * expressions.Length, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        for (int i = 0; i < expressions.Length; i++)
        {
            canvas.Save();
            canvas.ClipRect(new(0, height * i, width, height * (i + 1)));
            canvas.Translate(0, height * i);
            canvas.Scale(Density);
            canvas.Translate(-texturedArea.Left, -texturedArea.Top);
            var sketch = new Sketch(canvas);
            var face = new Face(sketch, look.Skin, look.EyeColor, look.HairColor, look.Eyes);
            face.Draw(expressions[i]);
            look.ForEachGarment((garment, worn) => (garment as Hat)?.Paint(sketch, worn));
            face.DrawBrows(expressions[i]);
            canvas.Restore();
        }
        return bitmap;
    }
}
