using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>What a finger points at: somebody, by his number, or else a place.</summary>
readonly record struct Spot(Cell At, int Who = 0)
{
    public static implicit operator Spot(Cell at) => new(at);
}

/// <summary>The buttons of the run screen: some are held, others leave a press that waits for its turn.</summary>
sealed class Controls
{
    /// <summary>Seconds that a finger stays on the button for steps until there are more than one.</summary>
    const float Patience = 0.35f;
    /// <summary>Seconds in which one sees that a tap leads nowhere.</summary>
    const float RefusalTime = 0.5f;
    /// <summary>The party plays by itself as long as the finger stays.</summary>
    const int Held = 1;

    /// <summary>Where the finger came down, and where it is now. The party may walk on below it, and the picture with it.</summary>
    Spot? pressed, touched;
    /// <summary>Where a first tap has pointed, and whether that is still to be shown.</summary>
    Spot? aim;
    bool isTap, leads, isNewAim, isStepDue;
    float stepped, refused;

    public Lesson Lesson { get; set; } = new(new());

    /// <summary>Who taps a cell for the first time only points at it.</summary>
    public bool TakesTwoTaps { get; set; }

    /// <summary>0 released, 1 held, 2 locked on.</summary>
    public int Auto
    {
        get;
        set
        {
            if (value > 0) GiveUpWalk();
            field = value;
        }
    }
    /// <summary>The button is held with which time passes. Whoever was halted has to press it again.</summary>
    public bool Steps
    {
        get;
        set
        {
            if (value && !field)
            {
                (isStepDue, stepped) = (true, 0);
                GiveUpWalk();
            }
            field = value;
        }
    }
    /// <summary>Where the ring points, while it is held. Whoever was halted has to press it again.</summary>
    public Direction? Ring
    {
        get => isRingHalted ? null : field;
        set
        {
            if (field == null)
            {
                (ringDue, isRingHalted) = (value, false);
                if (value != null) GiveUpWalk();
            }
            field = value;
        }
    }
    Direction? ringDue;
    bool isRingHalted;

    /// <summary>Where the ring leads next. However short a press is, it counts once.</summary>
    public Direction? TakeRing()
    {
        var way = Ring ?? ringDue;
        ringDue = null;
        return way;
    }

    /// <summary>What the player tapped, until the party is there.</summary>
    public Spot? Goal { get; set { field = value; (IsGoalNew, IsLed, HasWaited, GoesOn) = (value != null, false, false, GoesOn && value == null); } }
    /// <summary>Nothing has come of that tap yet.</summary>
    public bool IsGoalNew { get; set; }
    /// <summary>A finger that stays leads there. The picture moves below it, so that it means none of those whom it comes upon.</summary>
    public bool IsLed { get; private set; }
    /// <summary>The party has let a foe come who was the goal. It does so once, and strikes him then.</summary>
    public bool HasWaited { get; private set; }
    /// <summary>Where the goal was, a passage leads on, and the party with it.</summary>
    public bool GoesOn { get; set; }
    /// <summary>The player points somewhere or has pressed something, or the party is on its way.</summary>
    public bool IsUnderway => Goal != null || GoesOn || touched != null || Press != Press.None || IsStepping || Ring != null || Auto == Held;
    /// <summary>A button that was pressed and is still to be heeded.</summary>
    public Press Press { get; set; }

    public Press TakePress()
    {
        var press = Press;
        Press = Press.None;
        return press;
    }

    public void Pass(float time)
    {
        stepped += time;
        refused -= time;
    }

    /// <summary>Time passes, or is about to.</summary>
    public bool IsStepping => Steps || isStepDue;

    /// <summary>However short or long a tap is, it is one turn. More follow only as long as the button is held.</summary>
    public bool TakeStep()
    {
        bool isDue = isStepDue || Steps && stepped >= Patience;
        isStepDue = false;
        return isDue;
    }

    /// <summary>Where an angle on the screen points: 0 is to the right, and a quarter turn is up.</summary>
    public static Direction DirectionAt(float angle) => Direction.East.Turn(-(int)MathF.Round(angle * 4 / MathF.PI));

    /// <summary>Tells what is under the finger, or that there is none. Who taps something wants to go there; who drags wants something else.</summary>
    /// <param name="isDrawn">The finger has moved on the screen, and not only the picture below it.</param>
    public void Touch(Spot? spot, bool isDrawn = false)
    {
        if (spot == null && isTap) Tap(pressed);
        // Nobody follows a finger that is gone.
        else if (spot == null && leads) Goal = null;
        else if (leads && spot != null && spot != touched) LeadTo(spot.Value.At);
        if (touched == null) (pressed, isTap) = (spot, true);
        // A new try takes the sign away that the last one was in vain.
        if (touched == null && spot != null) refused = 0;
        isTap &= spot != null && !isDrawn;
        leads &= spot != null;
        touched = spot;
    }

    void Tap(Spot? spot)
    {
        isNewAim = TakesTwoTaps && aim != spot;
        aim = isNewAim ? spot : null;
        if (!isNewAim) Goal = spot;
    }

    /// <summary>What was just pointed at, once.</summary>
    public Spot? TakeAim()
    {
        var taken = isNewAim ? aim : null;
        isNewAim = false;
        return taken;
    }

    /// <summary>A finger is down that means no tap any more, or was one for nothing.</summary>
    public bool IsCalledOff => refused > 0 || touched != null && !isTap && !leads;

    /// <summary>What a finger has been on all the time since it came down.</summary>
    public Spot? Resting => isTap ? pressed : null;

    /// <summary>From now on the party goes wherever the finger is.</summary>
    public void Lead()
    {
        (isTap, leads) = (false, true);
        if (touched is { } spot) LeadTo(spot.At);
    }

    void LeadTo(Cell cell) => (Goal, IsGoalNew, IsLed) = (cell, false, true);

    public void Await(Spot foe) => (Goal, HasWaited) = (foe, true);

    public void EndLead() => leads = false;

    /// <summary>Nothing can come of the tap, which the player sees.</summary>
    public void Refuse() => (Goal, refused) = (null, RefusalTime);

    /// <summary>The player wants something else than to go to what was tapped.</summary>
    void GiveUpWalk() => (Goal, GoesOn) = (null, false);

    /// <summary>Nobody goes on by themselves.</summary>
    public void Halt() => (Goal, GoesOn, leads, Steps, isStepDue, ringDue, isRingHalted) = (null, false, false, false, false, null, true);

    /// <summary>The finger that is down means something else.</summary>
    public void CallOffTap() => isTap = false;
}

enum Press : byte { None, Bag, Underfoot, Skills, Menu, Whistle }
