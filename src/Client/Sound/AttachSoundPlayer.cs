namespace Quorlane.Client.Sound;

/// <summary>Plays up to four sounds, each at a certain second. One must be at second 0, because it starts the clock.</summary>
public class AttachSoundPlayer : Component, IUpdate
{
    const int DEFAULT_PARAMETER_NUM = 4;

    readonly (float Second, string Symbol)[] sounds = new (float, string)[DEFAULT_PARAMETER_NUM];

    /// <summary>The playing time at the last update, in seconds; -1 before the first update. All sounds up to this time were started.</summary>
    float previousPlayingTime = -1;
    /// <summary>
    /// The current playing time in seconds. The next update starts all sounds that are due after <see cref="previousPlayingTime"/> and up to this time.
    /// </summary>
    float playingTime;

    public void SetParameter(int id, float fTimingSec, string symbol)
    {
        if (id >= 0 && id < sounds.Length) sounds[id] = (fTimingSec, symbol);
    }

    public void Update()
    {
        if (!CanUpdate()) return;
        if (HasAnimationRestarted(previousPlayingTime))
        {
            playingTime = 0;
            // With -1, the sounds at second 0 are due again.
            previousPlayingTime = -1;
        }
        foreach (var (second, symbol) in sounds)
        {
            bool isDue = previousPlayingTime < second && second <= playingTime;
            if (isDue && !string.IsNullOrEmpty(symbol)) SoundSystem.Current?.PlaySe(symbol);
        }
        previousPlayingTime = playingTime;
        playingTime = FindNextTime(playingTime);
    }

    /// <summary>Returns whether the playing time may advance. It stays at 0 unless one of the sounds is to be played at second 0.</summary>
    protected virtual bool CanUpdate()
    {
        foreach (var (second, symbol) in sounds)
            if (!string.IsNullOrEmpty(symbol) && second <= playingTime) return true;
        return false;
    }

    protected virtual bool HasAnimationRestarted(float previousPlayingTime) => false;
    /// <summary>Returns the playing time for the next update.</summary>
    protected virtual float FindNextTime(float playingTime) => playingTime + Clock.Delta;
}

/// <summary>Plays sounds at certain seconds of the animation on its object, and again when the animation restarts.</summary>
public sealed class AttachAnimatorSoundPlayer : AttachSoundPlayer
{
    Animator? animator;

    float MotionTime => animator!.NormalizedTime * animator.Length;

    protected override void OnStart() => animator = Get<Animator>();
    protected override bool CanUpdate() => animator is { Speed: not 0 } && base.CanUpdate();
    protected override bool HasAnimationRestarted(float previousPlayingTime) => MotionTime < previousPlayingTime;
    protected override float FindNextTime(float playingTime) => MotionTime;
}
