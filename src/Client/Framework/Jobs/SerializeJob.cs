namespace Quorlane.Client.Framework;

/// <summary>Runs jobs one after the other. After a failure, only forced jobs still run, such as those that clean up.</summary>
public sealed class SerializeJob(string name) : CompositeJob(name)
{
    readonly List<IJob> unexecutedJobs = [];

    public override JobType JobType => JobType.SerializeJob;

    /// <summary>The job that was started last; null before the first.</summary>
    public IJob? CurrentJob { get; private set; }
    public int CurrentJobNumber { get; private set; }

    /// <summary>The jobs that were skipped because another job had failed.</summary>
    public IJob[] UnExecutedJobArray => [.. unexecutedJobs];

    public int AddJob(IJob job, bool isForcedJob) => Add(job, isForcedJob);

    protected override bool Step()
    {
        if (CurrentJob is { IsDone: false }) return false;
        if (CurrentJob is { IsSuccess: false })
        {
            SkipUnforcedJobs();
            ReportFailed(CurrentJob);
        }
        if (Waiting.Count == 0) return true;
        var next = Waiting.Dequeue();
        CurrentJob = next.Job;
        CurrentJobNumber = next.JobNumber;
        StartNow(next);
        return false;
    }

    void SkipUnforcedJobs()
    {
        // Remove all jobs from the queue, except for the forced ones, which must run even after a failure.
        for (int i = Waiting.Count; i > 0; i--)
        {
            var entry = Waiting.Dequeue();
            if (entry.IsForcedJob) Waiting.Enqueue(entry);
            else unexecutedJobs.Add(entry.Job);
        }
    }
}
