using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>The game's button, with a click sound. If two fingers press two buttons at the same time, neither of them is clicked.</summary>
public sealed class AppButton : Button
{
    public enum SoundType { None, Decide, Cancel }

    /// <summary>The animations for a press. The bundle "system" has an animation with each of these names.</summary>
    public enum AnimationType { None, Press_Button01, Press_Button02, Press_Button03, Press_Button04, Press_Button01_Icon, Press_Button01_Icon_Bg }

    static InputFrame? lastClickFrame;

    /// <summary>Whether this button was pressed, and the press has not ended yet.</summary>
    bool isThisPressed;

    public AnimationType animationType_ { get; set; } = AnimationType.Press_Button01;
    public SoundType m_ClickSound { get; set; } = SoundType.Decide;

    /// <summary>The button that is clicked when the finger is lifted; null if there is none, or two buttons are pressed.</summary>
    public static AppButton? nowClickBtn { get; set; }

    /// <summary>Whether any button is held down.</summary>
    public static bool IsDownButton { get; private set; }

    // Clearer names for nowClickBtn and IsDownButton.
    static AppButton? ButtonToClick { get => nowClickBtn; set => nowClickBtn = value; }
    static bool IsAnyButtonHeld { get => IsDownButton; set => IsDownButton = value; }

    /// <summary>Whether all buttons that are created from now on have no press animation.</summary>
    public static bool ForceNoAnimation { get; set; }

    public bool IsInitialization { get; private set; }

    /// <summary>Whether the button is ready to animate a press. Also true for buttons without an animation.</summary>
    public bool IsAnimeInitialization { get; private set; }

    /// <summary>The text that says why the button cannot be used now. A tap on the button shows it. If null, the button is enabled.</summary>
    [NotAuthored]
    public string? Refusal
    {
        get;
        set
        {
            field = value;
            Interactable = value == null;
        }
    }

    public static void ClearDownButton() => IsDownButton = false;
    /// <summary>Ends the press of this button, without a click.</summary>
    public void ExclusionClear() => isThisPressed = false;
    public void SetClickSound(SoundType soundType) => m_ClickSound = soundType;

    /// <summary>Enables or disables the button. Does nothing before the button has been created.</summary>
    public void SetBtnIsEnabled(bool isEnabled)
    {
        if (!IsInitialization) return;
        if ((TargetGraphic ?? Get<Graphic>()) is { } graphic) graphic.HitTarget = isEnabled;
        Interactable = isEnabled;
    }

    public override void OnPointerDown(PointerEvent e)
    {
        // ButtonToClick is set until its click has been handled. Do not replace it before that.
        bool isClickPending = ButtonToClick.IsAlive();
        // If another finger already holds a button, neither of the two buttons is clicked.
        if (IsAnyButtonHeld) ButtonToClick = null;
        else if (!isClickPending) ButtonToClick = this;
        IsAnyButtonHeld = true;
        isThisPressed = true;
        base.OnPointerDown(e);
    }

    public override void OnPointerUp(PointerEvent e)
    {
        IsAnyButtonHeld = false;
        // End the press if it does not count as a click, for example because the touch has only stopped a scrolling list.
        if (!e.IsClick) EndPress();
        base.OnPointerUp(e);
    }

    public override void OnPointerClick(PointerEvent e)
    {
        IsAnyButtonHeld = false;
        // Accept the click if the player first touched this button. In an automatic test, accept every click.
        bool isMeantForThis = ButtonToClick == this || IsAutomaticTest;
        // Despite its name, HomeClickEnable tells that the player is pressing on the 3D room of the home screen, not on a button.
        bool isRoomPressed = GroundSchoolTop.HomeClickEnable;
        if (isRoomPressed || !isMeantForThis)
        {
            isThisPressed = false;
            return;
        }
        if (Interactable) PlayClickSound();
        // Input.Now is the input of the current frame.
        bool isFirstClickInFrame = lastClickFrame != Input.Now;
        if (isFirstClickInFrame) RaiseClick(e);
        EndPress();
    }

    void RaiseClick(PointerEvent e)
    {
        lastClickFrame = Input.Now;
        // Tell ScreenLocker about the click. If the screen is locked a few frames later, it logs a warning, because the player could tap twice.
        ScreenLocker.Current?.UpdateLastUnlockTime();
        base.OnPointerClick(e);
        if (!Interactable && Refusal is { } reason) CommonDialog.Open(CommonDialog.Option.CAUTION, reason);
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
        if (!isThisPressed) return;
        // End the press now. A hidden button gets no event when the finger is lifted.
        IsAnyButtonHeld = false;
        EndPress();
    }

    /// <summary>Whether the game plays by itself for a test.</summary>
    static bool IsAutomaticTest => GameData.Current?.IsAgingMode() == true;

    void EndPress()
    {
        ButtonToClick = null;
        isThisPressed = false;
    }

    void PlayClickSound()
    {
        if (m_ClickSound == SoundType.None) return;
        SoundSystem.Current?.PlaySe(m_ClickSound == SoundType.Cancel ? "SE_SYS_CANCEL" : "SE_SYS_DECIDE");
    }

    void Animate(MotionSet? motions)
    {
        if (motions == null || !IsAlive) return;
        Object.GetOrAdd<Animator>().Motions = motions;
        Object.GetOrAdd<ControlMotion>();
        IsAnimeInitialization = true;
    }
}
