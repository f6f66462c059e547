/*
 * Checks when routines start, resume, stop and fail, by letting small async local functions write
 * notes and comparing these with an expected line. A test starts its routines, steps the game with
 * Frames and then calls TakeNotes, which also empties the notes, so a later call shows just what
 * happened since. The order of the notes, and the "|" marks put between frames, are the real
 * measurement. xUnit creates a new instance for each test case, so the promise fields are fresh
 * each time.
 */
using Quorlane.Engine;

namespace Quorlane.Tests;

public class RoutineTests : EngineTest
{
    sealed class Owner : Component;

    readonly Promise promise = new();

    [Fact]
    public void The_first_step_runs_at_once_and_each_wait_takes_its_frames()
    {
        _ = Work();
        AddNote("|");
        for (int i = 0; i < 6; i++) { Frames(); AddNote("|"); }
        // After the first mark, each "|" closes one frame: b comes in frame 1, c two frames later
        // in frame 3, and d two frame times later in frame 5. The note e shares frame 5 with d,
        // because awaiting a promise that is already resolved costs no frame.
        Assert.Equal("a | b | | c | | d e | |", TakeNotes());

        async Routine Work()
        {
            AddNote("a");
            await Wait.NextFrame;
            AddNote("b");
            await Wait.Frames(2);
            AddNote("c");
            await Wait.Seconds(2 * FrameTime);
            AddNote("d");
            await promise2;
            AddNote("e");
        }
    }
    readonly Promise promise2 = Promise.Resolved();

    [Fact]
    public void Game_time_stands_still_when_it_is_scaled_to_zero_and_real_time_goes_on()
    {
        _ = After(Wait.Seconds(0.01f), "game");
        _ = After(Wait.RealSeconds(0.01f), "real");
        Clock.Scale = 0;
        // These three frames are enough for the real wait to end, but they add nothing to the game
        // wait. That one ends in the first frame after the scale is back at 1.
        Frames(3);
        Clock.Scale = 1;
        AddNote("|");
        Frames();
        Assert.Equal("real | game", TakeNotes());

        async Routine After(Wait wait, string what) { await wait; AddNote(what); }
    }

    [Fact]
    public void A_routine_goes_on_in_the_same_frame_as_the_one_it_waited_for()
    {
        _ = Outer();
        Frames(2);
        Assert.Equal("outer inner 7", TakeNotes());

        async Routine Outer() { AddNote("outer"); AddNote((await Inner()).ToString()); }
        async Routine<int> Inner() { await Wait.NextFrame; AddNote("inner"); return 7; }
    }

    public static TheoryData<string, Func<RoutineTests, Routine>> Waiting => new()
    {
        { "for a frame", async t => await t.Guarded(async () => await Wait.NextFrame) },
        { "for a promise", async t => await t.Guarded(async () => await t.promise) },
        { "for another routine", async t => await t.Guarded(async () => await t.Guarded(async () => await Wait.NextFrame)) },
        { "for a routine with a result", async t => await t.Guarded(async () => await t.GuardedResult()) },
    };

    [Theory, MemberData(nameof(Waiting))]
    public void A_stopped_routine_cleans_up_at_once_with_all_that_it_waits_for(string what, Func<RoutineTests, Routine> start)
    {
        var routine = start(this);
        Frames(0);
        routine.Stop();
        Assert.True(routine.IsDone, what);
        // Reading the notes also removes the "clean" ones. If a finally block ran later than Stop,
        // or if the promise resolved below woke the stopped routine, its note would turn up in the
        // last assert.
        Assert.DoesNotContain("after", TakeNotes());
        promise.Resolve();
        Frames(3);
        Assert.Equal("", TakeNotes());
    }

    async Routine Guarded(Func<Routine> inner)
    {
        try
        {
            await inner();
            AddNote("after");
        }
        finally { AddNote("clean"); }
    }

    async Routine<int> GuardedResult()
    {
        await Guarded(async () => await Wait.NextFrame);
        return 1;
    }

