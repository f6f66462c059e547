/*
 * Buys products for jewels with UiaData.PaymentPurchase and compares the whole course of each
 * purchase as one text. That text starts with "done" or "refused", followed by the titles of the
 * dialogs that appeared. Balances are read both at the server and in the client, since the two
 * must agree after a success and after a refusal. Earn supplies the jewels and Find fetches the
 * product on sale for a label.
 */
using Quorlane.Client.PlayerData;
using static Quorlane.Records.SkConst;

namespace Quorlane.Tests;

/// <summary>Buying for jewels, from the checks to the notice: what was paid is there, and what was refused costs nothing.</summary>
public sealed class PurchaseFlowTests : ShopTest
{
    /// <summary>
    /// The product comes as a promise, so Settle has to finish it before Value is read.
    /// </summary>
    UiaCachePaymentProduct.CProduct Find(EPaymentLabel label)
    {
        var product = Online.GetMagicStoneProductsByPaymentLabel(label);
        Settle(product);
        return product.Value!;
    }

    /// <summary>
    /// Find runs inside the purchase, so the product is looked up again for each call.
    /// </summary>
    string Buy(EPaymentLabel label, params int[] answers) => Buy(() => Online.PaymentPurchase(Find(label), 1), answers);

    [Theory]
    [InlineData(EPaymentLabel.STAMINA, 50, 0, "done / スタミナを回復しますか？ / スタミナ回復", 0)]
    [InlineData(EPaymentLabel.STAMINA, 50, 1, "refused / スタミナを回復しますか？", 50)]
    [InlineData(EPaymentLabel.STAMINA, 49, 1, "refused / 星の弁玉が足りません", 49)]
    [InlineData(EPaymentLabel.CHARA_EXTENSION, 60, 0, "done / 名簿を広げますか？ / 名簿が広がりました", 10)]
    [InlineData(EPaymentLabel.ITEM_EXTENSION, 60, 0, "done / 倉庫を広げますか？ / 倉庫が広がりました", 10)]
    [InlineData(EPaymentLabel.FRIEND_EXTENSION, 60, 0, "done / フレンドの輪を広げますか？ / フレンドの輪が広がりました", 10)]
    [InlineData(EPaymentLabel.ITEM_LIST_UPDATE, 60, 0, "done / 品がえをしますか？", 50)]
    [InlineData(EPaymentLabel.STONE_ITEM, 60, 0, "done / ゆるみ止めの小箱", 20)]
    public void Everything_has_its_price(EPaymentLabel label, int jewels, int answer, string told, int left)
    {
        Earn(jewels);
        // Stamina is emptied first. A refill then brings exactly the maximum, and the purchase is
        // not refused for having too much.
        Data.ReduceStamina(Data.GetStamina());
        int stamina = Data.GetStaminaMax(), friends = Online.Player.Friend.Limit, characters = Player.RoomForCharacters, items = Player.RoomForItems, discharges = Player.CountOf("DISCHARGE_ONE");
        Assert.Equal(told, Buy(label, answer));
        // With 49 jewels the price of 50 is not met: a different dialog appears and 49 remain.
        // Declining the question with 50 jewels leaves all 50.
        Assert.Equal((left, left), (JewelsAtServer, Data.GetMagicStone()));
        bool isDone = told.StartsWith("done");
        Assert.Equal(isDone && label == EPaymentLabel.STAMINA ? stamina : 0, Data.GetStamina());
        Assert.Equal(More(EPaymentLabel.FRIEND_EXTENSION, 10), Online.Player.Friend.Limit - friends);
        Assert.Equal(More(EPaymentLabel.CHARA_EXTENSION, 10), Player.RoomForCharacters - characters);
        Assert.Equal(More(EPaymentLabel.ITEM_EXTENSION, 10), Player.RoomForItems - items);
        Assert.Equal(More(EPaymentLabel.STONE_ITEM, 3), Player.CountOf("DISCHARGE_ONE") - discharges);

        // Gives the expected growth for the product that was bought and 0 for the others, so a
        // purchase that also changed something else would be noticed.
        int More(EPaymentLabel what, int count) => isDone && label == what ? count : 0;
    }

    [Fact]
    public void Nobody_buys_what_they_cannot_use()
    {
        Earn(10_000);
        while (Data.GetStamina() + Data.GetStaminaMax() <= UiaPlayer.CStamina.Limit) Data.AddStamina(Data.GetStaminaMax());
        // Stamina was filled until another full refill would pass the limit. The refusal then
        // comes before any question is asked.
        Assert.Equal("refused / スタミナがあまっています", Buy(EPaymentLabel.STAMINA));
        Player.Purse.MoreItems = Const.GameData.ItemWarehousePlayingMax - 300;
        Assert.Equal("refused / 倉庫は、もういっぱいの大きさです", Buy(EPaymentLabel.ITEM_EXTENSION));
        for (int i = 0; i < 10; i++) Buy(EPaymentLabel.FRIEND_EXTENSION);
        var friends = Find(EPaymentLabel.FRIEND_EXTENSION);
        Assert.Equal("refused / フレンドの輪は、もういっぱいの大きさです", Buy(() => Online.PaymentPurchase(friends, 1)));
        // The ten extensions of the friend list cost 50 each, so 500 of the 10,000 jewels are
        // gone. The three refused purchases cost nothing.
        Assert.Equal((9500, 9500), (JewelsAtServer, Data.GetMagicStone()));
    }

    [Fact]
    public void A_sale_that_ended_meanwhile_is_refused()
    {
        Earn(100);
        // Stands for a product that the client still holds after its sale has closed. The player
        // is asked as usual, and the end of the sale shows up after the answer, before any jewels
        // are taken.
        var old = new UiaCachePaymentProduct.CProduct(new(new System.Text.Json.Nodes.JsonObject { ["id"] = 1001, ["price"] = 50, ["label"] = (int)EPaymentLabel.STAMINA, ["closed_at"] = 5 }));
        Assert.Equal("refused / スタミナを回復しますか？ / 期間が終わりました", Buy(() => Online.PaymentPurchase(old, 1)));
        Assert.Equal(100, JewelsAtServer);
    }
}
