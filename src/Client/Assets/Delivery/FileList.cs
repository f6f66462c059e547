using System.Text.Json.Serialization;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>All files that belong to the game at one time.</summary>
public sealed class FileList
{
    /// <summary>Another one for each change of any file.</summary>
    [JsonPropertyName(SkConst.BRENNIK_CURRENT_ASSET_REVISION)] public string Revision { get; set; } = "";

    /// <summary>Goes before the name of a file; none where nothing can be fetched.</summary>
    public string? BaseUrl { get; private set; }
    public List<ListedFile> Files { get; internal set; } = [];

    /// <summary>The revision of the files that came with the game, beside which these were delivered.</summary>
    public string CameWith { get; internal set; } = "";

    /// <summary>The revision of newer files that this game cannot use.</summary>
    public string Refused { get; internal set; } = "";
}
