using System.Diagnostics;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Plays a dungeon many times and sums up how it went.</summary>
sealed class Trial
{
    /// <summary>A run that takes longer hangs.</summary>
    public const int MostTurns = 30_000;
    const int MostComplaints = 5;

    readonly List<string> complaints = [];
    readonly SortedDictionary<string, int> outcomes = [];
    readonly SortedDictionary<int, int> lostOn = [];
    readonly Dictionary<string, int> slayers = [];
    int runs, wins, turns, meals, falls, levels, score, stars, lowest;

    public static string Of(GameTables tables, Dungeon dungeon, Func<ulong, Setup> prepare, int count)
    {
        var trial = new Trial();
        var watch = Stopwatch.StartNew();
        for (ulong seed = 1; seed <= (ulong)count; seed++) trial.Play(seed, () => Run.Begin(tables, prepare(seed)));
        string how = List(trial.outcomes, ", ", outcome => $"{outcome.Key} {outcome.Value * 100 / trial.runs}%");
        return $"{dungeon.Code} {dungeon.Name} (level {dungeon.Level}): {how}\n{trial.Report}\n  {trial.turns / watch.Elapsed.TotalSeconds:N0} turns a second";
    }

    /// <returns>The run when it is over; none if something went wrong.</returns>
    public Run? Play(ulong seed, Func<Run> begin)
    {
        runs++;
        try
        {
            var run = begin();
            Play(run);
            Count(run);
            return run.Ending == null ? null : run;
        }
        catch (Exception failure)
        {
            complaints.Add($"seed {seed}: {failure}");
            return null;
        }
    }

    void Play(Run run)
    {
        var pilot = new Pilot(run);
        var names = new Dictionary<int, string>();
        int least = 100;
        for (int turn = 0; run.Ending == null && turn < MostTurns; turn++, turns++)
        {
            var command = pilot.Choose();
            if (run.Do(command) is var refusal and not Refusal.None)
            {
                complaints.Add($"seed {run.Setup.Seed}, turn {turn}: {command} was refused: {refusal}");
                break;
            }
            least = Math.Min(least, run.Party.Members.Sum(member => member.Hp) * 100 / run.Party.Members.Sum(member => member.MostHp));
            string? fate = null;
            foreach (var happened in run.TakeEvents())
            {
                if (happened is Appeared newcomer) names[newcomer.Who] = run.Tables.Species[newcomer.Species].Name;
                fate = FateOf(run, happened) ?? fate;
                if (happened is not Fell fall || run.Party.Find(fall.Who) == null) continue;
                string slayer = names.GetValueOrDefault(fall.By) ?? fate ?? "？";
                slayers[slayer] = slayers.GetValueOrDefault(slayer) + 1;
            }
        }
        lowest += least;
    }

    /// <summary>What may wound somebody without anybody being to blame.</summary>
    static string? FateOf(Run run, Event happened) => happened switch
    {
        TrapSprung trap => run.Tables.Items[trap.Type].Name,
        ItemUsed use => run.Tables.Items[use.Type].Name,
        Acted { Power: var power } => power,
        Wounded { By: 0 } wound when run.Party.Find(wound.Who) is { Belly: 0 } => "hunger",
        RoundBegan => "status",
        _ => null,
    };

    void Count(Run run)
    {
        string outcome = run.Ending?.ToString() ?? "stuck";
        outcomes[outcome] = outcomes.GetValueOrDefault(outcome) + 1;
        falls += run.Tally.Falls;
        meals += run.Tally.Meals;
        if (run.Ending == Outcome.Clear)
        {
            wins++;
            levels += run.Party.Leader.Level;
            score += run.Result!.Score.Sum;
            stars += run.Result.Score.Stars;
            return;
        }
        lostOn[run.FloorNumber] = lostOn.GetValueOrDefault(run.FloorNumber) + 1;
        if (run.Ending != Outcome.Dead) complaints.Add($"seed {run.Setup.Seed}: {outcome} on floor {run.FloorNumber}");
    }

    static string List<T>(IEnumerable<T> things, string separator, Func<T, string> tell) => string.Join(separator, things.Select(tell));

    static double Average(int sum, int count) => Math.Round(sum / (double)Math.Max(1, count), 1);

    public string Report => string.Join('\n', [
        $"  a run: {turns / runs} turns, {Average(meals, runs)} meals, {Average(falls, runs)} falls, {Average(lowest, runs)}% life in the worst moment",
        $"  a clear: level {Average(levels, wins)}, score {score / Math.Max(1, wins)}, {Average(stars, wins)} stars",
        $"  fell by {List(slayers.OrderByDescending(slayer => slayer.Value).Take(6), " ", slayer => $"{slayer.Key}{slayer.Value}")}",
        $"  lost on floor {List(lostOn, " ", floor => $"{floor.Key}:{floor.Value}")}",
        .. complaints.Take(MostComplaints).Select(complaint => "  ! " + complaint),
    ]);
}
