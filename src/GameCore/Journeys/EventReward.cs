using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Journeys;

/// <summary>The event points that the player gets for clearing a dungeon of an event.</summary>
/// <param name="CostumeRate">The bonus for armour that belongs to the terrain of the dungeon, where 100 means no bonus.</param>
sealed record EventReward(string Area, int Points, int CostumeRate)
{
    const int MaxStars = 3, PercentPerCostume = 10;

    /// <summary>Returns the event points of a run; null if the party has not cleared the dungeon, or if there are none.</summary>
    /// <param name="rate">In percent of the usual number.</param>
    public static EventReward? Of(Run run, int rate) => run.Ending == Outcome.Clear ? ForStars(run, run.Result!.Score.Stars, rate) : null;

    /// <summary>Returns the event points that a run would bring with the given number of stars; null if the dungeon gives none.</summary>
    public static EventReward? ForStars(Run run, int stars, int rate)
    {
        if (run.Dungeon.Data() is not { MaxEventPoint: > 0 } row) return null;
        int costumedMembers = run.Setup.Party.Count(member => member.Gear.Any(gear => IsCostumeFor(run.Dungeon, gear.Type)));
        int costumePercent = 100 + PercentPerCostume * costumedMembers;
        int points = row.MinEventPoint + (row.MaxEventPoint - row.MinEventPoint) * stars / MaxStars;
        string area = MasterTables.Shared.Of<world.area.DataInfo>().CodeOf(row.AreaId)!;
        int totalPercent = rate * costumePercent / 100;
        return new(area, points * totalPercent / 100, costumePercent);
    }

    /// <summary>Returns whether an item is armour that belongs to the terrain of the dungeon.</summary>
    static bool IsCostumeFor(Dungeon dungeon, ItemType type) => type is { Kind: ItemKind.Armor, Home: { } home } && home == dungeon.Terrain;
}
