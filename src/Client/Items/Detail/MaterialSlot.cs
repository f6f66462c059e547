using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.GameData.COLOR_TYPE;

namespace Quorlane.Client.Items;

/// <summary>Shows a material, how many pieces of it the player has, and how many are needed.</summary>
public sealed class MaterialSlot : Component
{
    public ItemThumbnail Thumbnail { get; set; } = null!;
    public Label Count { get; set; } = null!;

    /// <returns>Whether the player has enough pieces.</returns>
    public bool Show(uint material, int needed)
    {
        Thumbnail.Item = Item.FromIndex((int)material);
        int owned = GameData.Instance.GetHomeItemNum((dg.item.Index)material);
        Count.Text = GameData.Instance.GetNumberTextMaterial(owned, needed, owned < needed ? DOWN : UP, NORMAL);
        return owned >= needed;
    }
}
