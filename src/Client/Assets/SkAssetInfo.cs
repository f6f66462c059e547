using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Assets.Delivery;
using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets;

/// <summary>Knows which content files the game has. Downloaded files replace installed ones until the game is updated.</summary>
public sealed class SkAssetInfo : SingletonComponent<SkAssetInfo>
{
    const string ASSET_LIST_INTERNAL_INDEX_FILE = "asset_list_Internal.json", StoredList = "files.json";

    /// <summary>After this many failed starts in a row, downloaded files count as broken. A single failed start can have other reasons.</summary>
    const int MaxFailedStarts = 2;

    /// <summary>The list of all content files, even of voices that the player has not downloaded; null if it is not known.</summary>
    FileList? listOfAllFiles;

    public enum EAssetID { BASIC, VOICE }

    /// <summary>The revision of the local files; empty if the files must be checked.</summary>
    public string Revision { get; private set; } = "";

    /// <summary>The revision of the content files that the server named when the game was at the title; empty if it named none.</summary>
    [NotAuthored] public string ServerRevision { get; set; } = "";

    /// <summary>Whether the local files must be compared with the server's list.</summary>
    public bool IsCheckNecessary
    {
        get
        {
            if (Revision == "") return true;
            if (ServerRevision == "" || ServerRevision == Revision) return false;
            return ServerRevision != GetLocalAssetList().RefusedRevision;
        }
    }

    /// <summary>The folder that contains the downloaded content files.</summary>
    public static AssetStore DownloadedFiles => new(GetLocalCacheDir());

    public static string GetDownloadDirPath() => Storage.CacheFolder;
    public static string GetAssetListFileName() => Path.Combine(GetDownloadDirPath(), StoredList);
    public static string GetAssetName() => GameSystem.RuntimePlatform;
    public static string GetLocalCacheDir() => Path.Combine(GetDownloadDirPath(), GetAssetName());

    /// <summary>Returns the name by which the server knows a list of files.</summary>
    public static string GetBrennikAssetName(EAssetID assetId) => assetId switch
    {
        EAssetID.BASIC => GetAssetName(),
        EAssetID.VOICE => "Voice",
        _ => throw new ArgumentException($"assetId not found:{assetId}"),
    };

    /// <summary>Uses the downloaded files, and counts the start as failed until <see cref="ResetFailedStarts"/> is called.</summary>
    public static void Begin()
    {
        UseDelivered();
        // If another copy of the game is running, leave the counting of failed starts to it.
        if (Storage.IsLockedByOther) return;
        int failedStarts = CountFailedStarts();
        if (failedStarts >= MaxFailedStarts)
        {
            RevertToInstalledFiles();
            ResetFailedStarts();
        }
        if (Bundles.Delivered.Count == 0) return;
        // Count this start as failed until it succeeds. After several failed starts in a row, the game deletes its downloaded files.
        try { Storage.Write(FailedStartsFile, new string('|', failedStarts + 1)); }
        // If the count cannot be saved, use only the installed files, because a broken download could make every start fail.
        catch (Exception problem) when (Storage.IsProblem(problem)) { Bundles.Delivered = new Dictionary<string, string>(); }
    }

    /// <summary>Sets the count of failed starts to 0. Called when the game has started, or when something else than broken files has stopped it.</summary>
    public static void ResetFailedStarts()
    {
        try { if (!Storage.IsLockedByOther) SkUtil.DeleteFile(FailedStartsFile); }
        catch (Exception problem) when (Storage.IsProblem(problem))
        {
            DebugSystem.Warning($"This start worked, but cannot be noted as such, and so counts as a failed one: {problem.Message}");
        }
    }

    /// <summary>Deletes all downloaded files, and uses the installed ones. The same revision is not downloaded again.</summary>
    /// <returns>False if the game was not using any downloaded files.</returns>
    public static bool RevertToInstalledFiles()
    {
        bool usesDownloadedFiles = Bundles.Delivered.Count > 0;
        if (!usesDownloadedFiles) return false;
        Bundles.Delivered = new Dictionary<string, string>();
        RefuseDownloadedFiles();
        // IsValid returns whether this component exists. If it does, let it read the saved list of files again.
        if (IsValid) Instance.Reset();
        try { LiveContent.Reload(); }
        // Only log this error. The game checks the installed files next, and tells the player which file is missing.
        catch (Exception damage) when (Storage.IsProblem(damage) || damage is InvalidDataException)
        {
            DebugSystem.Warning($"Some of the game's own files cannot be read: {damage.Message}");
        }
        return true;
    }

