using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Assets.Delivery;
using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets;

/// <summary>
/// Which files the game has, and of which revision. All come with it and are used where they lie. What the server has changed since then lies in the
/// player's folder and takes their place, as long as the game is the same.
/// </summary>
public sealed class SkAssetInfo : SingletonComponent<SkAssetInfo>
{
    const string ASSET_LIST_INTERNAL_INDEX_FILE = "asset_list_Internal.json", StoredList = "files.json";

    /// <summary>After so many starts in a row without a title, the files are to blame. A single one may only have been closed, or cut off with the power.</summary>
    const int MaxBrokenStarts = 2;

    FileList? known;

    public enum EAssetID { BASIC, VOICE }

    /// <summary>The files that were found to be whole; empty when nobody has looked.</summary>
    public string Revision { get; private set; } = "";

    /// <summary>The files that the server had at the title; empty when it cannot tell.</summary>
    [NotAuthored] public string ServerRevision { get; set; } = "";

    public bool IsCheckNecessary => Revision == "" || ServerRevision != "" && Revision != ServerRevision && GetLocalAssetList().Refused != ServerRevision;

    /// <summary>What has come later.</summary>
    public static AssetStore Delivered => new(GetLocalCacheDir());

    public static string GetDownloadDirPath() => Storage.CacheFolder;
    public static string GetAssetListFileName() => Path.Combine(GetDownloadDirPath(), StoredList);
    public static string GetAssetName() => GameSystem.RuntimePlatform;
    public static string GetLocalCacheDir() => Path.Combine(GetDownloadDirPath(), GetAssetName());

    /// <summary>By this the server knows the list.</summary>
    public static string GetBrennikAssetName(EAssetID assetId) => assetId switch
    {
        EAssetID.BASIC => GetAssetName(),
        EAssetID.VOICE => "Voice",
        _ => throw new ArgumentException($"assetId not found:{assetId}"),
    };

    /// <summary>The program begins with the newest files. Until its title stands, the start counts as a broken one, and after too many of them it begins with its own.</summary>
    public static void Begin()
    {
        UseDelivered();
        if (Storage.IsTaken) return;
        int broken = new FileInfo(BrokenStarts) is { Exists: true } strokes ? (int)strokes.Length : 0;
        if (broken >= MaxBrokenStarts)
        {
            GiveBack();
            Trust();
        }
        if (Bundles.Delivered.Count == 0) return;
        try { Storage.Write(BrokenStarts, new string('|', broken + 1)); }
        catch (Exception problem) when (Storage.IsProblem(problem)) { Bundles.Delivered = new Dictionary<string, string>(); }
    }

    /// <summary>The program gets along with its files.</summary>
    public static void Trust()
    {
        try { if (!Storage.IsTaken) SkUtil.DeleteFile(BrokenStarts); }
        catch (Exception problem) when (Storage.IsProblem(problem)) { DebugSystem.Warning($"This start worked, but cannot be noted as such, and so counts as a failed one: {problem.Message}"); }
    }

    /// <summary>Goes back to the files that came with the game. The others do not come again, as long as the game is the same.</summary>
    /// <returns>False when it has no others.</returns>
    public static bool GiveBack()
    {
        if (Bundles.Delivered.Count == 0) return false;
        Bundles.Delivered = new Dictionary<string, string>();
        var own = ReadOwn();
        own.CameWith = own.Revision;
        own.Refused = TryRead()?.Revision ?? "";
        DebugSystem.Warning($"The game does not work with the downloaded files of revision {own.Refused}, and uses its own again.");
        try
        {
            Write(own);
            SkUtil.DeleteDir(GetLocalCacheDir());
        }
        catch (Exception problem) when (Storage.IsProblem(problem)) { DebugSystem.Warning($"Downloaded files that are no longer used cannot be deleted: {problem.Message}"); }
        if (IsValid) Instance.Reset();
        try { LiveContent.Reload(); }
        // Whoever looks for damage will find it and tell the player.
        catch (Exception damage) when (Storage.IsProblem(damage) || damage is InvalidDataException)
        {
            DebugSystem.Warning($"Some of the game's own files cannot be read: {damage.Message}");
        }
        return true;
    }

    /// <summary>Has bundles come from where the newest ones are. No change counts before it.</summary>
    public static void UseDelivered() => Bundles.Delivered = FindDelivered(Delivered.Names.Any() ? GetSavedAssetList() : []);

    /// <summary>Those of the files that have come later, by the names of their bundles in small letters.</summary>
    public static Dictionary<string, string> FindDelivered(IEnumerable<ListedFile> files)
    {
        var there = Delivered.Names.ToHashSet();
        var newer = new Dictionary<string, string>();
        foreach (var file in files)
            if (there.Contains(file.HashValue)) newer[file.Bundle] = Delivered.PathOf(file.HashValue);
        return newer;
    }

