namespace Quorlane.Rules;

/// <summary>The setup and all commands of a run. This is enough to play the run again exactly.</summary>
public sealed class Recording
{
    readonly List<Command> commands;

    public Recording(Setup setup)
    {
        Setup = setup;
        commands = [];
    }

    Recording(Setup setup, List<Command> commands, ulong digest)
    {
        Setup = setup;
        this.commands = commands;
        Digest = digest;
    }

    public Setup Setup { get; }
    public IReadOnlyList<Command> Commands => commands;
    /// <summary>A checksum of all events. If playing the recording again gives a different one, the rules or the tables have changed.</summary>
    public ulong Digest { get; private set; } = 14695981039346656037;

    /// <summary>Adds a command and the events that it caused.</summary>
    public void Add(Command command, IEnumerable<Event> events)
    {
        commands.Add(command);
        Digest = AddToDigest(Digest, events);
    }

    /// <summary>Plays the recording again. Returns the run and the checksum of its events.</summary>
    public (Run Run, ulong Digest) Replay(GameTables tables)
    {
        var newRecording = new Recording(Setup);
        var run = Run.Begin(tables, Setup);
        run.TakeEvents();
        foreach (var command in commands)
        {
            if (run.Do(command) != Refusal.None) break;
            newRecording.Add(command, run.TakeEvents());
        }
        return (run, newRecording.Digest);
    }

    public byte[] Save(GameTables tables) => Snapshot.Write(snapshot => Serialize(snapshot, tables));

    public static Recording Load(GameTables tables, byte[] saved) =>
        Snapshot.Read(saved, snapshot => new Recording(new(tables.Dungeons[0], 0)).Serialize(snapshot, tables));

    Recording Serialize(Snapshot snapshot, GameTables tables) =>
        new(Setup.Serialize(snapshot, tables), snapshot.List(commands, command => Command.Serialize(snapshot, command)), snapshot.LongNumber(Digest));

    /// <summary>Adds events to a checksum, and returns the new checksum. It covers the names and values of all their properties.</summary>
    static ulong AddToDigest(ulong digest, IEnumerable<Event> events)
    {
        foreach (var happened in events)
            foreach (char letter in happened.ToString()) digest = (digest ^ letter) * 1099511628211;
        return digest;
    }
}
