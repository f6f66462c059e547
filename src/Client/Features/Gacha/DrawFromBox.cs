using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A draw from the box of an event, which is paid with event points. The prizes go to the present box.</summary>
sealed class DrawFromBox(UiaData server, CProduct product, int quantity) : LotteryDraw(server, product, quantity)
{
    readonly SkMasterData.CMstGachaCtrl lottery = SkMasterData.Instance.GetGachaCtrl(product.GroupKey) ?? throw new ArgumentException($"There is no lottery {product.GroupKey}.");

    int Cost => lottery.SinglePrice * Quantity;
    int Points => Server.GetEventPoint(lottery.Id);

    protected override Promise<int>? FindHindrance() =>
        Cost > Points ? Server.DialogNotice(GACHA_MAIN_EVENT__DIALOG_WARNING_POINT, ("n0", lottery.SinglePrice), noDetails) : null;

    protected override Routine Ask()
    {
        string pointIcon = GameData.Instance.GetEventIconName((world.area.Index)lottery.EventArea);
        var content = new GachaConfirmDialog2.Param(Server.gachaBannerObject, isEventPointGacha: true, pointIcon, Cost, before: Points, after: Points - Cost);
        return Agree("gacha/GachaConfirmDialog2", content, Words.Of(GACHA_MAIN_EVENT__DIALOG_TEN, ("n0", $"{Quantity}")));
    }

    protected override async Routine Draw()
    {
        var currency = lottery.VcType;
        var reply = await Server.sk.Purchase(Product.Id, Quantity, currency);
        // The prizes go to the present box, so the home screen must load the number of presents again.
        Server.ResetLastDataUpdateForHome();
        Server.Player.SetVirtualCurrency(reply);
        // CachePurchaseResult reads the prizes from the reply.
        Server.CachePurchaseResult.SetRecordsForBoxGacha(reply, "inventories");
        var prizes = Server.CachePurchaseResult.GetShopGoodsParameter();
        if (prizes.Count == 0) await ThrowAndReturnToTitle();
        CreateResultsToShow(prizes);
        Server.SendLogPayment(Product, Cost, Server.CachePurchaseResult, redrawCount: 0);
        // Load the box again, because fewer lots are left in it.
        await UiaData._Retry(() => Server.LotBoxes._Load(Product.Id));
    }

    Routine ThrowAndReturnToTitle()
    {
        var notice = Server.ToBootstrap(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, ("msg", "count:0"));
        return ThrowAfterNotice(notice, "The server gave nothing.");
    }
}
