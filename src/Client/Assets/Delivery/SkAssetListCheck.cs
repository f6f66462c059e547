using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Fetches the server's lists of files and makes one of them.</summary>
public sealed class SkAssetListCheck(SkIF server, params IReadOnlyList<SkAssetInfo.EAssetID> lists)
{
    /// <returns>With as many files as there are names; of two with the same one the first counts.</returns>
    public async Routine<FileList> Exec()
    {
        var all = new FileList();
        foreach (var id in lists)
        {
            var reply = (await server.GetAssetList(SkAssetInfo.GetBrennikAssetName(id))).As<FileList>();
            reply.Files = [.. all.Files.Concat(reply.Files).DistinctBy(file => file.Name, StringComparer.OrdinalIgnoreCase)];
            all = reply;
        }
        // A list that names none would declare everything superfluous.
        return all.Files.Count > 0 && all.Files.TrueForAll(file => file.IsSound) ? all : throw new InvalidDataException("The server's list of files makes no sense.");
    }
}
