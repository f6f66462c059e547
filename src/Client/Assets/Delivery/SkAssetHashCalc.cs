using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Calculates the checksums of files, several at a time.</summary>
public sealed class SkAssetHashCalc(IReadOnlyList<FileInfo> files)
{
    const int MaxThreads = 7;

    /// <summary>Whether reading a file has failed since the game started. If so, later checks use only one thread.</summary>
    static bool hasFailed;

    readonly PatientDisk disk = new();
    int checkedCount;

    public async Routine<ListedFile[]> Check()
    {
        bool usesOneThread = hasFailed || SkMasterData.Instance.IsRestrictDeviceHashCalcThread;
        int threads = usesOneThread ? 1 : Math.Clamp(Environment.ProcessorCount - 1, 1, MaxThreads);
        var work = Task.Run(() => files.AsParallel().WithDegreeOfParallelism(threads).Select(CalculateChecksum).ToArray());
        await work.WaitWithProgress(() => new() { Total = files.Count, Current = checkedCount, Message = Words.Of(MESSAGE_MD_BOOTSTRAP.CHECKING_FILES) });
        return await work;
    }

    /// <summary>Returns the list entry for a file. If it cannot be read, its checksum is empty, so that it counts as missing.</summary>
    ListedFile CalculateChecksum(FileInfo file)
    {
        string checksum = "";
        try { disk.Try(() => checksum = SkUtil.GetMD5String(file)); }
        catch (Exception problem) when (Storage.IsProblem(problem)) { hasFailed = true; }
        Interlocked.Increment(ref checkedCount);
        return ListedFile.Of(file.Name, checksum, file.Length);
    }
}
