using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A free trial draw. The player only sees the results. If he decides to keep them, <see cref="Redraws"/> gives them to him for jewels.</summary>
sealed class DrawToSee(UiaData server, CProduct product, int quantity) : DrawForJewels(server, product, quantity)
{
    protected override Promise<int>? FindHindrance()
    {
        if (Server.Lotteries.FindHidden(Product) == null) return Server.DialogNotice(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, ("msg", "0"));
        return base.FindHindrance();
    }

    protected override async Routine Draw()
    {
        // The player pays only if he keeps the results. So draw with the hidden, free product of the same lottery.
        var reply = await UiaData._Retry(async () =>
        {
            var freeProduct = Server.Lotteries.FindHidden(Product)!;
            return await Server.sk.GetNormalLotItems(freeProduct.Id, Quantity);
        });
        // CachePurchaseResult reads the prizes from the reply.
        Server.CachePurchaseResult.SetRecordsForGacha(reply, "items");
        var prizes = Server.CachePurchaseResult.GetShopGoodsParameter();
        CreateResultsToShow(prizes);
        long drawTime = reply[SkConst.BRENNIK_CURRENT_DATE_TIME].AsLong;
        Server.Redraws.Remember(Product.GroupKey, prizes, drawTime);
        await UiaData._Retry(() => Server._SavePlayerData());
    }
}
