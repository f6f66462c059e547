namespace Quorlane.Client.Framework;

/// <summary>A job that runs other jobs. They are numbered from 1, in the order in which they were added.</summary>
public abstract class CompositeJob(string name) : AbstractJob(name)
{
    protected readonly record struct JobEntry(IJob Job, bool IsForcedJob, int JobNumber);

    readonly List<IJob> executedJobs = [], errorJobs = [];
    int jobCount;

    public event NotifyEventHandler<IJob>? JobFailed;

    public IJob[] ExecutedJobArray => [.. executedJobs];
    public IJob[] ErrorJobArray => [.. errorJobs];

    /// <summary>The jobs that have not been started yet.</summary>
    protected Queue<JobEntry> Waiting { get; } = [];

    /// <summary>Adds a job to this one and returns its number. Returns 0 and adds nothing if either job has already been started.</summary>
    protected int Add(IJob job, bool isForcedJob)
    {
        if (IsBusy || job.IsBusy) return 0;
        jobCount++;
        Waiting.Enqueue(new(job, isForcedJob, jobCount));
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
