using System.Numerics;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// Highlights controls of the hub during lessons. Some lessons wait until the player taps the control, and others only suggest it.
/// Each control has a <see cref="GuideMaskMarker"/> with its name.
/// </summary>
public sealed class GroundMaskController : GuideMask
{
    const float UnlockDelay = 0.2f, AfterTap = 0.1f, LongestSearch = 5;

    /// <summary>The y position of a balloon that lies below the faces of the characters in the room.</summary>
    const float BelowFaces = -302;
    /// <summary>The y position of a balloon that lies above the heads of the characters in the room.</summary>
    const float AboveHeads = 112;

    readonly List<GuideMaskMarker> maskMarkers = [];
    SceneObject? targetObject_;

    /// <summary>The controls that the player should tap one after the other, to get to a screen. The first one is highlighted.</summary>
    string[] controlsToTap = [];
    /// <summary>The control that belongs to the first name in <see cref="controlsToTap"/>; null until it is unlocked and on the screen.</summary>
    GuideMaskMarker? highlighted;

    /// <summary>Covers the control that the player has to tap, and receives the tap.</summary>
    public SceneObject filterCenter_ { get; set; } = null!;
    SceneObject AreaToTap => filterCenter_;

    public void AddMarker(GuideMaskMarker marker) => maskMarkers.Add(marker);
    public void RemoveMarker(GuideMaskMarker marker) => maskMarkers.Remove(marker);

    /// <summary>Whether a lesson suggests a control that the player can tap, but need not. No other lesson or message should appear now.</summary>
    public bool IsShowing => controlsToTap.Length > 0;

    /// <summary>Shows the controls that the player has unlocked, and hides those that are still locked.</summary>
    public void Refresh()
    {
        // Despite its name, Lock locks nothing. It shows a control that the player has unlocked, and hides one that is still locked.
        foreach (var marker in maskMarkers) marker.Lock();
    }

    /// <summary>Returns the first control with this name that is active, even if it is still locked; null if there is none.</summary>
    public GuideMaskMarker? Find(string name) => maskMarkers.Find(marker => marker.MarkerName == name && marker.Object.ActiveInTree);

    /// <summary>Highlights a control, and waits until the player has tapped it or the control is gone.</summary>
    public async Routine WaitMask(string obj_name)
    {
        await Wait.NextFrame;
        try
        {
            if (await WaitForControl(obj_name) is not { } marker) return;
            SetMaskCore(obj_name, marker);
            ScreenLocker.UnlockForTutorial(UnlockDelay);
            // OnMaskTap sets targetObject_ to null when the player taps the control.
            try { await Wait.For(() => targetObject_ == null || !IsAlive); }
            finally { ScreenLocker.LockForTutorial(); }
        }
        finally { Finish(); }
        await Wait.Seconds(AfterTap);
    }

    /// <summary>Waits until a control is active.</summary>
    /// <returns>The control; null if it does not appear in time.</returns>
    public async Routine<GuideMaskMarker?> WaitForControl(string name)
    {
        double latestTime = Clock.Now + LongestSearch;
        while (Clock.Now < latestTime)
        {
            if (Find(name) is { } marker) return marker;
            await Wait.NextFrame;
        }
        LogMissing(name);
        return null;
    }

    /// <summary>Highlights what the guide talks about. The player cannot touch it yet.</summary>
    public override void SetMask(string obj_name)
    {
        if (Find(obj_name) is { } marker) Mask(marker.Object, !marker.Transparent);
    }

    /// <summary>Suggests controls that the player can tap, but need not, or frames a part of the screen.</summary>
    /// <param name="controlsOrArea">Names of controls, separated by commas, or an area as "x,y,width,height". A tap on a control highlights the next.</param>
    public override void SetCheck(string controlsOrArea)
    {
        string[] names = controlsOrArea.Split(',');
        // An area consists of numbers, such as "0,120,300,80". The base class draws a frame around it.
        bool isArea = int.TryParse(names[^1], out _);
        if (isArea)
        {
            base.SetCheck(controlsOrArea);
            return;
        }
        // Highlight the first control. When the player taps it, the next one is highlighted.
        HighlightFirst(names);
        if (highlighted == null) LogMissing(names[0]);
    }

