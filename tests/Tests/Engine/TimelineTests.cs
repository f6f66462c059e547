using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>A clip that records which of its methods the timeline calls.</summary>
public sealed class NotingClip : ClipAsset
{
    public static readonly List<string> Notes = [];

    public string Name { get; set; } = "";
    public bool Fails { get; set; }

    protected override ClipBehaviour Create(TimelinePlayer player) => new Behaviour(this);

    sealed class Behaviour(NotingClip clip) : ClipBehaviour
    {
        float last;

        protected override void OnGraphStart() => Note("start");
        protected override void OnGraphStop() => Note("stop");
        protected override void OnPlay() => Note("play");
        protected override void OnPause() => Note($"pause at {MathF.Round(last, 2)}");

        protected override void Process(float time, float weight)
        {
            last = time;
            if (clip.Fails) throw new InvalidOperationException();
        }

        void Note(string what) => Notes.Add($"{clip.Name} {what}");
    }
}

public class TimelineTests
{
    readonly List<LayoutProblem> problems = [];
    readonly SceneObject thing;
    readonly TimelinePlayer player;

    public TimelineTests()
    {
        GameLoop.Reset();
        NotingClip.Notes.Clear();
        LayoutVocabulary.AddComponents(typeof(NotingClip).Assembly);
        thing = new SceneObject("Thing");
        player = new SceneObject("TimelinePlayer").Add<TimelinePlayer>();
    }

    Timeline Read(string xml) => player.Timeline = TimelineReader.Read($"<timeline>\n{xml}</timeline>", "Test", "timelines/test/Test.xml", problems.Add);

    static void LetTimePass(float seconds)
    {
        for (int frame = 0; frame < MathF.Round(seconds * 60); frame++) GameLoop.Update(1 / 60f);
        GameLoop.RemoveDestroyedObjects();
    }

    public static TheoryData<string, Action<TimelinePlayer>, string[]> Courses => new()
    {
        { "to the end", d => LetTimePass(1.1f),
            ["A start", "B start", "C start", "A play", "A pause at 0.4", "C play", "C pause at 0", "B play", "B pause at 0.5", "A stop", "B stop", "C stop"] },
        { "stopped", d => { LetTimePass(0.2f); d.Stop(); }, ["A start", "B start", "C start", "A play", "A pause at 0.2", "A stop", "B stop", "C stop"] },
        { "halted", d => { LetTimePass(0.1f); d.Pause(); LetTimePass(1); d.Play(); LetTimePass(0.1f); }, ["A start", "B start", "C start", "A play", "A pause at 0.1", "A play"] },
        { "jumped", d => { d.Evaluate(0.7f); d.Evaluate(0.1f); }, ["A start", "B start", "C start", "A play", "A pause at 0.4", "B play", "A play", "B pause at 0"] },
        { "finished early", d => d.Finish(), ["A start", "B start", "C start", "A play", "A pause at 0.4", "A stop", "B stop", "C stop"] },
        { "switched off", d => d.Object.Active = false, ["A start", "B start", "C start", "A play", "A pause at 0", "A stop", "B stop", "C stop"] },
    };

    [Theory, MemberData(nameof(Courses))]
    public void Clips_are_called_in_order(string _, Action<TimelinePlayer> course, string[] expected)
    {
        Read("""
            <group name="G"><track><clip type="NotingClip" name="B" at="0.5" length="0.5"/><clip type="NotingClip" name="A" length="0.4"/></track></group>
            <track><clip type="NotingClip" name="C" at="0.45"/></track>
            """);
        var ended = player.Play();
        course(player);
        Assert.Empty(problems);
        Assert.Equal(expected, NotingClip.Notes);
        Assert.Equal(player.State is PlayState.Done or PlayState.None, ended.IsResolved);
    }

    [Fact]
    public void Animations_hold_their_pose_and_activations_show_their_object()
    {
        var moves = MotionReader.Read("""<motions><state name="Go" length="1"><part x="0: 0, 1: 10"/></state></motions>""", "Moves", "", problems.Add);
        var timeline = new Timeline("Test");
        var animation = new AnimationTrack();
        var activation = new ActivationTrack();
        animation.Clips.Add(new(new MotionClip { Motions = moves, State = "Go" }, 0.1f, 0.5f));
        activation.Clips.Add(new(new ActivationClip(), 1, 1));
        timeline.Tracks.AddRange([animation, activation]);
        var other = new SceneObject("Other");
        player.Timeline = timeline;
        player.Bind(animation, thing.Add<Animator>());
        player.Bind(activation, other);

        player.Finish();
        Assert.Equal((5f, PlayState.Done, 2f), (thing.Position.X, player.State, player.Time));

        thing.Position = new(3, 0, 0);
        player.Play();
        Assert.Equal((3f, false), (thing.Position.X, other.Active));
        LetTimePass(0.8f);
        Assert.Equal(8, thing.Position.X, 3);
        LetTimePass(0.4f);
        player.Pause();
        Assert.True(other.Active);
        player.Evaluate(0.2f);
        Assert.Equal((4f, false), (MathF.Round(thing.Position.X, 3), other.Active));
        player.Finish();
        Assert.Equal((8f, PlayState.Done, 2f), (MathF.Round(thing.Position.X, 3), player.State, player.Time));
    }

    [Fact]
    public void Tracks_know_their_outermost_group_and_their_target()
    {
        var timeline = Read("""<group name="Outer"><group name="Inner"><track name="Deep"/></group></group><track name="Flat"/>""");
        var deep = timeline.AllTracks.Single(track => track.Name == "Deep");
        Assert.Equal(("Outer", "Inner", "Flat"), (deep.Root.Name, deep.Group!.Name, timeline.Tracks[1].Root.Name));
        player.Bind(deep, thing);
        Assert.Equal(thing, player.TargetOf(deep));
        thing.DestroyNow();
        Assert.Null(player.TargetOf(deep));
    }

    [Fact]
    public void A_failing_clip_leaves_the_others_alone()
    {
        Read("""<track><clip type="NotingClip" name="A" fails="yes" length="0.1"/></track><track><clip type="NotingClip" name="B" length="0.1"/></track>""");
        var ended = player.Play();
        LetTimePass(0.2f);
        Assert.Contains("B pause at 0.1", NotingClip.Notes);
        Assert.True(ended.IsResolved);
    }

    [Theory]
    [InlineData("<row/>", 2, "row")]
    [InlineData("<track type=\"Nothing\"/>", 2, "Nothing")]
    [InlineData("<track>\n<clip length=\"1\"/></track>", 3, "type")]
    [InlineData("<track>\n<clip type=\"NotingClip\"\ncolour=\"red\"/></track>", 4, "colour")]
    public void Problems_are_told_with_their_line(string xml, int line, string word)
    {
        Read(xml);
        var problem = Assert.Single(problems);
        Assert.Equal(line, problem.Line);
        Assert.Contains(word, problem.Message);
    }
}
