using static Quorlane.Client.Dungeon.DungeonItemList2Manager;
using static Quorlane.Records.KorvoItemMenuParameterConstant;

namespace Quorlane.Client.Dungeon;

// The bag, and the menus in which the player chooses items, or the member who gets an item. While one of them is open, no time passes in the run.
public sealed partial class DungeonMain
{
    /// <summary>The mode of the bag while the player only looks into it, and does not have to choose anything.</summary>
    const DoreDare NothingToChoose = DoreDare.None;
    /// <summary>The mode of the bag while the player has to choose the member who gets an item.</summary>
    const DoreDare MemberToChoose = DoreDare.Dareni;

    public DungeonItemList2Manager itemList_ { get; set; } = null!;
    public bool isOpenItemMenu_ => itemList_.Panel.IsOpen;
    /// <summary>Whether the player has to choose an item from the bag.</summary>
    public bool IsDoreo => isOpenItemMenu_ && itemList_.Mode is DoreDare.Doreo or DoreDare.Base;
    /// <summary>Whether the player has to choose the items that are merged into another item.</summary>
    public bool IsSozai => isOpenItemMenu_ && itemList_.Mode == DoreDare.Sozai;

    /// <summary>Opens the bag. If it is open already, updates its content.</summary>
    void OpenBag(DoreDare mode)
    {
        // The mode says what the player has to choose: nothing, items, or the member who gets an item.
        bool choosesMember = mode == MemberToChoose;
        bool onlyUpdatesContent = isOpenItemMenu_ && mode == NothingToChoose;
        if (!onlyUpdatesContent) PrepareForMenu();
        PlaySe("SE_SYS_WINDOW");
        MustChooseTarget = choosesMember;
        // If the player has just ended or cancelled a choice, such as who gets an item, select the same item as before.
        bool keepsSelection = onlyUpdatesContent || itemList_.IsClosingAfterChoice;
        itemList_.OpenMenu(mode, keepsSelection);
        ShowPanel(itemList_.Panel, OnItemCloseButton);
        if (onlyUpdatesContent) return;
        int selectedMember = choosesMember ? SuggestedMember : LeaderIndex;
        SetCurrentChara(selectedMember);
    }

    /// <summary>Closes the bag, and tells the game core what to do with an item, such as to throw it.</summary>
    public void ItemUse(uint xid, uint method)
    {
        NotifyTutorial();
        HidePanel(itemList_.Panel);
        GameData.AnswerItemMenu(method, xid);
    }

    public void DoreoDecide(uint[] xids)
    {
        NotifyTutorial();
        HidePanel(itemList_.Panel);
        GameData.AnswerDoreoMenu(xids);
    }

    public void DareniDecide(uint member)
    {
        NotifyTutorial();
        HidePanel(itemList_.Panel);
        AnswerTarget(member);
    }

    public void SortItemBag() => GameData.AnswerItemMenu(MethodIndex_Sort, item: 0);

    /// <summary>Called when the player closes the bag. Tells the game core that nothing was chosen.</summary>
    public void OnItemCloseButton()
    {
        if (!isOpenItemMenu_ || itemList_.Panel.IsMoving) return;
        PlaySe("SE_SYS_CANCEL");
        NotifyTutorial();
        HidePanel(itemList_.Panel);
        bool wasChoosingMember = itemList_.Mode == MemberToChoose;
        bool wasOnlyLooking = itemList_.Mode == NothingToChoose;
        if (wasChoosingMember) AnswerTarget(NoMember);
        else if (wasOnlyLooking) GameData.AnswerItemMenu(MethodIndex_Cancel, item: 0);
        // The player had to choose items, which the game core calls "Doreo". Answer that he has chosen none.
        else GameData.AnswerDoreoMenu([]);
    }

    void OpenRequestedItemMenu()
    {
        var data = GameData.Instance;
        if (data.IsNeedOpenItemMenu())
        {
            data.SetOpenItemMenu(false);
            bool wantsItemUnderfoot = data.itemData_.footFlag != 0;
            // The item underfoot takes precedence over the one that a lesson has mentioned.
            if (wantsItemUnderfoot) itemList_.LessonItem = "";
            // What lies underfoot can also be stairs or a portal. Then leave the floor instead of opening the bag.
            bool hasTakenStairs = TryLeaveFloor(data.itemData_);
            if (!hasTakenStairs) OpenBag(NothingToChoose);
        }
        // "Doreo" means that the player has to choose items from the bag.
        if (data.IsNeedOpenDoreoMenu())
        {
            data.SetOpenDoreoMenu(false);
            OpenBag(ChoiceFor(data.doreoData_.SelectMode));
        }
    }

    /// <summary>Returns what the player has to choose: any item, an item into which others are merged (Base), or these others (Sozai).</summary>
    static DoreDare ChoiceFor(int selectMode) => selectMode switch
    {
        KorvoConst.DoreoMenuSelectMode.Normal => DoreDare.Doreo,
        KorvoConst.DoreoMenuSelectMode.MultiCrystalBase => DoreDare.Base,
        _ => DoreDare.Sozai,
    };

    /// <summary>Takes the stairs or the portal under the leader. Returns false if the player has not asked for that, or if it is not possible.</summary>
    bool TryLeaveFloor(KorvoItemMenuParameter bag)
    {
        bool hasPressedFootButton = bag.footFlag != 0;
        // Despite its name, footItemMethod contains bit flags for all actions that are allowed. "Kaidan" are stairs.
        uint stairsOrPortal = bag.footItemMethod & (MethodIndex_Kaidan | MethodIndex_Portal);
        bool mayUse = (bag.footItemMethod & MethodIndex_ItemUse) != 0;
        if (!hasPressedFootButton || stairsOrPortal == 0 || !mayUse) return false;
        ItemUse(bag.footItemXID, stairsOrPortal);
        return true;
    }
}
