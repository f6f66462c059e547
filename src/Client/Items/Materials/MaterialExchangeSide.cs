using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>Shows one of the two grades in an exchange, with its number of pieces before and after the exchange.</summary>
public sealed class MaterialExchangeSide : Component
{
    public ItemThumbnail Thumbnail { get; set; } = null!;
    /// <summary>The sign that is visible until the player chooses a material.</summary>
    public SceneObject Placeholder { get; set; } = null!;
    public SceneObject Numbers { get; set; } = null!;
    public Label Now { get; set; } = null!;
    public Label After { get; set; } = null!;
    /// <summary>A frame around the material that the player has chosen to give away.</summary>
    public SceneObject Frame { get; set; } = null!;

    public void Clear()
    {
        Placeholder.Active = true;
        foreach (var part in (SceneObject[])[Thumbnail.Object, Numbers, Frame]) part.Active = false;
    }

    public void Show(KorvoHomeItemViewListResult material, int after, bool isGivenAway)
    {
        Placeholder.Active = false;
        Thumbnail.Object.Active = true;
        Numbers.Active = true;
        Frame.Active = isGivenAway;
        bool isOtherMaterial = Thumbnail.Item?.Id != (dg.item.Index)material.itemIndex;
        if (isOtherMaterial) Thumbnail.Item = Item.FromIndex((int)material.itemIndex);
        after = Math.Min(after, MaterialExchange.MaxOwned);
        Now.Text = $"{material.count}";
        After.Text = $"{after}";
        After.Color = UIUtility.GetMetalParamUpDownColor(material.count, after);
    }
}
