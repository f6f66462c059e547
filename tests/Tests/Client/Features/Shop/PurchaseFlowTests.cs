/*
 * Drives purchases through the same calls as the game's screens, and compares the dialogs, the
 * jewels on both sides and the goods received. Buy of the base class answers the dialogs and
 * returns one string: "done" or "refused", then the titles in order. Earn sets the balance at the
 * server and loads it into the game, so it comes before a purchase. Answer 0 agrees to a purchase
 * and 1 declines it, but in dialogs that offer several ways, 1 can also choose one of them.
 */
using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Records.SkConst;

namespace Quorlane.Tests;

/// <summary>Tests purchases for jewels, from the first check to the final notice. What was paid must arrive, and what was refused must cost nothing.</summary>
public sealed class PurchaseFlowTests : ShopTest
{
    /// <summary>
    /// Waits until the product has loaded, so that the price and the end of the sale are those of
    /// the shop. This sends a request of its own, which matters where requests are counted.
    /// </summary>
    UiaCachePaymentProduct.CProduct Find(EPaymentLabel label)
    {
        var product = Online.GetMagicStoneProductsByPaymentLabel(label);
        WaitForSuccess(product);
        return product.Value!;
    }

    /// <summary>
    /// Looks the product up first and then buys one of it. The last answer is used again if more
    /// dialogs come.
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
    [InlineData(EPaymentLabel.STONE_ITEM, 60, 0, "done / 退院届の三枚つづり", 20)]
    public void Everything_has_its_price(EPaymentLabel label, int jewels, int answer, string told, int left)
    {
        Earn(jewels);
        // Starts from an empty bar, so that a refill gives exactly the maximum and a refusal
        // leaves 0.
        Data.ReduceStamina(Data.GetStamina());
        // Taken before the purchase, because the checks below compare how much each limit or count
        // has grown.
        int stamina = Data.GetStaminaMax(), friends = Online.Player.Friend.Limit, characters = Player.RoomForCharacters, items = Player.RoomForItems,
            discharges = Player.CountOf("DISCHARGE_ONE");
        Assert.Equal(told, Buy(label, answer));
        // With 60 jewels, an extension for 50 leaves 10 and the item set for 40 leaves 20. With 49
        // jewels a refill for 50 is refused before the question is asked.
        Assert.Equal((left, left), (JewelsAtServer, Data.GetMagicStone()));
        bool isDone = told.StartsWith("done");
        Assert.Equal(isDone && label == EPaymentLabel.STAMINA ? stamina : 0, Data.GetStamina());
        Assert.Equal(More(EPaymentLabel.FRIEND_EXTENSION, 10), Online.Player.Friend.Limit - friends);
        Assert.Equal(More(EPaymentLabel.CHARA_EXTENSION, 10), Player.RoomForCharacters - characters);
        Assert.Equal(More(EPaymentLabel.ITEM_EXTENSION, 10), Player.RoomForItems - items);
        Assert.Equal(More(EPaymentLabel.STONE_ITEM, 3), Player.CountOf("DISCHARGE_ONE") - discharges);

        // Gives the growth only for the product that was bought, and 0 for the others. So a row
        // also fails if a purchase changes something that it does not sell.
        int More(EPaymentLabel what, int count) => isDone && label == what ? count : 0;
    }

    [Fact]
    public void Nobody_buys_what_they_cannot_use()
    {
        Earn(10_000);
        while (Data.GetStamina() + Data.GetStaminaMax() <= UiaPlayer.CStamina.Limit) Data.AddStamina(Data.GetStaminaMax());
        // The bar was filled until one more maximum would exceed the limit. The refusal comes
        // without a question, so no answer is needed.
        Assert.Equal("refused / スタミナがあまっています", Buy(EPaymentLabel.STAMINA));
        Player.Purse.MoreItems = Const.GameData.ItemWarehousePlayingMax - 300;
        Assert.Equal("refused / 倉庫は、もういっぱいの大きさです", Buy(EPaymentLabel.ITEM_EXTENSION));
        // Ten extensions at 50 jewels each cost 500 and bring the list of friends to its largest
        // size.
        for (int i = 0; i < 10; i++) Buy(EPaymentLabel.FRIEND_EXTENSION);
        var friends = Find(EPaymentLabel.FRIEND_EXTENSION);
        Assert.Equal("refused / フレンドの輪は、もういっぱいの大きさです", Buy(() => Online.PaymentPurchase(friends, 1)));
        // 10,000 - 500 = 9500, so the refused purchases cost nothing.
        Assert.Equal((9500, 9500), (JewelsAtServer, Data.GetMagicStone()));
    }

