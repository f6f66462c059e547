/*
 * Plays a Production in which either the scenes or the result throws. Afterwards the promise must
 * be settled, the screen unlocked, the pane back in place at full alpha, and the error reported
 * exactly once.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class ProductionTests : GameDataTest
{
    [Theory]
    [InlineData("the scenes"), InlineData("the result")]
    public void The_screen_can_be_used_whatever_fails(string failing)
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var pane = new SceneObject("Pane", canvas);
        pane.Add<Image>();
        var end = Production.Play(pane, "", async _ => FailIn("the scenes"), () => FailIn("the result"));
        // Closes each prompt for a tap, since nobody taps here. The limit of 200 frames turns a
        // hang into a failed assertion.
        for (int i = 0; i < 200 && !end.IsSettled; i++)
        {
            Frames();
            Scenes.FindComponent<WaitForTap>()?.Close();
        }
        Assert.True(end.IsSettled && !ScreenLocker.IsLockedOrModal);
        Assert.Equal((1, 0), (pane.Get<AlphaGroup>()!.Alpha, pane.Rect!.AnchoredPosition.X));
        Frames();
        Assert.Contains("no luck", Assert.Single(TakeErrors()));

        void FailIn(string part)
        {
            if (part == failing) throw new InvalidOperationException("no luck");
        }
    }
}
