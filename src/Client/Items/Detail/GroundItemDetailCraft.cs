using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>Shows everything about one item, as a screen of the hub or as a window. The screen can also make items.</summary>
public sealed partial class GroundItemDetailCraft : FrameBase, ScreenLocker.IModalEventHandler
{
    const string Template = "menu/ItemDetaiAndlCraft", ItemListPath = "menu/GroundItemList", CurrencyPicture = "Item_Gem_gold";

    Item item_ = new();
    IReadOnlyList<Item>? itemList_;

    public ItemDetailBaseCommon baseCommon_ { get; set; } = null!;
    public ItemDetailBaseSwitchItemButton baseSwitchItemButton_ { get; set; } = null!;
    /// <summary>The panel with all texts about the item.</summary>
    public SceneObject targetPane_ { get; set; } = null!;
    public Label itemEffectText_ { get; set; } = null!;
    public ItemDetailBaseParamAttr baseParamAttr_ { get; set; } = null!;
    public ItemDetailBaseParamValue baseParamValue_ { get; set; } = null!;
    public SceneObject SkillExplanationPos { get; set; } = null!;
    /// <summary>The switch that locks the item. A locked item can be neither sold nor used up.</summary>
    public Toggle Lock { get; set; } = null!;
    public SceneObject detailButton_ { get; set; } = null!;

    /// <summary>The background of the item details if they open as a window. A screen of the hub has another background.</summary>
    public SceneObject dungeonBackGroundImage_ { get; set; } = null!;
    /// <summary>The back button of the item details if they open as a window. On a screen of the hub, the hub has its own.</summary>
    public SceneObject dungeonBackButton_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    /// <summary>Whether the player can lock or unlock the item now.</summary>
    bool CanBeLocked
    {
        get
        {
            bool isLockable = item_.IsEquipmentItem || item_.IsCrystal || item_.Lock;
            bool isInRun = Data.dungeon is { IsResultSequance: false };
            if (!isLockable || isInRun || Data.IsItemSellFlag) return false;
            bool isOwned = Data.GetItemDetailParameter((int)item_.XId).index != 0;
            bool isAway = baseCommon_.ownerPartyStatus_?.IsSearch() == true;
            return isOwned && !isAway;
        }
    }

    /// <summary>Opens the detail window of an item over the current screen.</summary>
    /// <param name="option"><c>Param</c> is an array: the item, and optionally the list of items to which the player can switch.</param>
    /// <returns>A promise that settles when the window is closed.</returns>
    public static Promise<ScreenLocker.ModalInfo> Open(FrameOption option) => Modal.Open<GroundItemDetailCraft>(Template, detail =>
    {
        detail.dungeonBackButton_.Active = true;
        detail.dungeonBackGroundImage_.Active = true;
        var param = (object?[])option.Param!;
        detail.Show(((Item)param[0]!).Copy(), param.ElementAtOrDefault(1) as IReadOnlyList<Item>);
        if (option.GetStringParam("Type", "") == "vestrel") detail.ShowCurrency();
    });

    /// <summary>Returns whether the request has anything to show. An order that was already carried out cannot be opened again.</summary>
    protected override bool IsThere(FrameOption opt) => opt.Param is not (null or CraftOrder { IsDone: true });

    public override void OnStartFrame(FrameOption opt)
    {
        // Hide the background and the back button, which are only for a window. A screen of the hub uses those of the hub.
        dungeonBackButton_.Active = false;
        dungeonBackGroundImage_.Active = false;
        opt.InfoButtonEntry = "talkhelp_strength_craft";
        order = opt.Param as CraftOrder;
        bool makesItems = order != null;
        createMultipleNumber_.Active = false;
        // If items are made, hide the picture of the item and the panel with its texts until this is done.
        baseCommon_.Object.Active = !makesItems;
        Production.SetHidden(targetPane_, makesItems);
        if (makesItems) BeginCraft(opt);
        else ShowRequestedItem(opt);
    }

