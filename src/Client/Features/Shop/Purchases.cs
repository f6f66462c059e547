using Quorlane.Client.Backend;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.Features.Gacha;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using PRESENT_TYPE = Quorlane.Client.Features.Analytics.UiaUtilPlayLog.PRESENT_TYPE;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst;
using static Quorlane.Records.SkConst.EPaymentLabel;

namespace Quorlane.Client.Features.Shop;

/// <summary>Sells products for jewels or points. For most of them, one request both pays and saves the player's changed data.</summary>
public sealed class Purchases(UiaData server)
{
    readonly PurchaseChecks checks = new(server);
    readonly PurchaseQuestions questions = new(server);

    /// <summary>Sells a product to the player. Rejects the promise if there is no sale; the player then already knows why.</summary>
    /// <param name="unitIndex">The party that comes home. Only needed for the product that ends an errand early.</param>
    public Promise Buy(CProduct product, int quantity, int unitIndex = -1) =>
        server._waitUntilUnlock(() => LotteryDraw.Of(server, product, quantity)?.Run() ?? _Buy(product, quantity, unitIndex));

    async Routine _Buy(CProduct product, int quantity, int unitIndex)
    {
        server.CachePurchaseResult.Clear();
        await Decide(() => checks._PaymentPurchase_Preprocess(product, quantity),
            async () => quantity = await questions._PaymentPurchase_Confirm(product, quantity));
        await _PaymentPurchase_PurchaseAndSave(product, quantity, unitIndex);
    }

    /// <summary>Ends an errand early for jewels. The party brings home its finds. Rejects the promise if the party stays away.</summary>
    public Promise BringHome(int unitIndex) => server._waitUntilUnlock(async () =>
    {
        var product = await UiaData._Retry(() => server.Catalogue._Find(QUEST_RETURN));
        if (product == null)
            await ThrowAfterNotice(server.DialogNotice(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, ("msg", $"{QUEST_RETURN}")),
                "An early return is not on sale.");
        await _Buy(product!, 1, unitIndex);
    });

    /// <summary>Stores the result for each article in the records of the last purchase.</summary>
    public void _AddResults(IReadOnlyCollection<KorvoShopGoodsParameter> dsgpList)
    {
        foreach (var (record, result) in server.CachePurchaseResult.Records.Zip(server.UiaUtilKorvoShopGoods.ReadResult(dsgpList.Count))) record.Result = result;
    }

    async Routine _PaymentPurchase_PurchaseAndSave(CProduct product, int quantity, int unitIndex)
    {
        bool isOnSale = SkUtil.IsActiveDay(product.OpenedAt, product.ClosedAt);
        if (!isOnSale)
        {
            var notice = server.DialogNotice(GACHA_MAIN_VESTREL__DIALOG_WARNING_PERIOD, noDetails);
            await ThrowAfterNotice(notice, "The sale is over.");
        }
        // After a "stay error", the player stays in the shop, because nothing was sold. After other errors, the game returns to the title.
        await server._RunOrBackToTitle(SellByKind, isHarmless: problem => _IsStayErrorForPurchase(product, problem));

        // The label tells the kind of the product, such as stamina.
        Routine SellByKind() => product.Label switch
        {
            STONE_ITEM => BuyThings(product, quantity),
            STAMINA => BuyStamina(product, quantity),
            CHARA_EXTENSION or ITEM_EXTENSION => EnlargeWarehouse(product, quantity),
            FRIEND_EXTENSION => ExtendFriendList(product, quantity),
            RESCUE_LIST_UPDATE or GUEST_LIST_UPDATE or ITEM_LIST_UPDATE => BuyNewList(product, quantity),
            QUEST_RETURN => BuyReturn(product, quantity, unitIndex),
            _ => ThrowAfterNotice(server.DialogNotice(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, ("msg", $"save productLabel:{product.Label}")),
                $"Products with the label \"{product.Label}\" cannot be sold."),
        };
    }

    /// <summary>Returns whether the player can go on after this error, because nothing was sold and nothing has changed.</summary>
    static bool _IsStayErrorForPurchase(CProduct product, Exception problem) => product.Label is STONE_ITEM or FRIEND_EXTENSION && problem is SkError error
        && error.GetErrorId() is BrennikErrorId.UNSUPPORTED_API_CALLED or BrennikErrorId.PURCHASE_DISABLED or BrennikErrorId.EXCEEDED_PRODUCT_QUANTITY_LIMIT;

