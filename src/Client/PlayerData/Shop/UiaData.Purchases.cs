using Quorlane.Client.Backend;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.Sound;
using CProduct = Quorlane.Client.PlayerData.UiaCachePaymentProduct.CProduct;
using PRESENT_TYPE = Quorlane.Client.Features.Analytics.UiaUtilPlayLog.PRESENT_TYPE;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst;
using static Quorlane.Records.SkConst.EPaymentLabel;

namespace Quorlane.Client.PlayerData;

// Buying for jewels and points. What becomes of a product follows from its label. Things come from the server, and go to the game core; what the game does
// itself is done first, and then paid and saved in one request.
public sealed partial class UiaData
{
    /// <summary>Buys something. Fails when the player does not want it or cannot have it, which they know by then.</summary>
    /// <param name="intValue1">The party that comes home, if that is what is bought.</param>
    public Promise PaymentPurchase(CProduct p, int quantity, int intValue1 = -1) => _waitUntilUnlock(() => _PaymentPurchase(p, quantity, intValue1));

    async Routine _PaymentPurchase(CProduct p, int quantity, int intValue1 = -1)
    {
        CachePurchaseResult.Clear();
        await _PaymentPurchase_Preprocess(p, quantity);
        await _canPurchase(p, quantity);
        await _PaymentPurchase_PurchaseAndSave(p, await _PaymentPurchase_Confirm(p, quantity), intValue1);
    }

    /// <summary>Brings a party home at once with what it has found. Fails when the player does not want to pay.</summary>
    public Promise PaymentPurchaseQuestReturn(int unitIndex) => _waitUntilUnlock(async () =>
    {
        var product = await _Retry(() => _GetMagicStoneProductsByPaymentLabel(QUEST_RETURN));
        if (product == null)
            await _Refuse(DialogNotice(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, ("msg", $"{QUEST_RETURN}")), "Parties come home by themselves only.");
        await _PaymentPurchase(product!, 1, unitIndex);
    });

    /// <summary>Pays for what has changed already, and saves it: both happen, or neither.</summary>
    public async Routine _SavePlayerDataAndPurchase(int productId, int quantity, int currencyId) =>
        await _SaveWith(sections => sk.PurchaseAndSave(productId, quantity, currencyId, sections));

    /// <summary>Notes what came of each of the goods that were handed over last.</summary>
    public void _AddPurchaseResult(IReadOnlyCollection<KorvoShopGoodsParameter> dsgpList)
    {
        foreach (var (record, result) in CachePurchaseResult.Records.Zip(UiaUtilKorvoShopGoods.ReadResult(dsgpList.Count))) record.Result = result;
    }

    async Routine _PaymentPurchase_PurchaseAndSave(CProduct p, int quantity, int unitIndex)
    {
        if (!SkUtil.IsActiveDay(p.OpenedAt, p.ClosedAt)) await _Refuse(DialogNotice(GACHA_MAIN_VESTREL__DIALOG_WARNING_PERIOD, noMessage), "The sale is over.");
        await _OrBackToTitle(() => p.Label switch
        {
            STONE_GACHA or STONE_ITEM => BuyThings(p, quantity),
            FREE_GACHA => DrawForPoints(p, quantity),
            STAMINA => BuyStamina(p, quantity),
            CHARA_EXTENSION or ITEM_EXTENSION => BuyRoom(p, quantity),
            FRIEND_EXTENSION => BuyRoomForFriends(p, quantity),
            RESCUE_LIST_UPDATE or GUEST_LIST_UPDATE or ITEM_LIST_UPDATE => BuyAnotherList(p, quantity),
            QUEST_RETURN => BuyReturn(p, quantity, unitIndex),
            _ => _Refuse(DialogNotice(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, ("msg", $"save productLabel:{p.Label}")),
                $"Nobody knows how to sell \"{p.Label}\"."),
        }, problem => _IsStayErrorForPurchase(p, problem));
    }

