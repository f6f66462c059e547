using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Shop;

/// <summary>The counter that sells the goods of the day for money. The player can select several goods and buy them together.</summary>
sealed class DailyCounter(GroundShopList shop) : GoodsCounter(shop, GroundShopList.Mode.DailyShop, new(SkConst.EShopBannerLabel.KOZENI,
    SHOP_KOZENI__TEXT_COMMENT_BANNER_KOZENI, SHOP_KOZENI__TEXT_COMMENT_KOZENI, SHOP__TEXT_WARNING_ITEM_LIST, SHOP_LIST_KOZENI__LABEL_CURRENT_POINT, "Ui_Result_Kozeni_Icon"))
{
    readonly HashSet<CProduct> chosen = [];

    /// <summary>Whether a tap selects a product instead of buying it.</summary>
    public bool IsBulkMode
    {
        get;
        set
        {
            field = value;
            chosen.Clear();
        }
    }

    public override int Balance => GameData.Instance.GetMoney();
    protected override UiaCachePaymentProduct Catalogue => Server.CachePaymentProductDailyShop;

    protected override MESSAGE_MD_COMMON CaptionFor(CProduct product)
    {
        if (!IsBulkMode) return SHOP_LIST__BUTTON_BUY;
        return IsChosen(product) ? SHOP_LIST_KOZENI__BUTTON__SELECTING : SHOP_LIST_KOZENI__BUTTON_SELECT;
    }

    protected override bool CanChoose(CProduct product) => Balance >= product.Price;
    protected override bool IsChosen(CProduct product) => chosen.Contains(product);

    public void ChooseSeveral(bool isBulkMode)
    {
        IsBulkMode = isBulkMode;
        Shop.ReloadItems();
    }

    public void BuyChosen()
    {
        if (chosen.Count == 0) Server.DialogNotice(SHOP_LIST_KOZENI__DIALOG_WARNING_SELECT_ERROR);
        else Shop.Serve(() => Sell([.. Catalogue.Records.Where(chosen.Contains)]));
    }

    protected override void Choose(CProduct product)
    {
        if (!IsBulkMode)
        {
            base.Choose(product);
            return;
        }
        bool wasChosen = chosen.Remove(product);
        if (!wasChosen) chosen.Add(product);
        Shop.ScrollList.RedrawAll();
    }

    protected override Routine Sell(CProduct product) => Sell([product]);

    async Routine Sell(IReadOnlyList<CProduct> products)
    {
        if (!await Ends(Server.DailyShopPurchase(products))) return;
        IsBulkMode = false;
        await Server.GetPaymentProductDailyShop().Settled();
        Shop.ReloadItems();
        await Server.DialogNotice(SHOP_NO_MONEY__DIALOG_COMPLETE);
    }
}
