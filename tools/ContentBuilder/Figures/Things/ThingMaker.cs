/*
 * Turns rows of things.tsv into parts, one model per row. Plan only describes the parts; a model
 * is built when the part's callback calls Build, which gets a piece from the row's shape and two
 * colors and puts it on a skeleton with a single joint.
 */
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Things;

/// <summary>Makes the 3D models of the things in things.tsv, such as items and traps on dungeon floors.</summary>
sealed class ThingMaker : IContentMaker
{
    public string CodeFolder => "Figures/Things";
    public IEnumerable<string> SharedCode => ["Figures/Shapes", "Figures/Drawing"];

    public IEnumerable<Part> Plan(ContentFolder content) => Table.Read(TableIn(Path.Combine(content.Path, "looks"))).Select(row =>
        new Part(row["bundle"], row["name"], [], output => output.Write(row["name"] + ".model", Build(row).Write)) { Rows = [row] });

    public static string TableIn(string looks) => Path.Combine(looks, "things.tsv");

    public static Engine.ModelFile Build(TableRow row)
    {
        var piece = Shape.Of(row["shape"])(row["color"], row["second"]);
        var model = new Sculpture(new Skeleton().Add("Thing", "", 0, 0, 0)).Add(piece.Lit, "Thing", Shape.SurfaceOf(row["shape"]));
        // Shapes without a glowing piece leave Glow null and get only the lit surface.
        if (piece.Glow != null) model.Add(piece.Glow, "Thing", Sculpture.Glow);
        return model.ToModel();
    }
}
