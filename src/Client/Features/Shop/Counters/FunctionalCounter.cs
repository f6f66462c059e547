using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Shop;

/// <summary>The counter that sells stamina, and more room for characters, items and friends. The player pays with jewels.</summary>
sealed class FunctionalCounter(GroundShopList shop) : GoodsCounter(shop, GroundShopList.Mode.Functional, new(SkConst.EShopBannerLabel.EXTENSION,
    SHOP_FUNCTION__TEXT_COMMENT_BANNER_FUNCTION, SHOP_FUNCTION__TEXT_COMMENT_FUNCTION, SHOP__TEXT_WARNING_ITEM_LIST, SHOP_LIST_FUNCTION__LABEL_CURRENT_POINT, "Ui_VestrelIcon"))
{
    public override int Balance => Sale.Jewels;
    protected override UiaCachePaymentProduct Catalogue => Server.CachePaymentProductFunctional;

    protected override async Routine Sell(CProduct product)
    {
        if (!await Ends(Server.PaymentPurchase(product, 1))) return;
        await Server.GetPaymentProductAll().Settled();
        Shop.ReloadItems();
    }
}
