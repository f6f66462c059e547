using Quorlane.Client.Sound;
using static Quorlane.Records.KorvoItemMenuParameterConstant;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

// The buttons for the selected item.
public sealed partial class DungeonItemList2Manager
{
    /// <summary>The kinds of use that the game core can send for an item. For each of them, the button has a different caption.</summary>
    const byte Eat = 7, Swing = 8, Stairs = 12, Portal = 13;

    /// <summary>The actions that the game core can allow, and their buttons. If several allowed actions share a button, it offers the last one.</summary>
    static readonly (uint Method, int Button, MESSAGE_MD_DUNGEON Caption)[] acts =
    [
        (MethodIndex_ItemUse, DungeonItemCommands.Use, ITEM_COMMAND_USE), (MethodIndex_Throw, DungeonItemCommands.Throw, ITEM_COMMAND_THROW),
        (MethodIndex_Place, DungeonItemCommands.Put, ITEM_COMMAND_PUTOFF), (MethodIndex_Exchange, DungeonItemCommands.Put, ITEM_COMMAND_EXCHANGE),
        (MethodIndex_PickupFoot, DungeonItemCommands.Put, ITEM_COMMAND_PICKUP),
        (MethodIndex_StepWana, DungeonItemCommands.Use, ITEM_COMMAND_STEPTRAP),
    ];

    /// <summary>Sets whether companions may use the selected item.</summary>
    public void ItemAutoUseLock(bool isLocked)
    {
        if (Selected is not { } item) return;
        // The companions leave a locked item in the bag unused.
        GameData.KeepItem(item.XId, isLocked);
        SoundSystem.Instance.PlaySe(isLocked ? "SE_SYS_ITEM_LOCK_ON" : "SE_SYS_ITEM_LOCK_OFF");
        if (isLocked) item.DungeonFlags |= KorvoConst.ItemFlag.NoUseAutoFlag;
        else item.DungeonFlags &= ~(uint)KorvoConst.ItemFlag.NoUseAutoFlag;
        UpdateRecords(item);
        Explain.Show(item);
        RedrawRow(selectedRow);
    }

    /// <summary>Copies the changed flags of an item into the records from which the list of items is filled.</summary>
    static void UpdateRecords(Item item)
    {
        // Update two records: the items in the bag, and the items to choose from. The game core only sends them again when a menu opens.
        var bag = GameData.Instance.itemData_;
        var itemsToChooseFrom = GameData.Instance.doreoData_;
        Update(bag.itemXID, bag.itemFlag);
        Update(itemsToChooseFrom.itemXID, itemsToChooseFrom.itemFlag);
        // The item can also lie under the leader's feet.
        if (bag.footItemXID == item.XId) bag.footItemFlag = item.DungeonFlags;
        if (itemsToChooseFrom.footItemXID == item.XId) itemsToChooseFrom.footItemFlag = item.DungeonFlags;

        void Update(uint[] xids, uint[] flags)
        {
            int slot = Array.IndexOf(xids, item.XId);
            if (slot >= 0) flags[slot] = item.DungeonFlags;
        }
    }

    void SetItemCommandButton(Item? item)
    {
        Commands.Clear();
        if (IsBag) OfferActs(item);
        else if (CanDecide(item)) Commands.Enable(DungeonItemCommands.Use, ITEM_COMMAND_DECIDE, () => Decide(item?.XId ?? 0));
        else Commands.Disable(DungeonItemCommands.Use, ITEM_COMMAND_DISABLE_DECIDE);
    }

    /// <summary>Returns whether the player has chosen something that he can confirm now.</summary>
    bool CanDecide(Item? item)
    {
        if (IsChoosingMember) return Screen.IsDareniSelectable;
        return IsChoosingMaterials ? Synthesis.Xids.Length > 0 : item != null;
    }

    void Decide(uint item)
    {
        // Ignore a press while the panel moves, because the player may not have read its new content yet.
        if (Panel.IsMoving) return;
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        // The game core calls the choice of a member "Dareni", and the choice of items "Doreo".
        if (IsChoosingMember) Screen.DareniDecide(Screen.SelectCharaXID);
        else Screen.DoreoDecide(IsChoosingMaterials ? Synthesis.Xids : [item]);
    }

    void OfferActs(Item? item)
    {
        if (item == null) return;
        var (allowedActions, useMode) = AllowedFor(item.XId);
        // All buttons are still disabled. Give them captions that fit the item, such as "Eat" for food.
        var (useCaption, captionIfDisabled) = CaptionsOfUse(useMode);
        Commands.Disable(DungeonItemCommands.Use, captionIfDisabled);
        // If the item lies under the leader's feet, the button for putting down items is used to pick it up.
        bool liesUnderfoot = item.SortId == BagItems.Underfoot;
        if (liesUnderfoot) Commands.Disable(DungeonItemCommands.Put, ITEM_COMMAND_DISABLE_PICKUP);
        // Now enable the buttons for all actions that the game core allows.
        foreach (var (actionFlag, button, usualCaption) in acts)
        {
            bool isAllowed = (allowedActions & actionFlag) != 0;
            if (!isAllowed) continue;
            var caption = actionFlag == MethodIndex_ItemUse ? useCaption : usualCaption;
            Commands.Enable(button, caption, () => Act(item, actionFlag));
        }
    }

    static (MESSAGE_MD_DUNGEON IfAllowed, MESSAGE_MD_DUNGEON IfRefused) CaptionsOfUse(byte useMode) => useMode switch
    {
        Eat => (ITEM_COMMAND_EAT, ITEM_COMMAND_DISABLE_EAT),
        Swing => (ITEM_COMMAND_SWING, ITEM_COMMAND_DISABLE_SWING),
        Stairs => (ITEM_COMMAND_STAIR, ITEM_COMMAND_DISABLE_STAIR),
        Portal => (ITEM_COMMAND_PORTAL, ITEM_COMMAND_DISABLE_PORTAL),
        _ => (ITEM_COMMAND_USE, ITEM_COMMAND_DISABLE_USE),
    };

    void Act(Item item, uint method)
    {
        // Ignore a press while the panel moves, because the player has not read its buttons yet.
        if (Panel.IsMoving) return;
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        Screen.ItemUse(item.XId, method);
    }

    /// <summary>Returns the allowed actions for an item as bit flags, and the kind of use, such as <see cref="Eat"/>.</summary>
    static (uint Methods, byte UseMode) AllowedFor(uint xid)
    {
        var bag = GameData.Instance.itemData_;
        int slot = Array.IndexOf(bag.itemXID, xid);
        if (slot >= 0) return (bag.itemMethod[slot], bag.itemUseMode[slot]);
        return xid == bag.footItemXID ? (bag.footItemMethod, (byte)bag.footItemUseMode) : default;
    }
}
