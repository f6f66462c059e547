using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

// This part of the class lists titles, and items such as potions that are not kept in the warehouse.
public partial class GroundItemListManager
{
    // The ids of the tabs. The tab with the titles has no button, because it is only open to choose a title.
    const int HomeItemsTab = 1, WantedTab = 2, TitlesTab = 3;

    int openHomeItemTab;
    /// <summary>The index of the title that the player uses; 0 for none.</summary>
    uint presentTitle;

    public CommonTab homeItemCommonTab_ { get; set; } = null!;
    public SceneObject TitleFooter { get; set; } = null!;
    public Button RemoveTitleButton { get; set; } = null!;
    public Button TitleButton { get; set; } = null!;

    bool IsForTitles => viewMode == ViewMode.HomeItem && openHomeItemTab == TitlesTab;

    public void OnClickFilterHomeItemTabButton(int mode)
    {
        if (mode != openHomeItemTab) List.ResetScrollBar(true);
        openHomeItemTab = mode;
        updateItemInfo();
    }

    void BeginHomeItems(FrameOption opt)
    {
        openHomeItemTab = opt.GetStringParam("tab", "default") == "xtitle" ? TitlesTab : HomeItemsTab;
        chosenItem = null;
        presentTitle = (uint)Data.GetCurrentXTitleIndex();
        RemoveTitleButton.Interactable = presentTitle != 0;
    }

    IEnumerable<Item> ReadHomeItems()
    {
        if (openHomeItemTab == TitlesTab) return Data.GetXTitleList().Select(ItemForTitle);
        return from owned in Data.GetHomeItemList()
               let item = WithCount(owned)
               where IsOnOpenTab(item)
               select item;

        bool IsOnOpenTab(Item item)
        {
            if (openHomeItemTab == WantedTab) return item.IsWanted;
            return Data.ReadHomeItemDataInfo((xd.HomeItem.Index)item.Id).GetListViewFlag();
        }

        static Item WithCount(KorvoHomeItemSet owned)
        {
            var item = Item.FromIndex((int)owned.index);
            item.Count = owned.count;
            return item;
        }
    }

    static Item ItemForTitle(KorvoXTitleResult title)
    {
        var item = new Item();
        item.ReadBaseParameterByXTitleIndex(title.index, title.sortId);
        return item;
    }

    static bool IsPotion(Item item) => Data.ReadHomeItemDataInfo((xd.HomeItem.Index)item.Id).GetEffectIndex() == (int)xd.HomeItem.EffectIndex.STAMINA;
    static bool DischargesAllPatients(Item item) => (int)item.Id == Const.ItemIndex.DISCHARGE_ALL;
    static bool IsUsedAtHome(Item item) => IsPotion(item) || DischargesAllPatients(item);

    /// <summary>Uses an item that works at home, such as a potion. In the list of titles, only selects the title.</summary>
    void UseHomeItem(Item item)
    {
        // The list can also contain the player's titles. A tap only selects a title, and a button then confirms it.
        if (IsForTitles)
        {
            chosenItem = item;
            RedrawAllItems();
        }
        else if (IsPotion(item)) Data.ExcuteItemStaminaPotion(item, isDungeonEnter: false).Finally(updateItemInfo);
        else if (DischargesAllPatients(item)) HospitalLeave.OfferToAll().AsPromise().Finally(updateItemInfo);
    }

    void DecideTitle()
    {
        if (chosenItem is not { } title) return;
        Data.ModifyCurrentXTitle((int)title.UniqueId);
        ShowNotice(HOME_ITEM_TITLE__DIALOG_SETTING_COMPLETE).Done(_ => GroundMain.Back());
    }

    void RemoveTitle() => CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(HOME_ITEM_TITLE__DIALOG_REMOVE)).Done(answer =>
    {
        if (answer != CommonDialog.PositiveButton) return;
        Data.ModifyCurrentXTitle(0);
        chosenItem = null;
        presentTitle = 0;
        RemoveTitleButton.Interactable = false;
        RedrawAllItems();
        ShowNotice(HOME_ITEM_TITLE__DIALOG_REMOVE_COMPLETE);
    });

    static Promise<int> ShowNotice(MESSAGE_MD_COMMON text) => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(text));
}
