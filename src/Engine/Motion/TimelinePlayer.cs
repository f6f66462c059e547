namespace Quorlane.Engine;

/// <summary>What a timeline player does. "None" means that it has not begun or was stopped, "Done" that it is at its end.</summary>
public enum PlayState { None, Playing, Paused, Done }

/// <summary>Plays a timeline. Before that, its tracks have to be bound to the objects on which they act.</summary>
public sealed class TimelinePlayer : Component, IMotion
{
    /// <summary>Seconds that a timeline may end too early, because the lengths of frames do not add up exactly.</summary>
    const float Tolerance = 1e-4f;

    readonly Dictionary<TimelineTrack, object> bindings = [];
    /// <summary>
    /// Remembers for each object to which a track is bound which of its parts are moved by clips, and where these parts normally are.
    /// </summary>
    readonly Dictionary<SceneObject, MotionParts> partsByObject = [];
    ClipBehaviour[] clips = [];
    Timeline? timeline;
    Promise? whenEnded;

    /// <summary>The timeline to play. Setting another one stops the present one.</summary>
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

    /// <summary>Binds a track to an object or to one of its components. null removes the binding.</summary>
    public void Bind(TimelineTrack track, object? target)
    {
        if (target == null) bindings.Remove(track);
        else bindings[track] = target;
    }

    public object? BindingOf(TimelineTrack track) => bindings.GetValueOrDefault(track);

    /// <summary>Returns the object to which a track is bound; null if there is none, or if it has been destroyed.</summary>
    public SceneObject? TargetOf(TimelineTrack track) => BindingOf(track) switch
    {
        SceneObject { IsAlive: true } at => at,
        Component { IsAlive: true } component => component.Object,
        _ => null,
    };

    /// <summary>Starts the timeline, or continues it after a pause. The promise is resolved when the timeline has ended or was stopped.</summary>
    public Promise Play()
    {
        // IsRunning tells whether this component is switched on. PrepareRun returns false if there is no timeline.
        bool canPlay = IsRunning && PrepareRun();
        if (!canPlay) return Promise.Resolved();
        // A timeline that was prepared but not played yet also counts as paused.
        if (State == PlayState.Paused)
        {
            State = PlayState.Playing;
            Motions.Start(this);
            ShowMoment(Time);
        }
        return whenEnded ?? Promise.Resolved();
    }

    public void Pause()
    {
        if (State != PlayState.Playing) return;
        State = PlayState.Paused;
        Motions.Stop(this);
        foreach (var clip in clips) clip.Leave();
    }

    /// <summary>Jumps to a time. Clips that end before this time are skipped.</summary>
    public void Evaluate(float time)
    {
        if (PrepareRun()) ShowMoment(time);
    }

    /// <summary>Jumps to the end of the timeline, and stops playing it.</summary>
    public void Finish()
    {
        if (!PrepareRun()) return;
        ShowMoment(Length);
        End(PlayState.Done);
    }

    public void Stop() => End(PlayState.None);

    protected override void OnDisable() => Stop();

    bool IMotion.Advance()
    {
        float before = Time;
        float now = before + Clock.Delta;
        bool isOver = now >= Length - Tolerance;
        MoveTo(isOver ? Length : now, from: before);
        if (isOver && State == PlayState.Playing) End(PlayState.Done);
        return State == PlayState.Playing;
    }

    /// <summary>Returns the object that remembers which parts of the target are moved by clips, and where these parts normally are.</summary>
    internal MotionParts PartsOf(SceneObject target)
    {
        if (partsByObject.TryGetValue(target, out var parts)) return parts;
        parts = new(target);
        partsByObject[target] = parts;
        return parts;
    }

    /// <summary>Prepares the timeline for being played, unless this was done already. Returns false if there is no timeline.</summary>
    bool PrepareRun()
    {
        if (Timeline == null) return false;
        if (State is PlayState.Playing or PlayState.Paused) return true;
        // The timeline counts as paused until it is played.
        State = PlayState.Paused;
        Time = 0;
        Length = Timeline.Length;
        whenEnded = new();
        var newClips = new List<ClipBehaviour>();
        foreach (var track in Timeline.AllTracks)
            foreach (var clip in track.Clips.OrderBy(clip => clip.Start)) newClips.Add(clip.Asset.Create(this, track, clip));
        clips = [.. newClips];
        foreach (var clip in clips) clip.Start();
        return true;
    }

    /// <summary>Jumps to a time, and lets the clips of this time act.</summary>
    void ShowMoment(float time) => MoveTo(time, from: time);

    /// <summary>Moves the timeline to a time, and lets all clips act that lie between the old and the new time.</summary>
    /// <param name="from">The old time. To jump without the clips in between, pass the new time here too.</param>
    void MoveTo(float time, float from)
    {
        Time = time;
        // An activation track has an object that is only switched on while a clip of the track is running.
        SwitchActivationObjects(isRunning: clip => clip.Start <= time && time < clip.End);
        var clipsOfRun = clips;
        foreach (var clip in clipsOfRun)
        {
            // Stopping the timeline replaces the list of clips. If a clip has just done this, skip the clips after it.
            bool isStopped = clips != clipsOfRun;
            if (!isStopped) clip.Act(from, time);
        }
    }

    void End(PlayState state)
    {
        if (State is PlayState.None or PlayState.Done) return;
        State = state;
        Motions.Stop(this);
        var clipsOfRun = clips;
        clips = [];
        foreach (var clip in clipsOfRun) clip.Stop();
        // No clip is running any more, so switch off the objects of all activation tracks.
        SwitchActivationObjects(isRunning: _ => false);
        whenEnded!.Resolve();
    }

    /// <summary>Switches the objects of activation tracks on or off. Must come before the clips that need these objects.</summary>
    /// <param name="isRunning">Returns whether a clip is running.</param>
    void SwitchActivationObjects(Func<TimelineClip, bool> isRunning)
    {
        foreach (var track in Timeline?.AllTracks.OfType<ActivationTrack>() ?? [])
            if (TargetOf(track) is { } target) target.Active = track.Clips.Any(isRunning);
    }
}
