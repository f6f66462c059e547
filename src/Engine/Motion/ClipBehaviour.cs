namespace Quorlane.Engine;

/// <summary>One clip in one run of a timeline. The player makes these calls while it plays.</summary>
public class ClipBehaviour
{
    /// <summary>The shortest span that a clip is active, so that the playhead cannot slip past it.</summary>
    const float Least = 1e-3f;

    bool active;
    float begin, end;

    public TimelinePlayer Player { get; internal set; } = null!;
    public TimelineTrack Track { get; internal set; } = null!;
    public TimelineClip Clip { get; internal set; } = null!;

    /// <summary>What the clip's track is bound to.</summary>
    public SceneObject? Target => Player.TargetOf(Track);

    /// <summary>The run begins and ends.</summary>
    protected virtual void OnGraphStart() { }
    protected virtual void OnGraphStop() { }

    /// <summary>The clip begins, or the player goes on after a pause.</summary>
    protected virtual void OnPlay() { }

    /// <summary>The clip ends, or the player pauses or stops.</summary>
    protected virtual void OnPause() { }

    /// <summary>Called in each frame while the clip is active, before <see cref="Process"/>.</summary>
    protected virtual void Prepare(float time) { }

    /// <summary>Called in each frame while the clip is active, and exactly at its end.</summary>
    /// <param name="time">Seconds since the clip's start.</param>
    /// <param name="weight">How much the clip counts, from 0 to 1.</param>
    protected virtual void Process(float time, float weight) { }

    internal void Start()
    {
        (begin, end) = (Clip.Start, MathF.Max(Clip.End, Clip.Start + Least));
        if (Clip.Asset.Holds)
        {
            if (Track.Clips.All(other => other.Start >= begin)) begin = float.NegativeInfinity;
            end = Track.Clips.Select(other => other.Start).Where(start => start > Clip.Start).DefaultIfEmpty(float.PositiveInfinity).Min();
        }
        Guard(OnGraphStart);
    }

    /// <summary>The playhead has gone from one time to another, or has been put down somewhere.</summary>
    internal void Visit(float from, float to)
    {
        bool reached = begin <= to && end > from;
        if (!reached && !active) return;
        if (!active) Enter();
        float time = Math.Clamp(to - Clip.Start, 0, Clip.Length);
        Guard(() => Prepare(time));
        Guard(() => Process(time, Clip.WeightAt(time)));
        if (to < begin || to >= end) Leave();
    }

    internal void Enter()
    {
        active = true;
        Guard(OnPlay);
    }

    internal void Leave()
    {
        if (!active) return;
        active = false;
        Guard(OnPause);
    }

    internal void Stop()
    {
        Leave();
        Guard(OnGraphStop);
    }

    /// <summary>One clip that fails must not end the others.</summary>
    void Guard(Action call)
    {
        try { call(); }
        catch (Exception error) { Log.Error($"{GetType().Name} on \"{Track.Name}\" failed", error); }
    }
}
