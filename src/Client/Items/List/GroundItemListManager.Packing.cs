using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Sorting;

namespace Quorlane.Client.Items;

// This part of the class packs the eight bags. It works on a copy of the bag, which only replaces the bag itself when the player confirms the changes.
public partial class GroundItemListManager
{
    const int maxBagItemNum = 8;

    ItemBagSet bag = [];
    bool isPacking, isForbidding;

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
        // Ask the player for the new name, and save it.
        UiaData.Instance.UpdateBagName(number, Data.presetBagName[number]).Done(() =>
        {
            // Copy the saved name into presetBagName.
            Data.UpdateBagName(number);
            bag.Name = Data.presetBagName[number];
            ShowBag();
        });
    }

    public void SetBagNo(int bag_no)
    {
        Data.currentBagNo = bag_no;
        // Show the saved bag. If the player no longer has one of its items, GetCurrentItemBagSet puts another one of the same kind into the bag.
        bag = Data.GetCurrentItemBagSet().Copy();
        updateItemInfo();
    }

    /// <summary>
    /// Asks the player whether to save the changed bag before he leaves the screen. If he closes the question with the back key, he stays on the screen.
    /// </summary>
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
        isPacking = isEdit;
        isForbidding = isAILock;
        ShowBag();
    }

    void ShowBag()
    {
        BagPanel.Show(bag, isShowOnName);
        BagPanel.ShowState(isPacking, isForbidding);
        textItemNumber.Object.Active = isPacking;
        bagDecideButton_.Active = isPacking;
        bagEditModeButton_.Active = isForbidding;
        bagClearButton_.Object.Active = !isForbidding;
        bagAILockModeButton_.Object.Active = !isForbidding;
        bool hasItems = bag.Count > 0;
        bagClearButton_.Interactable = hasItems;
        bagAILockModeButton_.Interactable = hasItems;
    }

    void ShowOtherBag(int dir)
    {
        if (isPacking) return;
        SetBagNo((Data.currentBagNo + dir + GameData.MAX_BAG_PRESET) % GameData.MAX_BAG_PRESET);
        PresetPage.Turn(BagPanel.bagContent_, dir);
    }

    /// <summary>
    /// Called when the player taps an item. Usually puts it into the bag, or takes it out again. While the player chooses which items his companions must not
    /// use, forbids or allows the tapped one.
    /// </summary>
    void PackOrForbid(Item item)
    {
        var packed = bag.Find(other => other.XId == item.XId);
        if (isForbidding) ToggleForbidden(packed);
        else if (packed != null) bag.Remove(packed);
        // The tapped icon can stand for a stack, so pick one item of it. With nouse 0, the companions may use it.
        else if (bag.Count < maxBagItemNum) bag.AddItem(PickFromStack(item).XId, (uint)item.Id, nouse: 0);
        else CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(MESSAGE_MD_COMMON.ITEM_BAG_EDIT__DIALOG_CAUTION_OVER));
        SetBagState(isEdit: true, isForbidding);
        updateItemInfo();
    }

    /// <summary>Forbids the companions to use an item of the bag, or allows it again.</summary>
    static void ToggleForbidden(ItemBagSetItem? packed)
    {
        if (packed != null) packed.NoUse ^= 1;
    }

    /// <summary>
    /// Returns the item to pack when the player has tapped a stack. If the list is sorted by time, this is the last item of the stack that is not packed yet.
    /// Otherwise, it is the item that the stack shows.
    /// </summary>
    Item PickFromStack(Item item)
    {
        if (itemSortOption.ItemSortKey != ItemSortKey.Timestamp) return item;
        var sortedItems = Sorting.SortAndFilterItem(Data.GetItemWarehouse(), itemSortOption);
        return sortedItems.FindLast(other => other.Id == item.Id && !bag.ContainsItem(other.XId)) ?? item;
    }
}
