using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The points that a cleared dungeon of an event brings: the more stars the party has won, the more.</summary>
/// <param name="Dress">What the clothes of the party have made of it, in percent.</param>
sealed record EventReward(string Area, int Points, int Dress = 100)
{
    const int MostStars = 3, PerDress = 10;

    /// <param name="rate">In percent of what is usual.</param>
    public static EventReward? Of(Run run, int rate)
    {
        if (run is not { Ending: Outcome.Clear, Result: { } result }) return null;
        int dress = 100 + PerDress * run.Setup.Party.Count(member => member.Gear.Any(gear => IsDressFor(run.Dungeon, gear.Type)));
        return For(run.Dungeon, result.Score.Stars, rate * dress / 100) is { } reward ? reward with { Dress = dress } : null;
    }

    /// <summary>Clothes as people wear them there.</summary>
    static bool IsDressFor(Dungeon dungeon, ItemType type) => type is { Kind: ItemKind.Armor, Home: { } home } && home == dungeon.Terrain;

    public static EventReward? For(Dungeon dungeon, int stars, int rate = 100)
    {
        if (dungeon.Data() is not { MaxEventPoint: > 0 } row) return null;
        int more = (row.MaxEventPoint - row.MinEventPoint) * stars / MostStars;
        return new(MasterTables.Shared.Of<world.area.DataInfo>().CodeOf(row.AreaId)!, (row.MinEventPoint + more) * rate / 100);
    }
}
