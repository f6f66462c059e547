namespace Quorlane.Engine;

/// <summary>What has become of a player's timeline: not begun or stopped, under way, halted, or played to its end.</summary>
public enum PlayState { None, Playing, Paused, Done }

/// <summary>Plays a timeline. Bind its tracks to what they shall act on before it begins.</summary>
public sealed class TimelinePlayer : Component, IMotion
{
    /// <summary>Frame times do not add up exactly.</summary>
    const float Tolerance = 1e-4f;

    readonly Dictionary<TimelineTrack, object> bindings = [];
    readonly Dictionary<SceneObject, MotionParts> moved = [];
    ClipBehaviour[] clips = [];
    Timeline? timeline;
    Promise? ended;

    /// <summary>Another one ends the run of the old.</summary>
    public Timeline? Timeline
    {
        get => timeline;
        set
        {
            if (timeline != value) Stop();
            timeline = value;
        }
    }

    public PlayState State { get; private set; }
    public float Time { get; private set; }
    public float Length { get; private set; }

    /// <summary>Binds a track to an object or to one of its components.</summary>
    public void Bind(TimelineTrack track, object? target)
    {
        if (target == null) bindings.Remove(track);
        else bindings[track] = target;
    }

    public object? BindingOf(TimelineTrack track) => bindings.GetValueOrDefault(track);

    /// <summary>The living object that a track is bound to.</summary>
    public SceneObject? TargetOf(TimelineTrack track) => BindingOf(track) switch
    {
        SceneObject { IsAlive: true } at => at,
        Component { IsAlive: true } component => component.Object,
        _ => null,
    };

    /// <summary>Begins, or goes on after a pause. Resolves when the timeline has ended or was stopped.</summary>
    public Promise Play()
    {
        if (!IsRunning || !Build()) return Promise.Resolved();
        if (State == PlayState.Paused)
        {
            State = PlayState.Playing;
            Motions.Start(this);
            MoveTo(Time, from: Time);
        }
        return ended ?? Promise.Resolved();
    }

    public void Pause()
    {
        if (State != PlayState.Playing) return;
        State = PlayState.Paused;
        Motions.Stop(this);
        foreach (var clip in clips) clip.Leave();
    }

    /// <summary>Shows the moment at a time, without what lies between.</summary>
    public void Evaluate(float time)
    {
        if (Build()) MoveTo(time, from: time);
    }

    /// <summary>Jumps to the end.</summary>
    public void Finish()
    {
        if (!Build()) return;
        MoveTo(Length, from: Length);
        End(PlayState.Done);
    }

    public void Stop() => End(PlayState.None);

    protected override void OnDisable() => Stop();

    bool IMotion.Advance()
    {
        float before = Time, now = before + Clock.Delta;
        bool over = now >= Length - Tolerance;
        MoveTo(over ? Length : now, from: before);
        if (over && State == PlayState.Playing) End(PlayState.Done);
        return State == PlayState.Playing;
    }

    internal MotionParts PartsOf(SceneObject target)
    {
        if (!moved.TryGetValue(target, out var parts)) moved[target] = parts = new(target);
        return parts;
    }

    /// <summary>Makes the clips ready to run, unless they are. False when there is nothing to play.</summary>
    bool Build()
    {
        if (Timeline == null) return false;
        if (State is PlayState.Playing or PlayState.Paused) return true;
        State = PlayState.Paused;
        Time = 0;
        Length = Timeline.Length;
        ended = new();
        clips = [.. Timeline.AllTracks.SelectMany(track => track.Clips.OrderBy(clip => clip.Start).Select(clip => clip.Asset.Create(this, track, clip)))];
        foreach (var clip in clips) clip.Start();
        return true;
    }

    void MoveTo(float time, float from)
    {
        Time = time;
        Activate(clip => clip.Start <= time && time < clip.End);
        var run = clips;
        foreach (var clip in run)
            // A clip's call may end the run.
            if (run == clips) clip.Visit(from, time);
    }

    void End(PlayState state)
    {
        if (State is PlayState.None or PlayState.Done) return;
        State = state;
        Motions.Stop(this);
        var run = clips;
        clips = [];
        foreach (var clip in run) clip.Stop();
        Activate(_ => false);
        ended!.Resolve();
    }

    /// <summary>Comes before the clips of a frame, so that they find their objects awake.</summary>
    void Activate(Func<TimelineClip, bool> runs)
    {
        foreach (var track in Timeline?.AllTracks.OfType<ActivationTrack>() ?? [])
            if (TargetOf(track) is { } target) target.Active = track.Clips.Any(runs);
    }
}
