using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Quorlane.Engine;

/// <summary>A condition that a routine can wait for. It is checked once per frame, after the updates.</summary>
public abstract class Wait : INotifyCompletion, IRoutineWait
{
    /// <summary>Seconds that a wait may end too early. Without this tolerance, rounding errors could make a wait one frame too long.</summary>
    const double Tolerance = 1e-5;

    /// <summary>
    /// Waits until routines run the next time: once per frame, after the updates. Despite its name, a wait that begins in an update ends in the same frame.
    /// </summary>
    public static readonly Wait NextFrame = new Until(() => true);

    public static Wait Frames(int count)
    {
        int end = Clock.Frame + count;
        return new Until(() => Clock.Frame >= end);
    }

    /// <summary>Waits for a number of seconds in game time, which stops while the game is paused.</summary>
    public static Wait Seconds(float seconds)
    {
        double end = Clock.Now + seconds - Tolerance;
        return new Until(() => Clock.Now >= end);
    }

    public static Wait RealSeconds(float seconds)
    {
        double end = Clock.RealNow + seconds - Tolerance;
        return new Until(() => Clock.RealNow >= end);
    }

    public static Wait For(Func<bool> condition) => new Until(condition);

    public abstract bool IsOver { get; }

    public Wait GetAwaiter() => this;
    public bool IsCompleted => false;
    public void GetResult() => RoutineBase.ThrowIfStopped();
    void INotifyCompletion.OnCompleted(Action continuation) => throw new InvalidOperationException("Only a routine can wait for frames.");
    void IRoutineWait.ResumeWhenOver(RoutineBase routine) => Waits.Add(routine, this);

    sealed class Until(Func<bool> condition) : Wait
    {
        public override bool IsOver => condition();
    }
}

/// <summary>Continues the routines that wait for a later frame.</summary>
static class Waits
{
    static List<(RoutineBase Routine, Wait Wait)> waiting = [];
    static List<(RoutineBase Routine, Wait Wait)> checking = [];
    static readonly ConcurrentQueue<Action> forNextFrame = new();

    /// <summary>The id of the thread that runs the frames; 0 before the first frame.</summary>
    static int frameThread;

    /// <summary>Milliseconds that a frame waits at most for work on other threads, if the game runs without a display.</summary>
    const int MaxThreadWait = 5000;

    /// <summary>How many tasks on other threads are still running for routines that wait for them.</summary>
    static int threadWorkCount;

    /// <summary>Counts the resets. A routine from before a reset does not continue, even if the work that it waits for ends later.</summary>
    public static int ResetCount { get; private set; }

    public static void Add(RoutineBase routine, Wait wait) => waiting.Add((routine, wait));

    /// <summary>Runs the action on the thread that runs the frames: at once, or in the next call of <see cref="Advance"/>.</summary>
    public static void OnFrameThread(Action action)
    {
        if (Environment.CurrentManagedThreadId == frameThread) action();
        else InNextFrame(action);
    }

    public static void InNextFrame(Action action) => forNextFrame.Enqueue(action);

    public static void BeginThreadWork() => Interlocked.Increment(ref threadWorkCount);
    public static void EndThreadWork() => Interlocked.Decrement(ref threadWorkCount);

    /// <summary>Continues all routines whose wait is over. Called once per frame.</summary>
    public static void Advance()
    {
        frameThread = Environment.CurrentManagedThreadId;
        // Without a display, frames take hardly any time. Wait for other threads, or many frames would pass before they are done.
        if (!Screen.HasDisplay) SpinWait.SpinUntil(() => Volatile.Read(ref threadWorkCount) == 0, MaxThreadWait);
        while (forNextFrame.TryDequeue(out var action)) action();
        // Swap the lists, because a routine that continues can add its next wait.
        (waiting, checking) = (checking, waiting);
        foreach (var (routine, wait) in checking)
        {
            if (IsOver(wait)) routine.Resume(wait);
            else waiting.Add((routine, wait));
        }
        checking.Clear();
    }

    public static void Reset()
    {
        frameThread = Environment.CurrentManagedThreadId;
        ResetCount++;
        waiting.Clear();
        checking.Clear();
        forNextFrame.Clear();
    }

    static bool IsOver(Wait wait)
    {
        try { return wait.IsOver; }
        catch (Exception error)
        {
            Log.Error("The condition of a wait failed, and counts as met", error);
            return true;
        }
    }
}
