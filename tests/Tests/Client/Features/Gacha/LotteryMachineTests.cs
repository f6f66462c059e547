using System.Text.Json;
using Quorlane.BackendService;
using Quorlane.BackendService.Lotteries;
using Quorlane.BackendService.Shop;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Gacha;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.TestScenes;
using GameData = Quorlane.Client.GameData;
using static Quorlane.Records.dg.probability.Index;

namespace Quorlane.Tests;

/// <summary>Tests that the lottery machine shows exactly what was drawn, however often and whenever the player taps.</summary>
public sealed class LotteryMachineTests : GameTest
{
    const int Helpers = 1, Stars = 2, Welcome = 3, Market = 21, MarketBox = 2101, TenDraws = 10;

    static GroundGachaLottery2 Machine => Scenes.FindComponent<GroundGachaLottery2>()!;
    static int JewelsAtServer => Requests.Running!.Data.Find<int>("SELECT free FROM balances WHERE currency = 101");

    /// <summary>Returns the result of a draw with rare and common characters. The player has never had any of them.</summary>
    static UiaCacheInventory Drawn(int rare, int common)
    {
        var known = EntryPoints.Core.Player.Books.Characters;
        var all = MasterTables.Shared.Rows<dg.creature.DataInfo>().Where(row => row.CompositType == (int)dg.creature.CompositType.COMPOSIT_TYPE_NORMAL
            && !known.ContainsKey(MasterTables.Shared.Of<dg.creature.DataInfo>().CodeOf(row.Index)!)).ToLookup(row => row.Rarity >= 5);
        var items = all[true].Take(rare).Concat(all[false].Take(common))
            .Select((row, id) => new { id, item_name = $"{row.Index}__0__0__0__0", item_value = 2, item_count = 1 }).ToArray();
        Assert.Equal(rare + common, items.Length);
        var drawn = UiaData.Instance.CachePurchaseResult;
        drawn.SetRecordsForGacha(new(JsonSerializer.SerializeToNode(new { items })), "items");
        return drawn;
    }

    static void GoToMachine(int lottery = Stars)
    {
        EnterHub();
        GroundMain.SetFrame($"Gacha/GachaLottery2?gachaId={lottery}");
        FramesUntil(() => IsThere("GachaLottery2") && !Machine.gachaBusy);
    }

    static bool IsThere(string screen) => GroundMain.Instance!.CurrentFrame!.Name == screen && !ScreenLocker.IsLocked;

    static void Show(UiaCacheInventory drawn, Func<bool> skipsAt)
    {
        var shown = Machine.Run(Machine.GachaExcute(drawn));
        FramesUntil(() => Machine.gachaAnimeTapToContinue.Active);
        Machine.OnAnyTap();
        FramesUntil(skipsAt);
        Machine.OnClickSkipButton();
        FramesUntil(() =>
        {
            if (Machine.skipButton_.Active) Machine.OnClickSkipButton();
            return shown.IsDone;
        });
    }

    static void SkipAll()
    {
        FramesUntil(() => Machine.gachaAnimeTapToContinue.Active);
        Machine.OnAnyTap();
        FramesUntil(() =>
        {
            if (Machine.skipButton_.Active) Machine.OnClickSkipButton();
            return !Machine.gachaBusy;
        });
    }

    [Theory]
    [InlineData(1, true, true, false, "Rare1_CutIn")]
    [InlineData(4, true, true, false, "Rare4_CutIn")]
    [InlineData(6, true, true, false, "Rare6_CutIn")]
    [InlineData(5, true, true, true, "Rare35_CutIn")]
    [InlineData(6, true, true, true, "Rare36_CutIn")]
    [InlineData(6, true, false, true, "Short_Time_CutIn")]
    [InlineData(6, false, true, false, "Rare5_ItemCutIn")]
    [InlineData(6, false, true, true, "Rare35_ItemCutIn")]
    public void Each_rarity_has_its_film(int rarity, bool isCharacter, bool isNew, bool isDisguised, string film)
    {
        Assert.Equal(film, GroundGachaLottery2.AnimationNameOf(rarity, isCharacter, isNew, isDisguised));
        Assert.NotNull(Bundles.Find<SceneObject>($"character_get/{film}"));
    }

    /// <summary>Rare characters can look common at first. When ten are drawn, the last card stands for all of them and never does so.</summary>
    [Fact]
    public void Rare_ones_hide_as_often_as_the_rows_say_and_every_moment_can_be_skipped()
    {
        GoToMachine();
        (int Rate, int Rare, int Common, int Hidden, Func<bool> SkipsAt)[] draws =
        [
            (0, 2, 1, 0, () => Machine.skipButton_.Active),
            (100, 2, 1, 0b101, () => Machine.insertMany.Object.Active),
            (100, 2, 8, 1, () => Machine.resumePos_.Children.Count > 2),
            (100, 1, 0, 1, () => Machine.gachaThumbnailFrame_.Object.Active),
            (100, 0, 2, 0, () => Machine.middlePosition_.Children is [{ Active: true }, ..]),
        ];
        foreach (var (rate, rare, common, hidden, skipsAt) in draws)
        {
            GameData.Instance.GetReadProbabilityValue(GACHA_VIEW_RANKUP_RATIO).intValue[0] = rate;
            var drawn = Drawn(rare, common);
            Show(drawn, skipsAt);
            Assert.Equal(hidden, Machine.rarityUpFlag);
            Assert.Equal((true, rare + common), (Machine.IsThumbnailMode, Machine.gachaThumbnailFrame_.content_.Children.Count));
            Assert.Equal((false, false, 0, default), (Machine.skipButton_.Active, Machine.AnimeCtrl_.Active, Machine.middlePosition_.Children.Count, Machine.shakeRoot_.Position));
            Machine.OnClickReturnButton();
            Frames(5);
        }
    }

