using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Reads files whole, several at once, to find out what is really in them.</summary>
public sealed class SkAssetHashCalc(IReadOnlyList<FileInfo> files)
{
    const int MaxThreads = 7;

    /// <summary>A disk that has failed once is read by one thread, until the game ends.</summary>
    static bool hasFailed;

    readonly PatientDisk disk = new();
    int done;

    public async Routine<ListedFile[]> Check()
    {
        int threads = hasFailed || SkMasterData.Instance.IsRestrictDeviceHashCalcThread ? 1 : Math.Clamp(Environment.ProcessorCount - 1, 1, MaxThreads);
        var work = Task.Run(() => files.AsParallel().WithDegreeOfParallelism(threads).Select(Describe).ToArray());
        await work.Follow(() => new() { Total = files.Count, Current = done, Message = Words.Of(MESSAGE_MD_BOOTSTRAP.CHECKING_FILES) });
        return await work;
    }

    /// <summary>What cannot be read is there without a digest, and so like nothing on any list.</summary>
    ListedFile Describe(FileInfo file)
    {
        string sum = "";
        try { disk.Try(() => sum = SkUtil.GetMD5String(file)); }
        catch (Exception problem) when (Storage.IsProblem(problem)) { hasFailed = true; }
        Interlocked.Increment(ref done);
        return ListedFile.Of(file.Name, sum, file.Length);
    }
}
