using System.Globalization;

namespace Quorlane.GameCore.Data;

/// <summary>What a file shows of a look. The client asks by these numbers.</summary>
enum FileKind
{
    Standing, Eyes, Face, OnePicture, Turn, Model, Movements, SkillMovements, Effect2d, Mark, Gimmick, Water, Bottom, ItemIcon = 16, ItemPicture,
}

/// <summary>The model of a weapon or shield, the bone that holds it, and where its effects begin above the hand.</summary>
sealed record Held(string Model, string Bone, float Tip);

/// <summary>Somebody's model, and how broad its shadow is.</summary>
sealed record FigureLook(string Model, float Shadow, bool IsMonster);

/// <summary>The files that show somebody or something, by the checksum of their look.</summary>
sealed class FileTable
{
    readonly Dictionary<(FileKind Kind, uint Look), string> files = [];
    readonly Dictionary<uint, FigureLook> figures = [];

    public FileTable(MasterTables tables)
    {
        foreach (var line in new Sheet("looks/characters").Lines)
        {
            AddFigure(new(line.Code, 1, false), People);
            Add(line.Code, $"st_{line.Code}", FileKind.Standing, FileKind.OnePicture);
        }
        var movements = new Sheet("bodies").Lines.ToDictionary(body => body.Code, body => body.Cells[1]);
        foreach (var line in new Sheet("looks/monsters").Lines)
            AddFigure(new(line.Code, float.Parse(line.Cells[2], CultureInfo.InvariantCulture), true), movements[line.Cells[1]]);
        foreach (string status in Marks) Add(status, status, FileKind.Mark);
        Movements = [People, .. movements.Values.Distinct()];

        foreach (var item in tables.Rows<dg.item.DataInfo>()) AddPictures(tables.Of<dg.item.DataInfo>(), item.Index, item.ThumbnailId);
        foreach (var title in tables.Rows<xd.XTitle.DataInfo>()) AddPictures(tables.Of<xd.XTitle.DataInfo>(), title.index, title.thumbnailId);
        var creatures = tables.Of<dg.creature.DataInfo>();
        Creatures = tables.Rows<dg.creature.DataInfo>().ToDictionary(row => Crc32.Of(creatures.CodeOf(row.Index)!), row => row.GfxSymbol);

        void AddPictures(MasterTable table, uint key, uint picture) =>
            Add(table.CodeOf(key)!, tables.Words.GetValueOrDefault((table.Source.Words, picture), ""), FileKind.ItemIcon, FileKind.ItemPicture);
    }

    /// <summary>The bundle with the movements of people.</summary>
    const string People = "body";

    public IReadOnlyDictionary<uint, FigureLook> Figures => figures;
    /// <summary>All bundles with movements.</summary>
    public IReadOnlyList<string> Movements { get; }

    /// <summary>Statuses, each with a sign over the head.</summary>
    public IReadOnlyList<string> Marks { get; } = [.. new Sheet("statuses").Lines.Select(line => line.Code)];

    /// <summary>The looks of creatures, by the checksums of their codes.</summary>
    public IReadOnlyDictionary<uint, uint> Creatures { get; }

    public IReadOnlyDictionary<uint, Held> Equipment { get; } = new Sheet("looks/weapons").Lines.ToDictionary(line => Crc32.Of(line.Code), line =>
        new Held(line.Code, line.Cells[^2] == "left" ? "PT_L_Hand" : "PT_R_Hand", float.Parse(line.Cells[^1], CultureInfo.InvariantCulture)));

    /// <returns>Empty when a look has no such file.</returns>
    public string Find(FileKind kind, uint look) => files.GetValueOrDefault((kind, look), "");

    void AddFigure(FigureLook figure, string movements)
    {
        string code = figure.Model;
        figures[Crc32.Of(code)] = figure;
        Add(code, code, FileKind.Model);
        Add(code, movements, FileKind.Movements);
        Add(code, "UI_Face_" + code, FileKind.Face, FileKind.Turn);
    }

    void Add(string look, string file, params ReadOnlySpan<FileKind> kinds)
    {
        foreach (var kind in kinds) files[(kind, Crc32.Of(look))] = file;
    }
}
