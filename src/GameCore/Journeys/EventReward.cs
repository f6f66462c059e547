using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Journeys;

/// <summary>The points that a cleared dungeon of an event brings: the more stars the party has won, the more.</summary>
/// <param name="Dress">What the clothes of the party have made of it, in percent.</param>
sealed record EventReward(string Area, int Points, int Dress)
{
    const int MaxStars = 3, PerDress = 10;

    /// <param name="rate">In percent of what is usual.</param>
    public static EventReward? Of(Run run, int rate) => run is { Ending: Outcome.Clear, Result: { } result } ? For(run, result.Score.Stars, rate) : null;

    /// <summary>What the run would bring with so many stars.</summary>
    public static EventReward? For(Run run, int stars, int rate)
    {
        if (run.Dungeon.Data() is not { MaxEventPoint: > 0 } row) return null;
        int dress = 100 + PerDress * run.Setup.Party.Count(member => member.Gear.Any(gear => IsDressFor(run.Dungeon, gear.Type)));
        int points = row.MinEventPoint + (row.MaxEventPoint - row.MinEventPoint) * stars / MaxStars;
        return new(MasterTables.Shared.Of<world.area.DataInfo>().CodeOf(row.AreaId)!, points * (rate * dress / 100) / 100, dress);
    }

    /// <summary>Clothes as people wear them there.</summary>
    static bool IsDressFor(Dungeon dungeon, ItemType type) => type is { Kind: ItemKind.Armor, Home: { } home } && home == dungeon.Terrain;
}
