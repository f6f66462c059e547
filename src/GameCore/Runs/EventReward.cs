using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The points that a cleared dungeon of an event brings: the more stars the party has won, the more.</summary>
sealed record EventReward(string Area, int Points)
{
    const int MostStars = 3;

    /// <param name="rate">In percent of what is usual.</param>
    public static EventReward? Of(Run run, int rate) => run is { Ending: Outcome.Clear, Result: { } result }
        ? For(run.Dungeon, result.Score.Stars, rate) : null;

    public static EventReward? For(Dungeon dungeon, int stars, int rate = 100)
    {
        if (dungeon.Data() is not { MaxEventPoint: > 0 } row) return null;
        int more = (row.MaxEventPoint - row.MinEventPoint) * stars / MostStars;
        return new(MasterTables.Shared.Of<world.area.DataInfo>().CodeOf(row.AreaId)!, (row.MinEventPoint + more) * rate / 100);
    }
}
