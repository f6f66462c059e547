namespace Quorlane.Engine;

/// <summary>Plays the motions of a motion set on its object and the parts below it. Begins with the first state.</summary>
public sealed class Animator : Component, IMotion
{
    /// <summary>Seconds that a state may end too early, because the lengths of frames do not add up exactly.</summary>
    const float Tolerance = 1e-4f;

    MotionSet? motions;
    MotionParts? parts;
    MotionPose? pose;
    MotionState? state;
    Promise? endOfState;
    /// <summary>Whether code has called <see cref="Play"/> since the animator was switched off. If so, OnEnable does not begin the first state.</summary>
    bool isStateRequested;
    /// <summary>Seconds since the state began.</summary>
    float time;
    /// <summary>The time up to which methods have been called. Negative at first, so that methods at time 0 are called, too.</summary>
    float callsMadeUpTo;

    public MotionSet? Motions
    {
        get => motions;
        set
        {
            if (motions == value) return;
            motions = value;
            if (IsRunning) Begin(motions?.States.FirstOrDefault(), 0);
        }
    }

    public float Speed { get; set; } = 1;

    /// <summary>The strength of the motion, from 0 to 1. At 0 the parts do not move.</summary>
    public float Weight { get; set; } = 1;

    /// <summary>Whether the motion only goes on in calls of <see cref="Step"/>, and not by itself in each frame.</summary>
    public bool ByHand { get; set; }

    /// <summary>The name of the current state; empty if there is none.</summary>
    public string State => state?.Name ?? "";

    /// <summary>The length of the current state in seconds; 0 if there is none.</summary>
    public float Length => state?.Length ?? 0;

    /// <summary>
    /// How often the current state has been played: 0.5 in the middle of the first round, 1.5 in the middle of the second. 1 if no state is playing.
    /// </summary>
    [NotAuthored]
    public float NormalizedTime
    {
        get
        {
            bool isPlaying = state != null && IsRunning;
            return isPlaying ? time / state!.Length : 1;
        }
        set
        {
            if (state == null) return;
            time = value * state.Length;
            callsMadeUpTo = time;
            pose!.Show(time, Weight);
        }
    }

    /// <summary>Plays a state. The promise is resolved at its end, or after the first round if it repeats.</summary>
    /// <param name="from">Where the state begins, as a part of its length from 0 to 1.</param>
    public Promise Play(string name, float from = 0)
    {
        var next = motions?.Find(name);
        if (next == null)
        {
            string reason = motions == null ? "it has no motions" : $"the motions \"{motions.Name}\" have no such state";
            Log.WarnOnce($"\"{Object.Name}\" cannot play \"{name}\": {reason}.");
        }
        // Tell OnEnable that a state was requested, so that it does not begin the first state instead.
        isStateRequested = true;
        Begin(next, from);
        return endOfState ?? Promise.Resolved();
    }

    /// <summary>Plays the current state from its beginning.</summary>
    public void Restart() => Begin(state ?? motions?.States.FirstOrDefault(), 0);

    /// <summary>Moves the current state on by a number of seconds.</summary>
    public void Step(float seconds)
    {
        if (state == null) return;
        if (!state.Loops && time >= state.Length)
        {
            // The frame before this one has shown the end of the state. Only now begin the next state.
            if (state.Next != null) Begin(motions?.Find(state.Next), 0);
            return;
        }
        time += seconds * Speed;
        if (!state.Loops && time > state.Length - Tolerance) time = state.Length;
        pose!.Show(time, Weight);
        MakeDueCalls();
        // The end is reached, so let code that waits for it continue. A state that repeats goes on nevertheless.
        if (NormalizedTime >= 1) ResolveEnd();
    }

    bool IMotion.Advance()
    {
        try
        {
            if (!ByHand) Step(Clock.Delta);
        }
        catch (Exception error)
        {
            Log.Error($"The motion \"{State}\" of \"{Object.Path}\" failed and was ended", error);
            Begin(null, 0);
        }
        return true;
    }

    protected override void OnEnable()
    {
        Engine.Motions.Start(this);
        if (!isStateRequested) Begin(motions?.States.FirstOrDefault(), 0);
    }

    protected override void OnDisable()
    {
        Engine.Motions.Stop(this);
        isStateRequested = false;
        ResolveEnd();
    }

    /// <summary>Begins a state. If the state is null, the motion ends.</summary>
    /// <param name="from">Where the state begins, as a part of its length from 0 to 1.</param>
    void Begin(MotionState? next, float from)
    {
        ResolveEnd();
        state = next;
        if (state == null) return;
        time = from * state.Length;
        const float BeforeStart = -1;
        // The state can call methods at certain times. If it begins at its start, the calls at time 0 must still be made.
        callsMadeUpTo = from > 0 ? time : BeforeStart;
        parts ??= new(Object);
        pose = parts.Prepare(state);
        pose.Show(time, Weight);
        // If the state begins at its end, there is nothing to wait for.
        if (IsRunning && NormalizedTime < 1) endOfState = new Promise();
    }

    /// <summary>Resolves the promise for the end of the current state.</summary>
    void ResolveEnd()
    {
        var waiting = endOfState;
        endOfState = null;
        waiting?.Resolve();
    }

    /// <summary>Calls the methods whose time has come in the current state.</summary>
    void MakeDueCalls()
    {
        var playing = state!;
        float from = callsMadeUpTo;
        float to = time;
        callsMadeUpTo = to;
        foreach (var timedCall in playing.Calls)
        {
            // Stop if an earlier call in this loop has begun another state or destroyed the object.
            if (state != playing || !IsAlive) return;
            // A state that repeats makes each call once per round.
            int passesNow = playing.CountPasses(timedCall.Time, to);
            int passesBefore = playing.CountPasses(timedCall.Time, from);
            bool isDue = passesNow > passesBefore;
            if (isDue) Call(timedCall.Method, playing);
        }
    }

    void Call(string callText, MotionState playing)
    {
        try
        {
            // Calls in motion files can only contain plain values. So refuse a call that names a scene object.
            var call = CallReader.Read(callText, Object, RejectObjectName);
            call.Run(value: null);
        }
        catch (FormatException error) { Log.WarnOnce($"The motion \"{playing.Name}\": {error.Message}"); }

        static object RejectObjectName(SceneObject from, Type type, string path) => throw new FormatException("A motion names no objects in its calls.");
    }
}
