namespace Quorlane.Engine;

/// <summary>Plays all particle emitters below its object together.</summary>
public sealed class Effect : Component, IMotion
{
    /// <summary>Resolved when the effect ends. Null while the effect is not playing.</summary>
    Promise? currentPlay;
    /// <summary>The emitters that <see cref="Play"/> has started.</summary>
    ParticleEmitter[] playing = [];

    /// <summary>Whether the effect begins when the component is switched on.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>A colour that is multiplied with the colours of all particles.</summary>
    public Color ColorScale { get; set; } = Color.White;

    /// <summary>Seconds per frame, for effects that must last an exact number of frames; 0 to follow game time.</summary>
    public float FixedStep { get; set; }

    /// <summary>Whether all particles have disappeared and no new ones will come.</summary>
    public bool IsFinished => currentPlay == null;

    /// <summary>Whether at least one emitter starts again after its duration. Setting this changes all emitters.</summary>
    [NotAuthored]
    public bool Loops
    {
        get => Emitters.Any(e => e.Loops);
        set { foreach (var emitter in Emitters) emitter.Loops = value; }
    }

    IEnumerable<ParticleEmitter> Emitters => Object.GetBelow<ParticleEmitter>();

    /// <summary>Starts from the beginning. The promise is resolved when the last particle has disappeared.</summary>
    public Promise Play()
    {
        Clear();
        // IsRunning tells whether this component is switched on, and not whether the effect is playing.
        if (!IsRunning) return Promise.Resolved();
        playing = [.. Emitters];
        foreach (var emitter in playing) emitter.Flow.Start();
        currentPlay = new();
        Motions.Start(this);
        return currentPlay;
    }

    /// <summary>Stops creating particles. Existing particles stay until the end of their lives.</summary>
    public void Stop()
    {
        foreach (var emitter in playing) emitter.Flow.Stop();
    }

    /// <summary>Removes all particles at once.</summary>
    public void Clear()
    {
        Motions.Stop(this);
        foreach (var emitter in playing) emitter.Flow.Clear();
        var endedPlay = currentPlay;
        currentPlay = null;
        endedPlay?.Resolve();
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
