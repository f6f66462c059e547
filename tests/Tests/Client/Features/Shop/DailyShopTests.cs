/*
 * Checks that a purchase in the daily shop either happens completely or changes nothing. A test
 * sets the goods on sale with Offer and the money with HaveMoney, then starts DailyShopPurchase
 * inside Buy, which answers the dialogs and returns the outcome followed by the texts shown, such
 * as "refused / question / reason". State is taken before the purchase and compared afterwards, so
 * it must be read only when the goods, the money and the free room are all set up. Two tests start
 * the purchase themselves and let frames pass, so that they can act while its dialog is still
 * open.
 */
using Quorlane.BackendService;
using Quorlane.Client.Features.Shop;
using Quorlane.Engine;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Tests;

/// <summary>Tests the goods that the shop sells for money and changes each day.</summary>
public sealed class DailyShopTests : ShopTest
{
    const string Asked = "買いますか？", Gone = "今は買えません";

    static List<CProduct> Goods => Online.CachePaymentProductDailyShop.Records;
    static List<int> LineUp => Online.Player.DailyShop.ItemList;

    /// <summary>Everything that a purchase can change, as a text.</summary>
    static string State => string.Join(' ', [Data.GetMoney(), .. LineUp, .. Player.Items.Select(item => $"{item.Code}:{item.Count}"), .. Player.Purse.Materials]);

    /// <summary>Replaces the goods on sale by the given ones.</summary>
    void Offer(params int[] ids)
    {
        // The line-up is loaded before it is replaced, and the second load rebuilds Goods from the
        // replaced ids.
        WaitForSuccess(Online.GetPaymentProductDailyShop());
        LineUp.Clear();
        LineUp.AddRange(ids);
        WaitForSuccess(Online.GetPaymentProductDailyShop());
    }

    /// <summary>
    /// AddMoney takes a difference, which is negative if the player has more than the wanted sum.
    /// </summary>
    void HaveMoney(int money) => Data.AddMoney(money - Data.GetMoney());

    /// <param name="ids">The goods that the player wants to buy. 101 is a pack of three rice balls for 120, and 113 is a pack of five gears for 500.</param>
    [Theory]
    [InlineData(new[] { 101 }, 120, 0, $"done / {Asked}", 0)]
    [InlineData(new[] { 101 }, 119, 0, "refused / お金が足りません", 119)]
    [InlineData(new[] { 101 }, 120, 1, $"refused / {Asked}", 120)]
    [InlineData(new[] { 101, 113 }, 700, 0, $"done / {Asked}", 80)]
    [InlineData(new[] { 101, 113 }, 619, 0, "refused / お金が足りません", 619)]
    public void Money_buys_what_is_there(int[] ids, int money, int answer, string told, int left)
    {
        // The unknown id 999999 and the mixed order show that Goods leaves out what it does not
        // know and sorts the rest by id.
        Offer(113, 102, 101, 999_999);
        Assert.Equal([101, 102, 113], Goods.Select(good => good.Id));
        HaveMoney(money);
        // Each rice ball is an entry of its own among the items, so entries are counted. Gears are
        // a material with a single number.
        int rice = Player.Items.Count(item => item.Code == "FOOD_RICE_1"), gears = Player.CountOf("ELEMENT_GEAR");
        string before = State;
        Assert.Equal(told, Buy(() => Online.DailyShopPurchase([.. Goods.Where(good => ids.Contains(good.Id))]), answer));
        // Goods 101 and 113 cost 620 together: 700 leaves 80, while 619 is refused before the
        // question is even asked.
        Assert.Equal(left, Data.GetMoney());
        if (told.StartsWith("refused")) Assert.Equal(before, State);
        else
        {
            Assert.Equal((rice + 3, ids.Contains(113) ? gears + 5 : gears), (Player.Items.Count(item => item.Code == "FOOD_RICE_1"), Player.CountOf("ELEMENT_GEAR")));
            // What was bought must leave the line-up, or it could be bought again on the same day.
            Assert.DoesNotContain(LineUp, ids.Contains);
        }
    }

    [Fact]
    public void Nothing_is_sold_twice()
    {
        Offer(101, 102);
        HaveMoney(1000);
        var rice = Goods[0];
        // Both purchases start before either is answered. One goes through and the other finds the
        // good gone, so the player pays 120 once and 880 is left.
        Assert.Equal($"refused / {Asked} / {Gone}", Buy(() => Promise.All([Online.DailyShopPurchase(rice), Online.DailyShopPurchase(rice)])));
        Assert.Equal($"refused / {Gone}", Buy(() => Online.DailyShopPurchase([.. Goods])));
        Assert.Equal(880, Data.GetMoney());
    }