    /// <summary>Has everything read anew. What cannot be read stays as it was known.</summary>
    public void Reset()
    {
        if (!File.Exists(GetAssetListFileName())) Revision = "";
        else if (TryRead() is { } list)
        {
            known = list;
            Revision = list.Revision;
        }
    }

    /// <summary>All that is there, wherever it came from.</summary>
    public static FileInfo[] GetExistingAssetFiles() =>
        [.. new DirectoryInfo(Bundles.Folder).GetFiles("*" + Bundles.Extension), .. Delivered.Names.Select(name => new FileInfo(Delivered.PathOf(name)))];

    /// <summary>All files on the list are there now. Fails, and changes nothing, where delivered ones would be forgotten.</summary>
    public void Store(FileList list)
    {
        list.CameWith = ReadOwn().Revision;
        if (list.Revision == "") list.Revision = list.CameWith;
        try { Write(list); }
        catch (Exception problem) when (Storage.IsProblem(problem) && !list.Files.Exists(Delivered.Has))
        {
            DebugSystem.Warning($"The file list cannot be saved, so the next start checks all files again: {problem.Message}");
        }
        known = list;
        Revision = list.Revision;
    }

    /// <summary>This game cannot use what the server has now, and goes on with what it has.</summary>
    public void Refuse(string revision)
    {
        var own = ReadOwn();
        // What was known may be the files of an earlier game.
        var list = Revision != "" && known?.CameWith == own.Revision ? known : own;
        list.Refused = revision;
        Store(list);
    }

    public FileList GetLocalAssetList() => known ?? new();

    /// <summary>The files that were there when somebody last looked at all of them; none if the game has come anew since then.</summary>
    public static List<ListedFile> GetSavedAssetList() =>
        File.Exists(GetAssetListFileName()) && TryRead() is { } list && list.CameWith == ReadOwn().Revision ? list.Files : [];

    /// <summary>Has the next check look at all files. Until then they are used as before.</summary>
    public static void Distrust()
    {
        if (!File.Exists(GetAssetListFileName()) || TryRead() is not { } list) return;
        list.Revision = "";
        try { Write(list); }
        catch (Exception problem) when (Storage.IsProblem(problem)) { DebugSystem.Warning($"The file list cannot be changed, so the next start will not check all files: {problem.Message}"); }
        if (IsValid) Instance.Reset();
    }

    /// <summary>The files are gone, and nothing is known of them.</summary>
    public void ResetForOsAssetDelete()
    {
        Revision = "";
        known = null;
        SkUtil.DeleteFile(GetAssetListFileName());
    }

    /// <summary>The files that came with the game are used where they lie, so that all they need is to be there.</summary>
    public Promise CopyStreamingAssetsInternal()
    {
        return Run(Look()).AsPromise();

        static async Routine Look()
        {
            if (await Task.Run(FindDamage) is { } place) throw new FileNotFoundException(Words.Of(MESSAGE_MD_BOOTSTRAP.PART_MISSING, ("msg", place)), place);
        }
    }

    /// <summary>The first of the game's own files that is missing or cut short; none when all is well.</summary>
    static string? FindDamage()
    {
        var files = ReadOwn().Files;
        return files.Count == 0 ? ASSET_LIST_INTERNAL_INDEX_FILE
            : files.Find(entry => new FileInfo(Path.Combine(Bundles.Folder, entry.Name)) is var file && (!file.Exists || file.Length != entry.Size))?.Name;
    }

    /// <summary>Those that came with the game, which stay where they are.</summary>
    public static List<ListedFile> GetOwnAssetList() => ReadOwn().Files;

    protected override void OnStart() => Reset();

    /// <summary>Has a stroke for each.</summary>
    static string BrokenStarts => Path.Combine(GetDownloadDirPath(), "begun");

    static void Write(FileList list) => Storage.Write(GetAssetListFileName(), SkJson.Write(list).ToJsonString());

    static FileList ReadOwn() => Path.Combine(Bundles.Folder, ASSET_LIST_INTERNAL_INDEX_FILE) is var file && File.Exists(file)
        ? SkJsonNode.Parse(File.ReadAllText(file)).As<FileList>() : new();

    static FileList? TryRead()
    {
        try { return SkJson.Read<FileList>(JsonNode.Parse(File.ReadAllText(GetAssetListFileName()))); }
        catch (Exception damage) when (Storage.IsProblem(damage) || damage is JsonException)
        {
            DebugSystem.Warning($"The file list cannot be read and will be made anew: {damage.Message}");
            return null;
        }
    }
}
