using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>One place of the bag in its list.</summary>
public sealed class DungeonItemRow : Component
{
    public Label Number { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label Detail { get; set; } = null!;
    public ItemThumbnail Thumbnail { get; set; } = null!;
    public SceneObject Cursor { get; set; } = null!;
    /// <summary>Marks what lies under the leader's feet.</summary>
    public SceneObject Foot { get; set; } = null!;

    /// <param name="item">One without a number is an empty place.</param>
    public void Show(Item item, int no, bool isChosen, bool showsName)
    {
        bool isEmpty = item.XId == 0;
        Object.Name = $"ItemThumbnail:{item.XId}";
        Number.Text = $"{no}";
        Foot.Active = item.SortId == BagThings.Underfoot;
        Cursor.Active = isChosen;
        NameText.Object.Active = showsName && !isEmpty;
        Detail.Object.Active = !isEmpty;
        NameText.Text = item.Name;
        Detail.Text = item.Price > 0 ? Words.Of(MESSAGE_MD_DUNGEON.ITEM_PRICE, ("n", item.Price)) : item.Amount;
        Thumbnail.Object.Active = !isEmpty;
        if (!isEmpty) Show(Thumbnail, item, isChosen);
    }

    /// <summary>As things look in a run: tainted ones and those that companions leave alone are marked.</summary>
    public static void Show(ItemThumbnail thumbnail, Item item, bool isChosen)
    {
        thumbnail.Object.Name = $"ItemThumbnailButton({item.Id})";
        thumbnail.Status = (item.DungeonFlags & KorvoConst.ItemFlag.Cursed) != 0 ? ItemThumbnail.Stat.Osen : ItemThumbnail.Stat.None;
        thumbnail.ShowMiniIcons = item.IsCrystal;
        thumbnail.ShowAILock = (item.DungeonFlags & KorvoConst.ItemFlag.NoUseAutoFlag) != 0;
        thumbnail.Active = isChosen;
        thumbnail.Item = item;
    }
}
