using System.Numerics;

namespace Quorlane.GameCore.Data;

/// <summary>The kinds of files that belong to a look. The client uses the same numeric values.</summary>
enum FileKind
{
    Standing, Eyes, Face, OnePicture, Turn, Model, Movements, SkillMovements, Effect2d, Mark, Gimmick, Water, Bottom, ItemIcon = 16, ItemPicture,
}

/// <summary>A weapon or shield: its model, the bone that holds it, and the offset from the hand at which its effects begin.</summary>
sealed record Held(string Model, string Bone, Vector3 Tip);

/// <summary>How a being looks: its model, the width of its shadow, and how high it hovers.</summary>
/// <param name="Skin">The name of a texture that covers the whole model; empty for none.</param>
/// <param name="Pace">The speed of its motions, where 1 is normal.</param>
sealed record FigureLook(string Model, float Shadow, bool IsMonster, string Skin = "", float Height = 0, float Pace = 1);

/// <summary>Finds the model, motion and picture files of beings, items and landscapes. The client identifies each look by the CRC-32 of its name.</summary>
sealed class FileTable
{
    readonly Dictionary<(FileKind Kind, uint Look), string> files = [];
    readonly Dictionary<uint, FigureLook> figures = [];

    public FileTable(MasterTables tables)
    {
        var families = TableReader.ReadByCode<Body>("bodies");
        AddPeople();
        AddMonsters(families);
        foreach (string status in Marks) Add(status, status, FileKind.Mark);
        foreach (string effect in FlatEffects) Add(effect, "Flat_" + effect, FileKind.Effect2d);
        foreach (var landscape in TableReader.Read<Surrounding>("looks/things"))
            if (KindOf(landscape) is { } kind) Add(landscape.Name, landscape.Name, kind);
        Movements = [People, Skills, Signs, .. families.Values.Select(family => family.Movements).Distinct()];

        foreach (var item in tables.Rows<dg.item.DataInfo>()) AddPictures(tables.Of<dg.item.DataInfo>(), item.Index, item.ThumbnailId);
        foreach (string guise in CodesOf("guises")) Add(guise, "Item_Guise_" + guise, FileKind.ItemIcon, FileKind.ItemPicture);
        foreach (var title in tables.Rows<xd.XTitle.DataInfo>()) AddPictures(tables.Of<xd.XTitle.DataInfo>(), title.index, title.thumbnailId);
        var creatures = tables.Of<dg.creature.DataInfo>();
        Creatures = tables.Rows<dg.creature.DataInfo>().ToDictionary(row => Crc32.Of(creatures.CodeOf(row.Index)!), row => row.GfxSymbol);

        void AddPictures(MasterTable table, uint key, uint picture)
        {
            string look = table.CodeOf(key)!;
            string icon = tables.Words.GetValueOrDefault((table.Source.Words, picture), "");
            Add(look, icon, FileKind.ItemIcon);
            // The icon of a poster is a character's face, and its large picture is the large version of that face. All other items use one file for both.
            Add(look, icon.Replace("UI_Face_", "LEADER_THUMBNAIL_"), FileKind.ItemPicture);
        }
    }

    void AddPeople()
    {
        foreach (string person in CodesOf("looks/characters"))
        {
            AddFigure(new(person, Shadow: 1, IsMonster: false), People);
            Add(person, $"st_{person}", FileKind.Standing, FileKind.OnePicture);
            Add(person, Skills, FileKind.SkillMovements);
        }
    }

    void AddMonsters(Dictionary<string, Body> families)
    {
        string[] characters = CodesOf("characters");
        foreach (var monster in TableReader.Read<Monster>("looks/monsters"))
        {
            string skin = monster.Pattern == "" ? "" : monster.Code + "_skin";
            AddFigure(new(monster.Code, monster.Size, IsMonster: true, skin, monster.Flies, monster.Pace), families[monster.Family].Movements);
            // Monsters that players can also own as characters have a large picture.
            if (characters.Contains(monster.Code)) Add(monster.Code, "large_" + monster.Code, FileKind.OnePicture);
        }
    }

    /// <summary>Returns the kind of file for a landscape; null for all other things.</summary>
    static FileKind? KindOf(Surrounding thing) => thing.Shape switch
    {
        "lake" => FileKind.Water,
        "land" => FileKind.Bottom,
        "stars" => FileKind.Gimmick,
        _ => null,
    };

    sealed record Monster(string Code, string Family, float Size, string Pattern = "", float Flies = 0, float Pace = 1);
    /// <summary>A family of monsters, with the bundle that contains its motions.</summary>
    sealed record Body(string Movements);
    /// <summary>A row of the table "looks/things". Its shape tells whether the thing is a landscape around the floor, such as a lake.</summary>
    sealed record Surrounding(string Name, string Shape);
    sealed record Weapon(string Hand, float Tip);

    /// <summary>The bundle with the motions of people.</summary>
    const string People = "body";
    /// <summary>The bundle with motions for skills that only people have.</summary>
    const string Skills = "body_skill";
    /// <summary>The bundle with the motions of signs over heads.</summary>
    const string Signs = "body_mark";

    public IReadOnlyDictionary<uint, FigureLook> Figures => figures;
    /// <summary>The names of all bundles with motions.</summary>
    public IReadOnlyList<string> Movements { get; }

    /// <summary>The signs that can appear over heads. There is one for each status, with the same code.</summary>
    public IReadOnlyList<string> Marks { get; } = CodesOf("statuses");

    /// <summary>The effects that play beside the speaker in a scene of the story.</summary>
    public static string[] FlatEffects { get; } = CodesOf("flat-effects");

    /// <summary>For each creature, by the CRC-32 of its code, the CRC-32 of its look's name.</summary>
    public IReadOnlyDictionary<uint, uint> Creatures { get; }

    public IReadOnlyDictionary<uint, Held> Equipment { get; } = TableReader.ReadByCode<Weapon>("looks/weapons").ToDictionary(
        row => Crc32.Of(row.Key), row => new Held(row.Key, row.Value.Hand == "left" ? "PT_L_Hand" : "PT_R_Hand", new(0, row.Value.Tip, 0)));

    static string[] CodesOf(string table) => [.. new Sheet(table).Lines.Select(line => line.Code)];

    /// <summary>Returns the name of the file of this kind that belongs to a look; empty if there is none.</summary>
    public string Find(FileKind kind, uint look) => files.GetValueOrDefault((kind, look), "");

    /// <summary>Adds a being with its model, its motions and the pictures of its face.</summary>
    void AddFigure(FigureLook figure, string movements)
    {
        string code = figure.Model;
        figures[Crc32.Of(code)] = figure;
        Add(code, code, FileKind.Model);
        Add(code, movements, FileKind.Movements);
        Add(code, "UI_Face_" + code, FileKind.Face, FileKind.Turn);
    }

    /// <summary>Registers a file of a look under one or more kinds.</summary>
    void Add(string look, string file, params ReadOnlySpan<FileKind> kinds)
    {
        foreach (var kind in kinds) files[(kind, Crc32.Of(look))] = file;
    }
}
