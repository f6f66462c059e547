using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Fetches the server's lists of files and makes one of them.</summary>
public sealed class SkAssetListCheck(SkIF server, params IReadOnlyList<SkAssetInfo.EAssetID> lists)
{
    /// <returns>The first list with the files of all; of two with the same name the first counts.</returns>
    public async Routine<FileList> Exec()
    {
        var replies = new List<FileList>();
        foreach (var id in lists) replies.Add((await server.GetAssetList(SkAssetInfo.GetBrennikAssetName(id))).As<FileList>());
        var all = replies[0];
        all.Files = [.. replies.SelectMany(reply => reply.Files).DistinctBy(file => file.Name, StringComparer.OrdinalIgnoreCase)];
        // A list that names none would declare everything superfluous.
        return all.Files.Count > 0 && all.Files.TrueForAll(file => file.IsSound) ? all : throw new InvalidDataException("The service's file list is empty or has damaged entries.");
    }
}
