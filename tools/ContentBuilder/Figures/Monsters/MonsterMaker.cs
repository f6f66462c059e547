/*
 * Plans the output files of the monsters and builds their models. Plan reads the tables and yields
 * parts, whose actions draw and write only when they are run and get their row by closure. The
 * model comes from BuildBeast, which picks the Family by name, lets it fill a new Beast and then
 * adds the extras.
 */
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.ContentBuilder.Pictures;
using Quorlane.Engine;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Monsters;

/// <summary>Makes the 3D model and all pictures of each monster in monsters.tsv. Its movements belong to its rig and are made elsewhere.</summary>
sealed class MonsterMaker : IContentMaker
{
    public string CodeFolder => "Figures/Monsters";
    public IEnumerable<string> SharedCode => ["Figures/Shapes", "Figures/Drawing"];

    /// <summary>
    /// As an iterator, this runs only while the caller enumerates it. RigOf is called during
    /// planning, so an unknown family stops the plan with a FormatException.
    /// </summary>
    public IEnumerable<Part> Plan(ContentFolder content)
    {
        string folder = Path.Combine(content.Path, "looks");
        var rows = Table.Read(Path.Combine(folder, "monsters.tsv"));
        // AsOrdered keeps the icons in table order although they are drawn in parallel, so Icon
        // must not depend on the order of the calls. The atlas covers every row, so all rig files
        // are listed.
        yield return new("icon", "monsters", content.Files("looks/rigs", "*.xml").ToArray(), output =>
            Atlas.Write(rows.AsParallel().AsOrdered().Select(r => new Picture("UI_Face_" + r["code"], MonsterPicture.Icon(r, folder))), output,
                "monsters")) { Rows = rows };
        // Add a large picture and a card for monsters that players can own as characters.
        var characters = Table.Read(Path.Combine(content.Path, "tables", "characters", "characters.tsv")).Select(row => row["code"]).ToHashSet();
        foreach (var row in rows.Where(row => characters.Contains(row["code"])))
        {
            string name = "large_" + row["code"], card = "LEADER_THUMBNAIL_" + row["code"];
            yield return new(name, name, [RigOf(row, folder)], output => Atlas.Write(LargePicture.Of(name, MonsterPicture.Large(row, folder)), output)) { Rows = [row] };
            yield return new(card.ToLowerInvariant(), card, [RigOf(row, folder)], output => Atlas.Write([new(card, MonsterPicture.Card(row, folder))], output)) { Rows = [row] };
        }
        // Add pictures for stories for the monsters that speak there.
        var actors = Table.Read(Path.Combine(content.Path, "tables", "stories", "actors.tsv")).Select(row => row["look"]).ToHashSet();
        // The set holds each look once, so a look shared by several actors gives one pair of
        // pictures.
        foreach (var row in rows.Where(row => actors.Contains(row["code"])))
        {
            yield return SinglePicture("st_" + row["code"], MonsterPicture.Standing);
            yield return SinglePicture("Drama_Chara_KomaB_" + row["code"], MonsterPicture.Glance);

            Part SinglePicture(string name, Func<TableRow, string, SKBitmap> draw) =>
                new(name.ToLowerInvariant(), name, [RigOf(row, folder)], output => Atlas.Write([new(name, draw(row, folder))], output)) { Rows = [row] };
        }
        foreach (var row in rows)
            yield return new(row["code"], row["code"], [RigOf(row, folder)], output =>
            {
                var beast = BuildBeast(row, folder);
                output.Write(row["code"] + ".model", beast.ToModel().Write);
                // An empty pattern means no skin file; the model is already written by then.
                if (row["pattern"] == "") return;
                using var skin = Pattern.Draw(row["pattern"], beast.Face);
                output.Write($"{row["code"]}_skin.png", Atlas.EncodePremultiplied(skin));
            }) { Rows = [row] };
    }

    /// <summary>
    /// For the family Wolf with the rig beast this gives beast.xml in the folder rigs. Beetle,
    /// Lizard and Rat share that file.
    /// </summary>
    public static string RigOf(TableRow row, string folder) => Path.Combine(folder, "rigs", Family.Of(row["family"]).Rig + ".xml");

    public static ModelFile Build(TableRow row, string folder) => BuildBeast(row, folder).ToModel();

    /// <summary>
    /// One Family object serves all rows of its family, so Build must keep its state in the new
    /// Beast. AddExtras comes after Build, when the body and its Crown are in place.
    /// </summary>
    static Beast BuildBeast(TableRow row, string folder)
    {
        var beast = new Beast(row, new Rig(RigOf(row, folder)).Skeleton);
        Family.Of(row["family"]).Build(beast);
        beast.AddExtras();
        return beast;
    }
}
