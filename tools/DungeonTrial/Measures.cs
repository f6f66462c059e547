using System.Diagnostics;
using Quorlane.GameCore.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Measures what has to be quick: making a floor, a turn in a crowd, and saving after it.</summary>
static class Measures
{
    const int Turns = 20_000, Crowd = 30;

    public static string Take(Func<string, string> read, Func<GameTables, ulong, Setup> prepare)
    {
        // The first row that fits is the one that counts.
        var tables = new GameTables(name => read(name).Replace("\nd6a\t", $"\ncrowd\tD11010\t1\t4\t4\t20\tslime 10; wolf 10; bat 10; golem 5\t{Crowd}\nd6a\t"));
        var (make, turn, save) = (new Stopwatch(), new Stopwatch(), new Stopwatch());
        int size = 0;
        ulong seed = 0;
        for (int turns = 0; turns < Turns;)
        {
            make.Start();
            var run = Run.Begin(tables, prepare(tables, ++seed));
            make.Stop();
            save.Start();
            size = run.Save().Length;
            save.Stop();
            var pilot = new Pilot(run);
            // Until the party has thinned them out.
            for (; run.Ending == null && run.Floor.Beings.Count >= Crowd; turns++)
            {
                turn.Start();
                run.Do(pilot.Choose());
                run.TakeEvents();
                turn.Stop();
            }
            // The first rounds only warm up.
            if (seed != 50) continue;
            turns = 0;
            foreach (var watch in new[] { make, turn, save }) watch.Reset();
        }
        return $"a floor {make.Elapsed.TotalMilliseconds / (seed - 50):0.00} ms; {Turns / turn.Elapsed.TotalSeconds:N0} turns a second with {Crowd} monsters; a save of {size} bytes {save.Elapsed.TotalMilliseconds / (seed - 50):0.00} ms";
    }
}