    /// <summary>
    /// For steps that change the game before the server agrees. What fails halfway is as the server has it when the player comes back from the title.
    /// </summary>
    /// <param name="isHarmless">Tells problems after which the player can stay.</param>
    async Routine _OrBackToTitle(Func<Routine> steps, Func<Exception, bool>? isHarmless = null)
    {
        // What was there before is saved by itself, so that it neither takes unpaid things along nor is lost with them.
        if (asked > kept || receipts.Count > 0) await _Retry(() => _SavePlayerData());
        try { await steps(); }
        catch (Exception problem) when (isHarmless?.Invoke(problem) != true)
        {
            // The server must never hear of what was not paid.
            DoNotSavePlayerData = true;
            GameSceneManager.Instance.RestartApplication(false);
            throw;
        }
    }

    /// <summary>The server has sold nothing, and nothing has changed here either.</summary>
    static bool _IsStayErrorForPurchase(CProduct p, Exception problem) => p.Label is STONE_GACHA or STONE_ITEM or FRIEND_EXTENSION && problem is SkError error
        && error.GetErrorId() is BrennikErrorId.UNSUPPORTED_API_CALLED or BrennikErrorId.PURCHASE_DISABLED or BrennikErrorId.EXCEEDED_PRODUCT_QUANTITY_LIMIT;

    /// <summary>Whatever goes wrong after the sale, the things wait in the present box.</summary>
    async Routine BuyThings(CProduct p, int quantity)
    {
        var reply = await sk.Purchase(p.Id, quantity, VIRTUAL_CURRENCY_MAIN);
        Player.SetVirtualCurrency(reply);
        if (p.IsGacha) CachePurchaseResult.SetRecordsForGacha(reply, "inventories");
        else CachePurchaseResult.SetRecords(reply);
        await HandOver();
        if (p.IsSingleGacha) GameData.Instance.MissionProgressGachaSingle();
        if (p.IsTenTimesGacha) GameData.Instance.MissionProgressGachaEleven();
        await _Retry(() => _SavePlayerData(CachePurchaseResult.GetInventoryIds()));
        SendLogPayment(p, quantity, CachePurchaseResult, 0);
    }

    async Routine DrawForPoints(CProduct p, int quantity)
    {
        CachePurchaseResult.SetRecordsForGacha(await sk.GetNormalLotItems(p.Id, quantity), "items");
        await HandOver();
        if (GameData.Instance.CalcRestructurePoint(quantity) != 0)
            await _Refuse(DialogNotice(GACHA_MAIN_POINT__DIALOG_WARNING_POINT, noMessage), "There are too few points.");
        for (int i = 0; i < quantity; i++) GameData.Instance.MissionProgressFreeGacha();
        await _Retry(() => _SavePlayerData());
        SendLogPayment(p, quantity, CachePurchaseResult, 0);
    }

    async Routine HandOver()
    {
        var goods = CachePurchaseResult.GetShopGoodsParameter();
        if (goods.Count == 0) await _Refuse(ToBootstrap(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, ("msg", "count:0")), "The server gave nothing.");
        UiaUtilKorvoShopGoods.Add(goods);
        int result = UiaUtilKorvoShopGoods.ExecWithValidation(EMoneyType.Gold, 0);
        if (result != 0) await _Refuse(ToBootstrap(SkMessage.ConvertKorvoResultToMessageId(result), ("msg", $"{result}")), "The player has no room for it.");
        _AddPurchaseResult(goods);
    }

    async Routine BuyStamina(CProduct p, int quantity)
    {
        await sk.GetBrennikUser();
        var stamina = Player.Stamina;
        int before = stamina.GetCurrent();
        stamina.AddStamina(stamina.Max * quantity);
        int after = stamina.GetCurrent();
        await Pay(p, quantity);
        SendLogRecoverStamina(VIRTUAL_CURRENCY_MAIN, quantity, before, after);
        SendLogExtension(p.Price, PRESENT_TYPE.STAMINA, 1);
        SoundSystem.Instance.PlaySe("SE_ST_HEAL_HARA");
        await DialogNotice(SHOP_FANCTION_STAMINA__DIALOG_COMPLETE);
    }

