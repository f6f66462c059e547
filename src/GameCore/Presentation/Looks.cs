using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>Finds the models for beings, floors and items.</summary>
static class Looks
{
    /// <param name="Bundle">The name of the bundle that contains the model.</param>
    /// <param name="Symbol">The CRC-32 by which the client finds the look.</param>
    /// <param name="Creature">The key of the being in the client's table of creatures; 0 for floors.</param>
    public readonly record struct Look(string Bundle, uint Symbol, int Creature = 0);

    public static Look Of(Species species)
    {
        uint key = MasterTables.Shared.Of<dg.creature.DataInfo>().KeyOf(species.Code) ?? 0;
        string name = species.Code;
        return new(name, Crc32.Of(name), (int)key);
    }

    /// <summary>Returns the look of a species. The species FallenParty stands for a party that waits for rescue, and looks like its leader.</summary>
    public static Look Of(Run run, Species species) => Of(species == run.Tables.FallenParty ? run.Setup.RescueLeader ?? species : species);

    /// <summary>Returns the looks of an item that a character holds. An item that is held in both hands has one look for each hand.</summary>
    public static IEnumerable<uint> InHands(ItemType type)
    {
        var row = MasterTables.Shared.Row<dg.item.DataInfo>(MasterTables.Shared.Of<dg.item.DataInfo>().KeyOf(type.Code) ?? 0);
        return row == null ? [] : new[] { row.GfxEquipSymbol, row.GfxShieldSymbol }.Where(look => look != 0);
    }

    /// <summary>The place and the time of day that a dungeon shows. If empty, its terrain and its difficulty decide.</summary>
    sealed record DungeonLook(string Place = "", string Hour = "");
    static readonly Dictionary<string, DungeonLook> specialLooks = TableReader.ReadByCode<DungeonLook>("dungeon-looks");

    const int LooksPerPlace = 3;

    /// <summary>Returns the look of a floor. Harder dungeons show the same places at night.</summary>
    public static Look Of(Dungeon dungeon, int floor)
    {
        var (place, hour) = specialLooks.GetValueOrDefault(dungeon.Code) ?? new();
        if (place == "") place = dungeon.Terrain!.Code;
        if (hour == "") hour = dungeon.Data()?.Difficulty switch
        {
            dg.dungeon.DifficultyMode.DIFFICULTY_MODE_HARD => "night",
            dg.dungeon.DifficultyMode.DIFFICULTY_MODE_VERYHARD => "midnight",
            _ => "",
        };
        // Each place has several looks, which take turns from floor to floor.
        int variant = 1 + (floor - 1) % LooksPerPlace;
        string bundle = $"terrain_{place}{variant}";
        // The client finds the look by the checksum of its name, such as "terrain_cave1 night". By day, the name contains no time.
        string name = hour == "" ? bundle : $"{bundle} {hour}";
        return new(bundle, Symbol: Crc32.Of(name));
    }

    /// <summary>A row of the table "looks/things", with the name of an item that has its own model.</summary>
    sealed record Thing(string Name);
    static readonly HashSet<string> itemsWithOwnModel = [.. TableReader.Read<Thing>("looks/things").Select(thing => thing.Name)];

    /// <summary>Returns the name of the model that shows an item on the floor, and its <see cref="ModelKind"/>.</summary>
    public static (string Model, int Kind) Of(ItemType type)
    {
        string name = type.Code.ToLowerInvariant();
        if (type.Kind == ItemKind.Trap)
        {
            // The client has another kind of model for traps that move: it calls them "gimmicks".
            bool moves = Core.Gimmicks.ContainsKey(Crc32.Of(name));
            return (name, moves ? ModelKind.Gimmick : ModelKind.Trap);
        }
        // A gloom is a closed valve. Opening it lights a dark room.
        if (type.Kind == ItemKind.Gloom) return ("valve", ModelKind.Gimmick);
        if (itemsWithOwnModel.Contains(name)) return (name, ModelKind.Item);
        if (type.IsEquipment || type.Kind == ItemKind.Poster) return ("capsule", ModelKind.Item);
        return ($"{type.Kind}".ToLowerInvariant(), ModelKind.Item);
    }
}
