using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>A row in the list of the bag.</summary>
public sealed class DungeonItemRow : Component
{
    public Label Number { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label Detail { get; set; } = null!;
    public ItemThumbnail Thumbnail { get; set; } = null!;
    public SceneObject Cursor { get; set; } = null!;
    /// <summary>The sign for the item under the leader's feet.</summary>
    public SceneObject Foot { get; set; } = null!;

    /// <param name="item">The item in this slot of the bag. Its <see cref="Item.XId"/> is 0 if the slot is empty.</param>
    public void Show(Item item, int number, bool isChosen, bool showsName)
    {
        bool isEmpty = item.XId == 0;
        Object.Name = $"ItemThumbnail:{item.XId}";
        Number.Text = $"{number}";
        Foot.Active = item.SortId == BagItems.Underfoot;
        Cursor.Active = isChosen;
        NameText.Object.Active = showsName && !isEmpty;
        Detail.Object.Active = !isEmpty;
        NameText.Text = item.Name;
        Detail.Text = item.Price > 0 ? Words.Of(MESSAGE_MD_DUNGEON.ITEM_PRICE, ("n", item.Price)) : item.Amount;
        Thumbnail.Object.Active = !isEmpty;
        if (!isEmpty) Show(Thumbnail, item, isChosen);
    }

    /// <summary>Shows an item with the marks that it can have during a run, for example if it is tainted.</summary>
    public static void Show(ItemThumbnail thumbnail, Item item, bool isChosen)
    {
        thumbnail.Object.Name = $"ItemThumbnailButton({item.Id})";
        bool isTainted = (item.DungeonFlags & KorvoConst.ItemFlag.Cursed) != 0;
        // Osen is the mark for tainted items.
        thumbnail.Status = isTainted ? ItemThumbnail.Stat.Osen : ItemThumbnail.Stat.None;
        thumbnail.ShowMiniIcons = item.IsCrystal;
        thumbnail.ShowAILock = (item.DungeonFlags & KorvoConst.ItemFlag.NoUseAutoFlag) != 0;
        // Active thumbnails are highlighted. The others stay visible.
        thumbnail.Active = isChosen;
        thumbnail.Item = item;
    }
}
