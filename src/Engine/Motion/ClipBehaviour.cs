namespace Quorlane.Engine;

/// <summary>Does the work of a clip. Each time a timeline is played, each clip gets a new object of this class.</summary>
public class ClipBehaviour
{
    /// <summary>The shortest time for which a clip is active, in seconds. A shorter clip could fall between two frames and be skipped.</summary>
    const float MinSeconds = 1e-3f;

    bool isActive;
    /// <summary>The time on the timeline, in seconds, at which the clip becomes active. It can be earlier than Clip.Start.</summary>
    float activeFrom;
    /// <summary>The time on the timeline, in seconds, at which the clip becomes inactive. It can be later than Clip.End.</summary>
    float activeUntil;

    public TimelinePlayer Player { get; internal set; } = null!;
    public TimelineTrack Track { get; internal set; } = null!;
    public TimelineClip Clip { get; internal set; } = null!;

    /// <summary>The object to which the clip's track is bound; null if there is none.</summary>
    public SceneObject? Target => Player.TargetOf(Track);

    /// <summary>Called once when the timeline is prepared, before the first clip becomes active.</summary>
    protected virtual void OnGraphStart() { }
    /// <summary>Called once when the timeline has been played to its end or was stopped.</summary>
    protected virtual void OnGraphStop() { }

    /// <summary>Called when the clip begins, and when the timeline goes on after a pause in the middle of the clip.</summary>
    protected virtual void OnPlay() { }

    /// <summary>Called when the clip ends, and when the timeline is paused or stopped in the middle of the clip.</summary>
    protected virtual void OnPause() { }

    /// <summary>Called in each frame while the clip is active, before <see cref="Process"/>.</summary>
    /// <param name="time">Seconds since the clip began.</param>
    protected virtual void Prepare(float time) { }

    /// <summary>Called in each frame while the clip is active, and once exactly at its end.</summary>
    /// <param name="time">Seconds since the clip began.</param>
    /// <param name="weight">The strength of the clip, from 0 to 1. It is lower while the clip fades in or out.</param>
    protected virtual void Process(float time, float weight) { }

    /// <summary>Called once when the timeline is prepared. Calculates from when to when the clip is active.</summary>
    internal void Start()
    {
        activeFrom = Clip.Start;
        activeUntil = MathF.Max(Clip.End, Clip.Start + MinSeconds);
        // A clip that holds its pose stays active until the next clip begins. The first clip on a track is also active before its own start.
        if (Clip.Asset.Holds)
        {
            bool isFirstOnTrack = Track.Clips.All(other => other.Start >= Clip.Start);
            if (isFirstOnTrack) activeFrom = float.NegativeInfinity;
            var laterStarts = Track.Clips.Select(other => other.Start).Where(start => start > Clip.Start);
            activeUntil = laterStarts.DefaultIfEmpty(float.PositiveInfinity).Min();
        }
        CallSafely(OnGraphStart);
    }

    /// <summary>
    /// Updates the clip when the timeline moves to another time. After a jump, both times are the new time, so that skipped clips do nothing.
    /// </summary>
    internal void Act(float previousTime, float currentTime)
    {
        // A clip is also reached if the timeline passes over the whole clip in one frame.
        bool isReached = activeFrom <= currentTime && activeUntil > previousTime;
        if (!isReached && !isActive) return;
        if (!isActive) Enter();
        // Some clips hold their pose. Before the start and after the end, show the first or last moment.
        float timeInClip = Math.Clamp(currentTime - Clip.Start, 0, Clip.Length);
        CallSafely(() => Prepare(timeInClip));
        CallSafely(() => Process(timeInClip, Clip.WeightAt(timeInClip)));
        bool isOutside = currentTime < activeFrom || currentTime >= activeUntil;
        if (isOutside) Leave();
    }

    internal void Enter()
    {
        isActive = true;
        CallSafely(OnPlay);
    }

    internal void Leave()
    {
        if (!isActive) return;
        isActive = false;
        CallSafely(OnPause);
    }

    internal void Stop()
    {
        Leave();
        CallSafely(OnGraphStop);
    }

    /// <summary>Calls a method of the clip. An error in the method is logged, so that the other clips go on.</summary>
    void CallSafely(Action call)
    {
        try { call(); }
        catch (Exception error) { Log.Error($"{GetType().Name} on \"{Track.Name}\" failed", error); }
    }
}
