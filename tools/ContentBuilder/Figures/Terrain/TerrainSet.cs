using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>
/// All parts of one terrain in one set of colours, from its row. Each part stands on a cell of 1 × 1 with its middle at the origin:
/// "floor1" to "floor4"; walls that fill a cell ("wall1" plain, the others dressed on their near side), "low1" and "low2" where a wall would hide what is behind it;
/// "pillar", "door", "stairsdown", "stairsup", "portal", "exit", "water", and "prop1" and up.
/// </summary>
sealed class TerrainSet(TableRow row)
{
    const float High = 1, Low = 0.3f;

    public string Name => row["name"];

    readonly Colors colors = new(row["floor color"], row["wall color"], row["top color"], row["metal color"],
        ((Tone)row["glow color"]).Base, ((Tone)row["water color"]).Base);

    public IEnumerable<(string Name, Piece Piece)> Parts
    {
        get
        {
            var floor = Floors.Of(row["floor"]);
            var wall = Walls.Of(row["wall"]);
            for (int i = 1; i <= 4; i++) yield return ($"floor{i}", Make(floor, i));
            yield return ("wall1", Make(wall(High), 1));
            int walls = 1;
            foreach (string name in Words("dressing"))
            {
                walls++;
                yield return ($"wall{walls}", Make(wall(High), walls) + Make(Dressings.Of(name), walls));
            }
            for (int i = 1; i <= 2; i++) yield return ($"low{i}", Make(wall(Low), i));
            foreach (var (name, maker) in new (string, Maker)[] { ("pillar", Common.Pillar), ("door", Common.Door), ("stairsdown", Common.StairsDown),
                ("stairsup", Common.StairsUp), ("portal", Common.Portal), ("exit", Common.Exit), ("water", Common.Water) })
                yield return (name, Make(maker, 1));
            int props = 0;
            foreach (string name in Words("props")) yield return ($"prop{++props}", Make(Props.Of(name), props));
        }
    }

    /// <summary>A model without a skeleton: each part is a mesh, and what shines or flows a mesh below it.</summary>
    /// <param name="hasWater">In the game the surface of water is laid by itself, in the colour of the floor.</param>
    public ModelFile ToModel(bool hasWater = false) =>
        new([], [.. Parts.SelectMany(part => Meshes(part.Name, hasWater ? part.Piece : part.Piece with { Water = null }))]);

    static IEnumerable<ModelMesh> Meshes(string name, Piece piece)
    {
        (string, Solid?, string)[] surfaces = [(name, piece.Lit, Sculpture.Flat), (name + "/glow", piece.Glow, Sculpture.Glow),
            (name + "/water", piece.Water, Sculpture.Water)];
        foreach (var (path, solid, material) in surfaces)
            if (solid != null) yield return new Sculpture(new()).Add(solid, _ => new(0, 0, 1), material).ToModel().Meshes[0] with { Name = path };
    }

    IEnumerable<string> Words(string column) => row[column].Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The same stones at every build.</summary>
    Piece Make(Maker maker, int seed) => maker(colors, new Random(seed * 7919));
}
