using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Draws head, face and hair around the head's middle.</summary>
static class HeadDrawing
{
    public static SKPath Shape => Even((0, -118), (60, -104), (98, -50), (101, 10), (90, 54), (60, 88), (22, 104), (0, 106));

    public static void Draw(Sketch sketch, Tone skin, Tone iris, EyeCut cut, Hair hair, Tone color, Mood mood)
    {
        var drawing = new HairDrawing(sketch, hair, color);
        using var head = Shape;
        sketch.Cast(head, 16).Shape(head, skin, 8, 3);
        using var shadow = drawing.Shadow();
        sketch.Inside(head, () => sketch.Plain(shadow, skin.Dark));
        var face = new Face(sketch, skin, iris, color, cut);
        face.Draw(mood);
        drawing.DrawFront();
        face.DrawBrows(mood);
    }
}
