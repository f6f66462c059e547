using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Sums up the results of many runs.</summary>
static class Report
{
    const int MaxComplaints = 5, MaxSlayers = 8;

    public static string Of(Dungeon dungeon, IReadOnlyList<Playthrough> runs)
    {
        var clears = runs.Where(run => run.IsClear).ToArray();
        return string.Join('\n', [
            $"{dungeon.Code} {dungeon.Name} (level {dungeon.Level}): {Percent(runs, run => run.IsClear)}% of the parties come through",
            $"  a run: {runs.Average(run => run.Turns):0} turns, {runs.Average(run => run.Tally.Deeds.GetValueOrDefault(xd.MissionItem.Type.Eat)):0.#} meals, "
                + $"{runs.Average(run => run.Slayers.Count):0.#} falls, {runs.Average(run => run.MinLife):0}% life at the lowest point",
            .. clears.Length == 0 ? Array.Empty<string>()
                : [$"  a clear: level {clears.Average(run => run.Level):0.#}, score {clears.Average(run => run.Score):0}, {clears.Average(run => run.Stars):0.#} stars"],
            $"  lost on floor {List(Count(runs.Where(run => !run.IsClear).Select(run => run.Floor)).OrderBy(floor => floor.Key))}",
            Slayers(runs),
            .. Complaints(runs),
        ]);
    }

    /// <summary>Returns a line about who defeated members of the party, and how often. Friends should not be among them.</summary>
    public static string Slayers(IEnumerable<Playthrough> runs) =>
        $"  defeated by {List(Count(runs.SelectMany(run => run.Slayers)).OrderByDescending(slayer => slayer.Value).Take(MaxSlayers))}";

    public static IEnumerable<string> Complaints(IEnumerable<Playthrough> runs) =>
        runs.Where(run => run.Complaint != null).DistinctBy(run => run.Complaint).Take(MaxComplaints).Select(run => $"  ! seed {run.Seed}: {run.Complaint}");

    /// <summary>
    /// Returns the score that nine of ten successful parties reach without the bonus for conditions, rounded down to hundreds; 0 if no party was successful.
    /// </summary>
    public static int FittingScore(Playthrough[] clears) => clears.Length == 0 ? 0 : clears.Select(run => run.PlainScore).Order().ElementAt(clears.Length / 10) / 100 * 100;

    public static int Percent<T>(IReadOnlyCollection<T> all, Func<T, bool> isSo) => all.Count == 0 ? 0 : all.Count(isSo) * 100 / all.Count;

    public static Dictionary<T, int> Count<T>(IEnumerable<T> things) where T : notnull => things.CountBy(thing => thing).ToDictionary();

    public static string List<T>(IEnumerable<KeyValuePair<T, int>> counts) => string.Join(", ", counts.Select(count => $"{count.Key} {count.Value}"));
}
