/*
 * Tests how jobs run alone, in a chain, side by side and on another thread. A test builds jobs,
 * hands the outermost to JobManager.Run and moves time on with Frames; jobs leave notes when they
 * begin, so the order of the notes shows the order of the work. Most jobs come from Make, whose
 * Outcome ends after a set number of frames, which makes the moment of each end exact. Work on
 * another thread takes real time, so those tests loop over frames with a limit instead.
 */
using Quorlane.Client.Framework;
using Quorlane.Engine;

namespace Quorlane.Tests.Framework;

public class JobTests : EngineTest
{
    /// <summary>A wait that ends after some frames, with a success or a failure.</summary>
    sealed class Outcome(int frames, bool isSuccess, string? error) : IWaitObject
    {
        /// <summary>
        /// Counted from the creation of the outcome, which happens when its job begins, so a job
        /// late in a chain still takes its full number of frames.
        /// </summary>
        readonly int end = Clock.Frame + frames;
        public bool IsDone => Clock.Frame >= end;
        public bool IsSuccess => IsDone && isSuccess;
        public IErrorObject? ErrorObj => error == null ? null : new SimpleErrorObject(error, "");
    }

    /// <summary>Creates a job that records its letter when it begins. "a-" fails, and "a?" fails without giving a reason.</summary>
    IJob Make(string job, int frames)
    {
        string name = job[..1];
        // The note is written inside the function and not by Make, so it marks the begin of the
        // job and not its creation.
        return new AsyncJob<IWaitObject>(() =>
        {
            AddNote(name);
            return new Outcome(frames, job[^1] is not ('-' or '?'), job[^1] == '-' ? name : null);
        }, name);
    }

    /// <summary>
    /// An exclamation mark forces a job to run after a failure. In "a- b c!- d! e" a fails, b is
    /// left out, c runs and fails, d runs and e is left out. The chain reports the first error that
    /// was given: a, and in "a? b c!-" it is c, because a gave none. A failure without a reason
    /// still makes the chain unsuccessful, with a null error.
    /// </summary>
    [Theory]
    [InlineData("", "", "", "", null)]
    [InlineData("a b c", "a b c", "", "", null)]
    [InlineData("a- b c! d", "a c", "a", "b d", "a")]
    [InlineData("a- b c!- d! e", "a c d", "a c", "b e", "a")]
    [InlineData("a? b c!-", "a c", "a c", "b", "c")]
    [InlineData("a b?", "a b", "b", "", null)]
    public void After_a_failure_a_chain_only_runs_what_is_forced(string jobs, string run, string failed, string leftOut, string? error)
    {
        var chain = new SerializeJob("chain");
        foreach (string job in jobs.Split(' ', StringSplitOptions.RemoveEmptyEntries)) chain.AddJob(Make(job, 1), isForcedJob: job.Contains('!'));
        var reported = new List<string>();
        chain.JobFailed += (_, args) => reported.Add(args.Notice.Name);

        JobManager.Run(chain);
        // Twelve frames are ample for at most five jobs of one frame each.
        Frames(12);
        Assert.Equal(run, TakeNotes());
        Assert.Equal((run, failed, leftOut), (Names(chain.ExecutedJobArray), Names(chain.ErrorJobArray), Names(chain.UnExecutedJobArray)));
        Assert.Equal(failed, string.Join(' ', reported));
        Assert.Equal((true, failed == "", error), (chain.IsDone, chain.IsSuccess, chain.ErrorObj?.ErrorCode));
    }

    [Fact]
    public void Jobs_side_by_side_end_with_the_last_of_them()
    {
        var all = new ParallelJob("all");
        IJob[] jobs = [Make("a", 3), Make("b-", 1), Make("c", 1), Make("d?", 2)];
        // AddJob returns how many jobs there are after adding.
        Assert.Equal([1, 2, 3, 4], jobs.Select(all.AddJob));
        all.JobFailed += (_, args) => AddNote(args.Notice.Name + "-");
        all.End += (_, _) => AddNote("end");

        JobManager.Run(all);
        // Zero means refused: the first group is already running, and the second is offered a job
        // that the first has taken.
        Assert.Equal((0, 0), (all.AddJob(Make("late", 1)), new ParallelJob("other").AddJob(jobs[0])));
        for (int i = 0; i < 4; i++) { AddNote("|"); Frames(); }
        // All four begin within Run, before any frame. Then b and c end after one frame, d after
        // two and a after three, and with a the whole group ends.
        Assert.Equal("a b c d | b- | d- | end |", TakeNotes());
        // Ended jobs are listed in the order of their end, and b comes before c as it was added
        // first. The error is that of b, the first to fail; d gave no reason.
        Assert.Equal(("b c d a", "b d", "b"), (Names(all.EndedJobArray), Names(all.ErrorJobArray), all.ErrorObj?.ErrorCode));
    }