    async Routine BuyRoom(CProduct p, int quantity)
    {
        bool isForCharacters = p.Label == CHARA_EXTENSION;
        int more = 0;
        for (int i = 0; i < quantity; i++)
        {
            int size = isForCharacters ? GameData.Instance.IncreasePartyWarehouseUsefulSize(dg.reward.Index.PARTY_INC_10)
                : GameData.Instance.IncreaseItemWarehouseUsefulSize(dg.reward.Index.ITEM_INC_10);
            if (size == 0)
                await _Refuse(ToBootstrap(BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"increase:{(isForCharacters ? "chara" : "item")}:{more}")), "There is no more room.");
            more += size;
        }
        await Pay(p, quantity);
        SendLogExtensionFunction(p.Label, more, VIRTUAL_CURRENCY_MAIN, p.Price * quantity);
        SendLogExtension(p.Price * quantity, isForCharacters ? PRESENT_TYPE.CHARACTER_EXTENSION : PRESENT_TYPE.ITEM_EXTENSION, more);
        await DialogNotice(isForCharacters ? SHOP_FANCTION_INN_MAX__DIALOG_COMPLETE : SHOP_FANCTION_WAREHOUSE_MAX__DIALOG_COMPLETE);
    }

    /// <summary>The server keeps this room. Should the game end before it is asked for, the next start does it.</summary>
    async Routine BuyRoomForFriends(CProduct p, int quantity)
    {
        var reply = await sk.Purchase(p.Id, quantity, VIRTUAL_CURRENCY_MAIN);
        int more = quantity * FriendsOfExtension, limit = Player.Friend.Limit + more;
        await sk.SetFriendsLimit(limit);
        GameData.Instance.MissionProgressFriendCount();
        await _Retry(() => _SavePlayerData([.. reply["inventories"].Select(room => room["id"].AsLong)]));
        Player.Friend.Limit = limit;
        SendLogExtensionFunction(p.Label, FriendsOfExtension, VIRTUAL_CURRENCY_MAIN, p.Price);
        SendLogExtension(p.Price * quantity, PRESENT_TYPE.FRIEND_EXTENSION, more);
        await DialogNotice(SHOP_FANCTION_FRIEND_MAX__DIALOG_COMPLETE);
    }

    async Routine BuyAnotherList(CProduct p, int quantity)
    {
        if (p.Label == ITEM_LIST_UPDATE) Player.DailyShop.Renew(force: true);
        else if (p.Label == GUEST_LIST_UPDATE)
        {
            CacheHelper.Clear();
            await _GetGuestList(1, dg.dungeon.Index.NONE);
        }
        else
        {
            // Only an old list is fetched anew.
            Player.RescueCall.ExpireLastUpdated();
            await _GetRescueCallList();
            Player.RescueCall.TouchLastUpdated();
        }
        await Pay(p, quantity);
    }

    async Routine BuyReturn(CProduct p, int quantity, int unitIndex)
    {
        var result = GroundDispatchUtil.QuitDungeon(unitIndex, isCancel: false);
        if (result != Const.ResultCode.NoError)
            await _Refuse(ToBootstrap(BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"quest return:{(int)result}")), "The party cannot come home.");
        await Pay(p, quantity);
    }

    Routine Pay(CProduct p, int quantity) => _SavePlayerDataAndPurchase(p.Id, quantity, VIRTUAL_CURRENCY_MAIN);

    void SendLogExtension(int price, PRESENT_TYPE what, int count) => SendLogShop(EShopCategory.EXTENSION, VIRTUAL_CURRENCY_MAIN, price, what, 0, count);
}
