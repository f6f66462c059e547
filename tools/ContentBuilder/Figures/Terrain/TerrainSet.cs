using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>
/// All parts of one terrain in its colours, as its row in terrains.tsv describes them. Each part stands on a cell of 1 × 1 metre, with its middle at the
/// origin. The parts are "floor1" to "floor4"; "wall1", which is plain, and further walls with decorations on their near side; "low1" and "low2", for places
/// where a high wall would hide what is behind it; "pillar", "door", "stairsdown", "stairsup", "portal", "exit" and "water"; and "prop1" and further props.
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
            foreach (string name in NamesIn("dressing"))
            {
                walls++;
                yield return ($"wall{walls}", Make(wall(High), walls) + Make(Dressings.Of(name), walls));
            }
            for (int i = 1; i <= 2; i++) yield return ($"low{i}", Make(wall(Low), i));
            foreach (var (name, maker) in new (string, Maker)[] { ("pillar", Common.Pillar), ("door", Common.Door), ("stairsdown", Common.StairsDown),
                ("stairsup", Common.StairsUp), ("portal", Common.Portal), ("exit", Common.Exit), ("water", Common.Water) })
                yield return (name, Make(maker, 1));
            int props = 0;
            foreach (string name in NamesIn("props"))
            {
                props++;
                yield return ($"prop{props}", Make(Props.Of(name), props));
            }
        }
    }

    /// <summary>Returns a model without a skeleton. Each part has its own mesh, and further meshes for surfaces that glow or for water.</summary>
    /// <param name="hasWater">Whether to include the surface of water. The game does not need it, because it adds this surface itself.</param>
    public ModelFile ToModel(bool hasWater = false) =>
        new([], [.. Parts.SelectMany(part => Meshes(part.Name, hasWater ? part.Piece : part.Piece with { Water = null }))]);

    static IEnumerable<ModelMesh> Meshes(string name, Piece piece)
    {
        (string, Solid?, string)[] surfaces = [(name, piece.Lit, Sculpture.Flat), (name + "/glow", piece.Glow, Sculpture.Glow),
            (name + "/water", piece.Water, Sculpture.Water)];
        foreach (var (path, solid, material) in surfaces)
            if (solid != null) yield return new Sculpture(new()).Add(solid, _ => new(0, 0, 1), material).ToModel().Meshes[0] with { Name = path };
    }

    IEnumerable<string> NamesIn(string column) => row[column].Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Makes a part. The random numbers begin with the same seed each time, so that every build gives the same stones.</summary>
    Piece Make(Maker maker, int seed) => maker(colors, new Random(seed * 7919));
}
