using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.Tests;

public sealed class ControlsTests
{
    /// <summary>
    /// A finger on cells one after the other ("-" where none is, "~" when it has been drawn on the screen, "+" when it has stayed and leads from now on),
    /// and where the party then wants to go.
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
            controls.EndLongTap();
            // Others may still be at it, so that nobody has followed yet.
            controls.AdvanceTime(1);
        }
        Assert.Equal(goal, (controls.TakeTap()?.At ?? controls.Finger.LeadsTo)?.X);
        Assert.Equal(takesTwo && goal == null, controls.TakeMarkedSpot() != null);
        Assert.Null(controls.TakeMarkedSpot());
    }

    /// <summary>First his feet and then his head, or he has moved.</summary>
    [Theory, InlineData(7, true), InlineData(8, false)]
    public void The_second_tap_counts_wherever_it_falls_on_somebody(int second, bool isMeant)
    {
        var controls = new Controls { TakesTwoTaps = true };
        controls.Tap(new(new(3, 1), BeingId: 7));
        controls.Tap(new(new(3, 0), BeingId: second));
        Assert.Equal(isMeant, controls.TakeTap() != null);
    }
}
