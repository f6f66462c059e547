namespace Quorlane.Client.Sound;

/// <summary>Plays sounds at set seconds after it was begun. The first must come at once, since the time stands still until one is due.</summary>
public class AttachSoundPlayer : Component, IUpdate
{
    const int DEFAULT_PARAMETER_NUM = 4;

    readonly (float Second, string Symbol)[] aParameter_ = new (float, string)[DEFAULT_PARAMETER_NUM];

    /// <summary>What comes after the one and up to the other is heard next.</summary>
    float fPrevTime_ = -1, fTime_;

    public void SetParameter(int id, float fTimingSec, string symbol)
    {
        if (id >= 0 && id < aParameter_.Length) aParameter_[id] = (fTimingSec, symbol);
    }

    public void Update()
    {
        if (!CanUpdate()) return;
        if (HasBegunAnew(fPrevTime_))
        {
            fPrevTime_ = -1;
            fTime_ = 0;
        }
        foreach (var (second, symbol) in aParameter_)
            if (!string.IsNullOrEmpty(symbol) && fPrevTime_ < second && second <= fTime_) SoundSystem.Current?.PlaySe(symbol);
        fPrevTime_ = fTime_;
        fTime_ = TimeAfter(fTime_);
    }

    protected virtual bool CanUpdate()
    {
        foreach (var (second, symbol) in aParameter_)
            if (!string.IsNullOrEmpty(symbol) && second <= fTime_) return true;
        return false;
    }

    protected virtual bool HasBegunAnew(float before) => false;
    protected virtual float TimeAfter(float time) => time + Clock.Delta;
}

/// <summary>The same for the seconds of its object's motion. The sounds come again when that begins anew.</summary>
public sealed class AttachAnimatorSoundPlayer : AttachSoundPlayer
{
    Animator? animator_;

    float MotionTime => animator_!.NormalizedTime * animator_.Length;

    protected override void OnStart() => animator_ = Get<Animator>();
    protected override bool CanUpdate() => animator_ is { Speed: not 0 } && base.CanUpdate();
    protected override bool HasBegunAnew(float before) => MotionTime < before;
    protected override float TimeAfter(float time) => MotionTime;
}
