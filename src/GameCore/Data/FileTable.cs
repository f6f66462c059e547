using System.Numerics;

namespace Quorlane.GameCore.Data;

/// <summary>The kinds of files that belong to the look of a being or thing. The client uses the same numbers.</summary>
enum FileKind
{
    Standing, Eyes, Face, OnePicture, Turn, Model, Movements, SkillMovements, Effect2d, Mark, Gimmick, Water, Bottom, ItemIcon = 16, ItemPicture,
}

/// <summary>A weapon or shield: its model, the bone that holds it, and the offset from the hand at which its effects begin.</summary>
sealed record Held(string Model, string Bone, Vector3 Tip);

/// <summary>How a being looks: its model, the width of its shadow, and how high it hovers.</summary>
/// <param name="Skin">The name of a texture that covers the whole model; empty for none.</param>
/// <param name="Pace">The speed of its motions, where 1 is normal.</param>
sealed record FigureLook(string Model, float ShadowWidth, bool IsMonster, string Skin = "", float Height = 0, float Pace = 1);

/// <summary>Finds the files for the look of a being or thing, such as its model. The client knows a look by the CRC-32 of its name.</summary>
sealed class FileTable
{
    readonly Dictionary<(FileKind Kind, uint Look), string> files = [];
    readonly Dictionary<uint, FigureLook> figures = [];

    public FileTable(MasterTables tables)
    {
        var monsterFamilies = TableReader.ReadByCode<MonsterFamily>("bodies");
        AddPeople();
        AddMonsters(monsterFamilies);
        AddEffectsAndLandscapes();
        AddItems(tables);
        AddUnidentifiedItems();
        AddTitles(tables);
        // Collect the bundles with the motions of monsters. Several families of monsters can share a bundle.
        var motionsOfMonsters = monsterFamilies.Values.Select(family => family.Movements).Distinct();
        Movements = [PeopleMotions, SkillMotions, SignMotions, .. motionsOfMonsters];
        Creatures = MapCreaturesToLooks(tables);
    }

    static Dictionary<uint, uint> MapCreaturesToLooks(MasterTables tables)
    {
        var creatures = tables.Of<dg.creature.DataInfo>();
        // GfxSymbol is already the CRC-32 of the look's name.
        return tables.Rows<dg.creature.DataInfo>().ToDictionary(row => Crc32.Of(creatures.CodeOf(row.Index)!), row => row.GfxSymbol);
    }

    void AddPeople()
    {
        foreach (string person in CodesOf("looks/characters"))
        {
            AddFigure(new(person, ShadowWidth: 1, IsMonster: false), movements: PeopleMotions);
            // The standing picture of a person is also used as the large picture.
            Add(look: person, file: $"st_{person}", FileKind.Standing, FileKind.OnePicture);
            Add(look: person, file: SkillMotions, FileKind.SkillMovements);
        }
    }

    void AddMonsters(Dictionary<string, MonsterFamily> families)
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

    void AddEffectsAndLandscapes()
    {
        foreach (string status in Marks) Add(look: status, file: status, FileKind.Mark);
        foreach (string effect in FlatEffects) Add(look: effect, file: "Flat_" + effect, FileKind.Effect2d);
        foreach (var thing in TableReader.Read<Thing>("looks/things"))
            if (FindLandscapeKind(thing) is { } kind) Add(look: thing.Name, file: thing.Name, kind);
    }

    void AddItems(MasterTables tables)
    {
        var table = tables.Of<dg.item.DataInfo>();
        foreach (var item in tables.Rows<dg.item.DataInfo>())
        {
            string code = table.CodeOf(item.Index)!;
            string iconFile = tables.WordOf<dg.item.DataInfo>(item.ThumbnailId);
            AddIconAndPicture(code, iconFile);
        }
    }

    void AddUnidentifiedItems()
    {
        // A guise is the appearance of items that the player has not identified yet.
        foreach (string guise in CodesOf("guises")) Add(look: guise, file: "Item_Guise_" + guise, FileKind.ItemIcon, FileKind.ItemPicture);
    }

    void AddTitles(MasterTables tables)
    {
        var table = tables.Of<xd.XTitle.DataInfo>();
        foreach (var title in tables.Rows<xd.XTitle.DataInfo>())
        {
            string code = table.CodeOf(title.index)!;
            string iconFile = tables.WordOf<xd.XTitle.DataInfo>(title.thumbnailId);
            AddIconAndPicture(code, iconFile);
        }
    }

    /// <param name="code">The code of an item or title, by which the client finds its icon and its large picture.</param>
    void AddIconAndPicture(string code, string iconFile)
    {
        Add(look: code, iconFile, FileKind.ItemIcon);
        // Use a larger face for the large picture if the icon is the face of a character. Otherwise, use the icon itself.
        string pictureFile = iconFile.Replace("UI_Face_", "LEADER_THUMBNAIL_");
        Add(look: code, pictureFile, FileKind.ItemPicture);
    }

    /// <summary>Returns which kind of model file a thing has if it is a part of the landscape; null for all other things.</summary>
    static FileKind? FindLandscapeKind(Thing thing) => thing.Shape switch
    {
        "lake" => FileKind.Water,
        "land" => FileKind.Bottom,
        "stars" => FileKind.Gimmick,
        _ => null,
    };

    sealed record Monster(string Code, string Family, float Size, string Pattern = "", float Flies = 0, float Pace = 1);
    /// <summary>A family of monsters, with the bundle that contains its motions.</summary>
    sealed record MonsterFamily(string Movements);
    /// <summary>A row of the table "looks/things". Things with certain shapes, such as "lake", are parts of the landscape.</summary>
    sealed record Thing(string Name, string Shape);
    sealed record Weapon(string Hand, float Tip);

    /// <summary>The bundle with the motions of people.</summary>
    const string PeopleMotions = "body";
    /// <summary>The bundle with motions for skills that only people have.</summary>
    const string SkillMotions = "body_skill";
    /// <summary>The bundle with the motions of signs over heads.</summary>
    const string SignMotions = "body_mark";

    public IReadOnlyDictionary<uint, FigureLook> Figures => figures;
    /// <summary>The names of all bundles with motions.</summary>
    public IReadOnlyList<string> Movements { get; }

    /// <summary>The signs that can appear over heads. There is one for each status, with the same code.</summary>
    public IReadOnlyList<string> Marks { get; } = CodesOf("statuses");

    /// <summary>The codes of the 2D effects that can appear beside the speaking character in a story scene.</summary>
    public static string[] FlatEffects { get; } = CodesOf("flat-effects");

    /// <summary>Maps each creature to its model. The key is the CRC-32 of the creature's code, and the value the CRC-32 of the model's name.</summary>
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

    /// <summary>Registers a file that belongs to a look. The same file can have several kinds.</summary>
    /// <param name="look">The name of the appearance of a being or thing.</param>
    void Add(string look, string file, params ReadOnlySpan<FileKind> kinds)
    {
        foreach (var kind in kinds) files[(kind, Crc32.Of(look))] = file;
    }
}
