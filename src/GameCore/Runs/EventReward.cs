using Quorlane.GameCore.Data;
using Quorlane.GameCore.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The points that a cleared dungeon of an event brings: the more stars the party has won, the more.</summary>
sealed record EventReward(string Area, int Points)
{
    const int MostStars = 3;

    /// <param name="rate">In percent of what is usual.</param>
    public static EventReward? Of(Run run, int rate)
    {
        if (run is not { Ending: Outcome.Clear, Result: { } result } || run.Dungeon.Data() is not { MaxEventPoint: > 0 } row) return null;
        int more = (row.MaxEventPoint - row.MinEventPoint) * result.Stars / MostStars;
        return new(MasterTables.Shared.Of<world.area.DataInfo>().CodeOf(row.AreaId)!, (row.MinEventPoint + more) * rate / 100);
    }
}
