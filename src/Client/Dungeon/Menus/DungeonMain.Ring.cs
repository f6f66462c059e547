using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Dungeon;

// The ring is a control on the screen, like a joystick. The party walks in the direction of the finger. The ring can replace the button for automatic play.
public sealed partial class DungeonMain
{
    /// <summary>The smallest change of the direction that the game core is told about, in radians.</summary>
    const float MinTurn = MathF.PI / 16;
    /// <summary>How far the elements above the ring move up, because the ring needs more height than the button for automatic play.</summary>
    const float RingRise = 36;
    /// <summary>The radius of the arrow in the middle of the ring.</summary>
    const float ArrowRadius = 32;
    const string RingModeKey = "dungeon_ring";

    /// <summary>The direction in which the party is sent now, in radians; null if the ring is released.</summary>
    float? sentAngle;
    float arrowAngle;
    bool isRingMode, isRingHeld;

    public SceneObject ringController_ { get; set; } = null!;
    public SceneObject[] aboveRing_ { get; set; } = [];
    public SceneObject uiArrowInfo_ { get; set; } = null!;
    public SceneObject textRingDisp_ { get; set; } = null!;

    /// <summary>Switches between the ring and automatic play. The choice is saved, and is used in later runs as well.</summary>
    public void OnClickRingButton()
    {
        SetRingMode(!isRingMode);
        KeyValueStore.Shared.Set(RingModeKey, isRingMode ? 1 : 0);
    }

    public void SetRingMode(bool active)
    {
        // Stop the party, because the player may be using the control that now disappears.
        StopParty();
        if (active != isRingMode)
        {
            // The ring needs more height than the button for automatic play, so move the elements above it.
            float rise = active ? RingRise : -RingRise;
            foreach (var part in aboveRing_) part.Rect!.AnchoredPosition += new Vector2(0, rise);
        }
        isRingMode = active;
        ringController_.Active = active;
        buttonAuto.Active = !active;
        ShowLamp(textRingDisp_, active);
        SetArrowDirection(GameData.Instance.viewData_.direction[LeaderIndex]);
    }

    /// <summary>Shows the button for automatic play in place of the ring while a lesson explains this button.</summary>
    public void ShowAutoButtonForLesson()
    {
        if (!isRingMode) return;
        // Hide the ring. The button for automatic play, which the lesson explains, then appears in the same place.
        SetRingMode(false);
        Run(ShowRingWhenIdle());

        async Routine ShowRingWhenIdle()
        {
            // Wait until the lesson is over, and the player no longer uses automatic play or touches the screen.
            do await Wait.NextFrame;
            while (IsLessonHighlighting() || isAutoButtonHeld || isAutoLocked || Input.Touches.Count > 0);
            SetRingMode(true);
        }
    }

    bool IsLessonHighlighting() => maskManager_!.IsTouchRequired || maskManager_.CheckFrame.Active;

    public void OnDownRingButton()
    {
        if (!CanPressButtons) return;
        NotifyLessonAndHideGoalFlag();
        isRingHeld = true;
        // Send the direction of the finger. If the finger is on the arrow in the middle of the ring, send the direction of the arrow.
        SendRing(AngleOfFingerOnRing() ?? arrowAngle);
    }

    public void OnUpRingButton()
    {
        isRingHeld = false;
        SendRing(null);
    }

    /// <param name="dir">The direction in eighths of a turn, counterclockwise; 0 is up on the screen.</param>
    public void SetArrowDirection(int dir)
    {
        uiArrowInfo_.Part("Current").Angles = new(0, 0, dir * 45 + 180);
        arrowAngle = MathF.PI / 2 + dir * MathF.PI / 4;
    }

    void UpdateRing()
    {
        if (isRingHeld) SendRing(AngleOfFingerOnRing());
    }

    /// <summary>Returns the direction from the ring's middle to the finger, in radians; null if the finger is on the arrow.</summary>
    float? AngleOfFingerOnRing()
    {
        var ring = ringController_.WorldPosition;
        var finger = PositionOfFingerOn(ringController_) - new Vector2(ring.X, ring.Y);
        return finger.Length() > ArrowRadius ? MathF.Atan2(finger.Y, finger.X) : null;
    }

    /// <summary>Tells the game core in which direction to send the party.</summary>
    /// <param name="angle">The direction in radians; null to stop the party.</param>
    void SendRing(float? angle)
    {
        if (angle == sentAngle || IsSmallTurn(angle)) return;
        if (angle is { } direction) Bind.DungeonMenu_SendNativeRingButtonTouch(bTouch: true, direction);
        // Stop the party, which is still walking in the direction of sentAngle.
        else Bind.DungeonMenu_SendNativeRingButtonTouch(bTouch: false, sentAngle!.Value);
        sentAngle = angle;
    }

    /// <summary>Returns whether the direction has hardly changed. False if the ring was pressed or released.</summary>
    bool IsSmallTurn(float? angle)
    {
        if (angle is not { } now || sentAngle is not { } before) return false;
        return MathF.Abs(MathF.IEEERemainder(now - before, MathF.Tau)) <= MinTurn;
    }
}
