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
        if (!IsBusy) Begin();
        IsDone = StepOrFail();
        if (!IsDone) return true;
        EndTime = Now();
        End?.Invoke(this, new(EndTime));
        return false;
    }

    void Begin()
    {
        StartTime = Now();
        Start?.Invoke(this, new(StartTime));
        IsBusy = true;
    }

    bool StepOrFail()
    {
        try { return Step(); }
        catch (Exception error)
        {
            // Log the error and end the job, because other code waits for its end.
            Log.Error($"The job \"{name}\" failed", error);
            Fail(new SimpleErrorObject(error));
            return true;
        }
    }

    /// <summary>Does the next part of the work. Returns true when the job is finished.</summary>
    protected abstract bool Step();

    /// <summary>Marks the job as failed. If there are several errors, only the first is kept.</summary>
    protected void Fail(IErrorObject? error)
    {
        hasFailed = true;
        ErrorObj ??= error;
    }

    static long Now() => (long)(Clock.RealNow * 1000);
}