    /// <summary>Removes the highlight, unless a lesson is waiting for a tap on the highlighted control.</summary>
    public override void ClearCheck()
    {
        if (targetObject_ != null) return;
        controlsToTap = [];
        highlighted = null;
        Hide();
    }

    /// <summary>Removes the highlight if the player had to tap it. A highlight that is only a suggestion stays until the next touch.</summary>
    public void EndLesson()
    {
        if (IsTouchRequired) Finish();
    }

    public void SetMaskCore(string obj_name, GuideMaskMarker marker)
    {
        targetObject_ = marker.Object;
        Mask(targetObject_, !marker.Transparent);
        filterCenter_.Active = true;
    }

    /// <summary>Called when the player taps the highlighted control. Removes the highlight, and presses the button.</summary>
    public void OnMaskTap()
    {
        var tapped = targetObject_;
        Finish();
        if (tapped == null) return;
        // Find the button that belongs to the control: the control itself, a parent, or a child.
        var control = tapped.Get<SimpleButton>()?.Button?.Object ?? tapped;
        var button = control.GetAbove<Button>() ?? tapped.GetBelow<Button>().FirstOrDefault();
        if (button is { IsUsable: true }) button.Click.Invoke();
    }

    public override void Update()
    {
        base.Update();
        bool mustTapControl = targetObject_ != null;
        if (mustTapControl)
        {
            // Keep the area that receives the tap over the highlighted control.
            AreaToTap.Rect!.Size = FrameToTouch.Rect!.Size;
            AreaToTap.Position = FrameToTouch.Position;
            return;
        }
        // A suggested control is highlighted until the next touch. Touches for the guide do not count: while he speaks, the player taps to read on.
        bool areTouchesForGuide = IsGuideSpeaking || IsTouchRequired;
        if (!areTouchesForGuide) UpdateSuggestedControl();
    }

    /// <summary>The y position of a balloon when nothing is highlighted. No buttons are behind the balloon there, so a late tap on it presses none.</summary>
    protected override float UsualBalloonY => BelowFaces;

    /// <summary>Returns the y position of the balloon: above the heads of the characters if possible, or below their faces.</summary>
    protected override float BalloonYBeside(float targetY, float halfTargetHeight, float balloonHeight)
    {
        bool hasRoomAbove = Math.Abs(targetY - AboveHeads) > halfTargetHeight + balloonHeight / 2;
        return hasRoomAbove ? AboveHeads : BelowFaces;
    }

    protected override void GiveUp() => Finish();

    /// <summary>Waits for the next touch. If it is on the suggested control, suggests the next one. A touch elsewhere ends the suggestion.</summary>
    void UpdateSuggestedControl()
    {
        // Try again to highlight the suggested control if it was not found before. It may have appeared in the meantime.
        if (highlighted == null) HighlightFirst(controlsToTap);
        if (!ScreenLocker.IsEventSystemEnabled || Input.Touches.Count == 0) return;
        var touch = Input.Touches[0];
        if (touch.Phase != TouchPhase.Began) return;
        string[] nextControls = IsHighlightedAt(touch.Position) ? controlsToTap[1..] : [];
        RemoveBalloonSoon();
        RemoveHighlight();
        HighlightFirst(nextControls);
    }

    bool IsHighlightedAt(Vector2 position)
    {
        if (!highlighted.IsAlive()) return false;
        var touched = Canvas.Hit(Screen.ToCanvas(position));
        return touched != null && (touched == highlighted.Object || touched.IsBelow(highlighted.Object));
    }

    /// <summary>Suggests controls that the player should tap one after the other, and highlights the first one.</summary>
    void HighlightFirst(string[] controls)
    {
        controlsToTap = controls;
        highlighted = controlsToTap.Length > 0 ? Find(controlsToTap[0]) : null;
        if (highlighted?.IsLocked == true) highlighted = null;
        if (highlighted != null) ShowFrame(highlighted.Object);
    }

    static void LogMissing(string name) => Log.Warning($"A lesson points at \"{name}\", which is not on the screen.");

    void Finish()
    {
        targetObject_ = null;
        filterCenter_.Active = false;
        RemoveHighlight();
        RemoveBalloon();
    }
}
