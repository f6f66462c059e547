/*
 * Makes a domed plate with a trim-coloured rim for each shoulder. Draw and Build both ask IsWornOn
 * first, so the picture and the figure agree on which sides have one.
 */
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>Shoulder plates. Attributes in outfit files: "wide" is how far they stand out. "only" is "left" or "right" for a single plate.</summary>
sealed class Pauldrons : Garment
{
    public override void Draw(Doll doll, Worn worn) => doll.ForBothSides(side =>
    {
        if (!IsWornOn(worn, side)) return;
        float shoulder = doll.Measures.HalfWidth(Measures.ShoulderY), size = shoulder / 2 + worn.Number("wide", 0);
        var at = doll.Edge(side, Measures.ShoulderY + 8, -shoulder * 0.22f);
        // Maps plate coordinates to the picture: x counts outwards from the body on either side, y
        // counts down, and 1 is the plate's size.
        Drawing.Dot Point(float x, float y, bool sharp = false) => new(at.X + side * x * size, at.Y + y * size, sharp);
        doll.AddShape(Depth.Arms, ClosedPath(Point(-0.75f, 0.35f, true), Point(-0.72f, -0.55f), Point(0, -0.95f), Point(0.85f, -0.5f), Point(1.15f, 0.6f, true),
            Point(0.2f, 0.72f)), worn.Trim, 5);
        // This smaller outline leaves the trim visible as a rim, widest at the lower edge, where
        // the outer corner is at 0.34 instead of 0.6.
        doll.AddShape(Depth.Arms, ClosedPath(Point(-0.62f, 0.12f, true), Point(-0.6f, -0.5f), Point(0, -0.86f), Point(0.75f, -0.48f), Point(0.98f, 0.34f, true),
            Point(0.2f, 0.42f)), worn.Color, 9);
    });

    public override void Build(Mannequin body, Worn worn) => body.ForBothSides(side =>
    {
        if (!IsWornOn(worn, side)) return;
        float size = 0.074f + worn.Number("wide", 0) * 0.002f;
        var plate = Solids.Stack(10, new Level(-0.035f, size * 1.1f, size * 1.15f), new(-0.015f, size * 1.08f, size * 1.12f),
            new(0.02f, size * 0.85f, size * 0.9f), new(0.042f, size * 0.3f), new(0.045f, 0));
        // The limit of -0.02 is a height within the plate itself, so the colours must be chosen
        // before the plate is tilted and moved to the shoulder.
        body.Add(plate.In(at => at.Y < -0.02f ? worn.Trim.Base : worn.Color.Base).Turned(0, 0, -24).At(0.142f, 0.612f, 0).OnSide(side),
            Mannequin.SideLetter(side) + "_Arm");
    });

    /// <summary>
    /// A positive side is "left". Any other text in "only", or none, gives both plates.
    /// </summary>
    static bool IsWornOn(Worn worn, int side) => worn.Text("only") is not ("left" or "right") || worn.Text("only") == (side > 0 ? "left" : "right");
}
