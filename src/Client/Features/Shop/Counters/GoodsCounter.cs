using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.Features.Shop;

/// <summary>A counter of the shop that sells products for a price.</summary>
abstract class GoodsCounter(GroundShopList shop, GroundShopList.Mode mode, ShopCounter.ModeInfo info) : ShopCounter(shop, mode, info)
{
    protected const string Thanks = "VO_101_SHOP_03";

    protected abstract UiaCachePaymentProduct Catalogue { get; }

    /// <summary>Returns the text on the button of a product.</summary>
    protected virtual MESSAGE_MD_COMMON CaptionFor(CProduct product) => MESSAGE_MD_COMMON.SHOP_LIST__BUTTON_BUY;

    /// <summary>Whether the player can press the button. He may press it even if he has too little money: the shop then tells him.</summary>
    protected virtual bool CanChoose(CProduct product) => true;
    protected virtual bool IsChosen(CProduct product) => false;

    /// <summary>Called when the player taps the button of a product.</summary>
    protected virtual void Choose(CProduct product) => Shop.Serve(() => Sell(product));

    protected abstract Routine Sell(CProduct product);

    public override IReadOnlyCollection<object> GetItems() => [.. Catalogue.Records];

    public override SceneObject CreateRow(object item)
    {
        var row = Shop.ShopItemPool.Create(Shop.ScrollList.ScrollView.Content, active: true);
        var product = (CProduct)item;
        row.Get<ShopPackItem>()!.Redraw(product, IconManager.GetIcon("ui", Info.Icon), isAffordable: Balance >= product.Price, () => Choose(product));
        row.Get<ShopPackItem>()!.SetButton(Words.Of(CaptionFor(product)), CanChoose(product), IsChosen(product));
        return row;
    }

    /// <returns>Whether the purchase has succeeded. If not, the player has seen the reason.</returns>
    protected static async Routine<bool> Ends(Promise purchase)
    {
        await purchase.Settled();
        if (purchase.IsResolved) Say(Thanks);
        return purchase.IsResolved;
    }
}
