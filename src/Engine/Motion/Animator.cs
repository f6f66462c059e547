namespace Quorlane.Engine;

/// <summary>
/// Moves its object and the parts below it by the states of a motion set. It begins with the first state each time it is switched on,
/// unless another one was asked for. Whatever cannot play counts as ended, so that nobody waits for it in vain.
/// </summary>
public sealed class Animator : Component, IMotion
{
    /// <summary>Frame times do not add up exactly.</summary>
    const float Tolerance = 1e-4f;

    MotionSet? motions;
    MotionParts? parts;
    MotionPose? pose;
    MotionState? state;
    Promise? ended;
    bool chosen;
    float time, calledTo;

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

    /// <summary>How far the parts go from where they rest: 0 for not at all.</summary>
    public float Weight { get; set; } = 1;

    /// <summary>Goes on only by <see cref="Step"/>.</summary>
    public bool ByHand { get; set; }

    /// <summary>The name of the running state, empty when there is none.</summary>
    public string State => state?.Name ?? "";

    /// <summary>The length of the running state in seconds.</summary>
    public float Length => state?.Length ?? 0;

    /// <summary>How much of the running state is over: 1 at its end, more with each further round of a loop.</summary>
    [NotAuthored]
    public float NormalizedTime
    {
        get => state == null || !IsRunning ? 1 : time / state.Length;
        set
        {
            if (state == null) return;
            time = calledTo = value * state.Length;
            pose!.Show(time, Weight);
        }
    }

    /// <summary>Plays a state, also before the animator is switched on. Resolves when it has ended, or a loop its first round, and when it is broken off.</summary>
    /// <param name="from">A part of the state's length.</param>
    public Promise Play(string name, float from = 0)
    {
        var next = motions?.Find(name);
        if (next == null)
            Log.WarnOnce($"\"{Object.Name}\" cannot play \"{name}\": {(motions == null ? "it has no motions" : $"the motions \"{motions.Name}\" have no such state")}.");
        chosen = true;
        Begin(next, from);
        return ended ?? Promise.Resolved();
    }

    /// <summary>Plays the running state from its beginning.</summary>
    public void Restart() => Begin(state ?? motions?.States.FirstOrDefault(), 0);

    /// <summary>Goes on by a time.</summary>
    public void Step(float seconds)
    {
        if (state == null) return;
        if (!state.Loops && time >= state.Length)
        {
            // Only now, so that everybody has seen the end.
            if (state.Next != null) Begin(motions?.Find(state.Next), 0);
            return;
        }
        time += seconds * Speed;
        if (!state.Loops && time > state.Length - Tolerance) time = state.Length;
        pose!.Show(time, Weight);
        Call();
        if (NormalizedTime >= 1) Settle();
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
        if (!chosen) Begin(motions?.States.FirstOrDefault(), 0);
    }

    protected override void OnDisable()
    {
        Engine.Motions.Stop(this);
        chosen = false;
        Settle();
    }

    void Begin(MotionState? next, float from)
    {
        Settle();
        state = next;
        if (state == null) return;
        time = from * state.Length;
        calledTo = from > 0 ? time : -1;
        parts ??= new(Object);
        pose = parts.Take(state);
        pose.Show(time, Weight);
        if (IsRunning && NormalizedTime < 1) ended = new();
    }

    void Settle()
    {
        var waiting = ended;
        ended = null;
        waiting?.Resolve();
    }

    /// <summary>Makes the calls that have come due. Any of them may lead to another state.</summary>
    void Call()
    {
        var playing = state!;
        float from = calledTo;
        float to = time;
        calledTo = to;
        foreach (var call in playing.Calls)
        {
            if (state != playing || !IsAlive) return;
            if (playing.Passes(call.Time, to) <= playing.Passes(call.Time, from)) continue;
            try { CallReader.Read(call.Method, Object, (_, _, _) => throw new FormatException("A motion names no objects in its calls.")).Run(null); }
            catch (FormatException error) { Log.WarnOnce($"The motion \"{playing.Name}\": {error.Message}"); }
        }
    }
}
