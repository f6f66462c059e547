namespace Quorlane.Client.Framework;

/// <summary>A job made of others, which are numbered from 1 as they are added.</summary>
public abstract class CompositeJob(string name) : AbstractJob(name)
{
    protected readonly record struct JobEntry(IJob Job, bool IsForcedJob, int JobNumber);

    readonly List<IJob> executedJobs = [], errorJobs = [];
    int jobCount;

    public event NotifyEventHandler<IJob>? JobFailed;

    public IJob[] ExecutedJobArray => [.. executedJobs];
    public IJob[] ErrorJobArray => [.. errorJobs];

    /// <summary>Those that have not been started.</summary>
    protected Queue<JobEntry> Waiting { get; } = [];

    /// <summary>Gives the job's number, or 0 when it is too late for either of them.</summary>
    protected int Add(IJob job, bool isForcedJob)
    {
        if (IsBusy || job.IsBusy) return 0;
        Waiting.Enqueue(new(job, isForcedJob, ++jobCount));
        return jobCount;
    }

    protected void StartNow(JobEntry next)
    {
        executedJobs.Add(next.Job);
        JobManager.Run(next.Job);
    }

    protected void ReportFailed(IJob job)
    {
        Fail(job.ErrorObj);
        errorJobs.Add(job);
        JobFailed?.Invoke(this, new(job));
    }
}