    /// <summary>The player chooses goods before midnight and confirms after midnight, when they are no longer on sale.</summary>
    [Fact]
    public void A_new_day_has_other_goods()
    {
        Offer(101);
        HaveMoney(1000);
        // The purchase starts today, and the frames let its question open. Buy answers it only
        // after the day has changed.
        var purchase = Online.DailyShopPurchase(Goods[0]);
        Frames(5);
        // The clock of the server and the time offset of the client, in seconds, must move by the
        // same day.
        Requests.Running!.Clock = () => Fate.UtcNow.AddDays(1);
        Online.BrennikTimeOffset += 24 * 60 * 60;
        Assert.Equal($"refused / {Asked} / {Gone}", Buy(() => purchase));
        // The refused purchase leaves the old line-up of one good in place; the next load brings
        // the goods of the new day.
        Assert.Equal((1000, 1), (Data.GetMoney(), LineUp.Count));
        WaitForSuccess(Online.GetPaymentProductAll());
        Assert.True(Goods.Count > 1);
    }

    [Fact]
    public void What_does_not_fit_is_not_sold()
    {
        Offer(101, 102, 113);
        HaveMoney(1000);
        while (Player.FreeRoomForItems > 2) Player.Receive(new(Rules.RewardSort.Item, "POTION_HEAL_1", 1, 1));
        // At most two places are free for the three rice balls of 101, and 9998 gears leave too
        // little room for five more. Only 102 still fits.
        Player.Purse.Materials["ELEMENT_GEAR"] = 9998;
        string before = State;
        // One item, one material and several goods at once each have their own message.
        Assert.Equal([SHOP_MONEY_OVER_LIMIT__WARNING_DIALOG, SHOP_MONEY_OVER_LIMIT__WARNING_DIALOG_HOME_ITEM, SHOP_MONEY_OVER_LIMIT__WARNING_DIALOG_PLURAL],
            new[] { Complaint(Goods[0]), Complaint(Goods[2]), Complaint([.. Goods]) });
        Assert.Equal(before, State);
        Assert.Equal($"done / {Asked}", Buy(() => Online.DailyShopPurchase(Goods[1])));

        MESSAGE_MD_COMMON Complaint(params CProduct[] goods)
        {
            // The text must be read while the dialog is open, because Buy closes it. The message
            // is then found by its words, of which the dialog may show only the end.
            var purchase = Online.DailyShopPurchase(goods);
            Frames(5);
            string text = Scenes.FindComponent<Client.Ui.Dialogs.CommonDialog>()!.m_textMainText.Text;
            Buy(() => purchase);
            return Enum.GetValues<MESSAGE_MD_COMMON>().First(message => $"{message}".StartsWith("SHOP_MONEY_OVER") && Client.Words.Of(message).EndsWith(text));
        }
    }

    /// <summary>The server refuses to save the purchase. So the player must keep the money and get no goods.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_not_saved_has_not_happened(bool isForPoints)
    {
        Offer(101);
        HaveMoney(1000);
        Data.AddRestructurePoint(100);
        WaitForSuccess(Online.GetPaymentProductAll());
        // The state is saved before the hook is set, so that the refusal hits only the purchase.
        WaitForSuccess(Online.SaveGameDataJSONtoServer());
        string before = State;
        Requests.Running!.TestHook = place => { if (place == "within") throw new RefusedException("PLAYER_DATA_REFUSED"); };
        string told = Buy(() => isForPoints ? Online.SupportShopPurchase(Online.CachePaymentProductSupportShop.Records[0]) : Online.DailyShopPurchase(Goods[0]));
        Requests.Running!.TestHook = null;
        Assert.StartsWith("refused / ", told);
        // State does not contain the restructure points, so they are compared separately.
        Assert.Equal((before, 100), (State, Data.GetRestructurePoint()));
        TakeErrors();
    }

    [Fact]
    public void Nobody_carries_more_than_thirty_at_once()
    {
        Offer(101);
        Assert.StartsWith("refused / ", Buy(() => Online.DailyShopPurchase([.. Enumerable.Repeat(Goods[0], UiaUtilKorvoShopGoods.SEND_LIMIT + 1)])));
    }
}
