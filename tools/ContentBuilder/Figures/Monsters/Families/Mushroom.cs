/*
 * Builds a mushroom on the blob rig: the stem with its face hangs on Pelvis and the cap on
 * PG_Neck, so the cap can move apart from the face.
 */
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A mushroom with a face on its stout stem and a spotted cap.</summary>
sealed class Mushroom() : Family("blob")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.7f, 0), 0.2f);
        beast.Add(Solids.Stack(12, new Level(0, 0.17f), new(0.06f, 0.22f), new(0.2f, 0.2f), new(0.36f, 0.16f)), beast.Third, "Pelvis");
        beast.AddPair(Solids.Ball(0.06f, 0.045f, 0.05f, 7, 4).At(0.23f, 0.16f, 0.04f), beast.Third, "R_Arm")
            .AddPair(Solids.Ball(0.075f, 0.045f, 0.1f, 8, 4).At(0.1f, 0.025f, 0.06f), beast.Third.Dark, "PG_root");
        // The outline starts at the stem at 0.33, drops to 0.31 and then rises, which forms the
        // underside of the cap.
        beast.Add(Solids.Stack(14, new Level(0.33f, 0.16f), new(0.31f, 0.36f), new(0.36f, 0.42f), new(0.46f, 0.39f), new(0.58f, 0.28f),
            new(0.67f, 0.13f), new(0.7f, 0)), beast.Main, "PG_Neck");
        // The first turn tilts a spot about its own centre; the second, after the move, carries it
        // round the cap at 30, 90 and on to 330 degrees.
        beast.Add(Solid.Of(Enumerable.Range(0, 6).Select(i => Solids.Ball(0.075f, 0.03f, 0.075f, 8, 4).Turned(0, 0, -48).At(0.345f, 0.5f, 0)
            .Turned(0, i * 60 + 30, 0))) + Solids.Ball(0.09f, 0.03f, 0.09f, 8, 4).At(0, 0.69f, 0), beast.Second, "PG_Neck");
        beast.AddEyes(new(0.075f, 0.24f, 0.17f), 0.042f, 16, "Pelvis").AddMouth(new(0, 0.15f, 0.215f), 0.035f, 0.015f, false, "Pelvis");
    }
}
