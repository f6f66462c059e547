/*
 * Sells goods for support points in a shop whose list comes from the game's own master data. _Load
 * must fill Goods before a screen can offer anything, and Buy takes a product from that list. Buy
 * asks how many pieces the player wants, checks the sale before and after the question through
 * Sale, then hands over the goods and logs the sale.
 */
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using PRESENT_TYPE = Quorlane.Client.Features.Analytics.UiaUtilPlayLog.PRESENT_TYPE;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>Sells goods for support points, which the player gets for helping others.</summary>
public sealed class SupportShop(UiaData server)
{
    public UiaCachePaymentProduct Goods { get; } = new();

    /// <summary>
    /// Rows without a positive price are left out. The JSON has just three fields, so the product's
    /// other numbers read as 0; Buy takes the rest from shopSupport.
    /// </summary>
    public void _Load() => Goods.Records = [.. SkMasterData.Instance.GetShopSupport().Where(row => row.Price > 0).OrderBy(row => row.Id)
        .Select(row => new CProduct(new(new JsonObject { ["id"] = row.Id, ["name"] = row.ItemDateInfo.Message, ["price"] = row.Price })) { shopSupport = row })];

    /// <summary>Sells as many pieces as the player chooses. Rejects the promise if there is no sale; he then already knows why.</summary>
    public Promise Buy(CProduct product) => server._waitUntilUnlock(async () =>
    {
        server.CachePurchaseResult.Clear();
        var row = product.shopSupport!;
        int points = GameData.Instance.GetRestructurePoint();
        if (points < row.Price) await ThrowAfterNotice(server.DialogNotice(SHOP_NO_RECONSTRUCTION_POINT__WARNING_DIALOG), "There are too few points.");
        var good = UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameter(row, row.Price, KorvoShopGoodsParameter.Type_Item);
        // Amount and After describe a single piece. With 250 points and a price of 100, After is
        // 150 and MultiMaxValue is at most 2, or less if room is short.
        var choice = new CommonDialogConsumeKozeni.Param
        {
            Kind = CommonDialogConsumeKozeni.Kind.SupportPoint, Amount = row.Price, Before = points, After = points - row.Price,
            itemIndex = good.index, Product = product, MultiPrice = row.Price, MultiMaxValue = CountAvailable(server, good, EMoneyType.RestructurePoint),
        };
        KorvoShopGoodsParameter[] goods = [good];
        // The lambda captures the variable goods, not its first value. So the first check tests
        // one piece, and the second tests the chosen number.
        await Decide(() => CheckRoom(server, goods, EMoneyType.RestructurePoint), async () =>
        {
            await Agree(CommonDialogConsumeKozeni.ChoosingLayout, choice, Words.Of(SHOP_POINT__DIALOG_CONFIRMATION, noDetails));
            goods = [.. Enumerable.Repeat(good, choice.ResultValue)];
        });
        await HandOver(server, goods, EMoneyType.RestructurePoint,
            () => server.CachePurchaseResult.Records.Add(new(CreateReceipt(product, row.Label, row.Amount))));
        server.SendLogShop(EShopCategory.POINT, (uint)Const.ItemIndex.RECONSTRUCTION_POINT, good.price, PRESENT_TYPE.ITEM, good.index, good.Amount);
        server.SendLogItemGet(good.index, good.Amount, AcquisitionRoute.SHOP_SUPPORT);
    });
}
