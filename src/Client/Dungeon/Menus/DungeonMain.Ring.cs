using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Dungeon;

// A ring for the thumb, in the place of automatic play: the party walks where it is held, and its arrow shows where the leader looks.
public sealed partial class DungeonMain
{
    /// <summary>A smaller turn of the finger does not count.</summary>
    const float MinTurn = MathF.PI / 16;
    /// <summary>The ring reaches so much higher than the buttons, and what lies above them gives way.</summary>
    const float Rise = 36;
    /// <summary>The arrow in the middle is pressed, and not held.</summary>
    const float Middle = 32;
    const string ModeKey = "dungeon_ring";

    /// <summary>Where the party is sent at the moment, if anywhere.</summary>
    float? ring_angle;
    float arrow_angle;
    bool is_ring_mode, isRingHeld;

    public SceneObject ringController_ { get; set; } = null!;
    public SceneObject[] aboveRing_ { get; set; } = [];
    public SceneObject uiArrowInfo_ { get; set; } = null!;
    public SceneObject textRingDisp_ { get; set; } = null!;

    /// <summary>The player's choice holds for all runs.</summary>
    public void OnClickRingButton()
    {
        SetRingMode(!is_ring_mode);
        KeyValueStore.Shared.Set(ModeKey, is_ring_mode ? 1 : 0);
    }

    public void SetRingMode(bool active)
    {
        ResetTouchedEvent(false);
        if (active != is_ring_mode)
            foreach (var part in aboveRing_) part.Rect!.Anchored += new Vector2(0, active ? Rise : -Rise);
        is_ring_mode = ringController_.Active = active;
        buttonAuto.Active = !active;
        ShowLamp(textRingDisp_, active);
        SetArrowDirection(GameData.Instance.viewData_.direction[LeaderIndex]);
    }

    /// <summary>Automatic play has the place until a lesson about it is over, and the player has let go.</summary>
    public void LendRingPlace()
    {
        if (!is_ring_mode) return;
        SetRingMode(false);
        Run(TakeBack());

        async Routine TakeBack()
        {
            do await Wait.NextFrame;
            while (maskManager_!.IsMasked || maskManager_.CheckFrame.Active || is_auto_touched || is_auto_locked || Input.Touches.Count > 0);
            SetRingMode(true);
        }
    }

    public void OnDownRingButton()
    {
        if (!TakesLead()) return;
        isRingHeld = true;
        // Whoever presses the arrow wants to go where it points, once.
        SendRing(getRingTouchAngle() ?? arrow_angle);
    }

    public void OnUpRingButton()
    {
        isRingHeld = false;
        SendRing(null);
    }

    /// <param name="dir">In eighths of a turn against the clock; 0 is up on the screen.</param>
    public void SetArrowDirection(int dir)
    {
        uiArrowInfo_.Part("Current").Angles = new(0, 0, dir * 45 + 180);
        arrow_angle = MathF.PI / 2 + dir * MathF.PI / 4;
    }

    void FollowRing()
    {
        if (isRingHeld) SendRing(getRingTouchAngle());
    }

    /// <summary>Where the finger is, as seen from the middle of the ring: 0 is to the right, and a quarter turn is up.</summary>
    float? getRingTouchAngle()
    {
        var ring = ringController_.WorldPosition;
        var finger = getMyTouchPos(ringController_) - new Vector2(ring.X, ring.Y);
        return finger.Length() > Middle ? MathF.Atan2(finger.Y, finger.X) : null;
    }

    void SendRing(float? angle)
    {
        if (angle == ring_angle || angle - ring_angle is { } turn && MathF.Abs(MathF.IEEERemainder(turn, MathF.Tau)) <= MinTurn) return;
        Bind.DungeonMenu_SendNativeRingButtonTouch(angle != null, (angle ?? ring_angle)!.Value);
        ring_angle = angle;
    }
}
