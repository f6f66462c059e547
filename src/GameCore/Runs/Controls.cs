using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The player's fingers, on the floor and on the buttons of the run screen. What was tapped or pressed waits for its turn.</summary>
sealed class Controls
{
    /// <summary>Seconds in which one sees that a tap leads nowhere.</summary>
    const float RefusalTime = 0.5f;
    /// <summary>Values of <see cref="Auto"/>.</summary>
    const int Held = 1, LockedOn = 2;

    readonly HeldButton<bool> steps = new();
    readonly HeldButton<Direction> ring = new();
    Spot? tapped;
    /// <summary>Where a first tap has pointed, and whether that is still to be shown.</summary>
    Spot? aim;
    bool isNewAim;
    /// <summary>The button for automatic play was pressed, and the press has not led to a step yet.</summary>
    bool isAutoDue;
    float refused;

    public Finger Finger { get; } = new();
    public Lesson Lesson { get; set; } = new(new());

    /// <summary>Who taps a cell for the first time only points at it.</summary>
    public bool TakesTwoTaps { get; set; }

    /// <summary>The button for automatic play: 0 released, 1 held, 2 locked on.</summary>
    public int Auto
    {
        get;
        set
        {
            if (field == 0 && value == Held) isAutoDue = true;
            if (value == LockedOn) isAutoDue = false;
            field = value;
        }
    }
    /// <summary>The button is held with which time passes.</summary>
    public bool Steps { get => steps.Value != null; set => steps.Value = value ? true : null; }
    /// <summary>Where the ring points, while it is held.</summary>
    public Direction? Ring { get => ring.Value; set => ring.Value = value; }
    /// <summary>It was pressed anew, and nothing has come of that yet.</summary>
    public bool IsRingNew => ring.IsNew;
    /// <summary>A button that was pressed and is still to be heeded.</summary>
    public Press Press { get; set; }

    /// <summary>Time passes, or is about to.</summary>
    public bool IsStepping => steps.IsInUse;
    /// <summary>The party goes by a button, and not by a finger on the floor.</summary>
    public bool HasButton => Auto > 0 || isAutoDue || steps.IsInUse || ring.IsInUse;
    /// <summary>The player points somewhere or has pressed something.</summary>
    public bool IsInUse => tapped != null || Finger.IsDown || Press != Press.None || IsStepping || ring.IsInUse || Auto == Held || isAutoDue;

    public Press TakePress()
    {
        var press = Press;
        Press = Press.None;
        return press;
    }

    /// <summary>Returns whether automatic play decides the next step. A press that ended before its turn still counts for one.</summary>
    public bool TakeAuto()
    {
        bool isOn = Auto > 0 || isAutoDue;
        isAutoDue = false;
        return isOn;
    }

    public bool TakeStep() => steps.Take() != null;
    public Direction? TakeRing() => ring.Take();
    public void PauseRing() => ring.Pause();

    public void Pass(float time)
    {
        steps.Pass(time);
        ring.Pass(time);
        Finger.Pass(time);
        refused -= time;
    }

    /// <summary>Where an angle on the screen points: 0 is to the right, and a quarter turn is up.</summary>
    public static Direction DirectionAt(float angle) => Direction.East.Turn(-(int)MathF.Round(angle * 4 / MathF.PI));

    /// <summary>Tells what is under the finger, or that there is none. Who taps something wants to go there; who draws the finger wants something else.</summary>
    /// <param name="isDrawn">The finger has moved on the screen, and not only the picture below it.</param>
    public void Touch(Spot? spot, bool isDrawn = false)
    {
        // A new try takes the sign away that the last one was in vain.
        if (!Finger.IsDown && spot != null) Accept();
        if (spot is { } at) Finger.Touch(at, isDrawn);
        else if (Finger.Lift() is { } tap) Tap(tap);
    }

    /// <summary>The finger has stayed where it is.</summary>
    public void EndLongTap()
    {
        if (Finger.EndLongTap() is { } wish) Confirm(wish);
    }

    /// <summary>The player wants something done about it, unless a first tap only points there.</summary>
    public void Tap(Spot spot)
    {
        // Whoever is tapped may have moved since, and can be touched anywhere.
        if (TakesTwoTaps && (aim?.Who != spot.Who || spot.Who == 0 && aim?.At != spot.At)) (aim, isNewAim) = (spot, true);
        else Confirm(spot);
    }

    /// <summary>There is no doubt what the player wants.</summary>
    public void Confirm(Spot spot) => (aim, isNewAim, tapped) = (null, false, spot);

    public Spot? TakeTap()
    {
        var taken = tapped;
        tapped = null;
        return taken;
    }

    /// <summary>What was just pointed at, once.</summary>
    public Spot? TakeAim()
    {
        var taken = isNewAim ? aim : null;
        isNewAim = false;
        return taken;
    }

    /// <summary>The last tap was one for nothing, or a button is held that has to be pressed again.</summary>
    public bool IsRefused => refused > 0 || steps.IsHalted || ring.IsHalted;

    /// <summary>Nothing can come of the tap, which the player sees.</summary>
    public void Refuse() => refused = RefusalTime;

    /// <summary>Something comes of it after all.</summary>
    public void Accept() => refused = 0;

    /// <summary>Nothing that was tapped or is held counts any more. A finger that stays on the floor may lead on all the same.</summary>
    /// <param name="why">Tells how long it has to stay for that.</param>
    public void Halt(Stop? why)
    {
        tapped = null;
        isAutoDue = false;
        steps.Halt();
        ring.Halt();
        if (why is { LongTaps: < Stop.Never }) Finger.Pause(why.LongTaps);
        else Finger.Halt();
    }
}

enum Press : byte { None, Bag, Underfoot, Skills, Menu, Whistle }
