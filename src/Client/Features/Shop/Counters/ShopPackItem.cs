using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Shop;

/// <summary>The row of a product in the shop: its picture and price, and a button to buy it.</summary>
public sealed class ShopPackItem : Component
{
    Action? onChoose;

    public Label NameText { get; set; } = null!;
    public ItemThumbnail ItemThumbnail { get; set; } = null!;
    /// <summary>The picture of the product if it is not an item. Items are shown by <see cref="ItemThumbnail"/>.</summary>
    public Image ItemImage { get; set; } = null!;
    public Image PriceIcon { get; set; } = null!;
    public Label PriceText { get; set; } = null!;
    public AppButton BuyButton { get; set; } = null!;
    public SceneObject ActiveMark { get; set; } = null!;

    public void OnBuyButtonClick() => onChoose?.Invoke();

    public void Redraw(UiaCachePaymentProduct.CProduct product, Sprite? currency, bool isAffordable, Action choose)
    {
        onChoose = choose;
        NameText.Text = product.Name ?? "";
        PriceIcon.Sprite = currency;
        // "DOWN" is the colour for lowered values. Here it warns that the price is too high.
        var colour = isAffordable ? XString.Condition.NORMAL : XString.Condition.DOWN;
        PriceText.Text = Words.Of(SHOP__TEXT_PRICE, new KorvoXStringTag("num", product.Price, (byte)colour));
        ShowPictureOrItem(product);
    }

    void ShowPictureOrItem(UiaCachePaymentProduct.CProduct product)
    {
        // The daily shop and the support shop sell items. Their label is the table index of the item.
        string? itemIndex = product.shopDaily?.Label ?? product.shopSupport?.Label;
        int amount = product.shopDaily?.Amount ?? product.shopSupport?.Amount ?? 0;
        ItemImage.Object.Active = itemIndex == null;
        ItemThumbnail.Object.Active = itemIndex != null;
        if (itemIndex == null)
        {
            ItemImage.Sprite = IconManager.GetItemIcon(product.shopPayCtrl!.Thumbnail);
            return;
        }
        var item = Item.FromIndex(int.Parse(itemIndex));
        item.Count = amount;
        ItemThumbnail.Item = item;
    }

    public void SetButton(string caption, bool canChoose, bool isChosen)
    {
        BuyButton.Interactable = canChoose;
        ActiveMark.Active = isChosen;
        BuyButton.Object.Part<Label>("Text").Text = caption;
    }
}
