using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Quorlane.Engine;

/// <summary>A wait that is tested once a frame, for the first time in the next one.</summary>
public abstract class Wait : INotifyCompletion, IRoutineWait
{
    /// <summary>Goes on in the next frame.</summary>
    public static readonly Wait NextFrame = new Until(() => true);

    public static Wait Frames(int count)
    {
        int end = Clock.Frame + count;
        return new Until(() => Clock.Frame >= end);
    }

    /// <summary>Seconds of game time.</summary>
    public static Wait Seconds(float seconds)
    {
        double end = Clock.Now + seconds - 1e-5;
        return new Until(() => Clock.Now >= end);
    }

    public static Wait RealSeconds(float seconds)
    {
        double end = Clock.RealNow + seconds - 1e-5;
        return new Until(() => Clock.RealNow >= end);
    }

    public static Wait For(Func<bool> condition) => new Until(condition);

    public abstract bool IsOver { get; }

    public Wait GetAwaiter() => this;
    public bool IsCompleted => false;
    public void GetResult() => RoutineBase.ThrowIfStopped();
    void INotifyCompletion.OnCompleted(Action continuation) => throw new InvalidOperationException("Only a routine can wait for frames.");
    void IRoutineWait.Enlist(RoutineBase routine) => Waits.Add(routine, this);

    sealed class Until(Func<bool> condition) : Wait
    {
        public override bool IsOver => condition();
    }
}

/// <summary>The routines that wait for a later frame.</summary>
static class Waits
{
    static List<(RoutineBase Routine, Wait Wait)> waiting = [];
    static List<(RoutineBase Routine, Wait Wait)> tested = [];
    static readonly ConcurrentQueue<Action> forNextFrame = new();

    /// <summary>The thread of the last frame. Whoever comes before the first waits for it: content is read on other threads by then.</summary>
    static int frameThread;

    const int MaxPatience = 5000;

    /// <summary>Work of other threads that routines wait for.</summary>
    static int elsewhere;

    /// <summary>Grows with each reset. Routines of an earlier one do not go on, however late the work of another thread ends.</summary>
    public static int Era { get; private set; }

    public static void Add(RoutineBase routine, Wait wait) => waiting.Add((routine, wait));

    /// <summary>Runs the action now on the engine's thread, or from another thread in the next frame.</summary>
    public static void OnFrameThread(Action action)
    {
        if (Environment.CurrentManagedThreadId == frameThread) action();
        else InNextFrame(action);
    }

    public static void InNextFrame(Action action) => forNextFrame.Enqueue(action);

    public static void BeginElsewhere() => Interlocked.Increment(ref elsewhere);
    public static void EndElsewhere() => Interlocked.Decrement(ref elsewhere);

    public static void Advance()
    {
        frameThread = Environment.CurrentManagedThreadId;
        // Where nobody looks, frames fly by, and no frame passes before such work is done.
        if (!Screen.HasDisplay) SpinWait.SpinUntil(() => Volatile.Read(ref elsewhere) == 0, MaxPatience);
        while (forNextFrame.TryDequeue(out var action)) action();
        (waiting, tested) = (tested, waiting);
        foreach (var (routine, wait) in tested)
        {
            if (IsOver(wait)) routine.Resume(wait);
            else waiting.Add((routine, wait));
        }
        tested.Clear();
    }

    public static void Reset()
    {
        frameThread = Environment.CurrentManagedThreadId;
        Era++;
        waiting.Clear();
        tested.Clear();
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
