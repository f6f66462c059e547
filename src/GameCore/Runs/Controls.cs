using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The state of the run screen's controls. Keeps taps and presses until the run handles them.</summary>
sealed class Controls
{
    /// <summary>Seconds for which the screen shows the "cannot go there" mark.</summary>
    const float RefusalTime = 0.5f;
    /// <summary>The value of <see cref="AutoButton"/> while the button is held.</summary>
    const int Held = 1;
    /// <summary>The value of <see cref="AutoButton"/> while automatic play is locked on, so that the player need not hold the button.</summary>
    const int LockedOn = 2;

    readonly HeldButton<bool> waitButton = new();
    readonly HeldButton<Direction> directionRing = new();
    /// <summary>The spot to which the player wants to go; null if there is none, or if <see cref="TakeTap"/> has returned it already.</summary>
    Spot? tapped;
    /// <summary>The spot that a first tap has marked; null if there is none. Only used when the option for two taps is on.</summary>
    Spot? marked;
    /// <summary>Whether the screen has not shown the marked spot yet.</summary>
    bool isMarkNew;
    /// <summary>Whether automatic play still has to make one step, so that even a short press of its button has an effect.</summary>
    bool isAutomaticStepDue;
    float refusalTimeLeft;

    public Finger Finger { get; } = new();
    public Lesson Lesson { get; set; } = new(new());

    /// <summary>An option: the first tap on a cell only marks it, and the second one sends the party there.</summary>
    public bool TakesTwoTaps { get; set; }

    /// <summary>The state of the button for automatic play: 0 if it is released, 1 while it is held, 2 if it is locked on.</summary>
    public int AutoButton
    {
        get;
        set
        {
            if (field == 0 && value == Held) isAutomaticStepDue = true;
            if (value == LockedOn) isAutomaticStepDue = false;
            field = value;
        }
    }

    /// <summary>Whether the player holds the button that lets time pass while the party stands still.</summary>
    public bool IsWaitButtonHeld { get => waitButton.Value != null; set => waitButton.Value = value ? true : null; }
    /// <summary>
    /// The direction in which the player pushes the direction ring, a control like a joystick. Null while he does not, or while the party ignores it.
    /// </summary>
    public Direction? DirectionRing { get => directionRing.Value; set => directionRing.Value = value; }
    /// <summary>Whether the direction ring was pressed, and the press has not been handled yet.</summary>
    public bool IsDirectionRingNew => directionRing.IsNew;
    /// <summary>The button that was pressed last; None after the run has handled it.</summary>
    public Press Press { get; set; }

    public bool IsWaiting => waitButton.IsInUse;
    /// <summary>Whether the next command comes from a button or the direction ring, and not from a touch on the floor.</summary>
    public bool IsButtonInUse => AutoButton > 0 || isAutomaticStepDue || waitButton.IsInUse || directionRing.IsInUse;
    /// <summary>Whether the player touches the floor or a control, or a tap or press waits to be handled. Ignores automatic play that is locked on.</summary>
    public bool IsInUse
    {
        get
        {
            bool isFingerInUse = tapped != null || Finger.IsDown;
            bool isAutoInUse = AutoButton == Held || isAutomaticStepDue;
            return isFingerInUse || isAutoInUse || Press != Press.None || IsWaiting || directionRing.IsInUse;
        }
    }

    /// <summary>Returns the pressed button, and clears it.</summary>
    public Press TakePress()
    {
        var press = Press;
        Press = Press.None;
        return press;
    }

    /// <summary>Returns whether automatic play chooses the next step. After a short press, it chooses only one.</summary>
    public bool TakeAutomaticStep()
    {
        bool isOn = AutoButton > 0 || isAutomaticStepDue;
        isAutomaticStepDue = false;
        return isOn;
    }

    public bool TakeWaitPress() => waitButton.Take() != null;
    public Direction? TakeDirectionRing() => directionRing.Take();
    public void PauseDirectionRing() => directionRing.Pause();

