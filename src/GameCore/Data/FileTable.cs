using System.Globalization;

namespace Quorlane.GameCore.Data;

/// <summary>What a file shows of a look. The client asks by these numbers.</summary>
enum FileKind
{
    Standing, Eyes, Face, OnePicture, Turn, Model, Movements, SkillMovements, Effect2d, Mark, Gimmick, Water, Bottom, ItemIcon = 16, ItemPicture,
}

/// <summary>The model of a weapon or shield, the bone that holds it, and where its effects begin above the hand.</summary>
sealed record Held(string Model, string Bone, float Tip);

/// <summary>The files that show somebody or something, by the checksum of their look.</summary>
sealed class FileTable
{
    readonly Dictionary<(FileKind Kind, uint Look), string> files = [];

    public FileTable(MasterTables tables)
    {
        foreach (var (code, _) in Looks("characters"))
        {
            AddFigure(code, "body");
            Add(code, $"st_{code}", FileKind.Standing, FileKind.OnePicture);
        }
        var movements = new Sheet("bodies").Lines.ToDictionary(body => body.Code, body => body.Cells[1]);
        foreach (var (code, family) in Looks("monsters")) AddFigure(code, movements[family]);

        foreach (var item in tables.Rows<dg.item.DataInfo>()) AddPictures(tables.Of<dg.item.DataInfo>(), item.Index, item.ThumbnailId);
        foreach (var title in tables.Rows<xd.XTitle.DataInfo>()) AddPictures(tables.Of<xd.XTitle.DataInfo>(), title.index, title.thumbnailId);
        var creatures = tables.Of<dg.creature.DataInfo>();
        Creatures = tables.Rows<dg.creature.DataInfo>().ToDictionary(row => Crc32.Of(creatures.CodeOf(row.Index)!), row => row.GfxSymbol);

        void AddPictures(MasterTable table, uint key, uint picture) =>
            Add(table.CodeOf(key)!, tables.Words.GetValueOrDefault(picture, ""), FileKind.ItemIcon, FileKind.ItemPicture);
    }

    /// <summary>The looks of creatures, by the checksums of their codes.</summary>
    public IReadOnlyDictionary<uint, uint> Creatures { get; }

    public IReadOnlyDictionary<uint, Held> Equipment { get; } = new Sheet("looks/weapons").Lines.ToDictionary(line => Crc32.Of(line.Code), line =>
        new Held(line.Code, line.Cells[^2] == "left" ? "PT_L_Hand" : "PT_R_Hand", float.Parse(line.Cells[^1], CultureInfo.InvariantCulture)));

    /// <returns>Empty when a look has no such file.</returns>
    public string Find(FileKind kind, uint look) => files.GetValueOrDefault((kind, look), "");

    static IEnumerable<(string Code, string Sort)> Looks(string sheet) => new Sheet("looks/" + sheet).Lines.Select(line => (line.Code, line.Cells[1]));

    void AddFigure(string code, string movements)
    {
        Add(code, code, FileKind.Model);
        Add(code, movements, FileKind.Movements);
        Add(code, "UI_Face_" + code, FileKind.Face, FileKind.Turn);
    }

    void Add(string look, string file, params ReadOnlySpan<FileKind> kinds)
    {
        foreach (var kind in kinds) files[(kind, Crc32.Of(look))] = file;
    }
}
