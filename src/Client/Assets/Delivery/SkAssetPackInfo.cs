using System.Text.Json;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Stores which packs were downloaded, so that none is downloaded twice. A pack is a group of archives with content files.</summary>
public sealed class SkAssetPackInfo : SingletonComponent<SkAssetPackInfo>
{
    public const string PACK0 = "0", PACK1 = "1", PACK_VOICE0 = "v0";

    Dictionary<string, string> revisions = [];

    public static string GetAssetName() => "Pack";

    /// <summary>Returns the folder for downloaded archives until they are unpacked.</summary>
    public static string GetLocalPackDir() => Path.Combine(SkAssetInfo.GetDownloadDirPath(), GetAssetName());

    /// <summary>Returns the path of the file that lists the downloaded packs.</summary>
    public static string GetAssetListFileName() => Path.Combine(SkAssetInfo.GetDownloadDirPath(), "packs.json");

    /// <summary>Reads the list of downloaded packs again. If the list cannot be read, all packs count as not downloaded.</summary>
    public void Reset()
    {
        revisions = [];
        if (!File.Exists(GetAssetListFileName())) return;
        try { revisions = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(GetAssetListFileName())) ?? []; }
        catch (Exception damage) when (Storage.IsProblem(damage) || damage is JsonException)
        {
            DebugSystem.Warning($"The list of downloaded packs cannot be read: {damage.Message}");
        }
    }

    /// <returns>The revision of a downloaded pack; empty if the pack was not downloaded yet.</returns>
    public string GetPackRevision(string packId) => revisions.GetValueOrDefault(packId, "");
    public string[] GetDownloadablePackIds(IEnumerable<string> packIds) => [.. packIds.Where(id => GetPackRevision(id) == "")];

    /// <summary>Returns the archives that belong to the packs with these ids.</summary>
    public static ListedFile[] GetFilteredPackFileList(IReadOnlyList<string> packIds, FileList list) =>
        [.. list.Files.Where(file => file.IsValid && packIds.Any(id => BelongsTo(id, file.Name)))];

    public void Store(IReadOnlyList<string> packIds, string revision)
    {
        foreach (string id in packIds) revisions[id] = revision;
        Storage.Write(GetAssetListFileName(), JsonSerializer.Serialize(revisions));
    }

    protected override void OnStart() => Reset();

    /// <summary>Returns whether an archive belongs to a pack. The name of the archive begins with the name of the pack.</summary>
    static bool BelongsTo(string packId, string archiveName)
    {
        string start = packId switch
        {
            PACK0 or PACK1 => $"{SkAssetInfo.GetAssetName()}_pack{packId}_",
            PACK_VOICE0 => "Voice_pack0_",
            _ => throw new ArgumentException($"packId not found:{packId}"),
        };
        return archiveName.Length > start.Length && archiveName.StartsWith(start, StringComparison.Ordinal);
    }
}
