using System.Globalization;
using System.Numerics;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Equipment;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Puts a picture of a weapon's model into the hand of a drawn figure that it belongs to.</summary>
static class HeldDrawing
{
    /// <summary>The part of the world around the grip that is shown, in metres: half the width, below and above.</summary>
    const float Side = 0.3f, Below = 0.42f, Above = 0.86f;

    public static void Draw(Doll doll, TableRow weapon)
    {
        // Shields are on the left arm, and show their front. The other hand closes around things a little beyond the wrist.
        if (weapon["hand"] == "left") doll.At(Depth.Neck, () => Draw(doll, weapon, side: 1, turn: 0, new(-8, 5)));
        else doll.At(Depth.Held, () => Draw(doll, weapon, side: -1, turn: -72, new(-16, 5)));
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
