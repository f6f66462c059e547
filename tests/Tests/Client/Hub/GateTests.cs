using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.Tests;

/// <summary>The way from the home page into a dungeon.</summary>
public sealed class GateTests : GameTest
{
    public GateTests()
    {
        EnterHub();
    }

    /// <param name="rests">The player puts the run off. Otherwise the game goes back to the title while it lasts.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_run_that_was_left_goes_on(bool rests)
    {
        Go("出発しますか？");
        var run = EntryPoints.Core.Runs.Play!.Run;
        var setup = run.Setup;
        if (rests)
        {
            GameData.Instance.dungeon!.OnClickMenuButton();
            FramesUntil(() => GameData.Instance.dungeon!.menuPanel_.Active);
            GameData.Instance.dungeon.OnClickMenuSuspendButton();
            Answer();
        }
        else GameSceneManager.Instance.RestartApplication(false);
        FramesUntil(() => BootstrapBase.Instance != null);
        EnterHub();
        if (rests) Go("つづきから冒険しますか？");
        else FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
        Assert.Equal((setup.Seed, null), (EntryPoints.Core.Runs.Play!.Run.Setup.Seed, EntryPoints.Core.Runs.Play.Run.Ending));
    }

    /// <summary>The program ends between the last step of a run and the save that follows it.</summary>
    [Fact]
    public void A_run_that_was_won_in_the_last_moment_comes_home()
    {
        Go("出発しますか？");
        var runs = EntryPoints.Core.Runs;
        runs.Play!.Run.End(Outcome.Clear);
        runs.Begin(runs.Ticket!, runs.Play.Run);
        GameLoop.Reset();
        EntryPoints.Core = new();
        EnterHub();
        // What the run has brought.
        Answer();
        FramesUntil(() => GroundMain.Instance != null);
        Assert.Equal(1, EntryPoints.Core.Player.Progress.RecordOf("D11001").Clears);
    }

    static void Go(string question)
    {
        Ask(question);
        FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
    }

    static void Ask(string question)
    {
        Gate.Open();
        FramesUntil(() => ScreenLocker.IsOpenCommonDialog);
        Assert.EndsWith(question, Scenes.FindComponent<CommonDialog>()!.m_textMainText.Text);
        Answer();
    }

    static void Answer()
    {
        FramesUntil(() => ScreenLocker.IsOpenCommonDialog);
        Scenes.FindComponent<CommonDialog>()!.Close(0);
        FramesUntil(() => !ScreenLocker.IsOpenCommonDialog);
    }
}