    /// <param name="sets">How many characters one draw brings. The player has room for 700 characters.</param>
    [Theory]
    [InlineData(EPaymentLabel.STONE_GACHA, 1, 5, 695, "refused / 名簿を引きますか？ / 買えませんでした")]
    [InlineData(EPaymentLabel.STONE_GACHA, 1, 6, 695, "refused / 名簿がいっぱいです")]
    [InlineData(EPaymentLabel.STONE_GACHA, 10, 1, 690, "refused / 名簿を十回引きますか？ / 買えませんでした")]
    [InlineData(EPaymentLabel.STONE_GACHA, 10, 1, 691, "refused / 名簿がいっぱいです")]
    [InlineData(EPaymentLabel.FREE_GACHA, 1, 7, 3, "refused / 復興ポイントが足りません")]
    [InlineData(EPaymentLabel.REDRAW_GACHA, 1, 1, 3, "refused / 今は買えません")]
    [InlineData(EPaymentLabel.EVENT_POINT_BOX_GACHA, 1, 1, 3, "refused / 今は買えません")]
    [InlineData(EPaymentLabel.CONTINUE, 1, 1, 3, "refused / 今は買えません")]
    public void Draws_need_room_and_the_server(EPaymentLabel label, int sets, int quantity, int characters, string told)
    {
        Earn(100);
        // More than could ever count, so that the cap of 700 decides. 695 characters and 5 draws
        // make 700 and fit, but 6 draws make 701. Likewise 690 and one draw of ten fit, but 691 do
        // not.
        Player.Purse.MoreCharacters = 1000;
        while (Player.Characters.Count < characters) Player.Receive(new(Rules.RewardSort.Character, "polka", 1, 1));
        Data.UpdatePartyWarehouse(true);
        // The number of names tells how many characters one draw brings. The names themselves do
        // not matter here.
        var names = new JsonArray([.. Enumerable.Range(0, sets).Select(at => (JsonNode)$"{at}")]);
        // Made by hand, with an end far in the future and a low price. The dearest row costs 6
        // times 3 = 18 of 100 jewels, so neither time nor money is the reason for a refusal.
        var draw = new UiaCachePaymentProduct.CProduct(new(new JsonObject { ["id"] = 9, ["price"] = 3, ["label"] = (int)label, ["closed_at"] = int.MaxValue,
            ["item_set_name_for_api"] = names }));
        Assert.Equal(told, Buy(() => Online.PaymentPurchase(draw, quantity)));
        Assert.Equal(100, JewelsAtServer);
    }