    /// <summary>The player can look at the details of each result, or go to a shop. On the way back, the results must be there again.</summary>
    [Fact]
    public void Results_are_there_again_on_the_way_back_and_so_is_the_next_draw()
    {
        GoToMachine(Helpers);
        GameData.Instance.AddRestructurePoint(1450);
        EntryPoints.Core.Player.Purse.MoreCharacters = 100;
        Machine.UpdateGachaExecButton(false, true);
        Machine.multiFreeButton_.Get<AppButton>()!.Click.Invoke();
        Answer(0);
        SkipAll();
        for (int visit = 0; visit < 2; visit++)
        {
            Assert.Equal((TenDraws, true, false),
                (Machine.gachaThumbnailFrame_.content_.Children.Count, Machine.multiFreeButton_.Object.Active, Machine.singleFreeButton_.Object.Active));
            GroundMain.SetFrame("menu/ShopList");
            FramesUntil(() => IsThere("ShopList"));
            Drawn(0, 1);
            GroundMain.Back();
            FramesUntil(() => IsThere("GachaLottery2") && Machine.returnButton_.Active);
        }
    }

    [Fact]
    public void A_result_that_could_not_be_paid_is_not_there_after_the_way_back_from_the_title()
    {
        GoToMachine(Welcome);
        var jewels = Jewels.SetCount(500);
        FramesUntil(() => jewels.IsDone);
        int characters = EntryPoints.Core.Player.Characters.Count;
        Machine.OnGachaExcute(false);
        Answer(0);
        SkipAll();
        Machine.OnClickRedrawConfirm(true);
        FramesUntil(() => Dialogs.Any() && !ScreenLocker.IsLocked);
        Requests.Running!.TestHook = place => { if (place == "within" && JewelsAtServer < 500) throw new RefusedException("INTERNAL_SERVER_ERROR"); };
        Answer(0);
        // The game must report the error only once, so no other dialog may follow.
        Answer(0);
        Requests.Running!.TestHook = null;
        TakeErrors();
        FramesUntil(() =>
        {
            Assert.Empty(Dialogs);
            return BootstrapBase.Instance != null;
        });
        EnterHub();
        Assert.Equal((500, characters), (JewelsAtServer, EntryPoints.Core.Player.Characters.Count));
    }

    [Fact]
    public void An_event_that_has_nothing_more_says_so_and_lets_the_player_go_on()
    {
        EnterHub();
        EntryPoints.Core.Player.Progress.RecordOf("D11001").Clears = 1;
        SkData.Finish();
        var box = ((BoxLots)Product.All.Single(product => product.Id == MarketBox).Lots!).BoxOf(Requests.Running!.Data, UiaData.Instance.Player.PlayerId);
        for (; ; box.OpenNext())
        {
            box.Draw(box.SegmentsOf(box.Round).Sum(segment => segment.Lots));
            if (box.Round == box.MaxRound) break;
        }
        GroundMain.SetFrame($"Gacha/GachaLottery2?gachaId={Market}");
        Answer(0);
        FramesUntil(() => IsThere("GachaLottery2") && !Machine.gachaBusy);
        Assert.DoesNotContain(Machine.Object.Find("Buttons")!.Children, button => button.Active);
        Machine.OnClickBannerRightButton();
        FramesUntil(() => !Machine.bannerBusy);
        Assert.NotEqual(Market, Machine.gachaSet_!.data.GachaCtrl.Id);
    }

    [Fact]
    public void Who_taps_twice_draws_once_and_who_declines_pays_nothing()
    {
        GoToMachine();
        var jewels = Jewels.SetCount(100);
        FramesUntil(() => jewels.IsDone);
        int characters = EntryPoints.Core.Player.Characters.Count;
        Draw(answer: 1);
        FramesUntil(() => !Machine.gachaBusy);
        Assert.Equal((100, characters, true), (JewelsAtServer, EntryPoints.Core.Player.Characters.Count, Machine.singleButton_.Object.Active));
        Draw(answer: 0);
        FramesUntil(() => Machine.gachaAnimeTapToContinue.Active);
        Draw(answer: null);
        Assert.Empty(Dialogs);
        Assert.Equal((50, characters + 1), (JewelsAtServer, EntryPoints.Core.Player.Characters.Count));

        void Draw(int? answer)
        {
            Machine.OnGachaExcute(true);
            Machine.OnGachaExcute(true);
            if (answer is { } button) Answer(button);
            Frames(10);
        }
    }
}
