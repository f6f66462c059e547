using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Shop;

/// <summary>The counter that sells goods for support points, which the player gets for helping others.</summary>
sealed class PointCounter(GroundShopList shop) : GoodsCounter(shop, GroundShopList.Mode.PointExchange, new(SkConst.EShopBannerLabel.POINT,
    SHOP_POINT__TEXT_COMMENT_BANNER_POINT, SHOP_POINT__TEXT_COMMENT_POINT, SHOP__TEXT_WARNING_POINT_LIST, SHOP_LIST_POINT__LABEL_CURRENT_POINT, "Ui_SupportPointIcon"))
{
    public override int Balance => GameData.Instance.GetRestructurePoint();
    protected override UiaCachePaymentProduct Catalogue => Server.CachePaymentProductSupportShop;
    protected override MESSAGE_MD_COMMON CaptionFor(CProduct product) => SHOP_LIST_POINT__BUTTON_CHANGE;

    protected override async Routine Sell(CProduct product)
    {
        if (!await Ends(Server.SupportShopPurchase(product))) return;
        Shop.ReloadItems();
        await Server.DialogNotice(SHOP_RECONSTRUCTION_POINT__DIALOG_COMPLETE);
    }
}
