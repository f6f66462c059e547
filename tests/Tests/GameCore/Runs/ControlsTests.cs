using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.Tests;

public sealed class ControlsTests
{
    /// <summary>
    /// `touches` lists the cells that a finger touches, one after another: "-" if the finger is lifted, "~" if it has moved on the screen, and "+" if
    /// it has been held so long that the party follows it. `goal` is the column of the cell to which the party then wants to go.
    /// </summary>
    [Theory]
    [InlineData(false, "3 -", 3)]
    [InlineData(false, "3 4 -", 3)]
    [InlineData(false, "3 4~ -", null)]
    [InlineData(false, "3 3~ 3 -", null)]
    [InlineData(false, "3+ 4", 4)]
    [InlineData(false, "3+ 4 -", 3)]
    [InlineData(false, "3+ 4~ -", null)]
    [InlineData(true, "3 -", null)]
    [InlineData(true, "3 - 3 -", 3)]
    [InlineData(true, "3 - 4 -", null)]
    public void A_tap_leads_the_party(bool takesTwo, string touches, int? goal)
    {
        var controls = new Controls { TakesTwoTaps = takesTwo };
        foreach (string touch in touches.Split(' '))
        {
            controls.Touch(touch == "-" ? null : new Cell(int.Parse(touch.TrimEnd('~', '+')), 1), hasMoved: touch.EndsWith('~'));
            if (!touch.EndsWith('+')) continue;
            controls.CompleteLongTap();
            // Let time pass before the party moves, because other beings may still have their turns.
            controls.AdvanceTime(1);
        }
        Assert.Equal(goal, (controls.TakeTap()?.At ?? controls.Finger.LeadsTo)?.X);
        Assert.Equal(takesTwo && goal == null, controls.TakeMarkedSpot() != null);
        Assert.Null(controls.TakeMarkedSpot());
    }

    /// <summary>
    /// The second tap counts if it hits the same character as the first one, even on another cell. The player may tap first the feet and then the
    /// head, or the character may have moved.
    /// </summary>
    [Theory, InlineData(7, true), InlineData(8, false)]
    public void The_second_tap_counts_wherever_it_falls_on_somebody(int second, bool isMeant)
    {
        var controls = new Controls { TakesTwoTaps = true };
        controls.Tap(new(new(3, 1), BeingId: 7));
        controls.Tap(new(new(3, 0), BeingId: second));
        Assert.Equal(isMeant, controls.TakeTap() != null);
    }
}
