using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>The names of models.</summary>
static class Looks
{
    /// <param name="Bundle">Holds the model.</param>
    /// <param name="Symbol">The client's name for the look.</param>
    public readonly record struct Look(string Bundle, uint Symbol, int Creature = 0);

    public static Look Of(Species species)
    {
        uint key = MasterTables.Shared.Of<dg.creature.DataInfo>().KeyOf(species.Code) ?? 0;
        string name = species.Code;
        return new(name, Crc32.Of(name), (int)key);
    }

    /// <summary>A party that waits for rescue looks like its leader.</summary>
    public static Look Of(Run run, Species species) => Of(species == run.Tables.FallenParty ? run.Setup.RescueLeader ?? species : species);

    /// <summary>How something looks in the hands: a weapon, a shield, or one for each hand.</summary>
    public static IEnumerable<uint> InHands(ItemType type)
    {
        var row = MasterTables.Shared.Row<dg.item.DataInfo>(MasterTables.Shared.Of<dg.item.DataInfo>().KeyOf(type.Code) ?? 0);
        return row == null ? [] : new[] { row.GfxEquipSymbol, row.GfxShieldSymbol }.Where(look => look != 0);
    }

    /// <summary>A dungeon's own place and hour, where they are not those of its terrain and difficulty.</summary>
    sealed record DungeonLook(string Place = "", string Hour = "");
    static readonly Dictionary<string, DungeonLook> own = TableReader.ReadByCode<DungeonLook>("dungeon-looks");

    /// <summary>Each place has three looks, which take turns. The harder dungeons are the same places by night.</summary>
    public static Look Of(Dungeon dungeon, int floor)
    {
        var (place, hour) = own.GetValueOrDefault(dungeon.Code) ?? new();
        if (place == "") place = dungeon.Terrain!.Code;
        if (hour == "") hour = dungeon.Data()?.Difficulty switch
        {
            dg.dungeon.DifficultyMode.DIFFICULTY_MODE_HARD => "night",
            dg.dungeon.DifficultyMode.DIFFICULTY_MODE_VERYHARD => "midnight",
            _ => "",
        };
        string bundle = $"terrain_{place}{1 + (floor - 1) % 3}";
        return new(bundle, Crc32.Of($"{bundle} {hour}".TrimEnd()));
    }

    /// <summary>Things that have a model of their own.</summary>
    sealed record Thing(string Name);
    static readonly HashSet<string> things = [.. TableReader.Read<Thing>("looks/things").Select(thing => thing.Name)];

    /// <summary>The model of a thing in the bundle of its kind. Equipment and posters lie there in a capsule, and some traps move.</summary>
    public static (string Model, int Kind) Of(ItemType type) => type.Kind switch
    {
        ItemKind.Trap when type.Code.ToLowerInvariant() is var name => (name, Core.Gimmicks.ContainsKey(Crc32.Of(name)) ? ModelKind.Gimmick : ModelKind.Trap),
        ItemKind.Gloom => ("valve", ModelKind.Gimmick),
        _ when type.Code.ToLowerInvariant() is var name && things.Contains(name) => (name, ModelKind.Item),
        _ => (type.IsEquipment || type.Kind == ItemKind.Poster ? "capsule" : $"{type.Kind}".ToLowerInvariant(), ModelKind.Item),
    };
}