    [Fact]
    public void A_routine_ends_with_its_owner_and_leaves_alone_what_others_own()
    {
        var first = new SceneObject("first").Add<Owner>();
        var second = new SceneObject("second").Add<Owner>();
        var shared = second.Run(Ticks("shared"));
        // Follow belongs to first, but waits for a ticker that belongs to second. When first goes,
        // Follow must clean up while the ticker lives on, unlike the ownerless inner routines of
        // the test above, which stop together with the outer one.
        first.Run(Follow());
        Frames();
        // Destroy takes effect during the next frame, so the ticker still writes its second note
        // before "clean". DestroyNow below needs no frame.
        first.Object.Destroy();
        Frames();
        Assert.Equal("shared shared clean", TakeNotes());
        Frames();
        Assert.Equal("shared", TakeNotes());
        second.Object.DestroyNow();
        Assert.True(shared.IsDone);
        Assert.True(second.Run(Ticks("late")).IsDone);

        async Routine Follow() { try { await shared; } finally { AddNote("clean"); } }
        async Routine Ticks(string what) { for (; ; AddNote(what)) await Wait.NextFrame; }
    }

    [Fact]
    public void An_awaited_promise_gives_its_value_or_throws_its_error_within_the_settling_call()
    {
        var number = new Promise<int>();
        var broken = new Promise<int>();
        _ = Take(number);
        _ = Take(broken);
        number.Resolve(3);
        // Resolve runs the waiting routine before it returns, so the 3 stands before this mark
        // although no frame has passed.
        AddNote("|");
        broken.Reject(new FormatException("bad"));
        Assert.Equal("3 | bad", TakeNotes());

        async Routine Take(Promise<int> from)
        {
            try { AddNote((await from).ToString()); }
            catch (FormatException error) { AddNote(error.Message); }
        }
    }

    [Fact]
    public void A_failure_reaches_whoever_waits_and_is_reported_when_nobody_does()
    {
        // Fail(0) throws in its first step, before Catch awaits it, so the routine has to keep its
        // error for whoever awaits it later.
        _ = Catch(Fail(0));
        _ = Catch(Fail(1));
        Fail(1).AsPromise().Catch(error => AddNote(error.Message));
        Frames(2);
        Assert.Equal("0 1 1", TakeNotes());
        _ = Fail(0);
        _ = Fail(1);
        Frames(2);
        // Errors are taken here for the first time, so a count of 2 also shows that the three
        // handled failures above were not reported.
        Assert.Equal(2, TakeErrors().Count(e => e.Contains("FormatException")));

        async Routine Fail(int frames)
        {
            for (int i = 0; i < frames; i++) await Wait.NextFrame;
            throw new FormatException($"{frames}");
        }
        async Routine Catch(Routine inner)
        {
            try { await inner; }
            catch (FormatException error) { AddNote(error.Message); }
        }
    }

    [Fact]
    public void Work_on_another_thread_comes_back_to_the_frame()
    {
        int thread = Environment.CurrentManagedThreadId;
        _ = Work();
        for (int i = 0; i < 500 && TakeNotes() == ""; i++) { Thread.Sleep(2); Frames(); }
        Assert.Equal(thread, continuedOn);

        async Routine Work()
        {
            await Task.Run(() => Thread.Sleep(5));
            continuedOn = Environment.CurrentManagedThreadId;
            AddNote("back");
        }
    }
    int continuedOn;

    /// <summary>
    /// At the start, the program reads content on another thread while the window opens. Routines must continue on the thread that shows the frames.
    /// </summary>
    [Fact]
    public void Whoever_used_the_engine_first_does_not_lead_the_frames()
    {
        using var hasBegun = new ManualResetEventSlim();
        using var mayGoOn = new ManualResetEventSlim();
        var content = new Promise();
        var reader = new Thread(() =>
        {
            GameLoop.Reset();
            hasBegun.Set();
            mayGoOn.Wait();
            content.Resolve();
        });
        reader.Start();
        hasBegun.Wait();
        Frames();
        _ = Work();
        mayGoOn.Set();
        reader.Join();
        // The promise was resolved on the reader's thread. Work must not continue there, so its
        // note may appear only once the test's own thread runs the next frame.
        Assert.Equal("", TakeNotes());
        Frames();
        Assert.Equal("back", TakeNotes());

        async Routine Work()
        {
            await content;
            AddNote("back");
        }
    }
}
