using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>What a finger points at: somebody, by his number, or else a place.</summary>
readonly record struct Spot(Cell At, int Who = 0)
{
    public static implicit operator Spot(Cell at) => new(at);
}

/// <summary>The player's fingers, on the floor and on the buttons of the run screen. What was tapped or pressed waits for its turn.</summary>
sealed class Controls
{
    /// <summary>Seconds in which one sees that a tap leads nowhere.</summary>
    const float RefusalTime = 0.5f;
    /// <summary>The party plays by itself as long as the finger stays.</summary>
    const int Held = 1;

    readonly HeldButton<bool> steps = new();
    readonly HeldButton<Direction> ring = new();
    /// <summary>Where the finger came down, and where it is now. The party may walk on below it, and the picture with it.</summary>
    Spot? pressed, touched;
    Spot? tapped;
    /// <summary>Where a first tap has pointed, and whether that is still to be shown.</summary>
    Spot? aim;
    bool isTap, leads, isNewLead, isNewAim;
    float refused;

    public Lesson Lesson { get; set; } = new(new());

    /// <summary>Who taps a cell for the first time only points at it.</summary>
    public bool TakesTwoTaps { get; set; }

    /// <summary>0 released, 1 held, 2 locked on.</summary>
    public int Auto { get; set; }
    /// <summary>The button is held with which time passes.</summary>
    public bool Steps { get => steps.Value != null; set => steps.Value = value ? true : null; }
    /// <summary>Where the ring points, while it is held.</summary>
    public Direction? Ring { get => ring.Value; set => ring.Value = value; }
    /// <summary>A button that was pressed and is still to be heeded.</summary>
    public Press Press { get; set; }

    /// <summary>Time passes, or is about to.</summary>
    public bool IsStepping => steps.IsInUse;
    /// <summary>The party goes by a button, and not by a finger on the floor.</summary>
    public bool HasButton => Auto > 0 || steps.IsInUse || ring.IsInUse;
    /// <summary>The player points somewhere or has pressed something.</summary>
    public bool IsInUse => tapped != null || touched != null || Press != Press.None || IsStepping || ring.IsInUse || Auto == Held;

    public Press TakePress()
    {
        var press = Press;
        Press = Press.None;
        return press;
    }

    public bool TakeStep() => steps.Take() != null;
    public Direction? TakeRing() => ring.Take();

    public void Pass(float time)
    {
        steps.Pass(time);
        ring.Pass(time);
        refused -= time;
    }

    /// <summary>Where an angle on the screen points: 0 is to the right, and a quarter turn is up.</summary>
    public static Direction DirectionAt(float angle) => Direction.East.Turn(-(int)MathF.Round(angle * 4 / MathF.PI));

    /// <summary>Tells what is under the finger, or that there is none. Who taps something wants to go there; who drags wants something else.</summary>
    /// <param name="isDrawn">The finger has moved on the screen, and not only the picture below it.</param>
    public void Touch(Spot? spot, bool isDrawn = false)
    {
        if (spot == null && isTap) Tap(pressed!.Value);
        if (touched == null) (pressed, isTap) = (spot, true);
        // A new try takes the sign away that the last one was in vain.
        if (touched == null && spot != null) refused = 0;
        isTap &= spot != null && !isDrawn;
        leads &= spot != null;
        isNewLead = leads && (isNewLead || isDrawn);
        touched = spot;
    }

    /// <summary>The player wants something done about it, unless a first tap only points there.</summary>
    public void Tap(Spot spot)
    {
        if (TakesTwoTaps && aim != spot) (aim, isNewAim) = (spot, true);
        else Send(spot);
    }

    /// <summary>There is no doubt what the player wants.</summary>
    public void Send(Spot spot) => (aim, isNewAim, tapped) = (null, false, spot);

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

    /// <summary>A finger is down that means no tap any more, or was one for nothing.</summary>
    public bool IsCalledOff => refused > 0 || touched != null && !isTap && !leads;

    /// <summary>What a finger has been on all the time since it came down.</summary>
    public Spot? Resting => isTap ? pressed : null;

    /// <summary>Where the finger is that the party follows.</summary>
    public Cell? Leading => leads ? touched?.At : null;

    /// <summary>From now on the party goes wherever the finger is.</summary>
    public void Lead() => (isTap, leads, isNewLead) = (false, true, true);

    /// <summary>The finger has begun to lead, or was drawn to another place since.</summary>
    public bool TakeLead()
    {
        bool taken = isNewLead;
        isNewLead = false;
        return taken;
    }

    public void EndLead() => leads = false;

    /// <summary>Nothing can come of the tap, which the player sees.</summary>
    public void Refuse() => refused = RefusalTime;

    /// <summary>Nobody goes on by themselves.</summary>
    public void Halt()
    {
        (tapped, leads) = (null, false);
        steps.Halt();
        ring.Halt();
    }

    /// <summary>The finger that is down means something else.</summary>
    public void CallOffTap() => isTap = false;
}

enum Press : byte { None, Bag, Underfoot, Skills, Menu, Whistle }
