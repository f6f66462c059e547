namespace Quorlane.Engine;

/// <summary>Writes the messages of the log to a file, so that the cause of a failure can be found.</summary>
public static class LogFile
{
    /// <summary>Starts a new log file. The log of the program's last run is kept as "log-before.txt".</summary>
    public static void Begin()
    {
        string path = Path.Combine(Storage.Folder, "log.txt");
        try
        {
            Directory.CreateDirectory(Storage.Folder);
            if (File.Exists(path)) File.Move(path, Path.Combine(Storage.Folder, "log-before.txt"), overwrite: true);
            // Use no buffer, so that only the current line is lost if the disk is full.
            var stream = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
            var file = TextWriter.Synchronized(new StreamWriter(stream) { AutoFlush = true });
            Log.Written += (level, text) => file.WriteLine($"{DateTime.Now:HH:mm:ss} {level}: {text}");
        }
        catch (Exception error) when (Storage.IsProblem(error)) { Log.Warning($"There is no log file: {error.Message}"); }
    }
}
