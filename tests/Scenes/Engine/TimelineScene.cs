/*
 * Drives a TimelinePlayer through play, pause, resume, end, replay and finish, and checks the
 * animated objects at each stage. Open binds each track to the object on the canvas that has the
 * track's name, and draws a row with a bar for each clip. The buttons of the layout control the
 * player, and the steps tap those buttons instead of calling the player. PlayheadMover then copies
 * the player's time to the playhead in each update.
 */
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Plays a short timeline in which a gate opens, and shows the tracks of the timeline below.</summary>
sealed class TimelineScene : TestScene
{
    /// <summary>
    /// Keyed by track name. ShowTrack reads it without a fallback, so a new track in the timeline
    /// that is not a group needs an entry here, or Open throws.
    /// </summary>
    static readonly Dictionary<string, string> captions = new()
    {
        ["Valve"] = "バルブ", ["Steam"] = "蒸気", ["Doors"] = "扉", ["Light"] = "光", ["Title"] = "題字",
    };

    TimelinePlayer player = null!;

    protected override void Open()
    {
        Layouts.Create("ground/Timeline", Canvas);
        player = Canvas.Add<TimelinePlayer>();
        player.Timeline = Bundles.Find<Timeline>("ground/Gate")!;
        // Group tracks get neither a binding nor a row.
        foreach (var track in player.Timeline.AllTracks.Where(track => track is not GroupTrack))
        {
            player.Bind(track, Find(track.Name));
            ShowTrack(track, player.Timeline.Length);
        }
        Canvas.Add<PlayheadMover>().Begin(player, Find("Playhead"));
        Find("Play").Get<Button>()!.Click.Add(() => player.Play());
        Find("Pause").Get<Button>()!.Click.Add(player.Pause);
        Find("Finish").Get<Button>()!.Click.Add(player.Finish);
        // Applies the state at time 0, so that the objects stand in their first pose before
        // anybody presses Play.
        player.Evaluate(0);
    }

    public TimelineScene()
    {
        Tap("Play");
        Wait(1.5f);
        Check("the valve has turned and steam escapes", () => Find("Valve").Angles.Z != 0 && Find("Steam").Active);
        Tap("Pause");
        Check("everything halts", () => player.State == PlayState.Paused);
        Tap("Play");
        Wait(1.8f);
        Check("the gate stands open a little", () => Find("Left").Rect!.AnchoredPosition.X < -50);
        Until("the sequence is over", () => player.State == PlayState.Done);
        Check("the title is there", () => Find("Title").Get<AlphaGroup>()!.Alpha == 1 && !Find("Steam").Active);
        // The player is done here, so Play starts over: the next check expects the gate at 0 and
        // the title invisible.
        Tap("Play");
        Check("the gate is closed again", () => Find("Left").Rect!.AnchoredPosition.X == 0 && Find("Title").Get<AlphaGroup>()!.Alpha == 0);
        Tap("Finish");
    }

    void ShowTrack(TimelineTrack track, float length)
    {
        var row = Layouts.Create("ground/TimelineTrack", Find("Tracks"));
        row.Find("Name")!.Get<Label>()!.Text = captions[track.Name];
        foreach (var clip in track.Clips)
        {
            var bar = new SceneObject("Clip", row.Find("Clips"));
            var image = bar.Add<Image>();
            image.Sprite = Bundles.Find<Sprite>("ui/GaugeFill");
            image.Color = Theme.Color(track is ActivationTrack ? "amber" : "teal");
            // Anchors are fractions of the row, so the bars scale with it. In a timeline of 4
            // seconds, a clip from 1 to 2 spans 0.25 to 0.5.
            bar.Rect!.AnchorMin = new(clip.Start / length, 0);
            bar.Rect.AnchorMax = new(clip.End / length, 1);
            bar.Rect.SizeOffset = new(0, -12);
        }
    }

    sealed class PlayheadMover : Component, IUpdate
    {
        TimelinePlayer player = null!;
        SceneObject playhead = null!;

        public void Begin(TimelinePlayer player, SceneObject playhead)
        {
            this.player = player;
            this.playhead = playhead;
        }

        public void Update()
        {
            // A timeline without length keeps the playhead at the left edge instead of dividing by
            // zero.
            float at = player.Length > 0 ? player.Time / player.Length : 0;
            playhead.Rect!.AnchorMin = new(at, 0);
            playhead.Rect.AnchorMax = new(at, 1);
        }
    }
}
