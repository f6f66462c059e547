using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

// Shows the boost items, which make one run more rewarding. The player switches them on here, and the run uses them up.
public sealed partial class GroundMapDungeon
{
    static readonly int[] BoostItems = [ItemIndex.KOZENI_POTION_01, ItemIndex.BOSS_DROP_POTION_01, ItemIndex.GAKUEN_EXP_POTION_01, ItemIndex.CHARA_EXP_POTION_01];

    BoostItemInfo[] boostItems_ = [];

    public ItemThumbnail[] BoostItemThumbnails { get; set; } = [];

    public void OnBoostItemClick(int tappedIndex)
    {
        for (int i = 0; i < boostItems_.Length; i++)
        {
            var slot = boostItems_[i];
            bool isToggled = i == tappedIndex && slot is { Count: > 0, Unusable: false };
            // The run uses all items that are Selected.
            if (isToggled) slot.Selected = !slot.Selected;
            // Active highlights only the item that the player has just selected. Earlier ones stay selected.
            slot.Active = isToggled && slot.Selected;
        }
        ShowBoosts();
    }

    /// <summary>Returns all boost items with their numbers. Selects those again that the player had selected before.</summary>
    /// <param name="isRescue">Whether the run answers a call for rescue. Such a run cannot improve the treasure of the boss.</param>
    BoostItemInfo[] ReadBoostItems(bool isRescue)
    {
        var owned = Data.ReadBoostItem(dungeon_.DungeonIndex);
        return [.. BoostItems.Select(CreateSlot)];

        BoostItemInfo CreateSlot(int itemId, int slotIndex)
        {
            var ownedItem = owned.FirstOrDefault(item => item.index == itemId);
            bool improvesBossTreasure = itemId == ItemIndex.BOSS_DROP_POTION_01;
            bool isUsable = ownedItem is { usefulFlag: not 0 } && !area_.IsBabel;
            if (isRescue && improvesBossTreasure) isUsable = false;
            var slot = NewSlot(itemId, count: ownedItem?.count ?? 0, isUsable);
            if (slot.Count > 0 && opt_.SavedBoostItems?[slotIndex] is { } savedSlot)
            {
                // The run uses all items that are Selected. Active is only the highlight of the item that the player has selected last.
                slot.Selected = savedSlot.Selected;
                slot.Active = savedSlot.Active;
            }
            return slot;
        }
    }

    static BoostItemInfo NewSlot(int itemId, int count, bool isUsable)
    {
        const int PiecesToUse = 1;
        var item = Item.FromIndex(itemId);
        item.Count = count;
        item.Select = PiecesToUse;
        return new() { Item = item, Count = count, Unusable = !isUsable };
    }

    void ShowBoosts()
    {
        for (int i = 0; i < BoostItemThumbnails.Length; i++)
        {
            var thumbnail = BoostItemThumbnails[i];
            var slot = boostItems_[i];
            thumbnail.Active = slot.Active;
            thumbnail.Selected = slot.Selected;
            thumbnail.Disable = slot.Count < 1 || slot.Unusable;
            thumbnail.Item = slot.Item;
        }
    }
}
