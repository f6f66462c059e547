using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Equipment;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Finds the hair, outfit and weapon that the row of a character names, in the folder content/looks.</summary>
sealed class Wardrobe(string folder)
{
    readonly IReadOnlyList<TableRow> weapons = Table.Read(EquipmentMaker.TableIn(folder));

    public IReadOnlyList<TableRow> Characters { get; } = Table.Read(Path.Combine(folder, "characters.tsv"));

    public Look LookOf(TableRow row) => new(row, HairsOf(row), OutfitOf(row), WeaponOf(row));

    /// <summary>Returns all files and table rows that the look of a character depends on.</summary>
    public (string[] Files, TableRow[] Rows) SourcesOf(TableRow row) => ([OutfitOf(row), .. HairsOf(row)], WeaponOf(row) is { } weapon ? [row, weapon]
        : [row]);

    IEnumerable<string> HairsOf(TableRow row) => row["hair"].Split(' ').Select(name => Path.Combine(folder, "hair", name + ".xml"));
    string OutfitOf(TableRow row) => Path.Combine(folder, "outfits", row["outfit"] + ".xml");
    TableRow? WeaponOf(TableRow row) => weapons.FirstOrDefault(w => w["code"] == row["holds"]);
}
