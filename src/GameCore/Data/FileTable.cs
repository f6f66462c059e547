using System.Numerics;

namespace Quorlane.GameCore.Data;

/// <summary>What a file shows of a look. The client asks by these numbers.</summary>
enum FileKind
{
    Standing, Eyes, Face, OnePicture, Turn, Model, Movements, SkillMovements, Effect2d, Mark, Gimmick, Water, Bottom, ItemIcon = 16, ItemPicture,
}

/// <summary>The model of a weapon or shield, the bone that holds it, and where its effects begin above the hand.</summary>
sealed record Held(string Model, string Bone, Vector3 Tip);

/// <summary>Somebody's model, how broad its shadow is, and how high it flies.</summary>
/// <param name="Skin">A picture that lies on the whole model.</param>
/// <param name="Pace">How much faster than others of its body it moves.</param>
sealed record FigureLook(string Model, float Shadow, bool IsMonster, string Skin = "", float Height = 0, float Pace = 1);

/// <summary>The files that show somebody or something, by the checksum of their look.</summary>
sealed class FileTable
{
    readonly Dictionary<(FileKind Kind, uint Look), string> files = [];
    readonly Dictionary<uint, FigureLook> figures = [];

    public FileTable(MasterTables tables)
    {
        foreach (string person in CodesOf("looks/characters"))
        {
            AddFigure(new(person, 1, false), People);
            Add(person, $"st_{person}", FileKind.Standing, FileKind.OnePicture);
            Add(person, Skills, FileKind.SkillMovements);
        }
        string[] characters = CodesOf("characters");
        var bodies = TableReader.ReadByCode<Body>("bodies");
        foreach (var monster in TableReader.Read<Monster>("looks/monsters"))
        {
            AddFigure(new(monster.Code, monster.Size, true, monster.Pattern == "" ? "" : monster.Code + "_skin", monster.Flies, monster.Pace), bodies[monster.Family].Movements);
            if (characters.Contains(monster.Code)) Add(monster.Code, "large_" + monster.Code, FileKind.OnePicture);
        }
        foreach (string status in Marks) Add(status, status, FileKind.Mark);
        foreach (string effect in FlatEffects) Add(effect, "Flat_" + effect, FileKind.Effect2d);
        foreach (var place in TableReader.Read<Surrounding>("looks/things"))
            if (place.Shape switch { "lake" => FileKind.Water, "land" => FileKind.Bottom, "stars" => FileKind.Gimmick, _ => default(FileKind?) } is { } kind)
                Add(place.Name, place.Name, kind);
        Movements = [People, Skills, Signs, .. bodies.Values.Select(body => body.Movements).Distinct()];

        foreach (var item in tables.Rows<dg.item.DataInfo>()) AddPictures(tables.Of<dg.item.DataInfo>(), item.Index, item.ThumbnailId);
        foreach (string guise in CodesOf("guises")) Add(guise, "Item_Guise_" + guise, FileKind.ItemIcon, FileKind.ItemPicture);
        foreach (var title in tables.Rows<xd.XTitle.DataInfo>()) AddPictures(tables.Of<xd.XTitle.DataInfo>(), title.index, title.thumbnailId);
        var creatures = tables.Of<dg.creature.DataInfo>();
        Creatures = tables.Rows<dg.creature.DataInfo>().ToDictionary(row => Crc32.Of(creatures.CodeOf(row.Index)!), row => row.GfxSymbol);

        void AddPictures(MasterTable table, uint key, uint picture)
        {
            string look = table.CodeOf(key)!, icon = tables.Words.GetValueOrDefault((table.Source.Words, picture), "");
            Add(look, icon, FileKind.ItemIcon);
            // Posters show somebody, whose face there is large too.
            Add(look, icon.Replace("UI_Face_", "LEADER_THUMBNAIL_"), FileKind.ItemPicture);
        }
    }

    sealed record Monster(string Code, string Family, float Size, string Pattern = "", float Flies = 0, float Pace = 1);
    /// <summary>A family of monsters, with the bundle that holds its movements.</summary>
    sealed record Body(string Movements);
    /// <summary>What lies around floors, among the other things.</summary>
    sealed record Surrounding(string Name, string Shape);
    sealed record Weapon(string Hand, float Tip);

    /// <summary>The bundle with the movements of people.</summary>
    const string People = "body";
    /// <summary>The one with those for skills that only people have.</summary>
    const string Skills = "body_skill";
    /// <summary>The one with those of signs over heads.</summary>
    const string Signs = "body_mark";

    public IReadOnlyDictionary<uint, FigureLook> Figures => figures;
    /// <summary>All bundles with movements.</summary>
    public IReadOnlyList<string> Movements { get; }

    /// <summary>Statuses, each with a sign over the head.</summary>
    public IReadOnlyList<string> Marks { get; } = CodesOf("statuses");

    /// <summary>What plays beside whoever speaks in a story.</summary>
    public static string[] FlatEffects { get; } = CodesOf("flat-effects");

    /// <summary>The looks of creatures, by the checksums of their codes.</summary>
    public IReadOnlyDictionary<uint, uint> Creatures { get; }

    public IReadOnlyDictionary<uint, Held> Equipment { get; } = TableReader.ReadByCode<Weapon>("looks/weapons").ToDictionary(
        row => Crc32.Of(row.Key), row => new Held(row.Key, row.Value.Hand == "left" ? "PT_L_Hand" : "PT_R_Hand", new(0, row.Value.Tip, 0)));

    static string[] CodesOf(string table) => [.. new Sheet(table).Lines.Select(line => line.Code)];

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
