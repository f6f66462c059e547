namespace Quorlane.Client.Assets.Delivery;

/// <summary>Finds the files on the server's list that the game does not have. Skips voices if the player does not want them.</summary>
public sealed class SkAssetDifference
{
    /// <param name="here">The existing files. Downloaded ones have their checksum as Name.</param>
    /// <param name="listed">The files on the server's list.</param>
    public SkAssetDifference(IEnumerable<ListedFile> here, IEnumerable<ListedFile> listed, bool withVoices)
    {
        var known = here.Select(file => (file.Name, file.HashValue)).ToHashSet();
        ChangedFiles = [.. listed.DistinctBy(file => file.Name).Where(file => IsWanted(file) && !Exists(file))];

        bool IsWanted(ListedFile file) => withVoices || !file.IsVoice;
        bool Exists(ListedFile file) => known.Contains((file.Name, file.HashValue)) || known.Contains((file.HashValue, file.HashValue));
    }

    /// <summary>The files that must be downloaded.</summary>
    public IReadOnlyList<ListedFile> ChangedFiles { get; }
    public long TotalSize => ChangedFiles.Sum(file => file.Size);
}
