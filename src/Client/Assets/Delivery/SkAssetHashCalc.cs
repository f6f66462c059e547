using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Reads files whole, several at once, to find out what is really in them.</summary>
public sealed class SkAssetHashCalc(IReadOnlyList<FileInfo> files)
{
    const int MostThreads = 7;

    /// <summary>Milliseconds for which another program may hold a file, such as one that looks for viruses.</summary>
    const int HoldTime = 500;

    /// <summary>A disk that has failed once is read by one thread, until the game ends.</summary>
    static bool hasFailed;

    readonly int tries = 1 + SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.BOOT_LOADING_ERROR_RETRY_COUNT);
    int done;

    public async Routine<ListedFile[]> Check()
    {
        int threads = hasFailed || SkMasterData.Instance.IsRestrictDeviceHashCalcThread ? 1 : Math.Clamp(Environment.ProcessorCount - 1, 1, MostThreads);
        var work = Task.Run(() => files.AsParallel().WithDegreeOfParallelism(threads).Select(Describe).ToArray());
        await work.Follow(() => new() { Total = files.Count, Current = done, Message = Words.Of(MESSAGE_MD_BOOTSTRAP.CHECKING_FILES) });
        return await work;
    }

    /// <summary>What cannot be read is there without a digest, and so like nothing on any list.</summary>
    ListedFile Describe(FileInfo file)
    {
        string sum = "";
        for (int left = tries; sum == "" && left > 0; left--)
            try { sum = SkUtil.GetMD5String(file); }
            catch (Exception problem) when (Storage.IsProblem(problem))
            {
                hasFailed = true;
                if (left > 1) Thread.Sleep(HoldTime);
            }
        Interlocked.Increment(ref done);
        return ListedFile.Of(file.Name, sum, file.Length);
    }
}
