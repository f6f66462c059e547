using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Downloads several files at a time, and compares their checksums. If one fails, the whole download stops.</summary>
public sealed class SkAssetDownload(string baseUrl, IReadOnlyList<ListedFile> files, AssetStore store)
{
    const int MaxParallelDownloads = 7;

    /// <summary>Whether a download has failed since the game started. If so, later downloads only load one file at a time.</summary>
    static bool hasFailed;

    readonly long totalBytes = files.Sum(file => file.Size);
    long downloadedBytes;

    public async Routine Exec()
    {
        using var stop = new CancellationTokenSource();
        int parallelDownloads = hasFailed ? 1 : MaxParallelDownloads;
        var options = new ParallelOptions { MaxDegreeOfParallelism = parallelDownloads, CancellationToken = stop.Token };
        var work = Parallel.ForEachAsync(files, options, DownloadOnOtherThread);
        try { await work.WaitWithProgress(GetProgress); }
        finally
        {
            stop.Cancel();
            hasFailed |= !work.IsCompletedSuccessfully;
        }

        ValueTask DownloadOnOtherThread(ListedFile file, CancellationToken cancellation) => new(Task.Run(() => Download(file, cancellation), cancellation));
    }

    /// <summary>Downloads a file, unless an earlier attempt has already saved it.</summary>
    void Download(ListedFile file, CancellationToken cancellation)
    {
        if (store.Has(file))
        {
            Interlocked.Add(ref downloadedBytes, file.Size);
            return;
        }
        // The URL leads to a folder on this computer, so open the file there.
        using var source = File.OpenRead(Path.Combine(new Uri(baseUrl).LocalPath, file.Name));
        store.Save(source, file.HashValue, length => Interlocked.Add(ref downloadedBytes, length), cancellation);
    }

    LoadingProgressInfo GetProgress() => new()
    {
        Total = 100, Current = (int)(downloadedBytes * 100 / Math.Max(1, totalBytes)),
        Message = Words.Of(MESSAGE_MD_BOOTSTRAP.FETCHING_FILES, ("n0", SkUtil.ToMegabyte(downloadedBytes)), ("n1", SkUtil.ToMegabyte(totalBytes))),
    };
}
