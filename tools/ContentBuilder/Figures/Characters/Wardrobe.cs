using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Equipment;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>The folder with all looks: finds what a character's row names.</summary>
sealed class Wardrobe(string folder)
{
    readonly IReadOnlyList<TableRow> weapons = Table.Read(EquipmentMaker.TableIn(folder));

    public IReadOnlyList<TableRow> Characters { get; } = Table.Read(Path.Combine(folder, "characters.tsv"));

    public Look Dress(TableRow row) => new(row, HairsOf(row), OutfitOf(row), WeaponOf(row));

    /// <summary>Every file and row that a character's looks rest on.</summary>
    public (string[] Files, TableRow[] Rows) SourcesOf(TableRow row) => ([OutfitOf(row), .. HairsOf(row)], WeaponOf(row) is { } weapon ? [row, weapon]
        : [row]);

    IEnumerable<string> HairsOf(TableRow row) => row["hair"].Split(' ').Select(name => Path.Combine(folder, "hair", name + ".xml"));
    string OutfitOf(TableRow row) => Path.Combine(folder, "outfits", row["outfit"] + ".xml");
    TableRow? WeaponOf(TableRow row) => weapons.FirstOrDefault(w => w["code"] == row["holds"]);
}
