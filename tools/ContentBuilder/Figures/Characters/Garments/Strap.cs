/*
 * Lays a band from one shoulder to the opposite hip and hangs an optional satchel at its lower
 * end. In the picture everything is placed relative to the band's two ends; in the figure, the
 * width and front of the clothes decide where it runs.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// A strap across the chest. Attributes in outfit files: "bag" adds a satchel at the hip. "shells" adds cartridges or vials in the trim colour, but only in the
/// picture.
/// </summary>
sealed class Strap : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        Vector2 from = new(-34, 320), to = doll.Edge(1, 436, 3);
        // The middle is moved by (3, -3) so that the strap bends a little instead of running
        // straight.
        doll.AddShape(Depth.Belt, Band((from, 7), (Vector2.Lerp(from, to, 0.5f) + new Vector2(3, -3), 7), (to, 7)),
            worn.Color, 4);
        if (worn.Has("shells"))
            for (int i = 1; i < 7; i++)
            {
                // Spreads the six pieces from 0.16 to 0.83 of the way, which keeps both ends of
                // the strap free.
                var at = Vector2.Lerp(from, to, i / 7.5f + 0.03f);
                doll.AddShape(Depth.Belt, ClosedPath(Tip(at.X - 1, at.Y - 10), Tip(at.X + 7, at.Y - 6), (at.X + 1, at.Y + 9), (at.X - 7, at.Y + 5)), worn.Trim,
                    3);
            }
        if (!worn.Has("bag")) return;
        float x = to.X + 2, y = to.Y + 8;
        doll.AddShape(Depth.Belt, ClosedPath((x - 28, y), (x + 24, y - 4), (x + 30, y + 36), (x + 22, y + 50), (x - 24, y + 52), (x - 30, y + 40)), worn.Color,
            8);
        // The flap comes after the bag and covers its upper part, and the clasp then sits on the
        // flap's lower edge.
        doll.AddShape(Depth.Belt, ClosedPath(Tip(x - 30, y - 2), Tip(x + 26, y - 6), (x + 28, y + 18), (x, y + 30), (x - 29, y + 22)), worn.Color, 5);
        doll.AddShape(Depth.Belt, Oval(x, y + 26, 11, 11), worn.Trim, 3);
    }

    public override void Build(Mannequin body, Worn worn)
    {
        // Each layer already worn moves the strap further out. The larger of the two depths is
        // used for both front points, so that the strap clears the cloth at either height.
        float side = -(body.Measures.HalfWidth(440) + body.Layers + 3) * Mannequin.Unit, depth = MathF.Max(body.FrontOfCloth(365, 8), body.FrontOfCloth(416, 8));
        body.Add(Solids.Tube(5, (new(0.075f, 0.635f, 0.05f), 0.016f), (new(0.02f, 0.56f, depth), 0.016f),
            (new(side * 0.55f, 0.47f, depth), 0.016f), (new(side, 0.43f, 0.03f), 0.016f)).In(worn.Color.Base), "Chest");
        if (worn.Has("bag")) body.Add(Solids.Box(0.05f, 0.1f, 0.12f, 0.014f).At(side - 0.03f, 0.335f, 0.02f).In(worn.Color.Base), "Pelvis");
    }
}