    /// <summary>Deletes the downloaded files, and saves that their revision does not work, so that it is not downloaded again.</summary>
    static void RefuseDownloadedFiles()
    {
        // From now on, use the list of the files that were installed with the game, instead of the saved list with the downloaded files.
        var installedList = ReadInstalledList();
        // Save for which installed files this list was written. An update of the game replaces these files, and the game then ignores the list.
        installedList.InstalledRevision = installedList.Revision;
        string brokenRevision = TryReadSavedList()?.Revision ?? "";
        installedList.RefusedRevision = brokenRevision;
        DebugSystem.Warning($"The game does not work with the downloaded files of revision {brokenRevision}, and uses its own again.");
        try
        {
            SaveList(installedList);
            SkUtil.DeleteDir(GetLocalCacheDir());
        }
        catch (Exception problem) when (Storage.IsProblem(problem)) { DebugSystem.Warning($"Downloaded files that are no longer used cannot be deleted: {problem.Message}"); }
    }

    /// <summary>Tells the engine which downloaded files replace installed ones. Must be called after each change of the saved list.</summary>
    public static void UseDelivered() => Bundles.Delivered = FindDelivered(DownloadedFiles.Names.Any() ? GetSavedAssetList() : []);

    /// <summary>Returns the paths of the downloaded files on the list, by the names of their bundles in lower case.</summary>
    public static Dictionary<string, string> FindDelivered(IEnumerable<ListedFile> files)
    {
        var downloadedChecksums = DownloadedFiles.Names.ToHashSet();
        var paths = new Dictionary<string, string>();
        foreach (var file in files)
            if (downloadedChecksums.Contains(file.HashValue)) paths[file.Bundle] = DownloadedFiles.PathOf(file.HashValue);
        return paths;
    }

    /// <summary>Reads the saved list of files again. If the saved list is damaged, keeps the list in memory.</summary>
    public void Reset()
    {
        if (!File.Exists(GetAssetListFileName()))
        {
            // An empty revision makes the game check all files.
            Revision = "";
            return;
        }
        // If the saved list cannot be read, keep the list in memory.
        if (TryReadSavedList() is not { } savedList) return;
        listOfAllFiles = savedList;
        Revision = savedList.Revision;
    }

    /// <summary>Returns all local content files, both installed and downloaded ones.</summary>
    public static FileInfo[] GetExistingAssetFiles() =>
        [.. new DirectoryInfo(Bundles.Folder).GetFiles("*" + Bundles.Extension), .. DownloadedFiles.Names.Select(name => new FileInfo(DownloadedFiles.PathOf(name)))];

    /// <summary>Saves a new list of content files. Throws if that fails and the list contains downloaded files.</summary>
    public void Store(FileList list)
    {
        list.InstalledRevision = ReadInstalledList().Revision;
        // An empty revision would make the next start check all files.
        if (list.Revision == "") list.Revision = list.InstalledRevision;
        try { SaveList(list); }
        catch (Exception problem) when (Storage.IsProblem(problem) && !HasDownloadedFiles())
        {
            DebugSystem.Warning($"The file list cannot be saved, so the next start checks all files again: {problem.Message}");
        }
        listOfAllFiles = list;
        Revision = list.Revision;

        // Returns whether the list contains downloaded files. Such a list must be saved, because the next start finds these files only by the list.
        bool HasDownloadedFiles() => list.Files.Exists(DownloadedFiles.Has);
    }

    /// <summary>Saves that this version of the game cannot use a revision, so that it is not downloaded again.</summary>
    public void MarkAsUnusable(string brokenRevision)
    {
        var currentList = FindCurrentList();
        // The game never downloads a refused revision again.
        currentList.RefusedRevision = brokenRevision;
        Store(currentList);
    }

