using System.Text.Json;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Archives that bring many files at once to whoever has none of them yet. Each comes once; what changes later comes file by file.</summary>
public sealed class SkAssetPackInfo : SingletonComponent<SkAssetPackInfo>
{
    public const string PACK0 = "0", PACK1 = "1", PACK_VOICE0 = "v0";

    Dictionary<string, string> revisions = [];

    public static string GetAssetName() => "Pack";

    /// <summary>Where archives wait until they are unpacked.</summary>
    public static string GetLocalPackDir() => Path.Combine(SkAssetInfo.GetDownloadDirPath(), GetAssetName());

    /// <summary>Tells which packs have come.</summary>
    public static string GetAssetListFileName() => Path.Combine(SkAssetInfo.GetDownloadDirPath(), "packs.json");

    /// <summary>Has it read anew.</summary>
    public void Reset()
    {
        revisions = [];
        try { if (File.Exists(GetAssetListFileName())) revisions = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(GetAssetListFileName())) ?? []; }
        catch (Exception damage) when (Storage.IsProblem(damage) || damage is JsonException) { DebugSystem.Warning($"The list of downloaded packs cannot be read: {damage.Message}"); }
    }

    /// <returns>Empty as long as it has not come.</returns>
    public string GetPackRevision(string packId) => revisions.GetValueOrDefault(packId, "");
    public string[] GetDownloadablePackIds(IEnumerable<string> packIds) => [.. packIds.Where(id => GetPackRevision(id) == "")];

    /// <summary>The archives of these packs.</summary>
    public static ListedFile[] GetFilteredPackFileList(IReadOnlyList<string> packIds, FileList list) =>
        [.. list.Files.Where(file => file.IsSound && packIds.Any(id => IsOf(id, file.Name)))];

    public void Store(IReadOnlyList<string> packIds, string revision)
    {
        foreach (string id in packIds) revisions[id] = revision;
        Storage.Write(GetAssetListFileName(), JsonSerializer.Serialize(revisions));
    }

    protected override void OnStart() => Reset();

    /// <summary>Something must follow the pack's own name.</summary>
    static bool IsOf(string packId, string name)
    {
        string start = packId switch
        {
            PACK0 or PACK1 => $"{SkAssetInfo.GetAssetName()}_pack{packId}_",
            PACK_VOICE0 => "Voice_pack0_",
            _ => throw new ArgumentException($"packId not found:{packId}"),
        };
        return name.Length > start.Length && name.StartsWith(start, StringComparison.Ordinal);
    }
}
