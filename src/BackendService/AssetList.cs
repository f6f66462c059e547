using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.BackendService;

/// <summary>The files that belong to the game: as they came with it, or as a source has newer ones. Any build's folder of packed content can be such a source.</summary>
sealed class AssetList(string folder, string source = "")
{
    (string Folder, JsonObject List)? known;

    /// <summary>Another one for each change of any file; empty when nobody has listed them, or the source cannot be reached now.</summary>
    public string Revision => (string?)Current.List[SkConst.BRENNIK_CURRENT_ASSET_REVISION] ?? "";
    public JsonArray All => (JsonArray?)Current.List["files"]?.DeepClone() ?? [];

    /// <summary>Many files in one, for those who have none of them yet; none while the source cannot be reached.</summary>
    public IReadOnlyList<object> Archives
    {
        get
        {
            try { return Address == null ? [] : [.. new DirectoryInfo(source).GetFiles("*.tar").Select(Describe)]; }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return []; }
        }
    }

    /// <summary>Goes before the name of a file. What came with the game cannot be fetched again.</summary>
    public string? Address => Current.Folder == source ? new Uri(Path.GetFullPath(source) + Path.DirectorySeparatorChar).AbsoluteUri : null;

    (string Folder, JsonObject List) Current => known ??= Find();

    /// <summary>Something new may have come.</summary>
    public void LookAgain() => known = null;

    (string, JsonObject) Find()
    {
        var own = Read(folder);
        if (source == "") return (folder, own);
        var other = Read(source);
        // Whoever has files from there keeps them meanwhile, since nobody tells of others.
        if (other.Count == 0) own.Remove(SkConst.BRENNIK_CURRENT_ASSET_REVISION);
        return AgeOf(other) < AgeOf(own) ? (folder, own) : (source, other);
    }

    /// <summary>When the last of them was made. A game that is newer than the source needs nothing from it.</summary>
    static long AgeOf(JsonObject list) => (list["files"] as JsonArray ?? []).Max(file => (long?)file?["last_updated_at"]) ?? 0;

    static object Describe(FileInfo file)
    {
        using var content = file.OpenRead();
        return new { file = file.Name, hash_value = Convert.ToHexStringLower(MD5.HashData(content)), size = file.Length };
    }

    static JsonObject Read(string folder)
    {
        try { return JsonNode.Parse(File.ReadAllText(Path.Combine(folder, "asset_list_Internal.json"))) as JsonObject ?? []; }
        catch (Exception missing) when (missing is IOException or UnauthorizedAccessException or JsonException) { return []; }
    }
}
