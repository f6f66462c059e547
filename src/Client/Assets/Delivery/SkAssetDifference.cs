namespace Quorlane.Client.Assets.Delivery;

/// <summary>Compares what the server lists with what there is here. Of voices it only speaks to players who want them.</summary>
public sealed class SkAssetDifference
{
    /// <param name="here">Files with their own names, or with their digests where they came by delivery.</param>
    /// <param name="listed">Of two with the same name the first counts.</param>
    public SkAssetDifference(IEnumerable<ListedFile> here, IEnumerable<ListedFile> listed, bool withVoices)
    {
        var known = here.Select(file => (file.Name, file.HashValue)).ToHashSet();
        ChangedFiles = [.. listed.DistinctBy(file => file.Name)
            .Where(file => (withVoices || !file.IsVoice) && !known.Contains((file.Name, file.HashValue)) && !known.Contains((file.HashValue, file.HashValue)))];
    }

    /// <summary>To be fetched.</summary>
    public IReadOnlyList<ListedFile> ChangedFiles { get; }
    public long TotalSize => ChangedFiles.Sum(file => file.Size);
}
