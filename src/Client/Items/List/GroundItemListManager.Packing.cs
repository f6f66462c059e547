using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Sorting;

namespace Quorlane.Client.Items;

// This part of the class packs a bag. The player changes a copy, which replaces the bag when he confirms.
public partial class GroundItemListManager
{
    const int maxBagItemNum = 8;

    ItemBagSet bag = [];
    /// <summary>Whether the player changes the bag. This includes marking items that the companions must not use.</summary>
    bool isChangingBag;
    /// <summary>Whether the player marks items of the bag that the companions must not use.</summary>
    bool isForbiddingUseByCompanions;

    public ItemBagPanel BagPanel { get; set; } = null!;
    public SceneObject bagFooter_ { get; set; } = null!;
    public SceneObject bagDecideButton_ { get; set; } = null!;
    /// <summary>The button that ends the marking of items that the companions must not use.</summary>
    public SceneObject bagEditModeButton_ { get; set; } = null!;
    public Button bagAILockModeButton_ { get; set; } = null!;
    public Button bagClearButton_ { get; set; } = null!;

    public void OnBagEditMode() => setBagMode(true);
    public void OnBagAILockMode() => SetBagState(isEdit: true, isAILock: true);
    public void OnSetBagLeft() => ShowOtherBag(-1);
    public void OnSetBagRight() => ShowOtherBag(1);

    public void OnBagClear()
    {
        bag.Clear();
        setBagMode(true);
        updateItemInfo();
    }

    public void OnBagDecide()
    {
        bag.UpdateBagSetToNative();
        Data.UpdateItemBagSet();
        UiaData.Instance.SaveGameDataJSONtoServer();
        setBagMode(false);
    }

    public void OnEditBagName()
    {
        int number = Data.currentBagNo;
        string oldName = Data.presetBagName[number];
        // This method of UiaData asks the player for the new name, and saves it.
        UiaData.Instance.UpdateBagName(number, initialText: oldName).Done(ShowNewName);

        void ShowNewName()
        {
            // This method of GameData copies the saved name into presetBagName.
            Data.UpdateBagName(number);
            bag.Name = Data.presetBagName[number];
            ShowBag();
        }
    }

    public void SetBagNo(int bag_no)
    {
        Data.currentBagNo = bag_no;
        // Show a copy of the chosen bag. GetCurrentItemBagSet has replaced items that the player no longer has by similar ones.
        bag = Data.GetCurrentItemBagSet().Copy();
        updateItemInfo();
    }

    /// <summary>Asks the player whether to save the changed bag. The back key keeps him on the screen.</summary>
    public override async Routine<bool> BeforeLeaveFrame()
    {
        const int SaveButton = 0, StayOnScreen = 2;
        bool hasUnsavedChanges = viewMode == ViewMode.Bag && !bag.SequenceEqual(Data.GetCurrentItemBagSet());
        if (!hasUnsavedChanges) return true;
        var question = CommonDialog.Option.CONFIRM_YES_NO;
        question.backKeyCloseType = StayOnScreen;
        int answer = await CommonDialog.Open(question, Words.Of(MESSAGE_MD_COMMON.ITEM_BAG_EDIT__DIALOG_KEEP));
        if (answer == SaveButton) OnBagDecide();
        return answer != StayOnScreen;
    }

    void BeginPacking()
    {
        SetBagNo(Data.currentBagNo);
        setBagMode(false);
    }

    void setBagMode(bool edit) => SetBagState(edit, isAILock: false);

    void SetBagState(bool isEdit, bool isAILock)
    {
        isChangingBag = isEdit;
        isForbiddingUseByCompanions = isAILock;
        ShowBag();
    }

    void ShowBag()
    {
        bool showsNames = isShowOnName;
        BagPanel.Show(bag, showsNames);
        BagPanel.ShowState(isChangingBag, isForbiddingUseByCompanions);
        textItemNumber.Object.Active = isChangingBag;
        bagDecideButton_.Active = isChangingBag;
        // One button begins the marking of items that the companions must not use, and the other one ends it.
        bagAILockModeButton_.Object.Active = !isForbiddingUseByCompanions;
        bagEditModeButton_.Active = isForbiddingUseByCompanions;
        bagClearButton_.Object.Active = !isForbiddingUseByCompanions;
        bool hasItems = bag.Count > 0;
        bagClearButton_.Interactable = hasItems;
        bagAILockModeButton_.Interactable = hasItems;
    }

    void ShowOtherBag(int dir)
    {
        if (isChangingBag) return;
        SetBagNo((Data.currentBagNo + dir + GameData.MAX_BAG_PRESET) % GameData.MAX_BAG_PRESET);
        PresetPage.Turn(BagPanel.bagContent_, dir);
    }

    /// <summary>Packs or unpacks the tapped item, or changes whether the companions may use it.</summary>
    void ChangeBag(Item item)
    {
        var packedItem = bag.Find(other => other.XId == item.XId);
        if (isForbiddingUseByCompanions)
        {
            if (packedItem != null) ToggleUseByCompanions(packedItem);
        }
        else if (packedItem != null) bag.Remove(packedItem);
        else if (bag.Count < maxBagItemNum)
        {
            // The tapped icon can stand for a stack of items of the same kind, so pick one of them.
            var pickedItem = PickFromStack(item);
            // XId is the id of this single item, and Id that of its kind. With nouse 0, the companions may use the item.
            bag.AddItem(pickedItem.XId, (uint)item.Id, nouse: 0);
        }
        else CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(MESSAGE_MD_COMMON.ITEM_BAG_EDIT__DIALOG_CAUTION_OVER));
        SetBagState(isEdit: true, isForbiddingUseByCompanions);
        updateItemInfo();
    }

    /// <summary>Forbids the companions to use an item of the bag, or allows it again.</summary>
    static void ToggleUseByCompanions(ItemBagSetItem packedItem) => packedItem.NoUse ^= 1;

    /// <summary>Returns the item to pack when the player has tapped a stack.</summary>
    Item PickFromStack(Item item)
    {
        if (itemSortOption.ItemSortKey != ItemSortKey.Timestamp) return item;
        var sortedItems = Sorting.SortAndFilterItem(Data.GetItemWarehouse(), itemSortOption);
        return sortedItems.FindLast(other => other.Id == item.Id && !bag.ContainsItem(other.XId)) ?? item;
    }
}
