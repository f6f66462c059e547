namespace Quorlane.Client.Framework;

/// <summary>The folder for downloaded files, and functions that move or delete whole folders.</summary>
public static class WeftSystemStorage
{
    public static string PathForDownload => Storage.Folder + "/WeftSystemDownload/";

    /// <summary>Deletes a folder with all its files. Does nothing if the folder does not exist.</summary>
    public static void DeleteAll(string targetDirectoryPath)
    {
        if (!Directory.Exists(targetDirectoryPath)) return;
        // Remove the read-only mark first, because some systems do not delete files that have it.
        foreach (string file in GetAllFilesInPath(targetDirectoryPath)) File.SetAttributes(file, FileAttributes.Normal);
        Directory.Delete(targetDirectoryPath, recursive: true);
    }

    /// <summary>Moves a folder into the download folder. The target must not exist yet.</summary>
    public static void MoveAllToDownloadPath(string beforeDataPath, string subRelativePath)
    {
        string target = Path.TrimEndingDirectorySeparator(Path.Combine(PathForDownload, subRelativePath));
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        Directory.Move(beforeDataPath, target);
    }

    /// <summary>Moves nothing. Returns the paths that the files of a folder would have after <see cref="MoveAllToDownloadPath"/>.</summary>
    public static List<string> DryRunMoveAllToDownloadPath(string beforeDataPath, string subRelativePath) =>
        [.. GetAllFilesInPath(beforeDataPath).Select(file => Path.Combine(PathForDownload, subRelativePath, Path.GetRelativePath(beforeDataPath, file)))];

    /// <summary>Returns all files in a folder and its subfolders. Symbolic links are not followed.</summary>
    public static List<string> GetAllFilesInPath(string path) =>
        [.. Directory.EnumerateFiles(Path.GetFullPath(path), "*", new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint })];
}

/// <summary>A file that will be written later: its path and its content.</summary>
public class FileWriteActor(string savePath, byte[] bytesData)
{
    public string SavePath { get; set; } = savePath;
    public byte[] BytesData { get; set; } = bytesData;

    public virtual void Action() => File.WriteAllBytes(SavePath, BytesData);
}
