using System.Globalization;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>Sells goods for the points of an event. Some goods can be bought only a few times during the event.</summary>
public sealed class EventShop(UiaData server)
{
    public UiaCachePaymentProduct Goods { get; } = new();

    /// <summary>Loads the goods for event points; none if the player's data contains no record of this event.</summary>
    public Promise Load(int areaIndex) => server._WithRetry(async () =>
    {
        await server.sk.GetBrennikUser();
        var record = server.Player.SpecialEvent.GetEventRecord(areaIndex);
        bool isChanged = server.Player.SpecialEvent.AdjustEventInfo();
        Goods.Records = record == null ? [] : [.. SkMasterData.Instance.GetShopEvent().OrderBy(row => row.SortId).Select(row => ProductOf(row, record))];
        if (isChanged || record?.IsChanged == true) await UiaData._Retry(() => server._SavePlayerData());
        if (record != null) record.IsChanged = false;
    });

    /// <summary>Sells a product for event points. Rejects the promise if there is no sale; the player then already knows why.</summary>
    public Promise Buy(CProduct product) => server._waitUntilUnlock(async () =>
    {
        server.CachePurchaseResult.Clear();
        var row = product.shopSpecialEvent!;
        int areaIndex = int.Parse(row.AreaSymbol, CultureInfo.InvariantCulture);
        int points = server.GetEventPoint((world.area.Index)areaIndex);
        var good = UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameter(row);
        await UiaData._Retry(async () => await server.sk.GetBrennikUser());
        string question = Words.Of(SHOP_POINT__DIALOG_CONFIRMATION, noDetails);
        await Decide(Check, () => ConfirmSpending(CommonDialogConsumeKozeni.Kind.SupportPoint, row.Price, points, question));
        await HandOver(server, [good], EMoneyType.None, () =>
        {
            server.Player.SpecialEvent.GetEventRecord(areaIndex)!.IncrementCount(row.Id);
            server.CachePurchaseResult.Records.Add(new(CreateReceipt(product, row.Label, row.Amount)));
        }, areaIndex);

        async Routine Check()
        {
            var record = server.Player.SpecialEvent.GetEventRecord(areaIndex);
            bool isOver = record == null || GameData.Instance.GetWorldAreaDataInfo((world.area.Index)areaIndex).GetPointEndDateTime < GameData.GetNow();
            if (isOver)
                await ThrowAfterNotice(server.DialogNotice(SHOP_WANTED_DIALOG_OUT_OF_DATE, noDetails), "The event is over.");
            if (row.Limit >= 1 && record!.GetCExchangeInfo(row.Id).Count >= row.Limit)
                await ThrowAfterNotice(server.DialogNotice(SHOP_MONEY_LIMIT__WARNING_DIALOG), "The player has had it often enough.");
            if (points < row.Price)
                await ThrowAfterNotice(server.DialogNotice(BRENNIK_DIALOG_MSG_FREE_GACHA_POINT_SHORTAGE, noDetails), "There are too few points.");
            // Refuse to sell a character if the player has no room for it. CheckRoom only knows the highest limit that any player can reach.
            if (good.type == KorvoShopGoodsParameter.Type_Creature && server._IsCharacterLimitOver(good.count))
                await ThrowAfterNotice(server.DialogNotice(GACHA_MAIN_VESTREL__DIALOG_WARNING_MEMBER, noDetails), "There is no room for characters.");
            await CheckRoom(server, [good], EMoneyType.None, areaIndex);
        }
    });

    static CProduct ProductOf(SkMasterData.CMstShopEvent row, UiaPlayer.CSpecialEvent.CSpecialEventRecord record)
    {
        int index = int.Parse(row.Label, CultureInfo.InvariantCulture);
        bool isCharacter = row.Type == SkMasterData.CMstShopEvent.Character;
        string name = isCharacter ? GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)index).Message : Item.FromIndex(index).Name;
        // Products are usually read from the server's JSON. The goods of events are in a table, so create such JSON from the row.
        var json = new JsonObject
        {
            ["id"] = row.Id, ["name"] = name, ["price"] = row.Price, ["buy_limit"] = row.Limit, ["bought_quantity"] = record.GetCExchangeInfo(row.Id).Count,
        };
        return new(new SkJsonNode(json)) { shopSpecialEvent = row };
    }
}