    void ShowRequestedItem(FrameOption opt)
    {
        // The first value is the item, and the second one the list from which the player has chosen it.
        var param = opt.Param as object?[] ?? [];
        if (param.FirstOrDefault() is not Item item) return;
        var list = param.ElementAtOrDefault(1) as IReadOnlyList<Item>;
        opt.Caption = new XString.ID(ITEM_DETAILS_EXHAUSTION__CAPTION).Get();
        Show(item.Copy(), list);
    }

    public void OnLockChange(bool isOn)
    {
        Data.SetItemCheckStatus(item_.XId, isOn);
        item_.Lock = isOn;
        GroundItemListManager.SetForceUpdate((int)item_.XId);
        SoundSystem.Instance.PlaySe(isOn ? "SE_SYS_ITEM_LOCK_ON" : "SE_SYS_ITEM_LOCK_OFF");
        UiaData.Instance.SaveGameDataJSONtoServer();
    }

    public void OnDetailButton() =>
        UiaData.Instance.GetInformationDetailOrOriginalTemplateURL(Data.GetItemNoticeWebTarget(item_.Id)).Done(address => DialogWebView.Open(address));

    public void OnButtonBack() => ScreenLocker.Close(this);
    public void OnModalBackKeyPushed() => OnButtonBack();

    protected override void OnCreate() => baseParamValue_.MakeWindow(SkillExplanationPos);

    /// <summary>Shows another item of the list. The back key then leads to the list, and not to the item before.</summary>
    void OnSwitchItem(Item item)
    {
        // The item details open as a window or as a screen of the hub. Only the window has a back button of its own.
        bool isWindow = dungeonBackButton_.Active;
        if (isWindow)
        {
            Show(item.Copy(), itemList_);
            return;
        }
        // The hub does not open an address that is open already. So add the time, which makes the address a new one.
        GroundMain.SetFrame($"{Template}?Mode=detail&t={GameData.GetNow().Millisecond}", new() { Param = new object?[] { item, itemList_ } });
        // Remove the details of the previous item from the history, so that the back button leads to the list.
        GroundMain.ClearHistorySince(ItemListPath);
    }

    void Show(Item item, IReadOnlyList<Item>? list)
    {
        item_ = item;
        itemList_ = list;
        // Only items that the player owns have an XId. For others, read the values that all items of this kind have.
        bool isOwned = item.XId > 0;
        if (isOwned) item.ReadBaseParameterByXid((int)item.XId);
        else if (item.Name == "") item.ReadBaseParameterByIndex((int)item.Id);
        baseCommon_.SetCommon(item);
        baseSwitchItemButton_.Setup(item, list, OnSwitchItem);
        string explanation = Data.GetItemExplanationString(item.Id);
        itemEffectText_.Text = string.IsNullOrEmpty(explanation) ? item.Desc : explanation;
        var starsAndTerrain = baseParamAttr_;
        var valuesAndSkills = baseParamValue_;
        bool isAboutWantedPerson = item.IsWanted;
        starsAndTerrain.Object.Active = item.IsEquipmentItem || isAboutWantedPerson;
        valuesAndSkills.Object.Active = item.IsEquipmentItem;
        starsAndTerrain.ValueSet(item);
        valuesAndSkills.ValueSet(item);
        Lock.Object.Parent!.Active = CanBeLocked;
        Lock.SetSilently(item.Lock);
        detailButton_.Active = HasWebPage(item);
    }

    /// <summary>Returns whether to show the button for a web page with more about the item. It is hidden while the player sells items.</summary>
    static bool HasWebPage(Item item)
    {
        if (Data.IsItemSellFlag) return false;
        bool isKindWithPages = item.KindIndex is dg.item.kind.Index.STONE or dg.item.kind.Index.ELEMENT or dg.item.kind.Index.WANTED;
        return isKindWithPages && Data.GetItemNoticeWebTarget(item.Id) != "";
    }

    void ShowCurrency()
    {
        baseCommon_.itemOnePictureImage_.Show(IconManager.GetItemPicture(CurrencyPicture, baseCommon_.Object));
        baseCommon_.itemNameText_.Text = Words.Of(ITEM_DETAIL_VESTREL_NAME);
        baseCommon_.itemIndexNum_.Text = "";
        itemEffectText_.Text = Words.Of(ITEM_DETAIL_VESTREL_EXPLANATION);
    }
}
