using System.Security.Cryptography;
using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets;

/// <summary>Which files the game has, and of which revision. On desktops all of them come with it and are used where they lie.</summary>
public sealed class SkAssetInfo : SingletonComponent<SkAssetInfo>
{
    const string ASSET_LIST_INTERNAL_INDEX_FILE = "asset_list_Internal.json", StoredList = "f2k7w0q9zt4m81xb";

    HashSet<string>? _cacheExistingAssetFileNames;
    SkJsonNode? _cacheLocalAssetList;

    public enum EAssetID { BASIC, VOICE }

    /// <summary>The files that were found to be whole; empty when nobody has looked.</summary>
    public string Revision { get; private set; } = "";

    /// <summary>The files that the server had last.</summary>
    [NotAuthored] public string ServerRevision { get; set; } = "";

    public bool IsCheckNecessary => Revision == "" || Revision != ServerRevision;

    public static string GetDownloadDirPath() => Storage.CacheFolder;
    public static string GetAssetListFileName() => Path.Combine(GetDownloadDirPath(), StoredList);
    public static string GetAssetName() => GameSystem.RuntimePlatform;
    public static string GetLocalCacheDir() => Bundles.Folder;

    /// <summary>By this the server knows the list.</summary>
    public static string GetBrennikAssetName(EAssetID assetId) => assetId switch
    {
        EAssetID.BASIC => GetAssetName(),
        EAssetID.VOICE => "Voice",
        _ => throw new ArgumentException($"assetId not found:{assetId}"),
    };

    /// <summary>Has everything read anew.</summary>
    public void Reset()
    {
        _cacheExistingAssetFileNames = null;
        if (!File.Exists(GetAssetListFileName()))
        {
            Revision = "";
            return;
        }
        try
        {
            var list = Read();
            Revision = list[SkConst.BRENNIK_CURRENT_ASSET_REVISION].AsString ?? "";
            _cacheLocalAssetList = list;
        }
        catch (Exception damage) when (Storage.IsProblem(damage) || damage is CryptographicException or InvalidOperationException)
        {
            DebugSystem.Warning($"The list of files cannot be read, and is made anew: {damage.Message}");
        }
    }

    /// <summary>The paths of all files that are there.</summary>
    public HashSet<string> GetExistingAssetFileNames() => _cacheExistingAssetFileNames ??= [.. Directory.GetFiles(GetLocalCacheDir())];

    /// <summary>All files on the list are there now.</summary>
    public void Store(SkJsonNode sjn)
    {
        _cacheLocalAssetList = sjn;
        if (!sjn.Contains(SkConst.BRENNIK_CURRENT_ASSET_REVISION)) return;
        Revision = sjn[SkConst.BRENNIK_CURRENT_ASSET_REVISION].AsString ?? "";
        try
        {
            Directory.CreateDirectory(GetDownloadDirPath());
            File.WriteAllBytes(GetAssetListFileName(), SkUtil.EncryptText(sjn.Serialize()));
        }
        catch (Exception problem) when (Storage.IsProblem(problem)) { DebugSystem.Warning($"The list of files cannot be kept, and the next start looks at them again: {problem.Message}"); }
    }

    public SkJsonNode GetLocalAssetList() => _cacheLocalAssetList ??= SkJsonNode.Parse("""{"files":[]}""");

    /// <summary>The entries of the list on the disk.</summary>
    public List<SkJsonNode> GetSavedAssetList() => File.Exists(GetAssetListFileName()) && Read() is var list && list.Contains("files") ? list["files"].AsList2 : [];

    /// <summary>The files are gone or no longer trusted, and the next check looks at all of them.</summary>
    public void ResetForOsAssetDelete()
    {
        (Revision, _cacheLocalAssetList, _cacheExistingAssetFileNames) = ("", null, null);
        SkUtil.DeleteFile(GetAssetListFileName());
    }

    /// <summary>The files that came with the game are used where they lie, so that all they need is to be there.</summary>
    public Promise CopyStreamingAssetsInternal()
    {
        return Run(Look()).AsPromise();

        static async Routine Look() => await Task.Run(() =>
        {
            string index = Path.Combine(GetLocalCacheDir(), ASSET_LIST_INTERNAL_INDEX_FILE);
            foreach (var entry in SkJsonNode.Parse(File.ReadAllText(index))["files"])
                if (new FileInfo(Path.Combine(GetLocalCacheDir(), entry["file"].AsString!)) is var file && (!file.Exists || file.Length != entry["size"].AsLong))
                    throw new FileNotFoundException($"A part of the game is missing: {file.FullName}");
        });
    }

    protected override void OnStart() => Reset();

    static SkJsonNode Read() => SkJsonNode.Parse(SkUtil.DecryptText(File.ReadAllBytes(GetAssetListFileName())));
}
