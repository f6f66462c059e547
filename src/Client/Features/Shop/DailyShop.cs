using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>Sells goods for money, new ones each day. The game core makes the sale, and the next save informs the server.</summary>
public sealed class DailyShop(UiaData server)
{
    public UiaCachePaymentProduct Goods { get; } = new();

    UiaPlayer.CDailyShop LineUp => server.Player.DailyShop;

    /// <summary>Loads the goods that the player has not bought yet. If a new day has begun, first draws a new selection and saves it.</summary>
    public async Routine _Load()
    {
        if (LineUp.Renew()) await UiaData._Retry(() => server._SavePlayerData());
        var rows = SkMasterData.Instance.GetShopDaily();
        var goodsLeft = LineUp.ItemList.Select(id => rows.Find(row => row.Id == id)).OfType<SkMasterData.CMstShopDaily>();
        Goods.Records = [.. goodsLeft.OrderBy(row => row.SortId).Select(ProductOf)];
    }

    /// <summary>Sells several goods at once. Rejects the promise if there is no sale; the player then already knows why.</summary>
    public Promise Buy(IReadOnlyList<CProduct> products) => server._waitUntilUnlock(async () =>
    {
        server.CachePurchaseResult.Clear();
        if (products.Count > UiaUtilKorvoShopGoods.SEND_LIMIT)
            await ThrowAfterNotice(server.DialogNotice(BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", "argument over")), "Nobody can carry so much at once.");
        int price = products.Sum(product => product.Price);
        int money = GameData.Instance.GetMoney();
        KorvoShopGoodsParameter[] goods =
            [.. products.Select(product => UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameter(product.shopDaily!, product.Price, KorvoShopGoodsParameter.Type_Item))];
        string description = products.Count == 1 ? $"{products[0].Name}　×{products[0].shopDaily!.Amount}"
            : Words.Of(MESSAGE_MD_COMMON.SHOP_KOZENI__TEXT_SELECTION, ("num", products.Count));
        string question = Words.Of(BRENNIK_DIALOG_MSG_GAME_MONRY_ITEM_CONFIRM, ("product", description));
        await Decide(Check, () => ConfirmSpending(CommonDialogConsumeKozeni.Kind.Kozeni, price, money, question));
        await HandOver(server, goods, EMoneyType.Gold, () =>
        {
            foreach (var product in products)
            {
                LineUp.TakeOut(product.Id);
                server.CachePurchaseResult.Records.Add(new(CreateReceipt(product, product.shopDaily!.Label, product.shopDaily.Amount)));
            }
        });
        server.SendLogShopMultipuleKozeni(goods);
        foreach (var good in goods) server.SendLogItemGet(good.index, good.Amount, AcquisitionRoute.SHOP_KOZENI);

        async Routine Check()
        {
            await CheckLineUp(products);
            if (money < price) await ThrowAfterNotice(server.DialogNotice(BRENNIK_DIALOG_MSG_GAME_MONEY_SHORTAGE, noDetails), "There is too little money.");
            await CheckRoom(server, goods, EMoneyType.Gold);
        }
    });

    async Routine CheckLineUp(IReadOnlyList<CProduct> products)
    {
        bool isAllThere = LineUp.IsOfToday && products.All(product => LineUp.ItemList.Contains(product.Id));
        if (!isAllThere)
            await ThrowAfterNotice(server.DialogNotice(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, noDetails), "Not all of it is on sale any more.");
    }

    static CProduct ProductOf(SkMasterData.CMstShopDaily row) => new(new(new JsonObject
    {
        ["id"] = row.Id, ["name"] = row.ItemDateInfo.Message, ["price"] = row.Price,
        ["opened_at"] = SkUtil.ToUnixTime(row.OpenedAt), ["closed_at"] = SkUtil.ToUnixTime(row.ClosedAt),
    })) { shopDaily = row };
}
