namespace Quorlane.Client.Framework;

/// <summary>Runs several jobs at the same time, and ends when all have ended. If one fails, the others go on.</summary>
public sealed class ParallelJob(string name) : CompositeJob(name)
{
    readonly List<IJob> running = [], endedJobs = [];

    public override JobType JobType => JobType.ParallelJob;
    public IJob[] EndedJobArray => [.. endedJobs];

    public int AddJob(IJob job) => Add(job, isForcedJob: false);

    protected override bool Step()
    {
        while (Waiting.TryDequeue(out var next))
        {
            running.Add(next.Job);
            StartNow(next);
        }
        IJob[] ended = [.. running.Where(job => job.IsDone)];
        foreach (var job in ended)
        {
            running.Remove(job);
            endedJobs.Add(job);
            if (!job.IsSuccess) ReportFailed(job);
        }
        return running.Count == 0;
    }
}
