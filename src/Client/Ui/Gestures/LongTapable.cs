using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>Does something when it is held for a while. Only one control can be held like this at a time.</summary>
public sealed class LongTapable : Component, IPointerDown, IPointerUp, IUpdate
{
    /// <summary>A short tap shows no gauge.</summary>
    const float ShownFrom = 0.2f;

    static LongTapable? held;
    static float intervalAction;

    AppButton? btn;
    double nextTime;
    bool pressed, reserved;

    public UiEvent OnLongTap { get; set; } = new();

    /// <summary>Somewhere a finger rests on such a control.</summary>
    public static bool AnyUsed => held != null;

    /// <summary>Seconds until something happens.</summary>
    public static float IntervalAction
    {
        get
        {
            if (intervalAction == 0 && GameData.Current is { } data)
                intervalAction = data.GetReadProbabilityValue(dg.probability.Index.UI_LONG_TAP_SECOND).floatValue[0];
            return intervalAction;
        }
    }

    static bool IsBlocked => ScreenLocker.IsValid && ScreenLocker.IsLocked || ScreenLocker.IsOpenCommonDialog;

    public void OnPointerDown(PointerEvent e)
    {
        if (AnyUsed || IsEmpty) return;
        held = this;
        pressed = true;
        nextTime = Clock.RealNow + IntervalAction;
    }

    public void OnPointerUp(PointerEvent e) => LetGo();

    public void Update()
    {
        if (!pressed) return;
        if (IsBlocked || btn != null && AppButton.nowClickBtn.IsAlive() && AppButton.nowClickBtn != btn) pressed = reserved = false;
        else if (reserved) Fire();
        else
        {
            // The full gauge is to be seen before anything happens.
            reserved = Clock.RealNow > nextTime;
            float share = reserved ? 1 : 1 - (float)(nextTime - Clock.RealNow) / IntervalAction;
            if (share > ShownFrom) LongtapGauge.Current?.SetGauge(share);
        }
    }

    protected override void OnCreate() => btn = Get<AppButton>();
    protected override void OnDisable() => LetGo();

    /// <summary>An icon that shows nobody has nothing to tell, and some are only to be tapped.</summary>
    bool IsEmpty => Get<Thumbnail>() is { CanBeHeld: false };

    void Fire()
    {
        LetGo();
        // The press has done its work, and is no click any more.
        AppButton.ClearDownButton();
        if (btn != null && AppButton.nowClickBtn == btn)
        {
            btn.ExclusionClear();
            AppButton.nowClickBtn = null;
        }
        OnLongTap.Invoke();
    }

    void LetGo()
    {
        pressed = reserved = false;
        if (held != this) return;
        held = null;
        // The click that follows is a tap like any other.
        LongtapGauge.Current?.SetGauge(0);
    }
}
