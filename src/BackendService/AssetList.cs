using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.BackendService;

/// <summary>The files that belong to the game, as its build has listed them.</summary>
sealed class AssetList(string folder)
{
    readonly Lazy<JsonObject> list = new(() => Read(Path.Combine(folder, "asset_list_Internal.json")));

    /// <summary>Another one for each change of any file; empty when nobody has listed them.</summary>
    public string Revision => (string?)list.Value[SkConst.BRENNIK_CURRENT_ASSET_REVISION] ?? "";
    public JsonArray All => (JsonArray?)list.Value["files"]?.DeepClone() ?? [];

    /// <summary>Goes before the name of a file.</summary>
    public string Address => new Uri(Path.GetFullPath(folder) + Path.DirectorySeparatorChar).AbsoluteUri;

    static JsonObject Read(string path)
    {
        try { return JsonNode.Parse(File.ReadAllText(path)) as JsonObject ?? []; }
        catch (Exception missing) when (missing is IOException or UnauthorizedAccessException or JsonException) { return []; }
    }
}
