/*
 * Offers event goods and exchanges points for them. GetPaymentProductSpecialEventShop builds the
 * products from master data and the player's event record, and SpecialEventShopPurchase later
 * takes one of them, relying on the shopSpecialEvent row that ProductOf attached. Each check of a
 * purchase ends in _Refuse, which throws, so later steps run only when the earlier ones passed.
 * The good is then handed over by the game core, counted in the event record, noted in
 * CachePurchaseResult and saved, in that order.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using CProduct = Quorlane.Client.PlayerData.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.PlayerData;

// Goods for the points of an event. Each can be had so many times while the event lasts.
public sealed partial class UiaData
{
    public UiaCachePaymentProduct CachePaymentProductSpecialEventShop { get; } = new();

    /// <summary>Loads the goods with how often the player has had them in an area's event.</summary>
    public Promise GetPaymentProductSpecialEventShop(int areaIndex) => _WithRetry(async () =>
    {
        await sk.GetBrennikUser();
        var record = Player.SpecialEvent.GetEventRecord(areaIndex);
        bool isChanged = Player.SpecialEvent.AdjustEventInfo();
        // Without a record for the area there is nothing to count exchanges in, so the list stays
        // empty instead of failing.
        var goods = record == null ? [] : SkMasterData.Instance.GetShopEvent().OrderBy(row => row.SortId).Select(row => ProductOf(row, record)).ToList();
        CachePaymentProductSpecialEventShop.Records = goods;
        if (isChanged || record?.IsChanged == true) await _SavePlayerData();
        // The mark is cleared only after the save. If saving throws, it stays set and the next
        // load saves again.
        if (record != null) record.IsChanged = false;
    });

    /// <summary>Exchanges points for something. Fails when the player does not want it or cannot have it, which they know by then.</summary>
    public Promise SpecialEventShopPurchase(CProduct p) => _waitUntilUnlock(async () =>
    {
        CachePurchaseResult.Clear();
        var row = p.shopSpecialEvent!;
        // GetEventPoint also tells the game core how many points went on draws, so the core has
        // that number before it takes the price further down.
        int areaIndex = int.Parse(row.AreaSymbol, CultureInfo.InvariantCulture), points = GetEventPoint((world.area.Index)areaIndex);
        var good = UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameter(row);
        var record = Player.SpecialEvent.GetEventRecord(areaIndex);
        if (record == null) await _Refuse(DialogNotice(SHOP_WANTED_DIALOG_OUT_OF_DATE, noMessage), "The event was over before the player took part.");
        // A limit below 1 means no limit. With a limit of 3, a player who has had 2 passes and one
        // who has had 3 is refused. The record cannot be null here, because the refusal above
        // throws.
        if (row.Limit >= 1 && record!.GetCExchangeInfo(row.Id).Count >= row.Limit)
            await _Refuse(DialogNotice(SHOP_MONEY_LIMIT__WARNING_DIALOG), "The player has had it often enough.");
        await _Retry(async () => await sk.GetBrennikUser());
        // The moment of the end itself still counts; only a later time is refused.
        if (GameData.Instance.GetWorldAreaDataInfo((world.area.Index)areaIndex).GetPointEndDateTime < GameData.GetNow())
            await _Refuse(DialogNotice(SHOP_WANTED_DIALOG_OUT_OF_DATE, noMessage), "The event is over.");
        if (points < row.Price) await _Refuse(DialogNotice(BRENNIK_DIALOG_MSG_FREE_GACHA_POINT_SHORTAGE, noMessage), "There are too few points.");
        // This is a trial without handing anything over, so that a player without room is told
        // before being asked to confirm.
        await _CheckItemWarehouseOrPartyWarehouse(EMoneyType.None, good, areaIndex);
        await _ConfirmSpending(CommonDialogConsumeKozeni.Kind.SupportPoint, row.Price, points, Words.Of(SHOP_POINT__DIALOG_CONFIRMATION, noMessage));
        UiaUtilKorvoShopGoods.Add(good);
        int result = UiaUtilKorvoShopGoods.ExecWithValidation(EMoneyType.None, areaIndex);
        if (result != 0) await _Refuse(DialogNotice(SkMessage.ConvertKorvoResultToMessageId(result), noMessage), "The game core keeps it.");
        // Counted only after the game core has accepted the good, so a refused exchange does not
        // use up the limit.
        record!.IncrementCount(row.Id);
        CachePurchaseResult.Records.Add(new(Received(p, row.Label, row.Amount)));
        // What was exchanged stays so: only the save is tried again.
        await _Retry(() => _SavePlayerData());
    });

    /// <summary>Fails when there is no room for a good.</summary>
    async Routine _CheckItemWarehouseOrPartyWarehouse(EMoneyType moneyType, KorvoShopGoodsParameter dsgp, int areaIndex)
    {
        // Characters are measured against the roster by number and skip the trial in the game core
        // below.
        if (dsgp.type == KorvoShopGoodsParameter.Type_Creature)
        {
            if (_IsCharacterLimitOver(dsgp.count))
                await _Refuse(DialogNotice(GACHA_MAIN_VESTREL__DIALOG_WARNING_MEMBER, noMessage), "There is no room for characters.");
            return;
        }
        UiaUtilKorvoShopGoods.Add(dsgp);
        var result = (Const.ResultCode)UiaUtilKorvoShopGoods.Validation(moneyType, areaIndex);
        // The trial good is taken out before the result is looked at. Otherwise a refusal would
        // leave it in the shared list, and a purchase that goes on would add the same good a
        // second time.
        UiaUtilKorvoShopGoods.Clear();
        if (result == Const.ResultCode.NoError) return;
        // Both kinds of full storage share one message; every other result gets the message that
        // belongs to its code.
        bool isFull = result is Const.ResultCode.GiftShopError_HomeItemFull or Const.ResultCode.GiftShopError_ItemWarehouseFull;
        await _Refuse(isFull ? DialogNotice(SHOP_MONEY_OVER_LIMIT__WARNING_DIALOG, noMessage)
            : DialogNotice(SkMessage.ConvertKorvoResultToMessageId((int)result), noMessage),
            $"The player cannot have it: {result}.");
    }

    /// <summary>
    /// Writes the row in the JSON form that CProduct reads, with the player's own count as the
    /// bought quantity. The row goes along because the purchase needs its area, limit and price.
    /// </summary>
    static CProduct ProductOf(SkMasterData.CMstShopEvent row, UiaPlayer.CSpecialEvent.CSpecialEventRecord record)
    {
        // The label holds a number as text, which is a creature index or an item index depending
        // on the row's type. Anything else makes the parse throw.
        int index = int.Parse(row.Label, CultureInfo.InvariantCulture);
        string name = row.Type == SkMasterData.CMstShopEvent.Character ? GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)index).Message
            : Item.FromIndex(index).Name;
        return new(new(new JsonObject
        {
            ["id"] = row.Id, ["name"] = name, ["price"] = row.Price, ["buy_limit"] = row.Limit, ["bought_quantity"] = record.GetCExchangeInfo(row.Id).Count,
        })) { shopSpecialEvent = row };
    }

    /// <summary>As the server would tell of it.</summary>
    static SkJsonNode Received(CProduct p, string label, int amount)
    {
        // Read once, so that all three times in the record are equal.
        long now = SkUtil.ToUnixTime(GameData.GetNow());
        return new(new JsonObject
        {
            ["id"] = p.Id, ["message"] = "", ["item_name"] = label, ["item_count"] = amount, ["created_at"] = now, ["closed_at"] = now,
            ["received_at"] = now,
        });
    }
}
