using System.IO.Compression;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>
/// Records the runs that the tests replay. The tables of the game are saved beside them, so that later changes of the game do not affect these tests.
/// </summary>
static class Shelf
{
    static readonly string[] Dungeons = ["D11001", "D11003", "D11006"];

    public static void Fill(string folder, Func<string, string> read, Func<GameTables, Dungeon, ulong, Setup> prepare)
    {
        using var zip = new ZipArchive(File.Create(Path.Combine(folder, "tables.zip")), ZipArchiveMode.Create);
        var tables = new GameTables(name =>
        {
            string text = read(name);
            using var entry = new StreamWriter(zip.CreateEntry(name, CompressionLevel.SmallestSize).Open());
            entry.Write(text);
            return text;
        });
        foreach (string code in Dungeons)
        {
            // Record the first run that clears the dungeon, because it has seen all floors.
            for (ulong seed = 1; ; seed++)
                if (Record(tables, prepare(tables, tables.Dungeons[code], seed)) is { } recording)
                {
                    File.WriteAllBytes(Path.Combine(folder, code + ".run"), recording.Save(tables));
                    break;
                }
        }
    }

    static Recording? Record(GameTables tables, Setup setup)
    {
        var recording = new Recording(setup);
        var run = Run.Begin(tables, setup);
        var pilot = new Pilot(run);
        run.TakeEvents();
        while (run.Ending == null)
        {
            var command = pilot.ChooseCommand();
            run.Do(command);
            recording.Add(command, run.TakeEvents());
        }
        return run.Ending == Outcome.Clear ? recording : null;
    }
}
