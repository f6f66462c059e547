namespace Quorlane.Engine;

/// <summary>Where the game keeps what belongs to the player.</summary>
public static class Storage
{
    /// <summary>Held open as long as the program lives. The system lets go of it, however the program ends.</summary>
    static FileStream? claim;

    public static string Folder { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Quorlane");

    /// <summary>For what can be made or fetched again.</summary>
    public static string CacheFolder => Path.Combine(Folder, "cache");

    /// <summary>Another copy of the game uses the folder, and would overwrite what this one keeps.</summary>
    public static bool IsTaken { get; private set; }

    /// <summary>Takes the folder for this copy of the game, unless another one has it.</summary>
    public static void Claim()
    {
        string path = Path.Combine(Folder, "lock");
        try
        {
            Directory.CreateDirectory(Folder);
            claim = new(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException) when (File.Exists(path)) { IsTaken = true; }
        // Where nothing can be kept, nothing can be overwritten.
        catch (Exception error) when (IsProblem(error)) { Log.Warning($"The player's folder cannot be locked for this copy of the game: {error.Message}"); }
    }

    /// <summary>A file or its disk is at fault, not the program.</summary>
    public static bool IsProblem(Exception error) => error is IOException or UnauthorizedAccessException;

    /// <summary>Writes a new file beside the old one and then puts it in its place, so that no moment leaves half a file, not even a power cut.</summary>
    public static void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    public static void Write(string path, byte[] content)
    {
        string fresh = path + ".new";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using (var file = File.Create(fresh))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        File.Move(fresh, path, overwrite: true);
    }

    /// <summary>Makes room for a new file and keeps the old one under another name.</summary>
    /// <param name="companions">Endings of files that go with it.</param>
    public static void SetAside(string path, params ReadOnlySpan<string> companions)
    {
        if (!File.Exists(path)) return;
        string aside = $"{path}.damaged-{DateTime.Now:yyyyMMdd-HHmmss}";
        // What was there a moment ago stays too.
        while (File.Exists(aside)) aside += "-later";
        foreach (string ending in (ReadOnlySpan<string>)["", .. companions])
            if (File.Exists(path + ending)) File.Move(path + ending, aside + ending, overwrite: true);
        Log.Info($"{path} was renamed to {aside}.");
    }
}