    /// <summary>Buys items from the server, and gives them to the player. After an error, the items wait in the present box.</summary>
    async Routine BuyThings(CProduct product, int quantity)
    {
        var reply = await server.sk.Purchase(product.Id, quantity, VIRTUAL_CURRENCY_MAIN);
        server.Player.SetVirtualCurrency(reply);
        server.CachePurchaseResult.SetRecords(reply);
        await _HandOver();
        await UiaData._Retry(() => server._SavePlayerData(server.CachePurchaseResult.GetInventoryIds()));
    }

    /// <summary>Gives the player the goods that he has bought or drawn last.</summary>
    public async Routine _HandOver()
    {
        var goods = server.CachePurchaseResult.GetShopGoodsParameter();
        if (goods.Count == 0)
            await ReturnToTitleAndThrow(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, "count:0", "The server gave nothing.");
        server.UiaUtilKorvoShopGoods.Add(goods);
        // Hand out the goods if the player has room for them. This costs nothing, because he has already paid on the server.
        int result = server.UiaUtilKorvoShopGoods.ExecWithValidation(EMoneyType.Gold, areaIndex: 0);
        bool isHandedOut = result == 0;
        if (!isHandedOut)
            await ReturnToTitleAndThrow(SkMessage.ConvertKorvoResultToMessageId(result), $"{result}", "The player has no room for it.");
        _AddResults(goods);
    }

    /// <summary>Shows an error to the player, returns to the title, and throws an exception to end the sale.</summary>
    Routine ReturnToTitleAndThrow(MESSAGE_MD_BOOTSTRAP message, string details, string reason) =>
        ThrowAfterNotice(server.ToBootstrap(message, ("msg", details)), reason);

    async Routine BuyStamina(CProduct product, int quantity)
    {
        // If the server has new content files, this request leads back to the title before anything is sold.
        await UiaData._Retry(async () => await server.sk.GetBrennikUser());
        var stamina = server.Player.Stamina;
        int staminaBefore = stamina.GetCurrent();
        stamina.AddStamina(stamina.Max * quantity);
        int staminaAfter = stamina.GetCurrent();
        // The new stamina is not saved yet. Pay saves it together with the payment.
        await Pay(product, quantity);
        server.SendLogRecoverStamina(VIRTUAL_CURRENCY_MAIN, quantity, staminaBefore, staminaAfter);
        SendLogExtension(product.Price, PRESENT_TYPE.STAMINA, 1);
        SoundSystem.Instance.PlaySe("SE_ST_HEAL_HARA");
        await server.DialogNotice(SHOP_FANCTION_STAMINA__DIALOG_COMPLETE);
    }

    async Routine EnlargeWarehouse(CProduct product, int quantity)
    {
        bool isForCharacters = product.Label == CHARA_EXTENSION;
        // Enlarge the warehouse before the payment, because Pay also saves its new size.
        int addedPlaces = await AddPlaces(isForCharacters, quantity);
        await Pay(product, quantity);
        int totalPrice = product.Price * quantity;
        // The log has two entries for this purchase: one about the larger warehouse, and one about the sale.
        server.SendLogExtensionFunction(product.Label, addedPlaces, VIRTUAL_CURRENCY_MAIN, totalPrice);
        SendLogExtension(totalPrice, isForCharacters ? PRESENT_TYPE.CHARACTER_EXTENSION : PRESENT_TYPE.ITEM_EXTENSION, addedPlaces);
        await server.DialogNotice(isForCharacters ? SHOP_FANCTION_INN_MAX__DIALOG_COMPLETE : SHOP_FANCTION_WAREHOUSE_MAX__DIALOG_COMPLETE);
    }

    /// <summary>Enlarges a warehouse by several steps, and returns the number of new places.</summary>
    async Routine<int> AddPlaces(bool isForCharacters, int steps)
    {
        int addedPlaces = 0;
        for (int i = 0; i < steps; i++)
        {
            int placesOfThisStep = isForCharacters ? GameData.Instance.IncreasePartyWarehouseUsefulSize(dg.reward.Index.PARTY_INC_10)
                : GameData.Instance.IncreaseItemWarehouseUsefulSize(dg.reward.Index.ITEM_INC_10);
            if (placesOfThisStep == 0)
            {
                string problem = $"increase:{(isForCharacters ? "chara" : "item")}:{addedPlaces}";
                await ReturnToTitleAndThrow(BRENNIK_DIALOG_MSG_FATAL_ERROR, problem, "The player already has the maximum.");
            }
            addedPlaces += placesOfThisStep;
        }
        return addedPlaces;
    }

