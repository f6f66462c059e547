/*
 * Draws the known part of the floor as flat squares in one mesh. Populate reads the run anew each
 * time and keeps nothing, so after a change somebody must mark the graphic dirty, as
 * WalkPanel.Refresh does. The order of the loops is the order of the layers: rim, ground, items
 * that were seen, and beings on top.
 */
using System.Numerics;
using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>The whole floor in small, as far as it is known.</summary>
sealed class FloorMap : Graphic
{
    [NotAuthored] public Run? Walked { get; set; }

    protected override void Populate(UiMesh mesh)
    {
        if (Walked is not { } run) return;
        var floor = run.Floor;
        // Rounded down so that all squares are equally large: 3.57 by 3.25 gives 3. When less than
        // one unit fits, it is 0 and only what is grown still shows.
        float unit = MathF.Floor(MathF.Min(Rect.Size.X / floor.Ground.Width, Rect.Size.Y / floor.Ground.Height));
        // The map keeps to the right edge. Row 0 touches the top, and higher rows go down from
        // there, hence the minus before cell.Y.
        var corner = new Vector2(Rect.Min.X + Rect.Size.X - floor.Ground.Width * unit, Rect.Min.Y + Rect.Size.Y);
        void Mark(Cell cell, string color, float opacity = 1, float grown = 0)
        {
            var min = corner + new Vector2(cell.X, -cell.Y - 1) * unit - new Vector2(grown);
            mesh.AddQuad(min, min + new Vector2(unit + 2 * grown), Vector2.Zero, Vector2.One, Theme.Color(color).WithAlpha(opacity).Packed);
        }
        var known = floor.Ground.Cells().Where(cell => floor.IsKnown(cell) && floor.Ground[cell] != Tile.Wall).ToArray();
        // A dark rim lets it be read on any ground.
        foreach (var cell in known) Mark(cell, "night", grown: 3);
        foreach (var cell in known) Mark(cell, floor.Ground[cell] == Tile.Water ? "azure" : "tile-other");
        // Whoever is of the party is drawn wherever it stands, others only while the run sees
        // them.
        foreach (var item in floor.Items)
            if (item.IsSeen) Mark(item.At, item.Type.IsWayOut ? "paper" : item.Type.Kind == ItemKind.Trap ? "violet" : "sp", grown: item.Type.IsWayOut ? 1 : 0);
        foreach (var being in floor.Beings)
            if (being.Side == Side.Party) Mark(being.At, being == run.Party.Leader ? "amber" : "hp", grown: 1);
            else if (run.Sees(being)) Mark(being.At, being.Side == Side.Monsters ? "coral" : "teal", grown: 1);
    }
}
