namespace Quorlane.Client.Framework;

/// <summary>Runs jobs, one step per frame.</summary>
public sealed class JobManager : Singleton<JobManager>, IDestroyPrepareable
{
    /// <summary>The highest value, so that this manager is shut down last. Other singletons can still run jobs while they shut down.</summary>
    public int PrepareDestroyPriority => int.MaxValue;
    public bool IsIgnoredReBootDestroy => true;

    /// <summary>Starts a job and does its first step at once. Returns null if the job is already running.</summary>
    public static Routine? Run(IJob job) => job.IsBusy ? null : Instance.Run(Work(job));

    public IWaitObject PrepareDestroy(bool isReboot)
    {
        if (!isReboot) StopRoutines();
        return PrepareDestroyRequest.CreateFinished();
    }

    static async Routine Work(IJob job)
    {
        while (job.MoveNext()) await Wait.NextFrame;
    }
}
