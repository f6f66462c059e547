/*
 * Turns an async method that returns a routine into steps that run between waits. A builder
 * creates the routine, runs its first step during the call, and hands each unfinished wait to
 * RoutineSteps. That suspends the routine with a reason, and arranges a Resume with the same
 * reason, which runs the next step.
 */
using System.Runtime.CompilerServices;

namespace Quorlane.Engine;

/// <summary>Lets routines be written as async methods. The C# compiler calls these members.</summary>
public struct RoutineBuilder
{
    /// <summary>
    /// A class, so that copies of this struct, such as the one inside the heap copy of the async
    /// method, share one routine and one moveNext.
    /// </summary>
    RoutineSteps steps;

    public static RoutineBuilder Create() => new() { steps = new(new Routine()) };
    public readonly Routine Task => (Routine)steps.Routine;

    /// <summary>
    /// Runs on the caller's stack up to the first unfinished wait, so the routine can already be
    /// done when the caller receives it.
    /// </summary>
    public readonly void Start<TMachine>(ref TMachine machine) where TMachine : IAsyncStateMachine => machine.MoveNext();
    public readonly void SetStateMachine(IAsyncStateMachine machine) { }
    public readonly void SetResult() => Task.Complete();
    public readonly void SetException(Exception error) => Task.Fail(error);

    public readonly void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : INotifyCompletion where TMachine : IAsyncStateMachine => steps.Wait(ref awaiter, ref machine);

    public readonly void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : ICriticalNotifyCompletion where TMachine : IAsyncStateMachine => steps.Wait(ref awaiter, ref machine);
}

public struct RoutineBuilder<T>
{
    RoutineSteps steps;

    public static RoutineBuilder<T> Create() => new() { steps = new(new Routine<T>()) };
    public readonly Routine<T> Task => (Routine<T>)steps.Routine;

    public readonly void Start<TMachine>(ref TMachine machine) where TMachine : IAsyncStateMachine => machine.MoveNext();
    public readonly void SetStateMachine(IAsyncStateMachine machine) { }
    /// <summary>
    /// Stores the result before the routine ends, so that handlers of its end can read it.
    /// </summary>
    public readonly void SetResult(T result) => Task.Complete(result);
    public readonly void SetException(Exception error) => Task.Fail(error);

    public readonly void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : INotifyCompletion where TMachine : IAsyncStateMachine => steps.Wait(ref awaiter, ref machine);

    public readonly void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : ICriticalNotifyCompletion where TMachine : IAsyncStateMachine => steps.Wait(ref awaiter, ref machine);
}

/// <summary>Connects the steps of an async method with the routine that runs them.</summary>
sealed class RoutineSteps(RoutineBase routine)
{
    Action? moveNext;

    public RoutineBase Routine => routine;

    public void Wait<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : INotifyCompletion where TMachine : IAsyncStateMachine
    {
        // At the first wait, copy the state of the async method to the heap, because it must survive this call.
        if (moveNext == null)
        {
            IAsyncStateMachine heapCopy = machine;
            moveNext = heapCopy.MoveNext;
        }
        if (awaiter is IRoutineWait wait)
        {
            // Suspend must come first, because Resume ignores a routine that is not waiting.
            routine.Suspend(wait, moveNext);
            wait.ResumeWhenOver(routine);
            return;
        }
        // Stop passes through an inner routine without an owner, so that routine is the reason.
        // Otherwise a new object keeps a late continuation from ending a newer wait.
        object reason = awaiter is IRoutineAwaiter { AwaitedRoutine: var inner } ? inner : new object();
        routine.Suspend(reason, moveNext);
        int resetCount = Waits.ResetCount;
        // Tasks run on other threads. Of all awaiters that get here, only those of tasks match this condition.
        bool isThreadWork = awaiter is ICriticalNotifyCompletion and not IRoutineAwaiter;
        // Count before registering, because the task can end on its thread at once and lower the
        // count.
        if (isThreadWork) Waits.BeginThreadWork();
        awaiter.OnCompleted(() =>
        {
            // Queue the step before lowering the count: when Advance sees zero, the step is there
            // to run in that frame.
            Waits.OnFrameThread(() => { if (resetCount == Waits.ResetCount) routine.Resume(reason); });
            if (isThreadWork) Waits.EndThreadWork();
        });
    }
}
