namespace Quorlane.Engine;

/// <summary>The folder where the game saves the player's data, and safe ways to write files.</summary>
public static class Storage
{
    /// <summary>The open lock file, which tells other copies of the game that the folder is in use.</summary>
    static FileStream? lockFile;

    public static string Folder { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Quorlane");

    /// <summary>The folder for files that can be created or downloaded again.</summary>
    public static string CacheFolder => Path.Combine(Folder, "cache");

    /// <summary>Whether another running copy of the game uses the folder. That copy would overwrite what this one saves.</summary>
    public static bool IsLockedByOther { get; private set; }

    /// <summary>Reserves the folder for this copy of the game. If another copy has reserved it, <see cref="IsLockedByOther"/> becomes true.</summary>
    public static void LockFolder()
    {
        string path = Path.Combine(Folder, "lock");
        try
        {
            Directory.CreateDirectory(Folder);
            lockFile = new(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException) when (File.Exists(path)) { IsLockedByOther = true; }
        // Without write access, this copy of the game can save nothing in the folder. So it can go on without the lock.
        catch (Exception error) when (IsProblem(error)) { Log.Warning($"The player's folder cannot be locked for this copy of the game: {error.Message}"); }
    }

    /// <summary>Returns whether a file or its disk caused the error, and not a mistake in the program.</summary>
    public static bool IsProblem(Exception error) => error is IOException or UnauthorizedAccessException;

    /// <summary>Writes a file so that it is never left incomplete, not even by a power cut.</summary>
    public static void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    public static void Write(string path, byte[] content)
    {
        // Write a new file beside the old one, so that the old one stays complete if the program ends meanwhile.
        string fresh = path + ".new";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using (var file = File.Create(fresh))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        File.Move(fresh, path, overwrite: true);
    }

    /// <summary>Renames a file, so that a new one can be written and the old one is kept.</summary>
    /// <param name="companions">Endings of further files that belong to this file and are renamed too.</param>
    public static void SetAside(string path, params ReadOnlySpan<string> companions)
    {
        if (!File.Exists(path)) return;
        string aside = $"{path}.damaged-{DateTime.Now:yyyyMMdd-HHmmss}";
        // The new name contains the time in seconds. If another file got the same name within this second, extend the name.
        while (File.Exists(aside)) aside += "-later";
        // The empty ending stands for the file itself.
        foreach (string ending in (ReadOnlySpan<string>)["", .. companions])
            if (File.Exists(path + ending)) File.Move(path + ending, aside + ending, overwrite: true);
        Log.Info($"{path} was renamed to {aside}.");
    }
}
