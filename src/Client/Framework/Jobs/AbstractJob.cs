namespace Quorlane.Client.Framework;

public abstract class AbstractJob(string name) : IJob
{
    public const string DefaultJobName = "Anonymous";

    bool hasFailed;

    public event NotifyEventHandler<long>? Start;
    public event NotifyEventHandler<long>? End;

    public abstract JobType JobType { get; }
    public string Name => name;
    public bool IsBusy { get; private set; }
    public bool IsDone { get; private set; }
    public bool IsSuccess => IsDone && !hasFailed;
    public IErrorObject? ErrorObj { get; private set; }
    public long StartTime { get; private set; }
    public long EndTime { get; private set; }

    public bool MoveNext()
    {
        if (!IsBusy)
        {
            StartTime = Now();
            Start?.Invoke(this, new(StartTime));
            IsBusy = true;
        }
        try { IsDone = Step(); }
        catch (Exception error)
        {
            // Whoever waits for the job must hear that it has ended.
            Log.Error($"The job \"{name}\" failed", error);
            Fail(new SimpleErrorObject(error));
            IsDone = true;
        }
        if (!IsDone) return true;
        EndTime = Now();
        End?.Invoke(this, new(EndTime));
        return false;
    }

    /// <summary>Gets on with the work, and tells whether it has ended.</summary>
    protected abstract bool Step();

    /// <summary>The job will end without success. The first error that is known stays.</summary>
    protected void Fail(IErrorObject? error)
    {
        hasFailed = true;
        ErrorObj ??= error;
    }

    static long Now() => (long)(Clock.RealNow * 1000);
}