    public void AdvanceTime(float seconds)
    {
        waitButton.AdvanceTime(seconds);
        directionRing.AdvanceTime(seconds);
        Finger.AdvanceTime(seconds);
        refusalTimeLeft -= seconds;
    }

    /// <summary>Returns the direction for an angle on the screen in radians. 0 points right, and the angle grows counterclockwise.</summary>
    public static Direction DirectionAt(float angle) => Direction.East.Turn(-(int)MathF.Round(angle * 4 / MathF.PI));

    /// <summary>Called when a finger touches the floor, moves, or is lifted.</summary>
    /// <param name="hasMoved">Whether the finger itself has moved, and not only the ground below it.</param>
    /// <param name="spot">What is under the finger; null after it was lifted.</param>
    public void Touch(Spot? spot, bool hasMoved = false)
    {
        // A new touch hides the "cannot go there" mark of the last tap.
        if (!Finger.IsDown && spot != null) HideCannotGoMark();
        if (spot is { } touched) Finger.Touch(touched, hasMoved);
        else if (Finger.Lift() is { } tap) Tap(tap);
    }

    /// <summary>Called when a finger has stayed down long enough to lead the party.</summary>
    public void CompleteLongTap()
    {
        if (Finger.CompleteLongTap() is { } item) AcceptTap(item);
    }

    /// <summary>Sends the party to a spot, or only marks it if the option asks for a second tap.</summary>
    public void Tap(Spot spot)
    {
        if (!TakesTwoTaps || IsMarked(spot))
        {
            AcceptTap(spot);
            return;
        }
        marked = spot;
        isMarkNew = true;
    }

    /// <summary>Returns whether the first tap has marked the same target. Beings are compared by ID, because they may have moved since.</summary>
    bool IsMarked(Spot spot)
    {
        if (marked is not { } last || last.BeingId != spot.BeingId) return false;
        bool isBeing = spot.BeingId != 0;
        return isBeing || last.At == spot.At;
    }

    /// <summary>Sends the party to a spot without asking for a second tap.</summary>
    public void AcceptTap(Spot spot)
    {
        marked = null;
        isMarkNew = false;
        tapped = spot;
    }

    /// <summary>Returns the spot to which the player wants to go, and clears it.</summary>
    public Spot? TakeTap()
    {
        var taken = tapped;
        tapped = null;
        return taken;
    }

    public void DiscardTap() => tapped = null;

    /// <summary>Returns the spot that a first tap has marked; null if there is none, or if it was returned already.</summary>
    public Spot? TakeMarkedSpot()
    {
        var taken = isMarkNew ? marked : null;
        isMarkNew = false;
        return taken;
    }

    /// <summary>Whether the screen shows the "cannot go there" mark: for a moment after a touch that leads nowhere, or while a held button has no effect.</summary>
    public bool IsRefused => refusalTimeLeft > 0 || waitButton.IsHalted || directionRing.IsHalted;

    /// <summary>Shows the "cannot go there" mark for a moment.</summary>
    public void ShowCannotGoMark() => refusalTimeLeft = RefusalTime;

    /// <summary>Hides the "cannot go there" mark of a tap.</summary>
    public void HideCannotGoMark() => refusalTimeLeft = 0;

    /// <summary>
    /// Forgets taps and presses that would move the party. The wait button and the direction ring have no effect until they are pressed anew.
    /// </summary>
    /// <param name="stop">
    /// Some reasons let the party follow the finger again after a while. After all others, or with null, the finger must first move or come down anew.
    /// </param>
    public void Halt(Stop? stop)
    {
        tapped = null;
        isAutomaticStepDue = false;
        waitButton.Halt();
        directionRing.Halt();
        // If this kind of stop allows it, the party goes on when the finger has stayed down for long enough.
        if (stop != null && stop.CanGoOn) Finger.Pause(holdFactor: stop.HoldFactorToGoOn);
        else Finger.Halt();
    }
}

/// <summary>The buttons of the run screen that open a menu or give an order.</summary>
enum Press : byte { None, Bag, Underfoot, Skills, Menu, Whistle }
