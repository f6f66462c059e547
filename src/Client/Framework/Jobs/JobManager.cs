namespace Quorlane.Client.Framework;

/// <summary>Lets jobs take their steps, one a frame.</summary>
public sealed class JobManager : Singleton<JobManager>, IDestroyPrepareable
{
    /// <summary>Last of all: until then the others may need jobs.</summary>
    public int PrepareDestroyPriority => int.MaxValue;
    public bool IsIgnoredReBootDestroy => true;

    /// <summary>The job takes its first step at once. None when it has been started before.</summary>
    public static Routine? Run(IJob job) => job.IsBusy ? null : Instance.Run(Work(job));

    public IWaitObject PrepareDestroy(bool isReboot)
    {
        if (!isReboot) StopRoutines();
        return PrepareDestroyRequest.Done();
    }

    static async Routine Work(IJob job)
    {
        while (job.MoveNext()) await Wait.NextFrame;
    }
}
