namespace Quorlane.Client.Framework;

/// <summary>Starts something that ends later, such as a command to the audio server, and keeps what to wait for.</summary>
public abstract class AsyncFunction<TAsyncResult> where TAsyncResult : class, IWaitObject
{
    /// <summary>None before the first run.</summary>
    public TAsyncResult? AsyncResult { get; private set; }
    public bool IsDone => AsyncResult is { IsDone: true };

    /// <summary>Only the first call starts it.</summary>
    public bool Run()
    {
        if (AsyncResult != null) return false;
        AsyncResult = CallFunction();
        return true;
    }

    protected abstract TAsyncResult CallFunction();
}

/// <summary>Runs one function, and ends as its result does.</summary>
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

/// <summary>Waits for a job that somebody else runs.</summary>
public sealed class WaitJob(IJob sourceJob, string name) : AsyncJob<IWaitObject>(() => sourceJob, name);
