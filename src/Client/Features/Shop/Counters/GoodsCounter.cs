using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.Features.Shop;

/// <summary>A counter with goods that have a price.</summary>
abstract class GoodsCounter(GroundShopList shop, GroundShopList.Mode mode, ShopCounter.ModeInfo info) : ShopCounter(shop, mode, info)
{
    protected const string Thanks = "VO_101_SHOP_03";

    protected abstract UiaCachePaymentProduct Catalogue { get; }

    /// <summary>What the button of a row says.</summary>
    protected virtual MESSAGE_MD_COMMON CaptionFor(CProduct product) => MESSAGE_MD_COMMON.SHOP_LIST__BUTTON_BUY;

    /// <summary>Where a tap can only lead to a refusal, the button says so. Some refusals know a way out.</summary>
    protected virtual bool CanChoose(CProduct product) => true;
    protected virtual bool IsChosen(CProduct product) => false;

    /// <summary>The player wants it.</summary>
    protected virtual void Choose(CProduct product) => Shop.Serve(() => Sell(product));

    protected abstract Routine Sell(CProduct product);

    public override IReadOnlyCollection<object> GetItems() => [.. Catalogue.Records];

    public override SceneObject CreateRow(object item)
    {
        var row = Shop.ShopItemPool.Create(Shop.ScrollList.ScrollView.Content, true);
        var product = (CProduct)item;
        row.Get<ShopPackItem>()!.Redraw(product, IconManager.GetIcon("ui", Info.Icon), isAffordable: Balance >= product.Price, () => Choose(product));
        row.Get<ShopPackItem>()!.SetButton(Words.Of(CaptionFor(product)), CanChoose(product), IsChosen(product));
        return row;
    }

    /// <returns>Whether it was bought. If not, the player knows why.</returns>
    protected static async Routine<bool> Ends(Promise purchase)
    {
        await purchase.Settled();
        if (purchase.IsResolved) Say(Thanks);
        return purchase.IsResolved;
    }
}
