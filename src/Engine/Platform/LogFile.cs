namespace Quorlane.Engine;

/// <summary>Keeps what the log says, for whoever looks for the reason of a failure.</summary>
public static class LogFile
{
    /// <summary>Begins a new file, and keeps that of the last run of the program beside it. A folder that takes none is no reason to stop.</summary>
    public static void Begin()
    {
        string path = Path.Combine(Storage.Folder, "log.txt");
        try
        {
            Directory.CreateDirectory(Storage.Folder);
            if (File.Exists(path)) File.Move(path, Path.Combine(Storage.Folder, "log-before.txt"), overwrite: true);
            // Without a buffer, a line that finds no room on the disk is lost alone.
            var stream = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
            var file = TextWriter.Synchronized(new StreamWriter(stream) { AutoFlush = true });
            Log.Written += (level, text) => file.WriteLine($"{DateTime.Now:HH:mm:ss} {level}: {text}");
        }
        catch (Exception error) when (Storage.IsProblem(error)) { Log.Warning($"There is no log file: {error.Message}"); }
    }
}
