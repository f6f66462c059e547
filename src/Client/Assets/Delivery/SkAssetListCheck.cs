using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Downloads the server's lists of files, and combines them into one list.</summary>
public sealed class SkAssetListCheck(SkIF server, params IReadOnlyList<SkAssetInfo.EAssetID> lists)
{
    /// <returns>A list with the files of all the server's lists. Its revision is that of the first list.</returns>
    public async Routine<FileList> Exec()
    {
        var replies = new List<FileList>();
        foreach (var id in lists) replies.Add((await server.GetAssetList(SkAssetInfo.GetBrennikAssetName(id))).As<FileList>());
        var all = replies[0];
        all.Files = [.. replies.SelectMany(reply => reply.Files).DistinctBy(file => file.Name, StringComparer.OrdinalIgnoreCase)];
        // Refuse an empty list. The game would otherwise delete all its downloaded files, because they are not on the list.
        bool isUsable = all.Files.Count > 0 && all.Files.TrueForAll(file => file.IsValid);
        return isUsable ? all : throw new InvalidDataException("The service's file list is empty or has damaged entries.");
    }
}
