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

    FileList? known;

    public enum EAssetID { BASIC, VOICE }

    /// <summary>The files that were found to be whole; empty when nobody has looked.</summary>
    public string Revision { get; private set; } = "";

    /// <summary>The files that the server had at the title; empty when it cannot tell.</summary>
    [NotAuthored] public string ServerRevision { get; set; } = "";

    public bool IsCheckNecessary => Revision == "" || ServerRevision != "" && Revision != ServerRevision;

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

    /// <summary>Has bundles come from where the newest ones are. The program begins with it, and no change counts before it.</summary>
    public static void UseDelivered()
    {
        var there = Delivered.Names.ToHashSet();
        var newer = new Dictionary<string, string>();
        foreach (var file in there.Count > 0 ? GetSavedAssetList() : [])
            if (there.Contains(file.HashValue)) newer[Path.GetFileNameWithoutExtension(file.Name).ToLowerInvariant()] = Delivered.PathOf(file.HashValue);
        Bundles.Delivered = newer;
    }

    /// <summary>Has everything read anew. What cannot be read stays as it was known.</summary>
    public void Reset()
    {
        if (!File.Exists(GetAssetListFileName())) Revision = "";
        else if (TryRead() is { } list) (known, Revision) = (list, list.Revision);
    }

    /// <summary>All that is there, wherever it came from.</summary>
    public static FileInfo[] GetExistingAssetFiles() =>
        [.. new DirectoryInfo(Bundles.Folder).GetFiles("*" + Bundles.Extension), .. Delivered.Names.Select(name => new FileInfo(Delivered.PathOf(name)))];

    /// <summary>All files on the list are there now. Fails, and changes nothing, where delivered ones would be forgotten.</summary>
    public void Store(FileList list)
    {
        list.CameWith = ReadOwn().Revision;
        if (list.Revision == "") list.Revision = list.CameWith;
        try { Storage.Write(GetAssetListFileName(), SkJson.Write(list).ToJsonString()); }
        catch (Exception problem) when (Storage.IsProblem(problem) && !list.Files.Exists(Delivered.Has))
        {
            DebugSystem.Warning($"The list of files cannot be kept, and the next start looks at them again: {problem.Message}");
        }
        (known, Revision) = (list, list.Revision);
    }

    public FileList GetLocalAssetList() => known ?? new();

    /// <summary>The files that were there when somebody last looked at all of them; none if the game has come anew since then.</summary>
    public static List<ListedFile> GetSavedAssetList() =>
        File.Exists(GetAssetListFileName()) && TryRead() is { } list && list.CameWith == ReadOwn().Revision ? list.Files : [];

    /// <summary>The files are gone or no longer trusted, and the next check looks at all of them.</summary>
    public void ResetForOsAssetDelete()
    {
        (Revision, known) = ("", null);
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

    static FileList ReadOwn() => Path.Combine(Bundles.Folder, ASSET_LIST_INTERNAL_INDEX_FILE) is var file && File.Exists(file)
        ? SkJsonNode.Parse(File.ReadAllText(file)).As<FileList>() : new();

    static FileList? TryRead()
    {
        try { return SkJson.Read<FileList>(JsonNode.Parse(File.ReadAllText(GetAssetListFileName()))); }
        catch (Exception damage) when (Storage.IsProblem(damage) || damage is JsonException)
        {
            DebugSystem.Warning($"The list of files cannot be read, and is made anew: {damage.Message}");
            return null;
        }
    }
}