    /// <summary>Extends the list of friends. If the game ends before the new limit is set, that happens at the next start.</summary>
    async Routine ExtendFriendList(CProduct product, int quantity)
    {
        var reply = await server.sk.Purchase(product.Id, quantity, VIRTUAL_CURRENCY_MAIN);
        int addedRoom = quantity * FriendRoom.FriendsPerExtension;
        int newLimit = server.Player.Friend.Limit + addedRoom;
        // For missions, count that the player has extended his list of friends.
        GameData.Instance.MissionProgressFriendCount();
        await UiaData._Retry(SetNewLimit, ConfirmReceipt);
        server.Player.Friend.Limit = newLimit;
        // This log entry has the number of places and the price of a single extension, even if the player has bought several.
        server.SendLogExtensionFunction(product.Label, FriendRoom.FriendsPerExtension, VIRTUAL_CURRENCY_MAIN, product.Price);
        SendLogExtension(product.Price * quantity, PRESENT_TYPE.FRIEND_EXTENSION, addedRoom);
        await server.DialogNotice(SHOP_FANCTION_FRIEND_MAX__DIALOG_COMPLETE);

        async Routine SetNewLimit() => await server.sk.SetFriendsLimit(newLimit);

        // The server treats bought extensions as presents ("inventories"). Tell it that the player has received them.
        Routine ConfirmReceipt() => server._SavePlayerData(inventoryIds: [.. reply["inventories"].Select(extension => extension["id"].AsLong)]);
    }

    /// <summary>Replaces the content of a list for a price: the goods of the day, the helpers, or the players who wait for rescue.</summary>
    async Routine BuyNewList(CProduct product, int quantity)
    {
        if (product.Label == ITEM_LIST_UPDATE) await RenewDailyShop();
        else if (product.Label == GUEST_LIST_UPDATE) await RenewHelpers();
        else await RenewRescueCalls();
        await Pay(product, quantity);
    }

    async Routine RenewDailyShop()
    {
        bool isRenewed = server.Player.DailyShop.Renew(force: true);
        if (!isRenewed) await ReturnToTitleAndThrow(BRENNIK_DIALOG_MSG_FATAL_ERROR, "daily shop", "There is nothing to sell.");
    }

    async Routine RenewHelpers()
    {
        server.CacheHelper.Clear();
        // Load helpers for no particular dungeon, because the player has not chosen one yet.
        await server._GetGuestList(dungeonDifficulty: 1, dungeonIndex: dg.dungeon.Index.NONE);
    }

    async Routine RenewRescueCalls()
    {
        // Mark the list as outdated. Otherwise, it would not be loaded again.
        server.Player.RescueCall.ExpireLastUpdated();
        await server._GetRescueCallList();
        server.Player.RescueCall.TouchLastUpdated();
    }

    async Routine BuyReturn(CProduct product, int quantity, int unitIndex)
    {
        bool isEarly = GroundDispatchUtil.GetRemainTime(unitIndex) > 0;
        // Bring the party home with everything that it has found.
        var result = GroundDispatchUtil.QuitDungeon(unitIndex, isCancel: false);
        if (result != Const.ResultCode.NoError)
            await ReturnToTitleAndThrow(BRENNIK_DIALOG_MSG_FATAL_ERROR, $"quest return:{(int)result}", "The party cannot come home.");
        // Let the player pay only for an early return. While he was deciding, the party may have come home by itself.
        if (isEarly) await Pay(product, quantity);
        else await UiaData._Retry(() => server._SavePlayerData());
    }

    Routine Pay(CProduct product, int quantity) => server._SavePlayerDataAndPurchase(product.Id, quantity, VIRTUAL_CURRENCY_MAIN);

    void SendLogExtension(int price, PRESENT_TYPE what, int count) => server.SendLogShop(EShopCategory.EXTENSION, VIRTUAL_CURRENCY_MAIN, price, what, 0, count);
}
