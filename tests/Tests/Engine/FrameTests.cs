/*
 * Fixes the order of work within a frame, the number of fixed steps and the moment when scenes
 * change. Stage components report each call by name through AddNote, frames are run by the base
 * class, and TakeNotes returns the reports as one line to compare. Since TakeNotes also empties
 * the list, a test can drop the reports of a first frame before it looks at the next.
 */
using Quorlane.Engine;

namespace Quorlane.Tests;

using Scenes = Engine.Scenes;

public class FrameTests : EngineTest
{
    /// <summary>
    /// Tell is silent until set, and Name is put before each report, so that several stages can be
    /// told apart.
    /// </summary>
    class Stage : Component, IFixedUpdate, IUpdate, ILateUpdate
    {
        public Action<string> Tell { get; set; } = _ => { };
        public string Name { get; set; } = "";
        protected override void OnStart() => Tell(Name + "start");
        public void FixedUpdate() => Tell(Name + "fixed");
        public void Update() => Tell(Name + "update");
        public void LateUpdate() => Tell(Name + "late");
    }

    /// <summary>
    /// A lower number goes first. A plain Stage has no number and falls between these two.
    /// </summary>
    [FrameOrder(-1)] sealed class Early : Stage;
    [FrameOrder(1)] sealed class Late : Stage;

    sealed class Motion(Action step) : IMotion
    {
        public bool Advance() { step(); return false; }
    }

    /// <summary>
    /// Tell and Name are set before the component joins its object, so that no report can be lost.
    /// </summary>
    Stage Add<T>(string name = "") where T : Stage, new() => (Stage)new SceneObject(name).Add(new T { Tell = AddNote, Name = name });

    [Fact]
    public void The_stages_of_a_frame_follow_each_other()
    {
        Add<Stage>();
        Motions.Start(new Motion(() => AddNote("motion")));
        // The routine runs up to its await at once and goes on in the next frame, after the
        // updates and before the motions.
        _ = Routine();
        Frames();
        Assert.Equal("start fixed update routine motion late", TakeNotes());

        async Routine Routine() { await Wait.NextFrame; AddNote("routine"); }
    }

    [Fact]
    public void Components_go_by_their_order_and_then_by_age()
    {
        // Added out of order on purpose: the order numbers must bring a to the front and d to the
        // end, while b and c keep their age.
        Add<Late>("d-");
        Add<Stage>("b-");
        Add<Early>("a-");
        Add<Stage>("c-");
        Frames();
        // Drops the reports of the first frame, which include the starts.
        TakeNotes();
        // A frame of 0.001 s is too short for a fixed step, so only update and late are heard.
        Frames(1, seconds: 0.001f);
        Assert.Equal("a-update b-update c-update d-update a-late b-late c-late d-late", TakeNotes());
    }

    public static TheoryData<string> Stages => ["start", "fixed", "update", "late"];

    [Theory, MemberData(nameof(Stages))]
    public void Whatever_comes_into_being_starts_before_its_first_step(string stage)
    {
        var parent = Add<Stage>();
        parent.Tell = what =>
        {
            if (what != stage) return;
            // The parent falls silent before it adds the newcomer. So it does this once, and the
            // notes hold nothing but the newcomer's reports.
            parent.Tell = _ => { };
            Add<Stage>();
        };
        Frames(2);
        var said = TakeNotes().Split(' ');
        Assert.Equal("start", said[0]);
        Assert.Single(said, "start");
        Assert.Contains("late", said);
    }

    [Theory]
    [InlineData(1, 1 / 60f, 1, 1)]
    [InlineData(10, 1 / 30f, 1, 20)]
    [InlineData(20, 1 / 120f, 1, 10)]
    [InlineData(10, 1 / 60f, 0.5f, 5)]
    [InlineData(10, 1 / 60f, 0, 0)]
    public void Fixed_steps_keep_up_with_game_time(int frames, float seconds, float scale, int expected)
    {
        // A fixed step takes 1/60 s of scaled time. 10 frames of 1/30 s give 20 steps, 20 frames
        // of 1/120 s give 10, and half speed halves the count.
        int count = 0;
        Add<Stage>().Tell = what => count += what == "fixed" ? 1 : 0;
        Clock.Scale = scale;
        Frames(frames, seconds);
        Assert.Equal(expected, count);
    }

    [Fact]
    public void Scenes_replace_each_other_between_frames()
    {
        // CreateObjects is static, so the finally block must restore it for other tests.
        var before = Scenes.CreateObjects;
        Scenes.CreateObjects = name => name == "broken" ? throw new FormatException("no such scene") : new SceneObject(name + "-root");
        try
        {
            var kept = new SceneObject("kept");
            kept.KeepAcrossScenes();
            Scenes.Load("first").Done(s => AddNote(s.Roots[0].Name));
            // Load only asks for the scene. It is created when the next frame runs.
            Assert.Equal("", TakeNotes());
            Frames();
            Scenes.Load("second", beside: true).Done(_ => AddNote(string.Join('+', Scenes.Loaded.Select(s => s.Name))));
            Frames();
            var child = new SceneObject("in second");
            // Without "beside", the third scene replaces both loaded ones and takes the child with
            // it, but not the kept object.
            Scenes.Load("third").Done(_ => AddNote(string.Join('+', Scenes.Loaded.Select(s => s.Name))));
            Scenes.Load("broken", beside: true).Finally(() => AddNote("settled"));
            Frames();
            Assert.Equal("first-root first+second third settled", TakeNotes());
            Assert.Equal((true, false), (kept.IsAlive, child.IsAlive));
            Assert.Null(Scenes.FindObject("first-root"));
            // The broken scene reports one error and still settles. Taking the error here keeps
            // Dispose from failing the test.
            Assert.Single(TakeErrors());
        }
        finally { Scenes.CreateObjects = before; }
    }
}
