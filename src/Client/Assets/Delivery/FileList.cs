using System.Text.Json.Serialization;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>A list of all content files, as the server or the game has them at one time.</summary>
public sealed class FileList
{
    /// <summary>The id of this state of the files. The server changes the id whenever a file changes.</summary>
    [JsonPropertyName(SkConst.BRENNIK_CURRENT_ASSET_REVISION)] public string Revision { get; set; } = "";

    /// <summary>The URL of the folder that contains the files; null if nothing can be downloaded.</summary>
    public string? BaseUrl { get; private set; }
    public List<ListedFile> Files { get; internal set; } = [];

    /// <summary>The revision of the installed files when this list was saved. After an update of the game, they have another one.</summary>
    [JsonPropertyName("came_with")] public string InstalledRevision { get; internal set; } = "";

    /// <summary>The revision of newer files that this version of the game cannot use; empty if there is none.</summary>
    [JsonPropertyName("refused")] public string RefusedRevision { get; internal set; } = "";
}
