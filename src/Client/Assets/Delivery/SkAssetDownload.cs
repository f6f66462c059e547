using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Fetches files, several at once, and looks at each whether it has come as it was sent. The first that has not ends it all.</summary>
/// <param name="baseUrl">The folder that they come from.</param>
public sealed class SkAssetDownload(string baseUrl, IReadOnlyList<ListedFile> files, AssetStore store)
{
    const int WORKER_LIMIT = 7;

    /// <summary>After a failure one comes after the other, until the game ends.</summary>
    static bool hasFailed;

    readonly long totalSize = files.Sum(file => file.Size);
    long size;

    public async Routine Exec()
    {
        using var stop = new CancellationTokenSource();
        var options = new ParallelOptions { MaxDegreeOfParallelism = hasFailed ? 1 : WORKER_LIMIT, CancellationToken = stop.Token };
        var work = Parallel.ForEachAsync(files, options, (file, stopped) => new(Task.Run(() => Fetch(file, stopped), stopped)));
        try { await work.Follow(Tell); }
        finally
        {
            stop.Cancel();
            hasFailed |= !work.IsCompletedSuccessfully;
        }
    }

    /// <summary>What an earlier try has brought is there already.</summary>
    void Fetch(ListedFile file, CancellationToken stop)
    {
        if (store.Has(file)) Interlocked.Add(ref size, file.Size);
        else
        {
            using var source = File.OpenRead(Path.Combine(new Uri(baseUrl).LocalPath, file.Name));
            store.Put(source, file.HashValue, length => Interlocked.Add(ref size, length), stop);
        }
    }

    LoadingProgressInfo Tell() => new()
    {
        Total = 100, Current = (int)(size * 100 / Math.Max(1, totalSize)),
        Message = Words.Of(MESSAGE_MD_BOOTSTRAP.FETCHING_FILES, ("n0", SkUtil.ToMegabyte(size)), ("n1", SkUtil.ToMegabyte(totalSize))),
    };
}
