using Quorlane.GameCore.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The buttons of the run screen: some are held, others leave a press that waits for its turn.</summary>
sealed class Controls
{
    /// <summary>0 released, 1 held, 2 locked on.</summary>
    public int Auto { get; set; }
    public bool Steps { get; set; }
    /// <summary>Where the ring points, while it is held.</summary>
    public Direction? Ring { get; set; }
    /// <summary>The cell that the player pointed at.</summary>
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

    public void Release() => (Auto, Steps, Ring, Goal, Press) = (0, false, null, null, Press.None);
}

enum Press : byte { None, Bag, Underfoot, Skills, Menu, Whistle }
