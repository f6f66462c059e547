using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A slime in the form of a drop, with a face.</summary>
sealed class Slime() : Family("blob")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.52f, 0), 0.2f);
        beast.Add(Solids.Stack(14, new Level(0, 0.28f), new(0.05f, 0.34f), new(0.16f, 0.355f), new(0.28f, 0.32f), new(0.4f, 0.22f), new(0.49f, 0.1f),
            new(0.55f, 0.03f, 0.03f, -0.02f), new(0.57f, 0)), beast.Main, "Pelvis");
        beast.Add(Solids.Stack(14, new Level(0, 0.36f), new(0.018f, 0.37f), new(0.03f, 0.33f)), beast.Main.Dark, "Pelvis");
        // Add wet highlights in front and at the back, so that the slime looks like a drop from both sides. Then add bubbles.
        var shine = Solids.Ball(0.05f, 0.08f, 0.02f, 7, 4).Turned(-38, 32, -24).At(0.15f, 0.39f, 0.17f);
        beast.Add((shine + shine.Turned(0, 180, 0)).LitTowards(new(0, 9, 0)), "#FFFFFF", "Pelvis");
        beast.Add(Solids.Ball(0.05f, 7, 5).At(-0.36f, 0.05f, 0.12f) + Solids.Ball(0.035f, 7, 5).At(0.33f, 0.04f, 0.2f), beast.Second, "PG_root");
        beast.AddEyes(new(0.12f, 0.23f, 0.3f), 0.062f, 18, "Pelvis").AddMouth(new(0, 0.14f, 0.345f), 0.05f, 0.025f, false, "Pelvis");
    }
}