    /// <summary>Returns the list of all content files. If this list may be wrong, returns the list of the installed files.</summary>
    FileList FindCurrentList()
    {
        var installedList = ReadInstalledList();
        // An empty revision means that the local files must be checked, because the list of all files may be wrong.
        bool mayListBeWrong = Revision == "";
        if (mayListBeWrong) return installedList;
        // InstalledRevision is the revision of the installed files at the time when the list of all files was made.
        bool wasGameUpdated = listOfAllFiles?.InstalledRevision != installedList.Revision;
        return wasGameUpdated ? installedList : listOfAllFiles!;
    }

    public FileList GetLocalAssetList() => listOfAllFiles ?? new();

    /// <summary>Returns the files on the saved list; empty if the game was updated since the list was saved.</summary>
    public static List<ListedFile> GetSavedAssetList()
    {
        if (!File.Exists(GetAssetListFileName()) || TryReadSavedList() is not { } list) return [];
        bool isOfThisGame = list.InstalledRevision == ReadInstalledList().Revision;
        return isOfThisGame ? list.Files : [];
    }

    /// <summary>Makes the next check read the content of all files. Does not start this check.</summary>
    public static void RequireFullCheck()
    {
        if (!File.Exists(GetAssetListFileName()) || TryReadSavedList() is not { } list) return;
        // An empty revision makes the next start check all files.
        list.Revision = "";
        try { SaveList(list); }
        catch (Exception problem) when (Storage.IsProblem(problem))
        {
            DebugSystem.Warning($"The file list cannot be changed, so the next start will not check all files: {problem.Message}");
        }
        if (IsValid) Instance.Reset();
    }

    /// <summary>Deletes the list of content files, because the downloaded files are going to be deleted.</summary>
    public void ResetForOsAssetDelete()
    {
        Revision = "";
        listOfAllFiles = null;
        SkUtil.DeleteFile(GetAssetListFileName());
    }

    /// <summary>Checks the installed files. Despite its name, copies nothing. Rejects the promise if a file is missing or has the wrong size.</summary>
    public Promise CopyStreamingAssetsInternal()
    {
        // Only check the files. Nothing is copied, because the game uses the installed files in their folder.
        return Run(CheckInstalledFiles()).AsPromise();

        static async Routine CheckInstalledFiles()
        {
            string? file = await Task.Run(FindDamagedFile);
            if (file != null) throw new FileNotFoundException(Words.Of(MESSAGE_MD_BOOTSTRAP.PART_MISSING, ("msg", file)), file);
        }
    }

    /// <summary>Returns the name of the first installed file that is missing or has the wrong size; null if all files are complete.</summary>
    static string? FindDamagedFile()
    {
        var files = ReadInstalledList().Files;
        if (files.Count == 0) return ASSET_LIST_INTERNAL_INDEX_FILE;
        return files.Find(file => !IsInstalled(file))?.Name;
    }

    /// <summary>Returns whether there is an installed file with this name and size.</summary>
    public static bool IsInstalled(ListedFile file) => new FileInfo(Path.Combine(Bundles.Folder, file.Name)) is { Exists: true } found && found.Length == file.Size;

    /// <summary>Returns the files that were installed with the game.</summary>
    public static List<ListedFile> GetOwnAssetList() => ReadInstalledList().Files;

    protected override void OnStart() => Reset();

    /// <summary>The path of the file that counts failed starts. It contains one character for each failed start.</summary>
    static string FailedStartsFile => Path.Combine(GetDownloadDirPath(), "begun");

    static int CountFailedStarts()
    {
        var file = new FileInfo(FailedStartsFile);
        return file.Exists ? (int)file.Length : 0;
    }

    static void SaveList(FileList list) => Storage.Write(GetAssetListFileName(), SkJson.Write(list).ToJsonString());

    static FileList ReadInstalledList()
    {
        string file = Path.Combine(Bundles.Folder, ASSET_LIST_INTERNAL_INDEX_FILE);
        return File.Exists(file) ? SkJsonNode.Parse(File.ReadAllText(file)).As<FileList>() : new();
    }

    static FileList? TryReadSavedList()
    {
        try { return SkJson.Read<FileList>(JsonNode.Parse(File.ReadAllText(GetAssetListFileName()))); }
        catch (Exception damage) when (Storage.IsProblem(damage) || damage is JsonException)
        {
            DebugSystem.Warning($"The file list cannot be read and will be made anew: {damage.Message}");
            return null;
        }
    }
}