    [Fact]
    public void A_job_runs_once_and_tells_when()
    {
        Frames(1, 0.25f);
        var job = new Job(() => AddNote("work"), "one");
        job.Start += (sender, args) => AddNote($"{((IJob)sender).Name} {args.Notice} {job.IsBusy}");
        job.End += (_, args) => AddNote($"{args.Notice} {job.IsDone}");
        Assert.NotNull(JobManager.Run(job));
        // A job can be run only once: Run returns null while it is under way and also after its
        // end.
        Assert.Null(JobManager.Run(job));
        Frames(1, 0.5f);
        Assert.Null(JobManager.Run(job));
        // Times are in milliseconds of game time: 0.25 seconds have passed at the start, and 0.5
        // more at the end. The job is not yet busy when Start is raised, but already done when End
        // is.
        Assert.Equal("one 250 False work 750 True", TakeNotes());

        var empty = new SerializeJob("empty");
        JobManager.Run(empty);
        // A chain without jobs ends within Run, so both times are equal and no frame is needed.
        Assert.Equal((true, true, 750L, 750L), (empty.IsDone, empty.IsSuccess, empty.StartTime, empty.EndTime));

        var wait = new WaitJob(job, "wait");
        JobManager.Run(wait);
        Assert.Equal((true, true, job), (wait.IsDone, wait.IsSuccess, wait.AsyncResult));
    }

    /// <summary>
    /// Covers the ways in which a job can throw: directly, after a frame in a routine, in the
    /// function that creates the wait, and on a worker thread. Jobs are made inside the test, as
    /// each can run only once.
    /// </summary>
    public static TheoryData<string, Func<IJob>> Failing => new()
    {
        { "an action", () => new Job(() => throw new FormatException("bad"), "job") },
        { "a routine", () => new Job(async () => { await Wait.NextFrame; throw new FormatException("bad"); }, "job") },
        { "a function", () => new AsyncJob<IWaitObject>(() => throw new FormatException("bad"), "job") },
        { "another thread", () => new AsyncThreadSimpleJob(() => throw new FormatException("bad"), "job") },
    };

    [Theory]
    [MemberData(nameof(Failing))]
    public void A_job_that_throws_ends_without_success(string what, Func<IJob> make)
    {
        var chain = new SerializeJob("chain");
        chain.AddJob(make(), isForcedJob: false);
        JobManager.Run(chain);
        // The sleep gives the worker thread real time, and the limit keeps a job that never ends
        // from hanging the test.
        for (int i = 0; i < 500 && !chain.IsDone; i++) { Frames(); Thread.Sleep(1); }
        // The case name is on both sides only so that a failed assertion shows which case it was.
        // The message of the exception becomes the error code.
        Assert.Equal((what, true, false, "bad"), (what, chain.IsDone, chain.IsSuccess, chain.ErrorObj?.ErrorCode));
        Assert.Contains("FormatException", chain.ErrorObj?.ErrorMessage);
        Frames(2);
        TakeErrors();
    }

    [Fact]
    public void Another_thread_works_while_the_frames_go_on()
    {
        var go = new ManualResetEventSlim();
        bool onWorker = false;
        // The worker blocks until the test sets the event, so the job is certain to be unfinished
        // during the three frames below.
        var job = new AsyncThreadSimpleJob(() => { go.Wait(); onWorker = AsyncThreadPoolProcessor.IsWorkerThread; }, "thread");
        JobManager.Run(job);
        Frames(3);
        // Three frames have passed with the worker blocked, which shows that Run does not wait for
        // it.
        Assert.Equal((true, false, null), (job.IsBusy, job.IsDone, job.EndedExecuter));
        go.Set();
        for (int i = 0; i < 500 && !job.IsDone; i++) { Frames(); Thread.Sleep(1); }
        Assert.Equal((true, true, true), (job.IsSuccess, onWorker, job.EndedExecuter is { IsSuccess: true }));
    }

    static string Names(IJob[] jobs) => string.Join(' ', jobs.Select(job => job.Name));
}
