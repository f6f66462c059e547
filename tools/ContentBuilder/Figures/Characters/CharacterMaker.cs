using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Makes everything that shows a character from its row of looks.</summary>
sealed class CharacterMaker : IContentMaker
{
    public string CodeFolder => "Figures/Characters";
    public IEnumerable<string> SharedCode => ["Figures/Shapes"];

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        string rig = Path.Combine(content.Path, "looks", "rigs", "human.xml");
        foreach (var row in Table.Read(Path.Combine(content.Path, "looks", "characters.tsv")))
            yield return new(row["code"].ToLowerInvariant(), row["code"], [rig], output => output.Write(row["code"] + ".model", Figure(row, new Rig(rig).Skeleton).ToModel().Write)) { Rows = [row] };
    }

    static Sculpture Figure(TableRow row, Skeleton skeleton)
    {
        var figure = new Sculpture(skeleton);
        Body.Build(figure, SKColor.Parse(row["skin"]), SKColor.Parse(row["second"]), SKColor.Parse(row["main"]), SKColor.Parse(row["hair color"]));
        return figure;
    }
}
