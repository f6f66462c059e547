using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

// What the list is opened for, and how the screen looks then.
public sealed partial class GroundItemListManager
{
    public enum ViewMode
    {
        Default, Bag, Sell, CraftStrengthening, CraftAwake, CraftSKill, CraftOne, Equip, Disassemble, HomeItem, Recipe, CraftLimitBreak, CraftLimitBreakCrystal,
    }

    /// <summary>The tabs, by their numbers.</summary>
    const int Equipment = 1, Consumables = 2, Crystals = 3;

    /// <summary>Room that the hub's header and menu take, with values or a note below the header and without, and the tabs.</summary>
    const float HighTop = 108, LowTop = 152, ListBottom = 24, MenuRoom = 116, TabRoom = 74, Gap = 12;

    /// <param name="Help">What the header's question mark opens.</param>
    /// <param name="Tab">What is listed.</param>
    sealed record Purpose(ViewMode Mode, MESSAGE_MD_COMMON Caption, MESSAGE_MD_COMMON? Second = null, string? Help = null, int Tab = Equipment);

    static readonly Purpose browsing = new(ViewMode.Default, ITEM_LIST__CAPTION, ITEM_LIST__CAPTION_SECOND, "talkhelp_warehouse_item");

    /// <summary>By "mode" in the address.</summary>
    static readonly Dictionary<string, Purpose> purposes = new()
    {
        ["default"] = browsing,
        ["equip"] = new(ViewMode.Equip, TEAM_EDIT__CAPTION_EQUIPMENT, Help: "LIST_EDIT"),
        ["equip_party"] = new(ViewMode.Equip, TEAM_EDIT__CAPTION_EQUIPMENT, Help: "LIST_EDIT"),
    };

    /// <summary>The tab that was open last, wherever the list is shown.</summary>
    static int filterMode = Equipment;

    ViewMode viewMode;
    SortOption.Mode sortMode_;
    SortOption itemSortOption = new();

    /// <summary>What stands above or below the list in some modes.</summary>
    public SceneObject[] Panels { get; set; } = [];

    bool HasTabs => viewMode == ViewMode.Default;

    /// <summary>The sort dialog warns of orders that mean nothing for it.</summary>
    static SortOption.ItemMode SortedKind => filterMode switch
    {
        Consumables => SortOption.ItemMode.ConsumeItem,
        Crystals => SortOption.ItemMode.Crystal,
        _ => SortOption.ItemMode.EquipItem,
    };

    /// <summary>Addresses come from outside too: one that makes no sense shows the plain list.</summary>
    void Begin(FrameOption opt)
    {
        string mode = opt.GetStringParam("mode", "default");
        var purpose = purposes.GetValueOrDefault(mode, browsing);
        if (purpose.Mode == ViewMode.Equip && !BeginEquip(opt, isForParty: mode == "equip_party")) purpose = browsing;
        (opt.Caption, opt.InfoButtonEntry, opt.Particle) = (new XString.ID(purpose.Caption).Get(), purpose.Help, FrameParticleType.Ash);
        if (purpose.Second is { } second) opt.Subcaption = new XString.ID(second).Get();
        opt.HeaderItems = purpose.Mode == ViewMode.Default ? [HeaderItem.Gold] : [];
        filterMode = purpose.Tab;
        SetMode(purpose.Mode);
        if (Data.IsTutorialFlag) itemSortOption = new() { SortType = SortOption.Type.Item, ItemSortKey = ItemSortKey.Timestamp, SortOrder = SortOrder.Desc };
        Data.IsTutorialFlag = false;
        updateItemInfo();
    }

    public void SetMode(ViewMode viewmode)
    {
        viewMode = viewmode;
        sortMode_ = SortOption.Mode.ItemSelect;
        itemSortOption = SortOption.GetSortOptionByMode(sortMode_);
        Arrange();
    }

    public void OnClickFilterTabButton(int mode)
    {
        if (mode != filterMode) List.ResetScrollBar(true);
        filterMode = mode;
        updateItemInfo();
    }

    static string? HintOf(ViewMode mode) => mode switch
    {
        ViewMode.Default => "ITEM_LIST_START",
        _ => null,
    };

    (SceneObject? Header, SceneObject? Footer) PanelsNow => viewMode switch
    {
        ViewMode.Equip => (EquipPanel.Object, EquipFooter_),
        _ => default,
    };

    /// <summary>The list takes the room that panels and tabs leave.</summary>
    void Arrange()
    {
        var (header, footer) = PanelsNow;
        foreach (var panel in Panels) panel.Active = panel == header || panel == footer;
        commonTab_.Object.Active = HasTabs;
        commonTab_.SetTabNumber(filterMode - 1);
        float top = HasTabs ? LowTop : HighTop, above = header != null ? header.Rect!.Size.Y + Gap : HasTabs ? TabRoom : 0;
        Card.Rect!.Fill(new(16, top + above, 16, ListBottom + (footer != null ? footer.Rect!.Size.Y + Gap : MenuRoom)));
    }
}
