namespace Quorlane.Client.Framework;

/// <summary>The folder for what the game downloads, and how whole folders get there.</summary>
public static class WeftSystemStorage
{
    public static string PathForDownload => Storage.Folder + "/WeftSystemDownload/";

    /// <summary>A missing folder is none too many.</summary>
    public static void DeleteAll(string targetDirectoryPath)
    {
        if (!Directory.Exists(targetDirectoryPath)) return;
        // Some systems keep files that are marked as read-only.
        foreach (string file in GetAllFilesInPath(targetDirectoryPath)) File.SetAttributes(file, FileAttributes.Normal);
        Directory.Delete(targetDirectoryPath, recursive: true);
    }

    /// <summary>Moves a folder below the download folder, where it must not be yet.</summary>
    public static void MoveAllToDownloadPath(string beforeDataPath, string subRelativePath)
    {
        string target = Path.TrimEndingDirectorySeparator(Path.Combine(PathForDownload, subRelativePath));
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        Directory.Move(beforeDataPath, target);
    }

    /// <summary>Where the folder's files would be after the move.</summary>
    public static List<string> DryRunMoveAllToDownloadPath(string beforeDataPath, string subRelativePath) =>
        [.. GetAllFilesInPath(beforeDataPath).Select(file => Path.Combine(PathForDownload, subRelativePath, Path.GetRelativePath(beforeDataPath, file)))];

    /// <summary>Links to other places are not followed.</summary>
    public static List<string> GetAllFilesInPath(string path) =>
        [.. Directory.EnumerateFiles(Path.GetFullPath(path), "*", new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint })];
}

/// <summary>A file that can be written later.</summary>
public class FileWriteActor(string savePath, byte[] bytesData)
{
    public string SavePath { get; set; } = savePath;
    public byte[] BytesData { get; set; } = bytesData;

    public virtual void Action() => File.WriteAllBytes(SavePath, BytesData);
}
