using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>Raises an event after a long tap: when the player has held a control for a while. Only one can be held at a time.</summary>
public sealed class LongTapable : Component, IPointerDown, IPointerUp, IUpdate
{
    /// <summary>The gauge appears when this part of the time for a long tap has passed. A normal tap ends before that.</summary>
    const float GaugeVisibleFrom = 0.2f;

    static LongTapable? held;
    static float intervalAction;

    AppButton? button;
    /// <summary>The time at which the gauge is full. If the player still holds the control then, this counts as a long tap.</summary>
    double tapTime;
    bool isPressed;
    /// <summary>Whether the gauge is full, so that <see cref="OnLongTap"/> is raised in the next frame.</summary>
    bool isGaugeFull;

    public UiEvent OnLongTap { get; set; } = new();

    /// <summary>Whether the player is holding any control that reacts to long taps.</summary>
    public static bool AnyUsed => held != null;

    /// <summary>Seconds that the player must hold a control for a long tap; 0 until the game's tables are loaded.</summary>
    public static float IntervalAction
    {
        get
        {
            if (intervalAction == 0 && GameData.Current is { } data)
                intervalAction = data.GetReadProbabilityValue(dg.probability.Index.UI_LONG_TAP_SECOND).floatValue[0];
            return intervalAction;
        }
    }

    static bool IsBlocked
    {
        get
        {
            bool isLocked = ScreenLocker.IsValid && ScreenLocker.IsLocked;
            return isLocked || ScreenLocker.IsOpenCommonDialog;
        }
    }

    bool IsOtherButtonPressed => button != null && AppButton.nowClickBtn.IsAlive() && AppButton.nowClickBtn != button;

    public void OnPointerDown(PointerEvent e)
    {
        if (AnyUsed || IgnoresLongTaps) return;
        held = this;
        isPressed = true;
        tapTime = Clock.RealNow + IntervalAction;
    }

    public void OnPointerUp(PointerEvent e) => EndPress();

    public void Update()
    {
        if (!isPressed) return;
        if (IsBlocked || IsOtherButtonPressed)
        {
            isPressed = false;
            isGaugeFull = false;
            return;
        }
        // Raise the event one frame after the gauge is full, so that the player sees the full gauge first.
        if (isGaugeFull) RaiseLongTap();
        else FillGauge();
    }

    void FillGauge()
    {
        isGaugeFull = Clock.RealNow > tapTime;
        float remainingSeconds = (float)(tapTime - Clock.RealNow);
        float passedPart = isGaugeFull ? 1 : 1 - remainingSeconds / IntervalAction;
        if (passedPart > GaugeVisibleFrom) LongtapGauge.Current?.SetGauge(passedPart);
    }

    protected override void OnCreate() => button = Get<AppButton>();
    protected override void OnDisable() => EndPress();

    /// <summary>Whether this control is an icon that does not react to long taps, for example because it shows no item.</summary>
    bool IgnoresLongTaps => Get<Thumbnail>() is { CanBeHeld: false };

    void RaiseLongTap()
    {
        EndPress();
        CancelClick();
        OnLongTap.Invoke();
    }

    /// <summary>Ends the press of the button, so that it is not clicked when the player lifts the finger.</summary>
    void CancelClick()
    {
        AppButton.ClearDownButton();
        bool wouldBeClicked = button != null && AppButton.nowClickBtn == button;
        if (!wouldBeClicked) return;
        // End the press of the button without a click.
        button!.ExclusionClear();
        AppButton.nowClickBtn = null;
    }

    void EndPress()
    {
        isPressed = false;
        isGaugeFull = false;
        if (held != this) return;
        held = null;
        // Hide the gauge at once. While it is visible, controls that are clicked in the same frame ignore the tap.
        LongtapGauge.Current?.SetGauge(0);
    }
}
