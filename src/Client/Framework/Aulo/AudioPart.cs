namespace Quorlane.Client.Framework.Aulo;

public enum AudioPartStatus { Idle, Initialization, InitializationError, Available, Finalization, FinalizationError, Ended }

/// <summary>Something that a chain of commands sets up in the audio server, and another takes down. Its status tells how far that is.</summary>
public abstract class AudioPart
{
    SerializeJob? job;
    bool isEnding;

    /// <summary>The audio server refused a command. The sender is the part.</summary>
    public event NotifyEventHandler<IJob>? JobFailed;

    public AudioPartStatus Status => job switch
    {
        null => AudioPartStatus.Idle,
        { IsDone: false } => isEnding ? AudioPartStatus.Finalization : AudioPartStatus.Initialization,
        { IsSuccess: false } => isEnding ? AudioPartStatus.FinalizationError : AudioPartStatus.InitializationError,
        _ => isEnding ? AudioPartStatus.Ended : AudioPartStatus.Available,
    };

    public bool IsAvailable => Status == AudioPartStatus.Available;

    /// <summary>Whether it can be taken down.</summary>
    public bool CanFinalize => Status is AudioPartStatus.Available or AudioPartStatus.Initialization;

    /// <summary>It will never change again; whoever needs the thing makes a new one.</summary>
    public bool IsEternalStatus => Status is AudioPartStatus.InitializationError or AudioPartStatus.FinalizationError or AudioPartStatus.Ended;

    public bool IsProgress => !IsAvailable && !IsEternalStatus;

    /// <summary>Sets it up. None when that has been done before.</summary>
    public IJob? Initialized() => job == null ? Start("Initialization", AddInitializeJob) : null;

    /// <summary>Takes it down as soon as it has been set up. None when there is nothing to take down.</summary>
    public IJob? Finalized()
    {
        if (!CanFinalize) return null;
        var before = job!;
        isEnding = true;
        return Start("Finalization", chain =>
        {
            chain.AddJob(AsyncAuloJob.WaitFor(before, "InitializationWait"), false);
            AddFinalizeJob(chain);
        });
    }

    protected virtual void OnJobFailed(object sender, NotifyEventArgs<IJob> args) => JobFailed?.Invoke(sender, args);
    protected virtual void AddInitializeJob(SerializeJob chain) { }
    protected virtual void AddFinalizeJob(SerializeJob chain) { }

    SerializeJob Start(string name, Action<SerializeJob> addSteps)
    {
        var before = job;
        job = new(name);
        addSteps(job);
        job.JobFailed += HandleJobFailed;
        JobManager.Run(job);
        if (before != null) before.JobFailed -= HandleJobFailed;
        return job;
    }

    void HandleJobFailed(object sender, NotifyEventArgs<IJob> args) => OnJobFailed(this, args);
}
