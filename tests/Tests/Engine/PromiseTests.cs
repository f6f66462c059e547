/*
 * Checks the order in which promise handlers run, how results and errors pass along a chain, and
 * where errors go that nobody handles. Handlers write to the notes, and errors that reach the
 * engine's report are collected with TakeErrors. Settled promises call their handlers at once, so
 * only the test of unwatched rejections needs frames.
 */
using Quorlane.Engine;

namespace Quorlane.Tests;

public class PromiseTests : EngineTest
{
    [Fact]
    public void Handlers_run_in_order_within_the_settling_call_and_at_once_when_it_is_settled()
    {
        var promise = new Promise<int>();
        promise.Done(v => AddNote($"a{v}"));
        // Then gives a new promise, which settles as soon as its step has run. Its handler
        // therefore notes b8 before the later handler c.
        promise.Then(v => v * 2).Done(v => AddNote($"b{v}"));
        promise.Finally(() => AddNote("c"));
        AddNote("|");
        promise.Resolve(4);
        AddNote("|");
        promise.Done(v => AddNote($"d{v}"));
        Assert.Equal("| a4 b8 c | d4", TakeNotes());
        // A second result is refused and the first value stays.
        Assert.Throws<InvalidOperationException>(() => promise.Resolve(5));
        Assert.Equal(4, promise.Value);
    }

    /// <summary>
    /// Each read creates a new rejected promise, so handling one does not count for another.
    /// </summary>
    static Promise Broken => Promise.Rejected<int>(new FormatException("bad"));

    public static TheoryData<string, Func<Action<string>, Promise>, string> Chains => new()
    {
        { "a step after a rejection is left out", say => Broken.Then(() => say("step")), "bad" },
        { "a step that throws rejects", say => Promise.Resolved().Then(() => throw new FormatException("thrown")), "thrown" },
        { "a step may go on with another promise", say => Promise.Resolved().Then(() => Promise.Resolved(5)).Then(v => say($"{v}")), "5 good" },
        { "a step may go on with a rejected promise", say => Promise.Resolved().Then(() => Broken), "bad" },
        { "a handler for either outcome changes none", say => Broken.Finally(() => say("finally")), "finally bad" },
        { "all wait for the last", say => Promise.All([Promise.Resolved(), Promise.Resolved(1)]), "good" },
        { "all of none are there", say => Promise.All([]), "good" },
        { "all tell the first error", say => Promise.All([Promise.Resolved(), Broken, Promise.Rejected<int>(new FormatException("worse"))]), "bad" },
    };

    [Theory, MemberData(nameof(Chains))]
    public void A_chain_ends(string how, Func<Action<string>, Promise> chain, string expected)
    {
        // With a handler for each outcome, exactly one closing word is noted, after any words of
        // the steps themselves.
        chain(AddNote).Done(() => AddNote("good"), error => AddNote(error.Message));
        Assert.Equal((how, expected), (how, TakeNotes()));
    }

    [Fact]
    public void A_rejection_without_a_handler_is_reported_once()
    {
        void Hear(Exception error) => AddNote(error.Message);
        Promise.Unhandled += Hear;
        Broken.Then(() => { }).Done(() => { });
        // The event is static, so a handler left on it would also hear the rejections of other
        // tests.
        Promise.Unhandled -= Hear;
        Assert.Equal("bad", TakeNotes());
        Broken.Done(() => { });
        // The first rejection went to Hear alone. This one has no listener and ends up among the
        // errors.
        Assert.Single(TakeErrors());
    }

    [Fact]
    public void A_rejection_that_nobody_looks_at_is_reported_in_the_next_frame()
    {
        Promise left = Broken, heard = Broken, called = Promise.Rejected<int>(new OperationCanceledException());
        // Finally hears of the end but does not count as handling the error, so this rejection is
        // the one reported. The cancelled promise is left alone too, but a cancellation is not
        // reported.
        left.Finally(() => { });
        heard.Catch(_ => { });
        Assert.Empty(TakeErrors());
        Frames(2);
        Assert.Single(TakeErrors());
    }

    [Fact]
    public void A_failing_handler_keeps_no_other_from_hearing()
    {
        var promise = new Promise();
        promise.Done(() => throw new FormatException());
        promise.Done(() => AddNote("heard"));
        promise.Resolve();
        Assert.Equal("heard", TakeNotes());
        // The exception goes to the error report and not to the caller of Resolve.
        Assert.Single(TakeErrors());
    }
}
