namespace Quorlane.Engine;

/// <summary>Keeps what the log says during one run of the program, for whoever looks for the reason of a failure.</summary>
public static class LogFile
{
    /// <summary>Begins the file anew. A folder that takes none is no reason to stop.</summary>
    public static void Begin()
    {
        try
        {
            Directory.CreateDirectory(Storage.Folder);
            var file = TextWriter.Synchronized(new StreamWriter(Path.Combine(Storage.Folder, "log.txt")) { AutoFlush = true });
            Log.Written += (level, text) => file.WriteLine($"{DateTime.Now:HH:mm:ss} {level}: {text}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Warning($"There is no log file: {error.Message}"); }
    }
}
