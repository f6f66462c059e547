namespace Quorlane.Client.Framework;

/// <summary>Work that runs on another thread.</summary>
public interface IAsyncThreadPoolExecuter { void Execute(); }

/// <summary>Work that runs on another thread, and then reports success or an error.</summary>
public abstract class InnerAsyncThreadExecuter : AsyncResult, IAsyncThreadPoolExecuter
{
    public void Execute()
    {
        try { ExecuteInternal(); }
        catch (Exception error) { Finalized(new SimpleErrorObject(error)); }
    }

    /// <summary>Does the work. Must call <see cref="AsyncResult.Finalized"/> at the end.</summary>
    protected abstract void ExecuteInternal();
}

public sealed class AsyncThreadSimpleExecuter(Action action) : InnerAsyncThreadExecuter
{
    protected override void ExecuteInternal()
    {
        action();
        Finalized(null);
    }
}

/// <summary>Runs work on a thread of the .NET thread pool.</summary>
public sealed class AsyncThreadPoolProcessor(IAsyncThreadPoolExecuter asyncExecuter)
{
    Task? task;

    public static bool IsWorkerThread => Thread.CurrentThread.IsThreadPoolThread;

    public bool IsBusy => task != null;
    public bool IsDone => task is { IsCompleted: true };

    public void Run() => task ??= Task.Run(asyncExecuter.Execute);
}

/// <summary>A job that does its work on another thread.</summary>
public class AsyncThreadJob(InnerAsyncThreadExecuter executer, string name) : AbstractJob(name)
{
    readonly AsyncThreadPoolProcessor processor = new(executer);

    public override JobType JobType => JobType.AsyncThreadJob;
    public InnerAsyncThreadExecuter? EndedExecuter => IsDone ? executer : null;

    protected override bool Step()
    {
        processor.Run();
        if (!processor.IsDone) return false;
        if (!executer.IsSuccess) Fail(executer.ErrorObj);
        return true;
    }
}

public sealed class AsyncThreadSimpleJob(Action action, string name) : AsyncThreadJob(new AsyncThreadSimpleExecuter(action), name);
