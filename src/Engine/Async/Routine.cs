using System.Runtime.CompilerServices;

namespace Quorlane.Engine;

/// <summary>
/// Work that takes several frames, written as an async method. Its first step runs inside the call that starts it, then it advances
/// once a frame. Give it an owner with <see cref="Component.Run"/>: it stops when the owner is destroyed, running its finally blocks.
/// </summary>
public abstract class RoutineBase
{
    Action? continuation;
    Action? step;
    object? waitingFor;
    bool stopping;
    bool failureWasHeard;

    /// <summary>The routine whose step is running now.</summary>
    internal static RoutineBase? Current { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>Why the routine ended early; none after a normal end. Failures that nobody hears of are logged, but not that it was called off.</summary>
    public Exception? Error { get; private set; }

    public void Stop()
    {
        if (IsDone || stopping) return;
        stopping = true;
        if (waitingFor is RoutineBase { IsOwned: false } inner) inner.Stop();
        else if (waitingFor != null) Resume();
    }

    /// <summary>Somebody else ends it; a routine that only waits for it must not.</summary>
    internal bool IsOwned { get; set; }

    /// <summary>Called when the routine has ended, at once when it has already.</summary>
    internal void WhenDone(Action action)
    {
        failureWasHeard = true;
        if (IsDone) action();
        else continuation += action;
    }

    internal void Suspend(object reason, Action moveNext)
    {
        waitingFor = reason;
        step = moveNext;
        if (stopping) Resume();
    }

    /// <summary>Goes on after a wait. A wait that was left behind by a stop has no effect.</summary>
    internal void Resume(object? reason = null)
    {
        if (IsDone || waitingFor == null || (reason != null && !ReferenceEquals(reason, waitingFor))) return;
        waitingFor = null;
        var before = Current;
        Current = this;
        try { step!(); }
        finally { Current = before; }
    }

    internal static void ThrowIfStopped()
    {
        if (Current is { stopping: true }) throw new RoutineStoppedException();
    }

    protected void End(Exception? error)
    {
        Error = error;
        IsDone = true;
        if (error is not (null or OperationCanceledException)) Waits.InNextFrame(ReportUnheard);
        var next = continuation;
        continuation = null;
        next?.Invoke();
    }

    internal void Fail(Exception error) => End(error);

    internal void ThrowError()
    {
        failureWasHeard = true;
        if (Error != null) System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(Error);
    }

    /// <summary>Whoever called the routine has had time to wait for it by now.</summary>
    void ReportUnheard()
    {
        if (!failureWasHeard) Log.Error("A routine failed", Error!);
    }
}

/// <summary>Thrown at the wait of a routine that is stopped, so that it can clean up.</summary>
public sealed class RoutineStoppedException() : OperationCanceledException("The routine was stopped.");

[AsyncMethodBuilder(typeof(RoutineBuilder))]
public sealed class Routine : RoutineBase
{
    public RoutineAwaiter GetAwaiter() => new(this);
    internal void Complete() => End(null);
}

[AsyncMethodBuilder(typeof(RoutineBuilder<>))]
public sealed class Routine<T> : RoutineBase
{
    internal T? Result { get; private set; }
    public RoutineAwaiter<T> GetAwaiter() => new(this);

    internal void Complete(T result)
    {
        Result = result;
        End(null);
    }
}

/// <summary>Something a routine can wait for that knows how to wake it.</summary>
interface IRoutineWait
{
    /// <summary>Arranges that the routine's Resume is called with this very object.</summary>
    void Enlist(RoutineBase routine);
}

/// <summary>Waits for another routine, which is stopped along with the waiting one.</summary>
interface IRoutineAwaiter { RoutineBase Inner { get; } }

public readonly struct RoutineAwaiter(RoutineBase inner) : ICriticalNotifyCompletion, IRoutineAwaiter
{
    RoutineBase IRoutineAwaiter.Inner => inner;
    public bool IsCompleted => inner.IsDone;
    public void OnCompleted(Action continuation) => inner.WhenDone(continuation);
    public void UnsafeOnCompleted(Action continuation) => inner.WhenDone(continuation);

    public void GetResult()
    {
        RoutineBase.ThrowIfStopped();
        inner.ThrowError();
    }
}

public readonly struct RoutineAwaiter<T>(Routine<T> inner) : ICriticalNotifyCompletion, IRoutineAwaiter
{
    RoutineBase IRoutineAwaiter.Inner => inner;
    public bool IsCompleted => inner.IsDone;
    public void OnCompleted(Action continuation) => inner.WhenDone(continuation);
    public void UnsafeOnCompleted(Action continuation) => inner.WhenDone(continuation);

    public T GetResult()
    {
        new RoutineAwaiter(inner).GetResult();
        return inner.Result!;
    }
}
