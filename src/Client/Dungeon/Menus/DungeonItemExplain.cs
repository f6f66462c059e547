using System.Numerics;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The description of the selected item. It opens again for each item, and is hidden while no item is selected.</summary>
public sealed class DungeonItemExplain : Component
{
    const float MoveTime = 0.3f, StartWidth = 0.9f;

    public ItemThumbnail Thumbnail { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label Info { get; set; } = null!;
    public Label Price { get; set; } = null!;
    /// <summary>How many scrolls that lay traps the party still has. Visible only while the selected item is such a scroll.</summary>
    public Label RestCount { get; set; } = null!;
    /// <summary>The button that forbids companions to use the item. <see cref="UnlockButton"/> allows it again.</summary>
    public SceneObject LockButton { get; set; } = null!;
    public SceneObject UnlockButton { get; set; } = null!;

    public void Show(Item item)
    {
        DungeonItemRow.Show(Thumbnail, item, isChosen: false);
        bool isLocked = HasFlag(item, KorvoConst.ItemFlag.NoUseAutoFlag);
        LockButton.Active = !item.IsGimmick && !isLocked;
        UnlockButton.Active = !item.IsGimmick && isLocked;
        NameText.Text = item.Name;
        Info.Text = DescriptionOf(item);
        Price.Text = item.Price > 0 ? Words.Of(ITEM_PRICE_INFO, ("v0", item.Price)) : "";
        bool isTrapScroll = HasFlag(item, KorvoConst.ItemFlag.NameIdentified) && (int)item.Id == Const.ItemIndex.SCROLL_TRAP_CREATE;
        // Despite its name, warehouseCapsuleCount is the number of scrolls that lay traps.
        RestCount.Text = isTrapScroll ? Words.Of(ITEM_REST_COUNT_INFO, ("v0", GameData.Instance.viewData_.warehouseCapsuleCount)) : "";
        // Restart the opening animation, unless it is still running for the previous item.
        if (Object.Scale.X >= 1) Object.Scale = new(StartWidth, 1, 1);
        WidenTo(1);
    }

    static string DescriptionOf(Item item)
    {
        string description = GameData.Instance.GetItemExplanationString(item.Id);
        if (string.IsNullOrEmpty(description)) description = Words.Of(ITEM_UNKNOWN_INFO);
        if (HasFlag(item, KorvoConst.ItemFlag.Cursed)) description += "\n\n" + Words.Of(ITEM_TAINTED_INFO);
        if (HasFlag(item, KorvoConst.ItemFlag.Blessed)) description += "\n\n" + Words.Of(ITEM_BLESSED_INFO);
        return description;
    }

    static bool HasFlag(Item item, uint flag) => (item.DungeonFlags & flag) != 0;

    public void Hide()
    {
        Info.Text = "";
        Price.Text = "";
        RestCount.Text = "";
        WidenTo(0);
    }

    void WidenTo(float width)
    {
        Object.StopTweens();
        Object.ScaleTo(new Vector3(width, 1, 1), MoveTime, Ease.OutCubic);
    }
}
