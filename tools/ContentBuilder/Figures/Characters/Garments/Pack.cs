/*
 * Draws the pack, its pockets and the roll behind the doll and only the shoulder straps in front
 * of it, then builds the same load, without straps, as solids that hang on the chest.
 */
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>A huge backpack with a rolled blanket in the trim colour on top.</summary>
sealed class Pack : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        doll.AddShape(Depth.Behind, ClosedPath((-92, 330), (-116, 390), (-112, 470), (-80, 500), (80, 500), (112, 470), (116, 390), (92, 330)), worn.Color, 12);
        doll.ForBothSides(side => doll.AddShape(Depth.Behind, ClosedPath((side * 92, 410), (side * 132, 408), (side * 136, 458), (side * 118, 476), (side * 94, 468)),
            worn.Color, 8));
        doll.AddShape(Depth.Behind, ClosedPath((-112, 300), (-130, 318), (-118, 342), (118, 342), (130, 318), (112, 300)), worn.Trim, 9);
        // These ties run from 298 to 344, just past the roll's 300 to 342, so they reach around
        // it.
        doll.ForBothSides(side => doll.AddShape(Depth.Behind, Band((new(side * 84, 298), 6), (new(side * 88, 344), 6)), worn.Color, 3));
        doll.ForBothSides(side => doll.AddShape(Depth.Belt, Band((new(side * 36, 318), 7), (new(side * 44, 360), 7), (doll.Edge(side, 408, -2), 7)), worn.Color, 4));
    }

    public override void Build(Mannequin body, Worn worn)
    {
        var pack = Solids.Stack(10, 0.5f, new Level(0.30f, 0.12f, 0.08f), new(0.33f, 0.155f, 0.11f), new(0.56f, 0.15f, 0.11f), new(0.62f, 0.11f, 0.08f))
            .At(0, 0, -0.2f);
        // The roll is stacked upright, then turned to lie across the back. Its radius of 0.045
        // around a height of 0.655 puts its underside at 0.61, slightly inside the pack's top at
        // 0.62.
        var roll = Solids.Stack(8, new Level(-0.17f, 0.045f), new(0.17f, 0.045f)).Turned(0, 0, 90).At(0, 0.655f, -0.2f);
        var pockets = Solids.Box(0.05f, 0.12f, 0.12f, 0.015f).At(0.175f, 0.35f, -0.2f).WithMirrored();
        // Pack and pockets get their colour before the roll joins them, so the roll keeps the trim
        // colour.
        body.Add((pack + pockets).In(worn.Color.Base) + roll.In(worn.Trim.Base), "Chest");
    }
}
