using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>A test in which a player buys things and reads the messages of the game.</summary>
public abstract class ShopTest : GameDataTest
{
    protected ShopTest()
    {
        Frames();
        Online.Player.Stamina.SetStaminaForLevelUp(20);
    }

    protected static UiaData Online => UiaData.Instance;

    /// <summary>Starts a purchase, and answers each dialog. If there are more dialogs than answers, uses the last answer again.</summary>
    /// <returns>"done" or "refused", followed by the titles of the dialogs.</returns>
    protected string Buy(Func<Promise> purchase, params int[] answers)
    {
        var promise = purchase();
        var titles = new List<string>();
        for (int i = 0; i < 2000 && !(promise.IsSettled && !ScreenLocker.IsModaled && !Online.IsLocked); i++)
        {
            Frames();
            Thread.Sleep(1);    // leave time for the server
            if (ScreenLocker.IsLocked || GameScene.Dialogs.LastOrDefault() is not { } dialog) continue;
            titles.Add(dialog.m_textTitleText.Text is "CommonDialog" ? dialog.m_textMainText.Text : dialog.m_textTitleText.Text);
            dialog.Close(answers.Length == 0 ? 0 : answers[Math.Min(titles.Count, answers.Length) - 1]);
        }
        Assert.True(promise.IsSettled);
        return string.Join(" / ", titles.Prepend(promise.IsResolved ? "done" : "refused"));
    }

    protected void Earn(int jewels)
    {
        SkData.Finish();
        Requests.Running!.Data.Run(
            "INSERT INTO balances (player, currency, free) SELECT player, 101, ?1 FROM devices WHERE name = 'here' ON CONFLICT DO UPDATE SET free = ?1", jewels);
        var balances = Online.sk.GetVirtualCurrency();
        WaitForSuccess(balances);
        Online.Player.SetVirtualCurrency(balances.Value);
    }

    protected static int JewelsAtServer => Requests.Running!.Data.Find<int>("SELECT free FROM balances WHERE currency = 101");

}
