using System.Globalization;
using System.Numerics;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Equipment;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Draws a weapon in the hand of a drawn figure. The picture of the weapon is made from its 3D model.</summary>
static class HeldDrawing
{
    /// <summary>The space around the grip that the picture of a weapon shows, in metres: half its width, and its height below and above the grip.</summary>
    const float Side = 0.3f, Below = 0.42f, Above = 0.86f;

    public static void Draw(Doll doll, TableRow weapon)
    {
        // Draw shields and other things for the left hand on the left arm, so that they show their front. All others are in the right hand, which holds them a
        // little below the wrist.
        if (weapon["hand"] == "left") doll.AddDrawing(Depth.Neck, () => Draw(doll, weapon, side: 1, turn: 0, new(-8, 5)));
        else doll.AddDrawing(Depth.Held, () => Draw(doll, weapon, side: -1, turn: -72, new(-16, 5)));
    }

    static void Draw(Doll doll, TableRow weapon, int side, float turn, Vector2 grip)
    {
        var canvas = doll.Sketch.Canvas;
        var arm = doll.Stance.Arm(side);
        float pixels = canvas.TotalMatrix.ScaleX / Mannequin.Unit;
        using var picture = ModelPainter.Paint((int)(Side * 2 * pixels), (int)((Below + Above) * pixels),
            new(new(0, (Above - Below) / 2, 0), Below + Above, new(4, turn)), 2.4f * canvas.TotalMatrix.ScaleX,
            new Posed(EquipmentMaker.Build(weapon), Matrix4x4.Identity));
        canvas.Save();
        canvas.Translate(arm.Wrist.X + grip.X, arm.Wrist.Y + grip.Y);
        canvas.RotateDegrees(-float.Parse(weapon["lean"], CultureInfo.InvariantCulture));
        canvas.DrawBitmap(picture, new SKRect(-Side / Mannequin.Unit, -Above / Mannequin.Unit, Side / Mannequin.Unit, Below / Mannequin.Unit),
            new SKSamplingOptions(SKFilterMode.Linear));
        canvas.Restore();
    }
}
