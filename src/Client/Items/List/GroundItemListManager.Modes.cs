using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

// This part of the class sets the screen up for one of its purposes, such as selling items or choosing equipment.
public partial class GroundItemListManager
{
    public enum ViewMode
    {
        Default, Bag, Sell, CraftStrengthening, CraftAwake, CraftSKill, CraftOne, Equip, Disassemble, HomeItem, Recipe, CraftLimitBreak, CraftLimitBreakCrystal,
    }

    // The ids of the tabs.
    const int EquipmentTab = 1, ConsumablesTab = 2, CrystalsTab = 3;

    // The height of the header. It is higher if it shows a note or several values, such as the player's money.
    const float HeaderHeight = 108, HeaderHeightWithNote = 152, HeaderHeightWithValues = 212;
    const float MenuHeight = 140, TabHeight = 74, LowerEdge = 24, SideMargin = 16, Gap = 12;

    /// <summary>The settings of the list for one purpose, such as selling items.</summary>
    /// <param name="Subcaption">The text below the caption; null for none.</param>
    /// <param name="HelpPage">The help page that the question mark opens; null for none.</param>
    /// <param name="Tab">The tab that opens first; 0 for the tab that was open last.</param>
    /// <param name="Voice">The voice that welcomes the player; null for none.</param>
    /// <param name="Hint">The hint that explains the screen at the first visit; null for none.</param>
    sealed record Purpose(
        ViewMode Mode, MESSAGE_MD_COMMON Caption, MESSAGE_MD_COMMON? Subcaption = null, string? HelpPage = null, int Tab = EquipmentTab, string? Voice = null, string? Hint = null)
    {
        public HeaderItem[] HeaderItems { get; init; } = [];
        /// <summary>The text of an empty list.</summary>
        public MESSAGE_MD_COMMON EmptyText { get; init; } = ITEM_LIST__TEXT_NOTHING;
    }

