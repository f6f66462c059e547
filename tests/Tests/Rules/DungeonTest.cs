using System.Runtime.CompilerServices;
using Quorlane.Rules;

namespace Quorlane.Tests;

/// <summary>
/// The base class for tests of the rules. A run begins in an empty room, and each test adds what it needs. The tables are those of the game, with a
/// training dungeon added.
/// </summary>
public abstract class DungeonTest
{
    protected static readonly GameTables Tables = new(name => Sheet.Text(name) + name switch
    {
        "dungeons" => "\nDTEST\tgrounds\tcity\t2\t1\n",
        "floors" => "\nt1\tDTEST\t1-2\t1\t1\t1\tslime 10\t0\n",
        _ => "",
    });

    protected static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;

    protected Run Run { get; private set; } = null!;
    protected Being Leader => Run.Party.Leader;

    protected Run Enter(params string[] party) => Enter(setup => setup, party);

    protected Run Enter(Func<Setup, Setup> change, params string[] party)
    {
        if (party.Length == 0) party = ["minato"];
        Run = Run
            .Begin(Tables,
            change(new Setup(Tables.Dungeons["DTEST"], 7) { Party = [.. party.Select((code, at) => new Member(at + 1, Tables.Species[code], 10))] }));
        Run.TakeEvents();
        return Run;
    }

    /// <summary>Places a monster or character beside the leader, or some steps away in a straight line.</summary>
    protected Being Meet(string species, int distance = 1, int level = 10)
    {
        var at = Directions.All.Select(direction => Leader.At.Step(direction, distance))
            .First(cell => Run.Floor.Ground.Has(cell) && Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null
            && Run.Floor.IsLineFree(Leader.At, cell));
        return Run.Spawn(Tables.Species[species], level, at)!;
    }

    protected Item Carry(string type, int count = 1)
    {
        var item = Run.NewItem(Tables.Items[type], count);
        Assert.True(Run.Bag.Add(item));
        return item;
    }

    /// <summary>Carries out a command that must succeed. Returns the events that it causes.</summary>
    protected IReadOnlyList<Event> Do(Command command)
    {
        Assert.Equal(Refusal.None, Run.Do(command));
        return Run.TakeEvents();
    }
}
