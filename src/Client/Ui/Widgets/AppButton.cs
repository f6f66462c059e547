using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>The game's button. Of all buttons only one can be pressed at a time: two fingers on two of them click neither. A click sounds.</summary>
public sealed class AppButton : Button
{
    public enum SoundType { None, Decide, Cancel }

    /// <summary>The motions of the press, found by these names in the bundle "system".</summary>
    public enum AnimationType { None, Press_Button01, Press_Button02, Press_Button03, Press_Button04, Press_Button01_Icon, Press_Button01_Icon_Bg }

    static InputFrame? lastClickFrame;

    /// <summary>This button took part in the present press.</summary>
    bool isFirstPointerDown_;

    public AnimationType animationType_ { get; set; } = AnimationType.Press_Button01;
    public SoundType m_ClickSound { get; set; } = SoundType.Decide;

    /// <summary>The one button that owns the present press.</summary>
    public static AppButton? nowClickBtn { get; set; }

    /// <summary>Some button is held down.</summary>
    public static bool IsDownButton { get; private set; }

    /// <summary>Buttons that come to life while it is set have no press motion.</summary>
    public static bool ForceNoAnimation { get; set; }

    public bool IsInitialization { get; private set; }

    /// <summary>The press motion is there, or there is to be none.</summary>
    public bool IsAnimeInitialization { get; private set; }

    /// <summary>Why the button cannot be used now, which a tap on it tells. Without a reason it can.</summary>
    [NotAuthored] public string? Refusal
    {
        get;
        set => Interactable = (field = value) == null;
    }

    public static void ClearDownButton() => IsDownButton = false;
    public void ExclusionClear() => isFirstPointerDown_ = false;
    public void SetClickSound(SoundType soundType) => m_ClickSound = soundType;

    /// <summary>Switches the button on or off, for the eye and for touches. Before it has come to life this does nothing.</summary>
    public void SetBtnIsEnabled(bool isEnabled)
    {
        if (!IsInitialization) return;
        if ((TargetGraphic ?? Get<Graphic>()) is { } graphic) graphic.HitTarget = isEnabled;
        Interactable = isEnabled;
    }

    public override void OnPointerDown(PointerEvent e)
    {
        if (!nowClickBtn.IsAlive()) nowClickBtn = this;
        if (IsDownButton) nowClickBtn = null;
        IsDownButton = isFirstPointerDown_ = true;
        base.OnPointerDown(e);
    }

    public override void OnPointerUp(PointerEvent e)
    {
        IsDownButton = false;
        // Such as one that only stopped a rolling list.
        if (!e.IsClick) LeavePress();
        base.OnPointerUp(e);
    }

    public override void OnPointerClick(PointerEvent e)
    {
        IsDownButton = false;
        if (GroundSchoolTop.HomeClickEnable || nowClickBtn != this && !IsPlayingItself) { isFirstPointerDown_ = false; return; }
        if (Interactable) PlayClickSound();
        if (lastClickFrame != Input.Now)
        {
            lastClickFrame = Input.Now;
            ScreenLocker.Current?.UpdateLastUnlockTime();
            base.OnPointerClick(e);
            if (!Interactable && Refusal is { } reason) CommonDialog.Open(CommonDialog.Option.CAUTION, reason);
        }
        LeavePress();
    }

    protected override void OnCreate()
    {
        if (ForceNoAnimation) animationType_ = AnimationType.None;
        if (animationType_ == AnimationType.None) IsAnimeInitialization = true;
        else if (ResourceCache.IsValid) ResourceCache.Load<MotionSet>($"system/{animationType_}").Done(Animate);
        IsInitialization = true;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // A button that vanishes under the finger hears nothing of its lifting.
        if (!isFirstPointerDown_) return;
        IsDownButton = false;
        LeavePress();
    }

    static bool IsPlayingItself => GameData.Current?.IsAgingMode() == true;

    void LeavePress()
    {
        nowClickBtn = null;
        isFirstPointerDown_ = false;
    }

    void PlayClickSound()
    {
        if (m_ClickSound != SoundType.None) SoundSystem.Current?.PlaySe(m_ClickSound == SoundType.Cancel ? "SE_SYS_CANCEL" : "SE_SYS_DECIDE");
    }

    void Animate(MotionSet? motions)
    {
        if (motions == null || !IsAlive) return;
        Object.GetOrAdd<Animator>().Motions = motions;
        Object.GetOrAdd<ControlMotion>();
        IsAnimeInitialization = true;
    }
}