    /// <summary>The settings for each purpose of the screen. The path that opens the screen names the purpose in "mode" and sometimes "type".</summary>
    static readonly Dictionary<string, Purpose> purposes = new()
    {
        ["default"] = new(ViewMode.Default, ITEM_LIST__CAPTION, ITEM_LIST__CAPTION_SECOND, "talkhelp_warehouse_item", Hint: "ITEM_LIST_START") { HeaderItems = [HeaderItem.Gold] },
        ["bag"] = new(ViewMode.Bag, ITEM_BAG_EDIT__CAPTION, ITEM_BAG_EDIT__CAPTION_SECOND, "LIST_EDIT", ConsumablesTab) { EmptyText = ITEM_BAG_EDIT__TEXT_NOTHING },
        ["sell"] = new(ViewMode.Sell, ITEM_LIST__CAPTION, ITEM_LIST__CAPTION_SECOND, "talkhelp_warehouse_item", Tab: 0) { HeaderItems = [HeaderItem.Gold] },
        ["disassemble"] = new(ViewMode.Disassemble, ITEM_LIST_DISASSNBLE__CAPTION) { HeaderItems = [HeaderItem.Garakuta] },
        ["equip"] = new(ViewMode.Equip, TEAM_EDIT__CAPTION_EQUIPMENT, ITEM_LIST__CAPTION_SECOND_EQUIP, HelpPage: "LIST_EDIT") { EmptyText = ITEM_LIST__TEXT_NOTHING_EQUIP },
        ["equip_party"] = new(ViewMode.Equip, TEAM_EDIT__CAPTION_EQUIPMENT, ITEM_LIST__CAPTION_SECOND_EQUIP, HelpPage: "LIST_EDIT") { EmptyText = ITEM_LIST__TEXT_NOTHING_EQUIP },
        ["homeitem"] = new(ViewMode.HomeItem, HOME_ITEM_WINDOW__CAPTION, HelpPage: "LIST_PLAYER_INFO"),
        ["craft"] = new(ViewMode.CraftOne, GAME_MENU_ITEM_SELECT),
        ["craft_one"] = new(ViewMode.CraftOne, GAME_MENU_ITEM_SELECT),
        ["craft_strengthening"] = new(ViewMode.CraftStrengthening, ITEM_LIST_CRAFT_STRENGHENING__CAPTION, ITEM_LIST_CRAFT_STRENGHENING__CAPTION_SECOND, "talkhelp_strength_equip",
            Voice: "VO_102_SHOP_11", Hint: "ITEM_LIST_STRENGTHENING_START") { EmptyText = ITEM_LIST_CRAFT_STRENGHENING__TEXT_NOTHING },
        ["craft_awake"] = new(ViewMode.CraftAwake, ITEM_LIST_CRAFT_EQUIP_AWAKENING__CAPTION, ITEM_LIST_CRAFT_EQUIP_AWAKENING__CAPTION_SECOND, "talkhelp_strength_equip_awake",
            Voice: "VO_102_SHOP_15", Hint: "ITEM_LIST_AWAKE_START") { EmptyText = ITEM_LIST_CRAFT_EQUIP_AWAKENING__TEXT_NOTHING },
        ["craft_skill"] = new(ViewMode.CraftSKill, ITEM_LIST_CRAFT_EQUIP_AWAKENING_LEVEL_UP__CAPTION, ITEM_LIST_CRAFT_EQUIP_AWAKENING_LEVEL_UP__CAPTION_SECOND,
            "talkhelp_strength_equip_skill", Voice: "VO_102_SHOP_17", Hint: "ITEM_LIST_SKILL_LEVELUP_START") { EmptyText = ITEM_LIST_CRAFT_EQUIP_AWAKENING_LEVEL_UP__TEXT_NOTHING },
        ["craft_limitbreak"] = new(ViewMode.CraftLimitBreak, EQUIP_BREAKTHROUGH__CAPTION, EQUIP_BREAKTHROUGH__CAPTION_SECOND, "talkhelp_strength_equip_limit_break",
            Voice: "VO_102_SHOP_11", Hint: "ITEM_LIST_LIMITBREAK_START") { EmptyText = EQUIP_BREAKTHROUGH__TEXT_NOTHING },
        ["craft_limitbreak_crystal"] = new(ViewMode.CraftLimitBreakCrystal, EQUIP_BREAKTHROUGH__CAPTION, HelpPage: "talkhelp_strength_equip_limit_break", Tab: CrystalsTab)
            { EmptyText = EQUIP_BREAKTHROUGH__TEXT_NO_CRYSTAL },
        ["recipe"] = Recipes(CRAFT_SELECT_SYSTEM_ARMOR__CAPTION, ShopVoices.RecipesOpened, "CRAFT_RECIPE_LIST_ARMOR_START"),
        ["recipe weapon"] = Recipes(CRAFT_SELECT_SYSTEM_WEAPON__CAPTION),
        ["recipe jewelry"] = Recipes(CRAFT_SELECT_SYSTEM_JEWELRY__CAPTION, ShopVoices.RecipesOpened, "CRAFT_RECIPE_LIST_RING_START"),
        ["recipe expendables"] = Recipes(CRAFT_SELECT_SYSTEM_EXPENDABLES__CAPTION, ShopVoices.RecipesOpened, "CRAFT_RECIPE_LIST_OTHER_START"),
    };

    /// <summary>The tab that was open last. All item lists share it.</summary>
    static int openTab = EquipmentTab;

    Purpose purpose = purposes["default"];
    ViewMode viewMode;
    SortOption.Mode sortMode_;
    SortOption itemSortOption = new();

    /// <summary>All panels above and below the list. Each is only visible for certain purposes of the list, such as selling items.</summary>
    public SceneObject[] Panels { get; set; } = [];
    public SceneObject ListFooter { get; set; } = null!;

    /// <summary>The kind of items in the list. If a sort key makes no sense for them, the sort dialog warns the player.</summary>
    SortOption.ItemMode SortedKind => viewMode == ViewMode.HomeItem ? SortOption.ItemMode.None : openTab switch
    {
        ConsumablesTab => SortOption.ItemMode.ConsumeItem,
        CrystalsTab => SortOption.ItemMode.Crystal,
        _ => SortOption.ItemMode.EquipItem,
    };

