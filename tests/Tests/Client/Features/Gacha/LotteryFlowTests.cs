using Quorlane.BackendService;
using Quorlane.Client.Features.Gacha;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests draws from every kind of lottery. What was paid must arrive exactly once, and what was refused must cost nothing.</summary>
public sealed class LotteryFlowTests : ShopTest
{
    const int Helpers = 1, Stars = 2, Welcome = 3, Market = 21, Points = 19;

    static int Waiting => Requests.Idle.Data.Find<int>("SELECT count(*) FROM inventories WHERE type = 108 AND received IS NULL");
    static int Drawn => Requests.Idle.Data.Find<int>("SELECT count(*) FROM inventories WHERE type = 108");

    public LotteryFlowTests()
    {
        WaitFor(Online.LoadGachaProductList());
        Player.Purse.MoreCharacters = 100;
    }

    static UiaCachePaymentProductGacha.CGachaSet Find(int lottery) =>
        new[] { Online.CachePaymentProductStoneGacha, Online.CachePaymentProductFreeGacha, Online.CachePaymentProductBoxGacha }
            .SelectMany(catalogue => catalogue.GachaSetList).Single(set => set.GachaCtrl.Id == lottery);

    [Theory]
    [InlineData(false, 50, 0, "done / 名簿を引きますか？", 1, 0)]
    [InlineData(false, 50, 1, "refused / 名簿を引きますか？", 0, 50)]
    [InlineData(false, 49, 1, "refused / 星の弁玉が足りません", 0, 49)]
    [InlineData(true, 510, 0, "done / 名簿を十回引きますか？", 10, 10)]
    public void Jewels_bring_characters(bool isTen, int jewels, int answer, string told, int drawn, int left)
    {
        Earn(jewels);
        int characters = Player.Characters.Count;
        var set = Find(Stars);
        Assert.Equal(told, Buy(() => Online.PaymentPurchaseAtGacha(isTen ? set.TenTimes! : set.Single!, 1, null), answer));
        Assert.Equal((drawn, left, 0), (Player.Characters.Count - characters, JewelsAtServer, Waiting));
        Assert.Equal(drawn, Online.CachePurchaseResult.Records.Count(record => record.Result != null));
    }

    [Fact]
    public void Two_taps_draw_as_often_as_there_are_points()
    {
        Player.Purse.Money[Points] = 750;
        int characters = Player.Characters.Count;
        var one = Find(Helpers).Single!;
        Assert.Equal("refused / 名簿を引きますか？ / 復興ポイントが足りません",
            Buy(() => Promise.All([Online.PaymentPurchaseAtGacha(one, 7, null), Online.PaymentPurchaseAtGacha(one, 7, null)])));
        Assert.Equal((7, 50), (Player.Characters.Count - characters, Player.Purse.Money[Points]));
    }

    [Fact]
    public void A_result_that_the_player_keeps_is_paid_and_had_once()
    {
        var ten = Find(Welcome).TenTimes!;
        WaitFor(Online.GetTutorialGachaMagicStone());
        WaitFor(Online.GetTutorialGachaMagicStone());
        var finished = Online.IsTutorialGachaFinished();
        WaitFor(finished);
        Assert.Equal((500, false), (JewelsAtServer, finished.Value));
        int characters = Player.Characters.Count;
        Assert.Equal("refused", Buy(() => Online.SaveRedrawGacha(ten, 1)));
        for (int i = 0; i < 3; i++) Assert.Equal("done / 名簿を十回引きますか？", Buy(() => Online.LotteryRedrawGacha(ten, 1, null)));
        Assert.Equal((characters, 500, 3), (Player.Characters.Count, JewelsAtServer, Online.Player.PlayerTemplate.GetRedrawCount(Welcome)));
        Assert.Equal("refused", Buy(() => Promise.All([Online.SaveRedrawGacha(ten, 1), Online.SaveRedrawGacha(ten, 1)])));
        Assert.Equal((10, 0, 10, 0), (Player.Characters.Count - characters, JewelsAtServer, Drawn, Waiting));
        WaitFor(Online.LoadGachaProductList());
        Assert.DoesNotContain(Online.CachePaymentProductStoneGacha.GachaSetList, set => set.GachaCtrl.Id == Welcome);
        finished = Online.IsTutorialGachaFinished();
        WaitFor(finished);
        Assert.True(finished.Value);
    }

    [Fact]
    public void What_comes_out_of_a_box_waits_for_the_player()
    {
        var box = Find(Market).Single!;
        Assert.Equal("refused / ポイントが足りません", Buy(() => Online.PurchaseBoxGacha(box, 1, null)));
        Player.Purse.EventPoints["MARKET"] = 4050;
        WaitFor(Online.GetLotBox(box.Id));
        Online.SetLastDataUpdateForHome(Client.GameData.GetNow());
        for (int i = 0; i < 4; i++)
        {
            Assert.Equal("done / 福引きを引きますか？", Buy(() => Online.PurchaseBoxGacha(box, 10, null)));
            Assert.Equal((10 * (i + 1), 3050 - 1000 * i, 30 - 10 * i), (Waiting, Online.GetEventPoint(Market), Online.LotBoxes.Find(box.Id).RestAll));
        }
        // The home screen must load its data again, so that it can report the new presents.
        Assert.True(Online.CheckTimeoutForHome());
        // The achievement that pays for these draws must come only once, even if the client asks for it again.
        WaitFor(Online.LoadGachaProductListClearCache());
        Assert.Equal(50, Online.GetEventPoint(Market));
        Assert.Equal("done / 箱がからになりました", Buy(() => Online.UpgradeBoxGacha(box.Id)));
        Assert.Equal((2, 60, false), (Online.LotBoxes.Find(box.Id).Round, Online.LotBoxes.Find(box.Id).RestAll, Online.LotBoxes.Find(box.Id).CanUpgrade));
        // Another player may use this device next, so the game must forget the boxes.
        WaitFor(Online.Init1());
        Assert.Empty(Online.CacheLotBoxDic);
    }

    [Fact]
    public void The_guide_and_the_lists_fit_together()
    {
        Assert.All(Online.CachePaymentProductStoneGacha.GachaSetList, set =>
        {
            Assert.NotNull(set.GetProbabilityAll());
            Assert.NotNull(set.GetProbabilityFixed());
            Assert.All(set.GachaCtrl.PickupCreatures, who => Assert.Contains(set.GetProbabilityAll()!.Items, item => item.GetIndex() == who));
        });
        Assert.Equal((true, true), (Find(Stars).IsNormal, Find(Welcome).IsRedraw));
    }
}
