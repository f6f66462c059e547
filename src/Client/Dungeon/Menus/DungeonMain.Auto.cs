using System.Numerics;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Native;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Dungeon;

// Automatic play. The party walks by itself while the player holds the button, or without a finger on it after he has locked automatic play on.
public sealed partial class DungeonMain
{
    /// <summary>How far the player must swipe up to lock automatic play on, in canvas units.</summary>
    const float autoLockThresholdValue = 88;
    /// <summary>How many seconds after pressing the button the player can still swipe up to lock automatic play on.</summary>
    const float autoLockThresholdTime = 2;
    /// <summary>How many seconds the player must hold the button until the padlock appears.</summary>
    const float OffersLockAfter = 0.7f;
    /// <summary>A press on the button that is shorter than this counts as a tap, in seconds.</summary>
    const float ShortTap = 0.4f;
    // How many degrees per second the icon of the button turns.
    const float HeldTurn = 10, LockedTurn = 15;
    const float ChangeTime = 0.5f, LockRise = 6, LockTime = 0.6f;
    /// <summary>The states of automatic play, with the numbers by which the game core knows them.</summary>
    enum AutoState { Off = 0, OnWhileButtonIsHeld = 1, LockedOn = 2 }

    bool isAutoLocked, isAutoButtonHeld, isLockOffered, isPortraitShown;
    float autoPressTime;
    Vector2 autoPressPosition;

    /// <summary>The buttons on both sides of the one for automatic play: for waiting, the bag, the skills and the whistle.</summary>
    public SceneObject manualButtons { get; set; } = null!;
    /// <summary>The padlock to which the player slides the finger to lock automatic play on.</summary>
    public SceneObject buttonLock_ { get; set; } = null!;
    /// <summary>The usual caption of the button. While automatic play is locked on, <see cref="statLocking_"/> is visible instead.</summary>
    public SceneObject statAuto_ { get; set; } = null!;
    public SceneObject statLocking_ { get; set; } = null!;
    /// <summary>Covers the whole screen while automatic play is locked on. A touch on it ends automatic play.</summary>
    public SceneObject objAutoLockBlocker_ { get; set; } = null!;
    /// <summary>The icon of the button. It turns while the party walks by itself.</summary>
    public SceneObject rotateAutoImage_ { get; set; } = null!;

    // Clearer names for some members above, which the layout fills.
    SceneObject UsualCaption => statAuto_;
    SceneObject LockedCaption => statLocking_;
    SceneObject TouchCatcher => objAutoLockBlocker_;
    SceneObject Padlock => buttonLock_;

    public bool IsAutoLocked() => isAutoLocked;

    public void OnDownAutoButton()
    {
        if (!CanPressButtons) return;
        NotifyLessonAndHideGoalFlag();
        PlaySe("SE_SYS_AUTO_ON");
        isAutoLocked = false;
        isAutoButtonHeld = true;
        autoPressTime = (float)Clock.Now;
        autoPressPosition = PositionOfFingerOn(buttonAuto);
        SetAutoPlay(AutoState.OnWhileButtonIsHeld);
    }

    /// <summary>Called when the player releases the button for automatic play. Ends automatic play, unless he has locked it on.</summary>
    public void OnUpAutoButton()
    {
        // IsLifted is false if something else than the player has ended the press, for example a dialog.
        bool hasPlayerReleased = isAutoButtonHeld && buttonAuto.Get<Holdable>()!.IsLifted;
        bool isTap = hasPlayerReleased && Clock.Now - autoPressTime < ShortTap;
        if (hasPlayerReleased && !isAutoLocked && HasSwipedToLock()) OnClickAutoLockButton();
        ReleaseAutoButton();
        // Explain how to lock automatic play on. A player who only taps the button probably expects that the party goes on walking, but it has stopped.
        if (isTap && !isAutoLocked) Run(ExplainLock());
    }

    /// <summary>Explains how to lock automatic play on. Waits for the end of the turn, because the game core may still ask the player something.</summary>
    async Routine ExplainLock()
    {
        while (!CanPressButtons || ScreenLocker.IsModaled) await Wait.NextFrame;
        await HintManager.Instance.CheckAndExecuteDialogFromTrigger("AUTO_BUTTON_TAP");
    }

    /// <summary>Returns whether the finger was swiped up, or is on the padlock.</summary>
    bool HasSwipedToLock()
    {
        bool isQuick = Clock.Now - autoPressTime < autoLockThresholdTime;
        bool isSwipe = isQuick && PositionOfFingerOn(buttonAuto).Y - autoPressPosition.Y > autoLockThresholdValue;
        return isSwipe || (isLockOffered && IsOverLock());
    }

