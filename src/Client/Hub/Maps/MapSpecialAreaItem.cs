/*
 * Shows one product and keeps the caller's buy action for the exchange button, whose click does
 * nothing before the first Redraw.
 */
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Hub;

/// <summary>An item in the shop of an event, with its price in points.</summary>
public sealed class MapSpecialAreaItem : Component
{
    Action? onBuy;

    public RewardThumbnail ItemThumbnail { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label PriceText { get; set; } = null!;

    public void OnExchangeButtonClick() => onBuy?.Invoke();

    public void Redraw(UiaCachePaymentProduct.CProduct product, Action buy)
    {
        onBuy = buy;
        NameText.Text = product.Name ?? "";
        // Groups the digits in thousands, and still shows 0 for a price of zero.
        PriceText.Text = $"{product.Price:#,0}";
        // The product must have a shopSupport, because both item and amount come from it.
        ItemThumbnail.ShowPresent(SkConst.PRESENT_TYPE.PRESENT_TYPE_ITEM, product.shopSupport!.ItemDateInfo.Index, product.shopSupport.Amount);
    }
}
