using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.Tests;

public sealed class ControlsTests
{
    /// <summary>A finger on cells one after the other ("-" where none is), and where the party then wants to go.</summary>
    [Theory]
    [InlineData(false, "3 -", 3)]
    [InlineData(false, "3 4 -", null)]
    [InlineData(true, "3 -", null)]
    [InlineData(true, "3 - 3 -", 3)]
    [InlineData(true, "3 - 4 -", null)]
    public void A_tap_leads_the_party(bool takesTwo, string touches, int? goal)
    {
        var controls = new Controls { TakesTwoTaps = takesTwo };
        foreach (string touch in touches.Split(' ')) controls.Touch(touch == "-" ? null : new Cell(int.Parse(touch), 1));
        Assert.Equal(goal, controls.Goal?.X);
        Assert.Equal(takesTwo && goal == null, controls.TakeAim() != null);
        Assert.Null(controls.TakeAim());
    }
}