    void ReleaseAutoButton()
    {
        if (!isAutoButtonHeld) return;
        isAutoButtonHeld = false;
        isLockOffered = false;
        if (isAutoLocked) UpdateAutoPlayButtons();
        else SetAutoPlay(AutoState.Off);
    }

    /// <summary>Locks automatic play on, or ends it if it is locked on already.</summary>
    public void OnClickAutoLockButton()
    {
        if (isAutoLocked) DisableAutoLock(silent: false);
        else LockAutoPlay();
    }

    void LockAutoPlay()
    {
        isAutoLocked = true;
        PlaySe("SE_SYS_AUTO_LOCK");
        SoundSystem.Current?.PlayVoice("VO_090_AI_02");
        SetAutoPlay(AutoState.LockedOn);
    }

    public void OnCilckAutoLockBlockerButton() => DisableAutoLock(silent: false);

    /// <summary>Ends automatic play, because the player takes over.</summary>
    /// <param name="silent">Whether to end it without the usual sound.</param>
    public void DisableAutoLock(bool silent)
    {
        if (isAutoLocked && !silent) PlaySe("SE_SYS_AUTO_OFF");
        isAutoLocked = false;
        isAutoButtonHeld = false;
        isLockOffered = false;
        SetAutoPlay(AutoState.Off);
    }

    /// <summary>Shows or hides the button for automatic play. Called with false when a portrait fills the screen.</summary>
    public void ShowAutoControls(bool isShown)
    {
        isPortraitShown = !isShown;
        // End an animation that is still running, because it would overwrite the new size.
        buttonAuto.FinishTweens();
        buttonAuto.Scale = new(isShown && !HasPanel ? 1 : 0);
    }

    /// <summary>Returns the position of the finger on an object, in canvas units from the middle; (0, 0) if there is none.</summary>
    static Vector2 PositionOfFingerOn(SceneObject held) => held.Get<Holdable>()!.Finger?.Position ?? Vector2.Zero;

    void UpdateAutoPlay()
    {
        // If automatic play is locked on, end it at the next touch, unless the touch is meant for a story or a dialog.
        bool canTouchEndAuto = isAutoLocked && Requests.dramaEvent == null && !ScreenLocker.IsModaled;
        if (canTouchEndAuto && Input.Touches.Any(touch => touch.Phase == TouchPhase.Began)) DisableAutoLock(silent: false);
        if (isAutoButtonHeld && !isAutoLocked) OfferLock();
        bool isWalking = isAutoButtonHeld || isAutoLocked;
        if (!isWalking) return;
        float degreesPerSecond = isAutoLocked ? LockedTurn : HeldTurn;
        rotateAutoImage_.Angles -= new Vector3(0, 0, degreesPerSecond * Clock.Delta);
    }

    /// <summary>Shows the padlock after a long press on the button. When the finger reaches the padlock, automatic play goes on without the finger.</summary>
    void OfferLock()
    {
        bool isHeldForAWhile = Clock.Now - autoPressTime > OffersLockAfter;
        if (!isLockOffered && isHeldForAWhile)
        {
            isLockOffered = true;
            UpdateAutoPlayButtons();
            if (!Padlock.IsMoving()) Padlock.MoveYTo(Padlock.Position.Y + LockRise, LockTime, Ease.InOutSine).PingPong();
        }
        if (isLockOffered && IsOverLock()) LockAutoPlay();
    }

    bool IsOverLock()
    {
        for (var touched = Canvas.Hit(PositionOfFingerOn(buttonAuto)); touched != null; touched = touched.Parent)
            if (touched == Padlock) return true;
        return false;
    }

    void SetAutoPlay(AutoState state)
    {
        GameData.Instance.SetSleepDisable(state == AutoState.LockedOn);
        Bind.DungeonMenu_SendNativeAutoButtonTouch((int)state);
        UpdateAutoPlayButtons();
    }

    void UpdateAutoPlayButtons()
    {
        // While automatic play is locked on, it needs no finger on the button, and ends at the next touch of the screen.
        UsualCaption.Active = !isAutoLocked;
        LockedCaption.Active = isAutoLocked;
        TouchCatcher.Active = isAutoLocked;
        // Show the padlock, to which the player can slide the finger to lock automatic play on.
        Padlock.Active = isLockOffered && !isAutoLocked;
        bool areOtherButtonsHidden = isLockOffered || isAutoLocked || HasPanel;
        manualButtons.ScaleTo(areOtherButtonsHidden ? 0 : 1, ChangeTime);
    }
}