    bool IsCraft => viewMode is ViewMode.Recipe or ViewMode.CraftOne or ViewMode.CraftStrengthening or ViewMode.CraftAwake or ViewMode.CraftSKill
        or ViewMode.CraftLimitBreak or ViewMode.CraftLimitBreakCrystal;

    public void OnChangeItemSellMode() => ChangeMode(ViewMode.Sell);
    public void OnChangeItemListMode() => ChangeMode(ViewMode.Default);
    public void OnOpenMaterialWindow() => GroundMain.Instance?.OnOpenSozaiWindow();

    public void OnClickFilterTabButton(int mode)
    {
        if (mode != openTab) List.ResetScrollBar(true);
        openTab = mode;
        updateItemInfo();
    }

    static Purpose Recipes(MESSAGE_MD_COMMON caption, string? voice = null, string? hint = null) =>
        new(ViewMode.Recipe, caption, CRAFT_SELECT_SYSTEM__CAPTION_SECOND, "talkhelp_strength_craft", Voice: voice, Hint: hint)
        {
            HeaderItems = [HeaderItem.Gold, HeaderItem.Garakuta],
        };

    /// <summary>Sets the screen up for the purpose that the request names. If the request is not valid, only lists the items.</summary>
    void SetUpPurpose(FrameOption opt)
    {
        ReadPurpose(opt);
        if (purpose.Mode == ViewMode.HomeItem) BeginHomeItems(opt);
        ReadWhatToList(opt);
        if (purpose.Tab != 0) openTab = purpose.Tab;
        SetMode(purpose.Mode);
        SetFrameOptions(opt);
        if (purpose.Voice is { } voice && !opt.IsBack) SoundSystem.Instance.GroundPlayVoice(voice);
        // In the tutorial, list the newest item first.
        if (Data.IsTutorialFlag) itemSortOption = new() { SortType = SortOption.Type.Item, ItemSortKey = ItemSortKey.Timestamp, SortOrder = SortOrder.Desc };
        Data.IsTutorialFlag = false;
        if (purpose.Mode == ViewMode.Bag) BeginPacking();
        else updateItemInfo();
    }

    void ReadPurpose(FrameOption opt)
    {
        string requestedPurpose = opt.GetStringParam("mode", "default");
        purpose = FindPurpose(requestedPurpose, opt.GetStringParam("type", ""));
        if (purpose.Mode != ViewMode.Equip) return;
        bool isRequestValid = BeginEquip(opt, isForParty: requestedPurpose == "equip_party");
        if (!isRequestValid) purpose = purposes["default"];
    }

    static Purpose FindPurpose(string mode, string type)
    {
        if (purposes.TryGetValue($"{mode} {type}", out var purposeOfType)) return purposeOfType;
        return purposes.GetValueOrDefault(mode) ?? purposes["default"];
    }

    /// <summary>Sets the caption, the header and the background of the screen.</summary>
    void SetFrameOptions(FrameOption opt)
    {
        opt.Caption = new XString.ID(purpose.Caption).Get();
        opt.HeaderItems = purpose.HeaderItems;
        opt.InfoButtonEntry = purpose.HelpPage;
        if (purpose.Subcaption is { } subcaption) opt.Subcaption = new XString.ID(subcaption).Get();
        opt.Background = IsCraft ? FrameBackgroundType.Item : FrameBackgroundType.Normal;
        opt.Particle = IsCraft ? FrameParticleType.Fire : FrameParticleType.Ash;
    }

    public void SetMode(ViewMode viewmode)
    {
        viewMode = viewmode;
        sellItems_.Clear();
        sortMode_ = SortModeForPurpose;
        ArrangePanels();
        itemSortOption = sortHeader_.ReadOption(sortMode_);
    }

    void ChangeMode(ViewMode mode)
    {
        SetMode(mode);
        updateItemInfo();
    }

