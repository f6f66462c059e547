namespace Quorlane.Client.Framework.Aulo;

public enum AudioPartStatus { Idle, Initialization, InitializationError, Available, Finalization, FinalizationError, Ended }

/// <summary>A command that the audio server refused.</summary>
public sealed record AudioError(int Result, string ErrorMessage) : IErrorObject
{
    public string ErrorCode => $"{Result}";
}

/// <summary>Something that a chain of commands sets up in the audio server, and another takes down. Its status tells how far that is.</summary>
public abstract class AudioPart
{
    SerializeJob? job;
    bool isEnding;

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

    public void Initialized()
    {
        if (job == null) Start("Initialization", AddInitializeJob);
    }

    /// <summary>Takes it down as soon as it has been set up.</summary>
    public void Finalized()
    {
        if (!CanFinalize) return;
        var before = job!;
        isEnding = true;
        Start("Finalization", chain =>
        {
            chain.AddJob(new WaitJob(before, "InitializationWait"), false);
            AddFinalizeJob(chain);
        });
    }

    protected abstract void AddInitializeJob(SerializeJob chain);
    protected virtual void AddFinalizeJob(SerializeJob chain) { }

    /// <summary>Adds a command, whose answer the chain waits for.</summary>
    protected static void AddStep(SerializeJob chain, string name, Action<Action<int>> command) => chain.AddJob(new AsyncJob<IWaitObject>(() =>
    {
        var answer = new AsyncResult();
        command(result => answer.Finalized(result == 0 ? null : new AudioError(result, $"{name}: ")));
        return answer;
    }, name), false);

    void Start(string name, Action<SerializeJob> addSteps)
    {
        job = new(name);
        addSteps(job);
        JobManager.Run(job);
    }
}
