/*
 * Tests how an Animator plays the states that MotionReader reads from XML. The constructor builds
 * a Box with a child Lid under a Canvas, adds a Listener and the Animator, and gives it the
 * motions in Moves. Tests then call Play or set properties, let time pass through Frames, and look
 * at the objects, at the texts heard and at the returned promise. The last test feeds faulty XML
 * to the reader and checks the collected problems.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class AnimatorTests
{
    /// <summary>
    /// Keys are written as "time: value", with an optional easing after the value. Idle stands
    /// first, and the tests rely on it being the state that plays unasked. A part without a name
    /// moves the Box itself, a named one a child.
    /// </summary>
    const string Moves = """
        <motions>
          <state name="Idle" length="1" loop="yes"><part x="0: 0, 1: 10"/><call at="0.5" method="Hear(half)"/></state>
          <state name="Open" length="0.3">
            <part scale="0: 0.5, 0.3: 1 OutBack" alpha="0: 0, 0.3: 1"/>
            <part name="Lid" turn="0.3: 90" active="0: no, 0.1: yes"/>
            <call at="0" method="Hear(begun)"/>
            <call at="0.3" method="Listener.Hear(done)"/>
          </state>
          <state name="First" length="0.2" next="Second"><part x="0: 0, 0.2: 8"/></state>
          <state name="Second" length="0.2"><part x="0.2: 0"/></state>
        </motions>
        """;

    readonly List<LayoutProblem> problems = [];
    readonly SceneObject box, lid;
    readonly Animator animator;
    readonly List<string> heard;

    /// <summary>
    /// Receives the calls written in the motions, both as plain Hear and as Listener.Hear.
    /// </summary>
    sealed class Listener : Component
    {
        public List<string> Heard { get; } = [];
        public void Hear(string what) => Heard.Add(what);
    }

    public AnimatorTests()
    {
        GameLoop.Reset();
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        box = new SceneObject("Box", canvas) { Position = new(100, 0, 0) };
        lid = new SceneObject("Lid", box);
        heard = box.Add<Listener>().Heard;
        animator = box.Add<Animator>();
        animator.Motions = MotionReader.Read(Moves, "Box", "motions/test/Box.xml", problems.Add);
        // The list must be empty here, because the test of faulty XML later expects exactly one
        // entry in it.
        Assert.Empty(problems);
    }

    static void Frames(int count)
    {
        for (; count > 0; count--) GameLoop.Update(1 / 60f);
        GameLoop.RemoveDestroyedObjects();
    }

    [Fact]
    public void A_state_reaches_its_end_exactly_and_stays_there()
    {
        var ended = animator.Play("Open");
        Assert.Equal((new Vector3(0.5f), 0f, false), (box.Scale, box.Get<AlphaGroup>()!.Alpha, lid.Active));
        // Open lasts 0.3 s, which is 18 frames of 1/60 s. After 17 frames (0.283 s) it still runs,
        // and Lid is active since its key at 0.1 s. The 18th frame ends it.
        Frames(17);
        Assert.True(animator.NormalizedTime < 1 && !ended.IsSettled && lid.Active);
        Frames(1);
        Assert.True(ended.IsResolved);
        Frames(30);
        Assert.Equal((1f, "Open", 0.3f), (animator.NormalizedTime, animator.State, animator.Length));
        // The test adds no AlphaGroup itself, so one must come from playing a part with alpha.
        // OutBack overshoots on its way, but the end must be exactly 1.
        Assert.Equal((Vector3.One, 1f, 90f), (box.Scale, box.Get<AlphaGroup>()!.Alpha, MathF.Round(lid.Angles.Z, 3)));
        Assert.Equal(["begun", "done"], heard);
    }

    [Fact]
    public void Loops_count_on_and_move_from_the_resting_place()
    {
        Assert.Equal("Idle", animator.State);
        Frames(90);
        // A loop does not wrap its time: 90 frames give 1.5 rounds. Half a round moves x by 5,
        // which is added to the resting place: 100 + 5 = 105.
        Assert.Equal(1.5f, animator.NormalizedTime, 3);
        Assert.Equal(105, box.Position.X, 1);
        // Now 125 frames, or 2.08 s, have passed, so the call at 0.5 was due at 0.5 s and at 1.5
        // s.
        Frames(35);
        Assert.Equal(["half", "half"], heard);

        // A position set from outside becomes the new resting place. A quarter round adds 2.5, so
        // x is -50 + 2.5 = -47.5.
        box.Position = new(-50, 0, 0);
        animator.NormalizedTime = 3.25f;
        Assert.Equal(-47.5f, box.Position.X, 1);
    }

    [Fact]
    public void The_next_state_follows_after_everybody_saw_the_end()
    {
        animator.Play("First");
        var seen = new List<(string, bool)>();
        // Looking after each single frame shows that the finished First stays visible for at least
        // one frame before Second begins. Otherwise the pair ("First", true) would be missing.
        for (int i = 0; i < 40; i++)
        {
            Frames(1);
            if (!seen.Contains((animator.State, animator.NormalizedTime >= 1))) seen.Add((animator.State, animator.NormalizedTime >= 1));
        }
        Assert.Equal([("First", false), ("First", true), ("Second", false), ("Second", true)], seen);
        Assert.Equal(100, box.Position.X);
    }

    [Fact]
    public void Switching_on_begins_with_the_first_state_or_the_one_asked_for_meanwhile()
    {
        var open = animator.Play("Open");
        box.Active = false;
        // Switching the object off ends the running state at once, so nobody waits for it in vain.
        Assert.True(open.IsResolved && animator.NormalizedTime >= 1);
        box.Active = true;
        Assert.Equal(("Idle", 0f), (animator.State, animator.NormalizedTime));

        // A Play during the disabled time is remembered with its start time, and wins over the
        // first state.
        animator.Enabled = false;
        animator.Play("Open", 0.5f);
        animator.Enabled = true;
        Assert.Equal(("Open", 0.5f), (animator.State, animator.NormalizedTime));
    }

    [Fact]
    public void Speed_and_steps_by_hand()
    {
        animator.Speed = 0.5f;
        Frames(60);
        Assert.Equal(0.5f, animator.NormalizedTime, 3);
        animator.ByHand = true;
        Frames(60);
        // The step is scaled by the speed as well: 0.5 + 0.2 × 0.5 = 0.6. The 60 frames before it
        // add nothing, because ByHand is set.
        animator.Step(0.2f);
        Assert.Equal(0.6f, animator.NormalizedTime, 3);
    }

    [Fact]
    public void What_cannot_play_has_ended()
    {
        // An unknown state leaves the animator ended and without a state name, and the promise is
        // already resolved. The same promise comes back when there are no motions.
        Assert.True(animator.Play("Nothing").IsResolved);
        Assert.Equal((1f, ""), (animator.NormalizedTime, animator.State));
        animator.Motions = null;
        Assert.True(animator.Play("Open").IsResolved);
    }

    [Theory]
    [InlineData("""<state name="A"/>""", 2, "length")]
    [InlineData("""<state name="A" length="x"/>""", 2, "not a number")]
    [InlineData("""<state name="A" length="1" next="B"/>""", 2, "\"B\"")]
    [InlineData("<state name=\"A\" length=\"1\">\n<part smell=\"0: 1\"/></state>", 3, "smell")]
    [InlineData("<state name=\"A\" length=\"1\">\n\n<part x=\"0: 1 OutBick\"/></state>", 4, "OutBick")]
    [InlineData("<state name=\"A\" length=\"1\"><part x=\"1: 1, 0.5: 2\"/></state>", 2, "0.5")]
    [InlineData("<state name=\"A\" length=\"1\"><call at=\"1\"/></state>", 2, "needs a method")]
    [InlineData("<state name=\"A\" length=\"1\"", 2, "")]
    public void Problems_are_told_with_their_line(string xml, int line, string word)
    {
        MotionReader.Read($"<motions>\n{xml}</motions>", "Box", "motions/test/Box.xml", problems.Add);
        var problem = Assert.Single(problems);
        Assert.Equal(("motions/test/Box.xml", line), (problem.File, problem.Line));
        Assert.Contains(word, problem.Message);
    }
}
