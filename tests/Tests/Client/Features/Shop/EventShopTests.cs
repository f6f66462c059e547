/*
 * Checks how event points pay for draws and for goods, and how often a good may be bought.
 * TakePart updates the draws first and then gives the player points for the MARKET area. Find
 * loads the shop again on each call, so a test sees the current limits, and Exchange buys what
 * Find returns and reports the outcome with the texts shown. The counts of bought goods are kept
 * in a record for each event, together with the time at which the event began.
 */
using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;

namespace Quorlane.Tests;

/// <summary>Tests the points that events bring, and the goods that players get for them.</summary>
public sealed class EventShopTests : ShopTest
{
    const string Draws = "event_point_market_1";
    /// <summary>
    /// This is the currency of the draws in the balances table, apart from the event points that
    /// Left returns.
    /// </summary>
    const int Points = 301;

    static int Market => (int)Key<world.area.Index>("MARKET");
    static int Left => Online.GetEventPoint((world.area.Index)Market);

    /// <summary>
    /// The label of a good is the key of its item or character, written as a number.
    /// </summary>
    UiaCachePaymentProduct.CProduct Find(string label)
    {
        WaitForSuccess(Online.GetPaymentProductSpecialEventShop(Market));
        return Online.CachePaymentProductSpecialEventShop.Records.Find(good => good.shopSpecialEvent!.Label == label)!;
    }

    /// <summary>
    /// Without answers the question is confirmed; an answer of 1 declines it.
    /// </summary>
    string Exchange(string item, params int[] answers) => Buy(() => Online.SpecialEventShopPurchase(Find($"{Key<dg.item.Index>(item)}")), answers);

    void TakePart(int points)
    {
        WaitForSuccess(Online._UpdateBrennikEventPoint(Draws));
        Player.AddEventPoints("MARKET", points);
    }

    [Fact]
    public void Draws_come_once_and_cost_points()
    {
        TakePart(500);
        Assert.Equal((200, 500), (Online.Player.GetBrennikEventPoint(Points)!.Total, Left));
        // Three of the 200 draws are used up. The next update takes 100 points for each, so 500
        // becomes 200, and it must not fill the draws up to 200 again.
        Requests.Running!.Data.Run("UPDATE balances SET free = 197 WHERE currency = ?1", Points);
        WaitForSuccess(Online._UpdateBrennikEventPoint(Draws));
        WaitForSuccess(Online.SaveGameDataJSONtoServer());
        Assert.Equal((197, 200), (Online.Player.GetBrennikEventPoint(Points)!.Total, Left));
        Assert.Equal(0, Online.GetEventPoint(1));
    }

    [Fact]
    public void Points_buy_each_good_so_many_times()
    {
        // Five banknotes at 500 points each leave 199 of 2699 points, and each one brings 1000
        // money.
        TakePart(2699);
        int money = Player.Purse.Money[0];
        Assert.Equal("refused / ポイントと交換します", Exchange("BANKNOTE_1", 1));
        Assert.Equal(2699, Left);
        for (int i = 0; i < 5; i++) Assert.Equal("done / ポイントと交換します", Exchange("BANKNOTE_1"));
        Assert.Equal((199, 5), (Left, Online.Player.SpecialEvent.GetEventRecord(Market)!.GetCExchangeInfo(103).Count));
        // The 199 points would not pay for another banknote either, but the limit of five is
        // reported first.
        Assert.Equal("refused / 交換は、ここまでです", Exchange("BANKNOTE_1"));
        Assert.Equal("refused / ポイントが足りません", Exchange("RING_DARE_1"));
        Assert.True(Find($"{Key<dg.item.Index>("BANKNOTE_1")}").IsLimitOver);
        Assert.Equal(money + 5000, Player.Purse.Money[0]);
    }

    /// <summary>
    /// When the event comes again, the game must forget how often each good was bought. If an update only extends the event, the game must remember
    /// this.
    /// </summary>
    [Fact]
    public void An_event_that_comes_again_begins_anew()
    {
        TakePart(500);
        var begin = Data.GetWorldAreaDataInfo((world.area.Index)Market).GetPointStartDateTime;
        var last = new UiaPlayer.CSpecialEvent.CSpecialEventRecord(Market, begin);
        // Five exchanges reach the limit. They count because the record has the same beginning as
        // the current event.
        for (int i = 0; i < 5; i++) last.IncrementCount(103);
        Online.Player.SpecialEvent.Records.Add(last);
        Assert.True(Find($"{Key<dg.item.Index>("BANKNOTE_1")}").IsLimitOver);

        // A record with an earlier beginning belongs to a past event.
        Online.Player.SpecialEvent.Records[0] = new(Market, begin.AddDays(-1));
        // This old exchange makes the last check telling: a count that was carried over would be 2
        // instead of 1.
        Online.Player.SpecialEvent.Records[0].IncrementCount(103);
        Assert.False(Find($"{Key<dg.item.Index>("BANKNOTE_1")}").IsLimitOver);
        Assert.Equal("done / ポイントと交換します", Exchange("BANKNOTE_1"));
        // The new exchange replaces the old record instead of adding a second one beside it.
        Assert.Equal(1, Assert.Single(Online.Player.SpecialEvent.Records).GetCExchangeInfo(103).Count);
    }

    [Fact]
    public void What_does_not_fit_costs_no_points()
    {
        TakePart(5000);
        while (Player.FreeRoomForItems > 0) Player.Receive(new(Rules.RewardSort.Item, "POTION_HEAL_1", 1, 1));
        Assert.Equal("refused / 持ちきれません", Exchange("RING_DARE_1"));
        while (Player.Characters.Count < Player.RoomForCharacters) Player.Receive(new(Rules.RewardSort.Character, "polka", 1, 1));
        Data.UpdatePartyWarehouse(true);
        Assert.Equal("refused / 名簿がいっぱいです", Buy(() => Online.SpecialEventShopPurchase(Find($"{Key<dg.creature.Index>("polka")}"))));
        // Both refusals come without a question, and neither takes any points.
        Assert.Equal(5000, Left);
    }
}