    SortOption.Mode SortModeForPurpose => viewMode switch
    {
        ViewMode.Bag => SortOption.Mode.ItemBag,
        ViewMode.Disassemble => SortOption.Mode.ItemDisassemble,
        ViewMode.HomeItem => IsForTitles ? SortOption.Mode.ItemTitle : SortOption.Mode.ItemHomeItem,
        ViewMode.CraftStrengthening or ViewMode.CraftLimitBreak or ViewMode.CraftLimitBreakCrystal => SortOption.Mode.ItemStrengthBase,
        ViewMode.CraftAwake => SortOption.Mode.ItemStrengthAwake,
        ViewMode.CraftSKill => SortOption.Mode.ItemStrengthSkill,
        ViewMode.Recipe => recipeType switch
        {
            "weapon" => SortOption.Mode.ItemCraft_Arms,
            "jewelry" => SortOption.Mode.ItemCraft_Ring,
            "expendables" => SortOption.Mode.ItemCraft_Expendables,
            _ => SortOption.Mode.ItemCraft_Armor,
        },
        _ => SortOption.Mode.ItemSelect,
    };

    /// <summary>The panels above and below the list for the current purpose; null where there is none.</summary>
    (SceneObject? Header, SceneObject? Footer) PanelsForPurpose => viewMode switch
    {
        ViewMode.Default => (commonTab_.Object, ListFooter),
        ViewMode.Sell => (commonTab_.Object, SellPanel.Object),
        ViewMode.Disassemble => (null, DisassemblePanel.Object),
        ViewMode.Equip => (EquipPanel.Object, EquipFooter_),
        ViewMode.Bag => (BagPanel.Object, bagFooter_),
        ViewMode.HomeItem => IsForTitles ? (null, TitleFooter) : (homeItemCommonTab_.Object, null),
        ViewMode.CraftOne when choosesSeveral => (null, craftFooter_),
        ViewMode.CraftLimitBreakCrystal => (LimitBreakPanel.Object, limitbreakFooter_),
        ViewMode.Recipe => (craftRecipeHeader_.Object, null),
        _ => default,
    };

    /// <summary>Whether the list is visible. It is hidden if the player does not know any recipe yet.</summary>
    protected virtual bool HasList => viewMode != ViewMode.Recipe || knownRecipes.Count > 0;

    /// <summary>Shows the panels for the current purpose, and gives the list the space between them.</summary>
    void ArrangePanels()
    {
        var (upperPanel, lowerPanel) = PanelsForPurpose;
        foreach (var panel in Panels) panel.Active = panel == upperPanel || panel == lowerPanel;
        // The values of openTab start at 1, but commonTab_ counts from 0.
        commonTab_.SetTabNumber(openTab - 1);
        float top = HeightOfHeader();
        if (upperPanel != null) upperPanel.Rect!.AnchoredPosition = new(upperPanel.Rect.AnchoredPosition.X, -top);
        float bottom = lowerPanel == null ? MenuHeight : LowerEdge + lowerPanel.Rect!.Size.Y + Gap;
        Card.Rect!.Fill(new(SideMargin, top + HeightOf(upperPanel), SideMargin, bottom));
        Card.Active = HasList;
        bool isForRecipes = viewMode == ViewMode.Recipe;
        // Hide two parts in a list of recipes: the note for an empty list, because a panel replaces it, and the sort button.
        List.EmptyText!.Part("Note").Active = !isForRecipes;
        sortHeader_.Object.Active = !isForRecipes;
    }

    float HeightOfHeader()
    {
        if (purpose.HeaderItems.Length > 1) return HeaderHeightWithValues;
        bool hasNote = purpose.Subcaption != null || purpose.HeaderItems.Length > 0;
        return hasNote ? HeaderHeightWithNote : HeaderHeight;
    }

    static float HeightOf(SceneObject? upperPanel)
    {
        if (upperPanel == null) return 0;
        bool isTabs = upperPanel.Get<CommonTab>() != null;
        return isTabs ? TabHeight : upperPanel.Rect!.Size.Y + Gap;
    }
}
