namespace Quorlane.Client.Framework;

/// <summary>A job that runs a routine.</summary>
public sealed class Job(Func<Routine> work, string name) : AbstractJob(name)
{
    Routine? routine;

    /// <summary>Creates a job that calls an action, and ends in the next frame.</summary>
    public Job(Action action, string name) : this(async () => { action(); await Wait.NextFrame; }, name) { }

    public override JobType JobType => JobType.CoroutineJob;

    protected override bool Step()
    {
        routine ??= JobManager.Instance.Run(work());
        if (routine.Error != null) Fail(new SimpleErrorObject(routine.Error));
        return routine.IsDone;
    }
}
