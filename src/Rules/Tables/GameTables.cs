using Quorlane.Records;

namespace Quorlane.Rules;

/// <summary>All tables that describe dungeons, monsters, characters and items.</summary>
public sealed class GameTables
{
    static readonly Lazy<GameTables> shared = new(() => new(Sheet.Text));

    /// <summary>The tables of the installed game. They never change, so all threads can use them.</summary>
    public static GameTables Shared => shared.Value;

    /// <summary>Reads all tables.</summary>
    /// <param name="read">Returns the text of a table by its name.</param>
    public GameTables(Func<string, string> read)
    {
        var reader = new TableReader(read);
        Terrains = Open<Terrain>("terrains");
        Parts = Open<RoomPart>("rooms");
        Statuses = Open<Status>("statuses");
        Skills = Open<Skill>("skills");
        Classes = Open<CharacterClass>("classes");
        Species = Open<Species>("characters", "monsters");
        Items = Open<ItemType>("items", "equipment", "fixtures");
        Guises = Open<Guise>("guises");
        Dungeons = Open<Dungeon>("dungeons", "journeys");
        Stages = Open<Stage>("floors", "journey-floors");
        reader.Fill();
        Problems = reader.Problems;

        PlainStrike = Skills["strike"];
        Fate = Items["TRAP_FATE"];
        Nap = Statuses["nap"];
        Seething = Statuses["seething"];
        BrokenDown = Statuses["broken"];
        Keeper = Species["keeper"];
        Guard = Species["guard"];
        FallenParty = Species["fallen"];
        Money = Items["MONEY_EN"];
        Door = Items["DOOR_1"];
        // "Kurayami" means darkness.
        Gloom = Items["KURAYAMI_1"];
        DoorValve = Items.Find("VALVE_DOOR");
        Portal = Items["STAIRS_PORTAL"];
        Stairs = Items["STAIRS_DOWN"];
        Exit = Items["STAIRS_EXIT"];
        Chests = [.. Items.Where(type => type.Kind == ItemKind.Chest)];
        Ores = [.. Items.Where(type => type.Kind == ItemKind.Ore)];

        Table<T> Open<T>(params string[] files) where T : Row, new()
        {
            var table = new Table<T>();
            reader.Open(files, code => table.Add(code, new()), table.Find);
            return table;
        }
    }

    /// <summary>Reads the tables in a folder.</summary>
    public static GameTables From(string folder) => new(name => File.ReadAllText(Path.Combine(folder, name + ".tsv")));

    /// <summary>The errors in the tables. Each is one line of text.</summary>
    public IReadOnlyList<string> Problems { get; }

    public Table<Terrain> Terrains { get; }
    public Table<RoomPart> Parts { get; }
    public Table<Status> Statuses { get; }
    public Table<Skill> Skills { get; }
    public Table<CharacterClass> Classes { get; }
    public Table<Species> Species { get; }
    public Table<ItemType> Items { get; }
    public Table<Guise> Guises { get; }
    public Table<Dungeon> Dungeons { get; }
    public Table<Stage> Stages { get; }

    // Rows that the rules use by name.
    internal Skill PlainStrike { get; }
    /// <summary>Not a real item. It stands for the cause of changes that no being has caused, such as damage by hunger or poison.</summary>
    internal ItemType Fate { get; }
    internal Status Nap { get; }
    internal Status Seething { get; }
    internal Status BrokenDown { get; }
    internal Species Keeper { get; }
    internal Species Guard { get; }
    public Species FallenParty { get; }
    internal ItemType Money { get; }
    internal ItemType Door { get; }
    internal ItemType Gloom { get; }
    /// <summary>A valve that opens all doors of the floor; null if the tables contain none.</summary>
    internal ItemType? DoorValve { get; }
    internal ItemType Portal { get; }
    internal ItemType Stairs { get; }
    internal ItemType Exit { get; }
    internal IReadOnlyList<ItemType> Chests { get; }
    internal IReadOnlyList<ItemType> Ores { get; }

    /// <summary>Returns what leads away from the party's floor: an exit from the last floor, and stairs from all others.</summary>
    internal ItemType WayOut(Run run) => run.IsLastFloor ? Exit : Stairs;
}
