using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Downloads several files at a time and compares their checksums. The first file that fails stops the whole download.</summary>
/// <param name="baseUrl">The address of the folder that contains the files.</param>
public sealed class SkAssetDownload(string baseUrl, IReadOnlyList<ListedFile> files, AssetStore store)
{
    const int WORKER_LIMIT = 7;

    /// <summary>Whether a download has failed since the game started. Later downloads then fetch one file at a time.</summary>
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

    /// <summary>Downloads a file, unless an earlier attempt has already saved it.</summary>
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
