namespace Quorlane.Client.Framework;

/// <summary>Starts work that ends later, such as a command to the audio server, and keeps its result.</summary>
public abstract class AsyncFunction<TAsyncResult> where TAsyncResult : class, IWaitObject
{
    /// <summary>The running work, which also holds its result at the end; null until <see cref="Run"/> has started the work.</summary>
    public TAsyncResult? AsyncResult { get; private set; }
    public bool IsDone => AsyncResult is { IsDone: true };

    /// <summary>Starts the work. Only the first call does this; later calls return false.</summary>
    public bool Run()
    {
        if (AsyncResult != null) return false;
        AsyncResult = CallFunction();
        return true;
    }

    protected abstract TAsyncResult CallFunction();
}

/// <summary>A job that starts one function, and ends when the function's result is there.</summary>
public class ResultfulJob<TAsyncResult>(AsyncFunction<TAsyncResult> function, string name = AbstractJob.DefaultJobName) : AbstractJob(name)
    where TAsyncResult : class, IWaitObject
{
    public override JobType JobType => JobType.ResultfulJob;
    public TAsyncResult? AsyncResult => function.AsyncResult;

    protected override bool Step()
    {
        function.Run();
        if (AsyncResult is { IsDone: true, IsSuccess: false }) Fail(AsyncResult.ErrorObj);
        return function.IsDone;
    }
}

public class AsyncJob<TAsyncResult>(Func<TAsyncResult> function, string name) : ResultfulJob<TAsyncResult>(new Function(function), name)
    where TAsyncResult : class, IWaitObject
{
    sealed class Function(Func<TAsyncResult> func) : AsyncFunction<TAsyncResult>
    {
        protected override TAsyncResult CallFunction() => func();
    }
}

/// <summary>A job that waits until another job has ended. It does not start that job.</summary>
public sealed class WaitJob(IJob sourceJob, string name) : AsyncJob<IWaitObject>(() => sourceJob, name);
