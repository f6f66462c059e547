using System.Text.Json;
using Quorlane.Client;
using Quorlane.Client.Features.Gacha;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>
/// Shows the results of the lottery: ten cards at once, a result that the player may draw again, items from a box, and rare characters, some of which
/// look common at first.
/// </summary>
sealed class LotteryCardsScene : GameScene
{
    const int Stars = 2, Welcome = 3, Market = 21;

    static GroundGachaLottery2 Machine => GroundMain.Instance!.CurrentFrame!.Get<GroundGachaLottery2>()!;

    public LotteryCardsScene()
    {
        Do("read the news", News.Read);
        Do("have jewels", () => Jewels.SetCount(1100));
        Do("have points, and a dungeon behind one", () =>
        {
            EntryPoints.Core.Player.Purse.EventPoints["MARKET"] = 1250;
            EntryPoints.Core.Player.Progress.RecordOf("D11001").Clears = 1;
        });

        GoTo(Stars);
        Draw(() => Machine.OnGachaExcute(false));
        Until("the cards fly", () => Machine.resumePos_.Children.Count > 6);
        Look("ten cards fly");
        Until("they lie on the table", () => Machine.gachaThumbnailFrame_.content_.Children.Count == 10);
        Wait(1);
        Look("ten closed cards");
        ShowAll("ten results");

        GoTo(Welcome);
        Draw(() => Machine.OnGachaExcute(false));
        ShowAll("keep it or not");
        Do("draw again", () => Machine.OnClickRedrawConfirm(false));
        // Wait for a question. The game asks first if the last draw had more very rare characters than the lottery guarantees.
        Wait(0.7f);
        Look("another try");
        Do("be sure", () => Dialogs.LastOrDefault()?.Close(0));
        Wait(0.7f);
        Draw(() => Machine.OnGachaExcute(false));
        ShowAll("");
        Do("keep it", () => Machine.OnClickRedrawConfirm(true));
        Until("it asks", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("keep it for good");
        Do("no", Player.PressBack);
        Wait(0.5f);

        GoTo(Market);
        Look("a box");
        Do("draw ten", () => Machine.multiBoxButton_.Get<Client.Ui.Widgets.AppButton>()!.Click.Invoke());
        Draw(() => { });
        ShowAll("things from a box");

        GoTo(Stars);
        Show("somebody rare", 5, hides: 0);
        Show("somebody very rare", 6, hides: 0);
        Show("somebody who hides", 5, hides: 100);
    }

    void GoTo(int lottery)
    {
        Do($"go to lottery {lottery}", () => GroundMain.SetFrame($"Gacha/GachaLottery2?gachaId={lottery}", new() { ClearHistory = true }));
        Until("it is ready", () => Machine?.gachaSet_?.data.GachaCtrl.Id == lottery && !ScreenLocker.IsLocked && !Machine.gachaBusy);
        Wait(0.5f);
    }

    void Draw(Action draw)
    {
        Do("draw", draw);
        Until("it asks", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.4f);
        Look("the question");
        Tap("CommonDialogStairCtrl/Content/Buttons/YesButton");
        Call();
    }

    void Call()
    {
        Until("it waits for a call", () => Machine.gachaAnimeTapToContinue.Active);
        Do("call", () => Machine.OnAnyTap());
    }

    void ShowAll(string look)
    {
        Until("all is shown", () =>
        {
            if (Machine.skipButton_.Active) Machine.OnClickSkipButton();
            return Machine.IsThumbnailMode && !Machine.gachaBusy;
        });
        Wait(0.7f);
        if (look != "") Look(look);
    }

    /// <summary>Adds steps that draw a new character of the given rarity.</summary>
    /// <param name="hides">In how many of a hundred draws a new character looks common at first.</param>
    void Show(string name, int rarity, int hides)
    {
        Do(name, () =>
        {
            GameData.Instance.GetReadProbabilityValue(Records.dg.probability.Index.GACHA_VIEW_RANKUP_RATIO).intValue[0] = hides;
            var who = MasterTables.Shared.Rows<Records.dg.creature.DataInfo>().First(row => row.Rarity == rarity && GameData.Instance.IsNewPartyMember(row.Index));
            var drawn = UiaData.Instance.CachePurchaseResult;
            drawn.SetRecordsForGacha(
                new(JsonSerializer.SerializeToNode(new { items = new[] { new { item_name = $"{who.Index}__0__0__0__0", item_value = 2, item_count = 1 } } })), "items");
            Machine.Run(Machine.GachaExcute(drawn));
        });
        Call();
        Until("the card turns", () =>
        {
            if (Machine.skipButton_.Active && Machine.middlePosition_.Children.Count == 0) Machine.OnClickSkipButton();
            return Machine.middlePosition_.Children is [{ Active: true }, ..];
        });
        Wait(0.6f);
        Look($"{name}, the film begins");
        Until("it can go on", () => Machine.animeTapToContinue.Active);
        Wait(0.5f);
        Look(name);
        Do("go on", () => Machine.OnAnyTap());
        Until("it is over", () => Machine.IsThumbnailMode);
        Wait(0.5f);
        Do("go back", () => Machine.OnClickReturnButton());
        // After a rare character, the game asks how the player likes the game. Choose to answer later.
        Do("answer later", News.Read);
    }
}
