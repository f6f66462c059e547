namespace Quorlane.Client.Framework;

/// <summary>Runs jobs one after the other. After a failure only the forced ones still run, such as those that clean up.</summary>
public sealed class SerializeJob(string name) : CompositeJob(name)
{
    readonly List<IJob> unexecutedJobs = [];

    public override JobType JobType => JobType.SerializeJob;

    /// <summary>The one started last.</summary>
    public IJob? CurrentJob { get; private set; }
    public int CurrentJobNumber { get; private set; }

    /// <summary>Those left out after a failure.</summary>
    public IJob[] UnExecutedJobArray => [.. unexecutedJobs];

    public int AddJob(IJob job, bool isForcedJob) => Add(job, isForcedJob);

    protected override bool Step()
    {
        if (CurrentJob is { IsDone: false }) return false;
        if (CurrentJob is { IsSuccess: false })
        {
            LeaveOutUnforced();
            ReportFailed(CurrentJob);
        }
        if (Waiting.Count == 0) return true;
        var next = Waiting.Dequeue();
        CurrentJob = next.Job;
        CurrentJobNumber = next.JobNumber;
        StartNow(next);
        return false;
    }

    void LeaveOutUnforced()
    {
        for (int i = Waiting.Count; i > 0; i--)
        {
            var entry = Waiting.Dequeue();
            if (entry.IsForcedJob) Waiting.Enqueue(entry);
            else unexecutedJobs.Add(entry.Job);
        }
    }
}
