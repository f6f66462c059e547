/*
 * Wraps one forearm and the shin of the other side, with the same limb ranges in Draw and Build so
 * that picture and model match; only the picture shows the slanted lines of the wrapping.
 */
using System.Numerics;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>Bandages around the right forearm and the left shin.</summary>
sealed class Bandage : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        doll.AddShape(doll.ArmDepth(-1), doll.Arm(-1, 0.58f, 0.98f, 3, 3), worn.Color, 5);
        doll.AddShape(Depth.Legs, doll.Leg(1, 0.5f, 0.84f, 4, 4), worn.Color, 6);
        var elbow = doll.Stance.Arm(-1).Elbow;
        var wrist = doll.Stance.Arm(-1).Wrist;
        for (int i = 1; i < 4; i++)
        {
            // The lines lie at 0.35, 0.55 and 0.75 of the way from elbow to wrist. The variables
            // captured below are declared inside the loop, so each callback keeps its own position
            // even if it runs later.
            var at = Vector2.Lerp(elbow, wrist, 0.15f + i * 0.2f);
            doll.AddDrawing(doll.ArmDepth(-1), () => doll.Sketch.DrawLine(worn.Color.Line, 2.4f, (at.X - 14, at.Y - 4), (at.X + 14, at.Y + 5)));
            float y = Measures.KneeY + i * 17, x = doll.Ankle(1).X - 4;
            doll.AddDrawing(Depth.Legs, () => doll.Sketch.DrawLine(worn.Color.Line, 2.4f, (x - 22, y + 4), (x + 22, y - 5)));
        }
    }

    public override void Build(Mannequin body, Worn worn)
    {
        body.Arm(-1, 0.58f, 0.98f, worn.Color, 3, 3);
        body.Leg(1, 0.5f, 0.84f, worn.Color, 4, 4);
    }
}
