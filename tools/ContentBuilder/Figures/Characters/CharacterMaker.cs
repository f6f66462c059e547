using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Makes everything that shows a character from its row of looks.</summary>
sealed class CharacterMaker : IContentMaker
{
    public string CodeFolder => "Figures/Characters";
    public IEnumerable<string> SharedCode => ["Figures/Shapes", "Figures/Drawing"];

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        string folder = Path.Combine(content.Path, "looks"), rig = Path.Combine(folder, "rigs", "human.xml");
        var rows = Table.Read(Path.Combine(folder, "characters.tsv"));
        yield return new("icon", "faces", [.. rows.SelectMany(r => Look.Files(r, folder) is var (hair, outfit) ? hair.Append(outfit) : []).Distinct()], output =>
            Atlas.Write(rows.AsParallel().AsOrdered().Select(r => new Picture("UI_Face_" + r["code"], Portrait.Icon(new Look(r, folder)))), output, "faces")) { Rows = rows };
        foreach (var row in rows)
        {
            string code = row["code"];
            var (hair, outfit) = Look.Files(row, folder);
            Part Make(string bundle, Action<Look, PartOutput> make, params string[] more) =>
                new(bundle, bundle, [outfit, .. hair, .. more], output => make(new Look(row, folder), output)) { Rows = [row] };

            yield return Make(code, (look, output) =>
            {
                output.Write(code + ".model", BodyModel.Build(look, new Rig(rig).Skeleton).ToModel(look.Measures.Size).Write);
                using var face = HeadModel.Face(look);
                output.Write($"{code}_face.png", Atlas.EncodePremultiplied(face));
            }, rig);
            foreach (var mood in Moods.Standing)
            {
                string name = mood.Name == "" ? $"st_{code}" : $"st_{code}_{mood.Name}";
                yield return Make(name.ToLowerInvariant(), (look, output) => Atlas.Write([new(name, Portrait.Standing(look, mood))], output));
            }
        }
    }
}
