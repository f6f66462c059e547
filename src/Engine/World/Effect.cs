namespace Quorlane.Engine;

/// <summary>Plays all emitters below its object as one thing.</summary>
public sealed class Effect : Component, IMotion
{
    Promise? finished;
    ParticleEmitter[] playing = [];

    /// <summary>Begins when it is switched on.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>Multiplied onto the colours of all particles.</summary>
    public Color ColorScale { get; set; } = Color.White;

    /// <summary>Seconds that go by in each frame, for effects that must keep step with counted frames; 0 for real ones.</summary>
    public float FixedStep { get; set; }

    /// <summary>Nothing comes any more, and nothing is left.</summary>
    public bool IsFinished => finished == null;

    /// <summary>Every emitter begins again after its duration, or none does.</summary>
    [NotAuthored]
    public bool Loops
    {
        get => Emitters.Any(e => e.Loops);
        set { foreach (var emitter in Emitters) emitter.Loops = value; }
    }

    IEnumerable<ParticleEmitter> Emitters => Object.GetBelow<ParticleEmitter>();

    /// <summary>Begins anew. Resolves when the last particle has gone, or the object.</summary>
    public Promise Play()
    {
        Clear();
        if (!IsRunning) return Promise.Resolved();
        playing = [.. Emitters];
        foreach (var emitter in playing) emitter.Flow.Start();
        Motions.Start(this);
        return finished = new();
    }

    /// <summary>No new particles come; those that live run out.</summary>
    public void Stop()
    {
        foreach (var emitter in playing) emitter.Flow.Stop();
    }

    /// <summary>Ends everything at once.</summary>
    public void Clear()
    {
        Motions.Stop(this);
        foreach (var emitter in playing) emitter.Flow.Clear();
        var waiting = finished;
        finished = null;
        waiting?.Resolve();
    }

    bool IMotion.Advance()
    {
        bool goesOn = false;
        foreach (var emitter in playing)
        {
            emitter.Tint = ColorScale;
            emitter.Flow.Advance(FixedStep > 0 ? FixedStep : Clock.Delta);
            goesOn |= !emitter.Flow.IsFinished;
        }
        if (!goesOn) Clear();
        return goesOn;
    }

    protected override void OnEnable()
    {
        if (PlaysAtOnce) Play();
    }

    protected override void OnDisable() => Clear();
}
