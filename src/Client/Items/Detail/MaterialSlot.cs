using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.GameData.COLOR_TYPE;

namespace Quorlane.Client.Items;

/// <summary>A material, and how many there are of those that are needed.</summary>
public sealed class MaterialSlot : Component
{
    public ItemThumbnail Thumbnail { get; set; } = null!;
    public Label Count { get; set; } = null!;

    /// <returns>Whether there are enough.</returns>
    public bool Show(uint material, int needed)
    {
        Thumbnail.Item = Item.FromIndex((int)material);
        int owned = GameData.Instance.GetHomeItemNum((dg.item.Index)material);
        Count.Text = GameData.Instance.GetNumberTextMaterial(owned, needed, owned < needed ? DOWN : UP, NORMAL);
        return owned >= needed;
    }
}
