/*
 * Drives a single run to its end and prints what happens in it. Watch lets the pilot choose each
 * command, while Play reads commands from the console and asks the pilot only when the line is
 * empty. Both share one run with the narrator and the pilot, and both print events once more after
 * their loop, because the last command ends the loop before its events are shown.
 */
using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Shows one run as text. It is played automatically, or by a developer at the console.</summary>
sealed class Show
{
    /// <summary>The number of turns between two pictures of the floor in automatic play.</summary>
    const int PictureEvery = 60;

    readonly Run run;
    readonly Narrator narrator;
    readonly Pilot pilot;

    public Show(GameTables tables, Setup setup)
    {
        run = Run.Begin(tables, setup);
        narrator = new(run);
        pilot = new(run);
    }

    public void Watch()
    {
        int floor = 0;
        // The limit ends a run in which the pilot is stuck.
        for (int turn = 0; run.Ending == null && turn < Playthrough.MaxTurns; turn++)
        {
            PrintEvents();
            // With 60 turns between pictures, they come at turns 0, 60, 120 and so on, and also on
            // arrival at another floor.
            if (floor != run.FloorNumber || turn % PictureEvery == 0) Console.WriteLine(Screen.Draw(run));
            floor = run.FloorNumber;
            var command = pilot.ChooseCommand();
            Console.WriteLine($"{run.Clock.RoundsHere,4} {pilot.Errand} {command}");
            run.Do(command);
        }
        PrintEvents();
        Console.WriteLine(Screen.Draw(run));
    }

    public void Play()
    {
        while (run.Ending == null)
        {
            Console.WriteLine(Screen.Draw(run));
            PrintEvents();
            Console.Write($"{run.Actor.Species.Name} > ");
            // The end of the input leaves the run unfinished.
            if (Console.ReadLine() is not { } line) return;
            try
            {
                // A refused command is only reported, and the loop asks again.
                if (run.Do(line == "" ? pilot.ChooseCommand() : Command.Read(line)) is var refusal and not Refusal.None) Console.WriteLine(refusal);
            }
            catch (Exception mistake) when (mistake is ArgumentException or FormatException)
            {
                Console.WriteLine($"Commands: {string.Join(' ', Enum.GetNames<Act>())}");
            }
        }
        PrintEvents();
    }

    void PrintEvents()
    {
        foreach (var (_, line) in narrator.Tell(run.TakeEvents()))
            if (line != null) Console.WriteLine("  " + line);
    }
}
