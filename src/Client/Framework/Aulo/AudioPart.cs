namespace Quorlane.Client.Framework.Aulo;

public enum AudioPartStatus { Idle, Initialization, InitializationError, Available, Finalization, FinalizationError, Ended }

/// <summary>A part of the sound system, such as a bank of sounds. It takes several commands to set up.</summary>
public abstract class AudioPart
{
    SerializeJob? job;
    bool isEnding;

    /// <summary>Raised when a step of setting up or shutting down this part has failed. The sender is this part.</summary>
    public event NotifyEventHandler<IJob>? JobFailed;

    public AudioPartStatus Status => job switch
    {
        null => AudioPartStatus.Idle,
        { IsDone: false } => isEnding ? AudioPartStatus.Finalization : AudioPartStatus.Initialization,
        { IsSuccess: false } => isEnding ? AudioPartStatus.FinalizationError : AudioPartStatus.InitializationError,
        _ => isEnding ? AudioPartStatus.Ended : AudioPartStatus.Available,
    };

    public bool IsAvailable => Status == AudioPartStatus.Available;

    /// <summary>Whether the part can be shut down: it is available, or is just being set up.</summary>
    public bool CanFinalize => Status is AudioPartStatus.Available or AudioPartStatus.Initialization;

    /// <summary>Whether the part has failed or was shut down. Its status no longer changes, so create a new part instead.</summary>
    public bool IsEternalStatus => Status is AudioPartStatus.InitializationError or AudioPartStatus.FinalizationError or AudioPartStatus.Ended;

    public bool IsProgress => !IsAvailable && !IsEternalStatus;

    /// <summary>Starts to set up this part of the audio server. Returns null if this was done before.</summary>
    public IJob? Initialized() => job == null ? Start("Initialization", AddInitializeJob) : null;

    /// <summary>Shuts this part down, as soon as it is completely set up. Returns null if there is nothing to shut down.</summary>
    public IJob? Finalized() => CanFinalize ? StartFinalization() : null;

    IJob StartFinalization()
    {
        var initializationJob = job!;
        isEnding = true;
        return Start("Finalization", chain =>
        {
            // First wait until this part is set up. If that fails, there is nothing to shut down, and the jobs after this one are skipped.
            var waitForInitialization = AsyncAuloJob.WaitFor(initializationJob, "InitializationWait");
            chain.AddJob(waitForInitialization, isForcedJob: false);
            AddFinalizeJob(chain);
        });
    }

    protected virtual void OnJobFailed(object sender, NotifyEventArgs<IJob> args) => JobFailed?.Invoke(sender, args);
    protected virtual void AddInitializeJob(SerializeJob chain) { }
    protected virtual void AddFinalizeJob(SerializeJob chain) { }

    SerializeJob Start(string name, Action<SerializeJob> addSteps)
    {
        var previousJob = job;
        job = new(name);
        addSteps(job);
        job.JobFailed += HandleJobFailed;
        JobManager.Run(job);
        // From now on, only report failures of the new job.
        if (previousJob != null) previousJob.JobFailed -= HandleJobFailed;
        return job;
    }

    void HandleJobFailed(object sender, NotifyEventArgs<IJob> args) => OnJobFailed(this, args);
}
