using System.Runtime.CompilerServices;

namespace Quorlane.Engine;

/// <summary>Work that takes several frames, written as an async method. <see cref="Component.Run"/> gives it an owner.</summary>
public abstract class RoutineBase
{
    Action? doneHandlers;
    Action? nextStep;
    object? waitingFor;
    bool isStopping;
    bool isFailureHandled;

    /// <summary>The routine that has continued after a wait and is running now; null if there is none.</summary>
    internal static RoutineBase? Current { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>Why the routine ended early; null after a normal end. Also set if the routine was cancelled, which is not a failure.</summary>
    public Exception? Error { get; private set; }

    /// <summary>Stops the routine. Its current wait throws a <see cref="RoutineStoppedException"/>, so that its finally blocks run.</summary>
    public void Stop()
    {
        if (IsDone || isStopping) return;
        isStopping = true;
        if (waitingFor is RoutineBase { IsOwned: false } inner) inner.Stop();
        else if (waitingFor != null) Resume();
    }

    /// <summary>Whether a component owns this routine. Such a routine goes on even if another routine that waits for it is stopped.</summary>
    internal bool IsOwned { get; set; }

    /// <summary>Calls the action when the routine has ended, or at once if it has ended already.</summary>
    internal void WhenDone(Action action)
    {
        isFailureHandled = true;
        if (IsDone) action();
        else doneHandlers += action;
    }

    /// <summary>Called when the routine begins to wait.</summary>
    /// <param name="awaited">What the routine waits for.</param>
    /// <param name="moveNext">Runs the next step of the routine.</param>
    internal void Suspend(object awaited, Action moveNext)
    {
        waitingFor = awaited;
        nextStep = moveNext;
        if (isStopping) Resume();
    }

    /// <summary>Continues the routine after a wait.</summary>
    /// <param name="endedWait">The wait that is over. If the routine no longer waits for it, the call does nothing. null ends any wait.</param>
    internal void Resume(object? endedWait = null)
    {
        bool isOldWait = endedWait != null && !ReferenceEquals(endedWait, waitingFor);
        if (IsDone || waitingFor == null || isOldWait) return;
        waitingFor = null;
        var outerRoutine = Current;
        Current = this;
        try { nextStep!(); }
        finally { Current = outerRoutine; }
    }

    internal static void ThrowIfStopped()
    {
        if (Current is { isStopping: true }) throw new RoutineStoppedException();
    }

    protected void End(Exception? error)
    {
        Error = error;
        IsDone = true;
        bool hasFailed = error is not (null or OperationCanceledException);
        if (hasFailed) Waits.InNextFrame(ReportUnhandled);
        var handlers = doneHandlers;
        doneHandlers = null;
        handlers?.Invoke();
    }

    internal void Fail(Exception error) => End(error);

    internal void ThrowError()
    {
        isFailureHandled = true;
        if (Error != null) System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(Error);
    }

    /// <summary>
    /// Logs the failure if no code awaits the routine. Called a moment after the failure, because a caller may only then begin to await the routine.
    /// </summary>
    void ReportUnhandled()
    {
        if (!isFailureHandled) Log.Error("A routine failed", Error!);
    }
}

/// <summary>Thrown inside a stopped routine at the place where it waits, so that the routine can clean up.</summary>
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

/// <summary>Something that a routine can wait for, and that continues the routine when the wait is over.</summary>
interface IRoutineWait
{
    /// <summary>Makes sure that <see cref="RoutineBase.Resume"/> of the routine is called with this object when the wait is over.</summary>
    void ResumeWhenOver(RoutineBase routine);
}

/// <summary>An awaiter with which one routine waits for another.</summary>
interface IRoutineAwaiter { RoutineBase AwaitedRoutine { get; } }

public readonly struct RoutineAwaiter(RoutineBase inner) : ICriticalNotifyCompletion, IRoutineAwaiter
{
    RoutineBase IRoutineAwaiter.AwaitedRoutine => inner;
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
    RoutineBase IRoutineAwaiter.AwaitedRoutine => inner;
    public bool IsCompleted => inner.IsDone;
    public void OnCompleted(Action continuation) => inner.WhenDone(continuation);
    public void UnsafeOnCompleted(Action continuation) => inner.WhenDone(continuation);

    public T GetResult()
    {
        new RoutineAwaiter(inner).GetResult();
        return inner.Result!;
    }
}
