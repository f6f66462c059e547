using System.Diagnostics;
using Quorlane.DungeonTrial;
using Quorlane.GameCore.Rules;

// DungeonTrial [DUNGEON|all] [--runs N] [--party a,b,c]     plays by itself and tells how far it came
// DungeonTrial DUNGEON --watch SEED [--party a,b,c]         shows one run turn by turn
const int MostTurns = 30_000;

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at ? args.ElementAtOrDefault(at + 1) : null;
string[] party = Option("--party")?.Split(',') ?? [];

var tables = GameTables.From("content/tables");
foreach (string problem in tables.Problems) Console.WriteLine(problem);
var dungeons = tables.Dungeons.Where(dungeon => args.Length == 0 || args[0] == "all" || args[0] == dungeon.Code).ToArray();

if (Option("--watch") is { } seed) Watch(dungeons[0], ulong.Parse(seed));
else foreach (var dungeon in dungeons) Play(dungeon, int.Parse(Option("--runs") ?? "200"));

void Watch(Dungeon dungeon, ulong seed)
{
    var run = new Run(tables, Parties.For(tables, dungeon, seed, party));
    var narrator = new Narrator(run);
    var pilot = new Pilot(run);
    int shown = 0;
    for (int turn = 0; run.Ending == null && turn < MostTurns; turn++)
    {
        string[] lines = [.. narrator.Tell(run.TakeEvents())];
        if (shown != run.FloorNumber || turn % 60 == 0) Console.WriteLine(Screen.Draw(run, false));
        shown = run.FloorNumber;
        var command = pilot.Choose();
        foreach (string line in lines) Console.WriteLine("  " + line);
        Console.WriteLine($"{run.Clock.RoundsHere,4} {pilot.Errand} {command}");
        run.Do(command);
    }
    foreach (string line in narrator.Tell(run.TakeEvents())) Console.WriteLine("  " + line);
    Console.WriteLine(Screen.Draw(run, true));
}

void Play(Dungeon dungeon, int runs)
{
    var outcomes = new SortedDictionary<string, int>();
    var floors = new SortedDictionary<int, int>();
    var killers = new Dictionary<string, int>();
    int complaints = 0;
    void Complain(string text)
    {
        if (complaints++ < 5) Console.WriteLine(text);
    }
    long worst = 0;
    long turns = 0, rounds = 0, falls = 0, levels = 0, wins = 0, stars = 0;
    var watch = Stopwatch.StartNew();
    for (int i = 1; i <= runs; i++)
    {
        var run = new Run(tables, Parties.For(tables, dungeon, (ulong)i, party));
        var pilot = new Pilot(run);
        int turn = 0, least = 100;
        var names = new Dictionary<int, string>();
        while (run.Ending == null && turn++ < MostTurns)
        {
            var command = pilot.Choose();
            if (run.Do(command) is var refusal and not Refusal.None)
            {
                Complain($"{dungeon.Code} seed {i}, turn {turn}: {command} was refused: {refusal}");
                break;
            }
            least = Math.Min(least, run.Party.Members.Sum(member => member.Hp) * 100 / run.Party.Members.Sum(member => member.MostHp));
            foreach (var happened in run.TakeEvents())
                if (happened is Appeared { Side: not Side.Party } newcomer) names[newcomer.Who] = tables.Species[newcomer.Species].Name;
                else if (happened is Fell fall && fall.Who <= party.Length + 3 && names.GetValueOrDefault(fall.By, "その他") is var killer) killers[killer] = killers.GetValueOrDefault(killer) + 1;
        }
        worst += least;
        string outcome = run.Ending?.ToString() ?? "stuck";
        if (run.Ending == null || run.Ending == Outcome.Escape) Complain($"{dungeon.Code} seed {i}: {outcome} on floor {run.FloorNumber}");
        outcomes[outcome] = outcomes.GetValueOrDefault(outcome) + 1;
        if (run.Ending != Outcome.Clear) floors[run.FloorNumber] = floors.GetValueOrDefault(run.FloorNumber) + 1;
        turns += turn;
        rounds += run.Clock.Rounds;
        falls += run.Tally.Falls;
        if (run.Ending != Outcome.Clear) continue;
        wins++;
        levels += run.Party.Leader.Level;
        stars += run.Result!.Stars;
    }
    Console.WriteLine($"{dungeon.Code} {dungeon.Name}: {string.Join(", ", outcomes.Select(o => $"{o.Key} {o.Value * 100 / runs}%"))}; "
        + $"{turns / runs} turns, {falls / (double)runs:0.0} falls, level {levels / (double)Math.Max(1, wins):0.0} at the end, {stars / (double)Math.Max(1, wins):0.0} stars; "
        + $"worst moment {worst / runs}% HP; fell by {string.Join(' ', killers.OrderByDescending(k => k.Value).Take(6).Select(k => $"{k.Key}{k.Value}"))}; lost on {string.Join(' ', floors.Select(f => $"{f.Key}:{f.Value}"))}; {turns * 1000 / Math.Max(1, watch.ElapsedMilliseconds)} turns/s");
}
