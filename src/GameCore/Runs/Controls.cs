using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The buttons of the run screen: some are held, others leave a press that waits for its turn.</summary>
sealed class Controls
{
    Cell? touched;
    /// <summary>Where a first tap has pointed, and whether that is still to be shown.</summary>
    Cell? aim;
    bool isTap, leads, isNewAim;

    public Lesson Lesson { get; set; } = new(new());

    /// <summary>Who taps a cell for the first time only points at it.</summary>
    public bool TakesTwoTaps { get; set; }

    /// <summary>0 released, 1 held, 2 locked on.</summary>
    public int Auto { get; set; }
    public bool Steps { get; set; }
    /// <summary>Where the ring points, while it is held.</summary>
    public Direction? Ring { get; set; }
    /// <summary>The cell that the player tapped, until the party is there.</summary>
    public Cell? Goal { get; set; }
    /// <summary>A button that was pressed and is still to be heeded.</summary>
    public Press Press { get; set; }

    public Press TakePress()
    {
        var press = Press;
        Press = Press.None;
        return press;
    }

    /// <summary>Where an angle on the screen points: 0 is to the right, and a quarter turn is up.</summary>
    public static Direction DirectionAt(float angle) => Direction.East.Turn(-(int)MathF.Round(angle * 4 / MathF.PI));

    /// <summary>Tells the cell under the finger, or that there is none. Who taps a cell wants to go there; who drags wants something else.</summary>
    public void Touch(Cell? cell)
    {
        if (leads && cell != touched) Goal = cell;
        else if (cell == null && isTap) Tap(touched);
        leads &= cell != null;
        isTap = cell != null && (touched == null || isTap && touched == cell);
        touched = cell;
    }

    void Tap(Cell? cell)
    {
        isNewAim = TakesTwoTaps && aim != cell;
        aim = isNewAim ? cell : null;
        if (!isNewAim) Goal = cell;
    }

    /// <summary>The cell that was just pointed at, once.</summary>
    public Cell? TakeAim()
    {
        var taken = isNewAim ? aim : null;
        isNewAim = false;
        return taken;
    }

    /// <summary>A finger is down that means no tap any more.</summary>
    public bool IsCalledOff => touched != null && !isTap && !leads;

    /// <summary>Where a finger has been all the time since it came down.</summary>
    public Cell? Resting => isTap ? touched : null;

    /// <summary>From now on the party goes wherever the finger is.</summary>
    public void Lead()
    {
        (isTap, leads) = (false, true);
        Goal = touched;
    }

    /// <summary>Nobody goes on by themselves.</summary>
    public void Halt() => (Goal, leads) = (null, false);

    /// <summary>The finger that is down means something else.</summary>
    public void CallOffTap() => isTap = false;
}

enum Press : byte { None, Bag, Underfoot, Skills, Menu, Whistle }
