namespace Quorlane.Client.Sound;

/// <summary>Plays up to four sounds, each at a certain second. The first must be set to second 0, because the time only runs once a sound is due.</summary>
public class AttachSoundPlayer : Component, IUpdate
{
    const int DEFAULT_PARAMETER_NUM = 4;

    readonly (float Second, string Symbol)[] aParameter_ = new (float, string)[DEFAULT_PARAMETER_NUM];

    /// <summary>The sounds that are due after the first time, and up to the second, play in the next update. In seconds.</summary>
    float fPrevTime_ = -1, fTime_;

    public void SetParameter(int id, float fTimingSec, string symbol)
    {
        if (id >= 0 && id < aParameter_.Length) aParameter_[id] = (fTimingSec, symbol);
    }

    public void Update()
    {
        if (!CanUpdate()) return;
        if (HasRestarted(fPrevTime_))
        {
            fPrevTime_ = -1;
            fTime_ = 0;
        }
        foreach (var (second, symbol) in aParameter_)
        {
            bool isDue = fPrevTime_ < second && second <= fTime_;
            if (isDue && !string.IsNullOrEmpty(symbol)) SoundSystem.Current?.PlaySe(symbol);
        }
        fPrevTime_ = fTime_;
        fTime_ = TimeAfter(fTime_);
    }

    /// <summary>Returns whether a sound is due, now or since an earlier frame.</summary>
    protected virtual bool CanUpdate()
    {
        foreach (var (second, symbol) in aParameter_)
            if (!string.IsNullOrEmpty(symbol) && second <= fTime_) return true;
        return false;
    }

    protected virtual bool HasRestarted(float previousTime) => false;
    protected virtual float TimeAfter(float time) => time + Clock.Delta;
}

/// <summary>Plays sounds at certain seconds of the animation on its object. They play again when the animation starts again.</summary>
public sealed class AttachAnimatorSoundPlayer : AttachSoundPlayer
{
    Animator? animator_;

    float MotionTime => animator_!.NormalizedTime * animator_.Length;

    protected override void OnStart() => animator_ = Get<Animator>();
    protected override bool CanUpdate() => animator_ is { Speed: not 0 } && base.CanUpdate();
    protected override bool HasRestarted(float previousTime) => MotionTime < previousTime;
    protected override float TimeAfter(float time) => MotionTime;
}
