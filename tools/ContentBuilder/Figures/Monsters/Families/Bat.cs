/*
 * Builds a bat from balls, tubes and flat plates, each hung on a named bone of the flyer rig.
 * Build fills the Beast it is given and keeps nothing in the family itself. Paired shapes are
 * written only for the positive x side.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A bat: a round ball of fur with leathery wings.</summary>
sealed class Bat() : Family("flyer")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.86f, 0.02f), 0.16f);
        beast.Add(Solids.Ball(0.2f, 0.2f, 0.19f, 12, 8).At(0, 0.67f, 0), beast.Main, "PG_Neck")
            .Add(Solids.Ball(0.13f, 0.12f, 0.06f, 10, 5).At(0, 0.6f, 0.135f), beast.Second, "PG_Neck");
        beast.AddPair(Solids.Tube(5, 0.5f, _ => Vector3.UnitZ, (new(0.1f, 0.8f, 0), 0.07f), (new(0.16f, 0.92f, 0), 0.06f),
            (new(0.2f, 1.06f, 0), 0.003f)), beast.Main, "PG_Neck");
        // The two wing plates share the edge at x 0.36, from y 0.55 to 0.8, because they hang on
        // different bones. Change that edge in both, or a gap opens.
        var inner = Solids.Plate(0.014f, new(0.1f, 0.6f), new(0.2f, 0.56f), new(0.29f, 0.6f), new(0.36f, 0.55f), new(0.36f, 0.8f), new(0.12f, 0.72f))
            .At(0, 0, -0.03f);
        var outer = Solids.Plate(0.014f, new(0.36f, 0.55f), new(0.46f, 0.6f), new(0.54f, 0.56f), new(0.66f, 0.7f), new(0.52f, 0.82f), new(0.36f, 0.8f))
            .At(0, 0, -0.03f);
        beast.AddPair(inner, beast.Second, "R_Wing").AddPair(outer, beast.Second, "R_Tip");
        // The arm tubes meet at (0.36, 0.81) with the same radius of 0.018.
        beast.AddPair(Solids.Tube(5, (new(0.12f, 0.7f, -0.03f), 0.022f), (new(0.36f, 0.81f, -0.03f), 0.018f)), beast.Main, "R_Wing")
            .AddPair(Solids.Tube(5, (new(0.36f, 0.81f, -0.03f), 0.018f), (new(0.52f, 0.82f, -0.03f), 0.014f), (new(0.68f, 0.69f, -0.03f), 0.004f)),
            beast.Main, "R_Tip");
        beast.AddPair(Solids.Ball(0.03f, 0.045f, 0.03f, 6, 4).At(0.07f, 0.47f, 0), beast.Main.Dark, "Tail");
        beast.AddEyes(new(0.085f, 0.72f, 0.155f), 0.05f, 18).AddMouth(new(0, 0.62f, 0.2f), 0.05f, 0.016f);
    }
}