    [Fact]
    public void Two_purchases_at_once_come_one_after_the_other()
    {
        // Enough for one refill at 50, but not for two.
        Earn(60);
        var stamina = Find(EPaymentLabel.STAMINA);
        Assert.Equal(stamina.Price, SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.STAMINA_RECOVER_VESTREL_PRICE));
        Data.ReduceStamina(20);
        // The second purchase is checked only after the first is paid. It then finds 10 jewels and
        // ends without a question, and Promise.All is refused because one of its promises is.
        Assert.Equal("refused / スタミナを回復しますか？ / スタミナ回復 / 星の弁玉が足りません",
            Buy(() => Promise.All([Online.PaymentPurchase(stamina, 1), Online.PaymentPurchase(stamina, 1)]), 0, 0, 1));
        // 60 - 50 = 10 jewels are left, and the empty bar was filled once, to 20.
        Assert.Equal((10, 20), (JewelsAtServer, Data.GetStamina()));
    }

    /// <summary>If the payment itself gets no answer, the game returns to the title. All other requests are sent again.</summary>
    /// <param name="failing">The number of the request that fails at first.</param>
    [Theory]
    [InlineData(EPaymentLabel.STAMINA, 1)]
    [InlineData(EPaymentLabel.FRIEND_EXTENSION, 2)]
    public void What_does_not_get_through_before_or_after_a_payment_is_sent_again(EPaymentLabel label, int failing)
    {
        Earn(50);
        Data.ReduceStamina(Data.GetStamina());
        // This save and the search for the product come before the hook is set, so that they do
        // not count among the numbered requests.
        WaitForSuccess(Online.SaveGameDataJSONtoServer());
        var product = Find(label);
        int friends = Online.Player.Friend.Limit;
        int asked = 0;
        // Counts a request once, when it is inside its transaction, and fails exactly one. With
        // failing = 1 the first request is refused, and its repetition is number 2 and passes.
        Requests.Running!.TestHook = place =>
        {
            if (place != "within") return;
            asked++;
            if (asked == failing) throw new RefusedException("NETWORK_ERROR");
        };
        Assert.StartsWith("done / ", Buy(() => Online.PaymentPurchase(product, 1)));
        // 50 - 50 = 0, so the price was taken. The second value covers both rows, since one sells
        // stamina and the other room for friends.
        Assert.Equal((0, true), (JewelsAtServer, Data.GetStamina() > 0 || Online.Player.Friend.Limit > friends));
    }

    [Fact]
    public void A_potion_that_would_be_wasted_is_kept()
    {
        Player.Purse.Materials["STAMINA_POTION_01"] = 1;
        while (Data.GetStamina() + Data.GetStaminaMax() <= UiaPlayer.CStamina.Limit) Data.AddStamina(Data.GetStaminaMax());
        int stamina = Data.GetStamina();
        // Answer 1 chooses the potion here. The bar is too full for it, yet the result is "done",
        // because the dialogs ended normally and nothing was bought.
        Assert.Equal("done / スタミナ不足 / スタミナがあまっています", Buy(Online.DialogConfirmRestoreStamina, 1, 0));
        Assert.Equal("done / スタミナがあまっています", Buy(Online.DialogConfirmRestoreStaminaFromHeader));
        Assert.Equal((1, stamina), (Player.CountOf("STAMINA_POTION_01"), Data.GetStamina()));
        // With an empty bar the same way in from the header now uses the potion and gives one bar
        // of 20.
        Data.ReduceStamina(stamina);
        Assert.Equal("done / アイテムを使う / スタミナ回復", Buy(Online.DialogConfirmRestoreStaminaFromHeader, 1, 0));
        Assert.Equal((0, 20), (Player.CountOf("STAMINA_POTION_01"), Data.GetStamina()));
    }

    [Fact]
    public void One_potion_refills_one_bar()
    {
        Player.Purse.Materials["STAMINA_POTION_01"] = 1;
        Data.ReduceStamina(Data.GetStamina());
        const dg.item.Index Potion = (dg.item.Index)Const.ItemIndex.STAMINA_POTION_01;
        // Both uses start while there is one potion. The first one takes it, and the second must
        // end in a refusal instead of bringing the count below 0 or the stamina to 40.
        Assert.Equal("refused / スタミナ回復 / スタミナがあまっています",
            Buy(() => Promise.All([Online.StaminaRecoverByHomeItem(Potion), Online.StaminaRecoverByHomeItem(Potion)])));
        Assert.Equal((0, 20), (Player.CountOf("STAMINA_POTION_01"), Data.GetStamina()));
    }

    [Fact]
    public void A_sale_that_ended_meanwhile_is_refused()
    {
        Earn(100);
        // The end of this sale is long past, while the price is within the player's means, so only
        // the date can be the reason. The player hears of it after saying yes.
        var old = new UiaCachePaymentProduct.CProduct(new(new JsonObject { ["id"] = 1001, ["price"] = 50, ["label"] = (int)EPaymentLabel.STAMINA,
            ["closed_at"] = 5 }));
        Assert.Equal("refused / スタミナを回復しますか？ / 期間が終わりました", Buy(() => Online.PaymentPurchase(old, 1)));
        Assert.Equal(100, JewelsAtServer);
    }

    [Theory]
    [InlineData("倉庫がいっぱいです / 倉庫を広げますか？ / 倉庫が広がりました", true)]
    [InlineData("名簿がいっぱいです / 名簿を広げますか？ / 名簿が広がりました", false)]
    public void Where_there_is_no_room_the_game_sells_some(string told, bool isForItems)
    {
        Earn(50);
        var text = isForItems ? MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_ITEM_OVER : MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_MEMBER_OVER;
        int room = Player.RoomForItems + Player.RoomForCharacters;
        // Answer 1 goes from the notice to the sale. The 0 after it agrees to the price and is
        // used again to close the last notice.
        Assert.Equal($"done / {told}", Buy(() => isForItems ? Online.DialogLimitOverItem(text) : Online.DialogLimitOverCharacter(text), 1, 0));
        // Adds both kinds of room, so that one check serves both rows: the sum must grow by 10,
        // whichever was sold.
        Assert.Equal((room + 10, 0), (Player.RoomForItems + Player.RoomForCharacters, JewelsAtServer));
    }

    /// <param name="entries">How often the player has entered the dungeon today. Three times are free.</param>
    /// <param name="goes">Whether the party enters the dungeon now. Otherwise the game does not offer another entry for sale.</param>
    [Theory]
    [InlineData(3, 30, 0, true, "done / 今日の回数は終わりました / 回数がもどりました", 1, 0)]
    [InlineData(3, 30, 0, false, "done", 3, 30)]
    [InlineData(3, 30, 1, true, "refused / 今日の回数は終わりました", 3, 30)]
    [InlineData(3, 29, 1, true, "refused / 今日の回数は終わりました", 3, 29)]
    [InlineData(2, 30, 0, true, "done", 3, 30)]
    public void Another_day_in_a_dungeon_can_be_bought(int entries, int jewels, int answer, bool goes, string told, int after, int left)
    {
        Earn(jewels);
        var dungeon = (dg.dungeon.Index)Key<dg.dungeon.Index>("D13006");
        for (int i = 0; i < entries; i++) Online.Player.RestrictionDungeon.IncrementEnteringInfo(dungeon);
        // The check is told that the screen is locked already, so it must be locked here first.
        ScreenLocker.Lock();
        var check = Online.CheckEnteringRestriction(dungeon, goes, alreadyScreenLocked: true);
        // Unlocks after success and after refusal alike. Buy answers no dialog while the screen is
        // locked.
        check.Finally(ScreenLocker.Unlock);
        Assert.Equal(told, Buy(() => check, answer));
        // A purchase sets the count back to 0 and the entry itself makes it 1, for 30 jewels. A
        // third free entry turns 2 into 3 and costs nothing. Without an entry the count stays at
        // 3.
        Assert.Equal((after, left), (Online.Player.RestrictionDungeon.GetTodayCount(dungeon), JewelsAtServer));
    }

    [Theory]
    [InlineData(1, "done / パーティを呼びもどしますか？", 0)]
    [InlineData(0, "refused / パーティを呼びもどしますか？", 30)]
    public void A_party_can_be_called_home(int answer, string told, int left)
    {
        Earn(30);
        var dungeon = (dg.dungeon.Index)Key<dg.dungeon.Index>("D11001");
        // The party must really be away, or there would be nobody to call home.
        Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, (world.area.Index)Key<world.area.Index>("SCHOOL"), 0));
        Assert.Equal(told, Buy(() => Online.PaymentPurchaseQuestReturn(0), answer));
        // One value settles both: 30 jewels left means that the party is still away, and 0 means
        // that it is home.
        Assert.Equal((left, left != 0), (JewelsAtServer, Player.Parties.All[0].IsAway));
    }

    /// <summary>This player's maximum is 20 stamina. If a dungeon costs more than the maximum, the game offers no refill.</summary>
    [Theory]
    [InlineData(30, 0, "done / スタミナが足りません")]
    [InlineData(10, 12, "done")]
    [InlineData(10, 9, "done / スタミナ回復")]
    public void Only_who_lacks_stamina_hears_of_it(int cost, int stamina, string told)
    {
        // Leaves exactly the wanted stamina: from 20, a reduction by 8 leaves 12. That covers a
        // cost of 10 without any dialog, while 9 brings the offer of a refill.
        Data.ReduceStamina(Data.GetStamina() - stamina);
        Assert.Equal(told, Buy(() => Online.DialogShortageStamina(cost), 1));
    }
}
