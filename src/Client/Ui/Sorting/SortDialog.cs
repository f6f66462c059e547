using Quorlane.Client.Ui.Lists;
using static Quorlane.Client.Ui.Sorting.SortOption;

namespace Quorlane.Client.Ui.Sorting;

/// <summary>The dialog in which the player chooses how a list is sorted and filtered.</summary>
public sealed class SortDialog : Modal<SortOption>
{
    /// <param name="ItemMode">The kind of items in the list. The dialog warns the player if the chosen sort key does not suit these items.</param>
    public sealed record Option(Mode Mode, ItemMode ItemMode = ItemMode.None)
    {
        public bool BeginsWithFilter { get; init; }
    }

    static readonly ItemSortKey[]
        sortKeysOnlyConsumable = [ItemSortKey.Category, ItemSortKey.Gold, ItemSortKey.Name, ItemSortKey.Count],
        sortKeysOnlyCrystal = [ItemSortKey.Name, ItemSortKey.Level, ItemSortKey.Tz, ItemSortKey.Timestamp, ItemSortKey.Gold];

    /// <summary>The emoji and the name on each filter button for consumable items, in the order of <see cref="EquipFilterType"/>.</summary>
    static readonly (string Emoji, MESSAGE_MD_COMMON Name)[] consumableFilters =
    [
        ("IC38", MESSAGE_MD_COMMON.SORT_DIALOG__FILTER_FOOD), ("IC33", MESSAGE_MD_COMMON.SORT_DIALOG__FILTER_POTION),
        ("IC34", MESSAGE_MD_COMMON.SORT_DIALOG__FILTER_SCROLL), ("IC35", MESSAGE_MD_COMMON.SORT_DIALOG__FILTER_WAND),
        ("IC36", MESSAGE_MD_COMMON.SORT_DIALOG__FILTER_STONE), ("IC51", MESSAGE_MD_COMMON.SORT_DIALOG__FILTER_OTHER),
    ];

    const int SortTab = 0, FilterTab = 1;

    Option opt_ = new(default);
    SortOption result_ = new();

    public CommonTab Tab { get; set; } = null!;
    public SceneObject SortPanel { get; set; } = null!;
    public SceneObject FilterPanel { get; set; } = null!;
    public SceneObject SortContent { get; set; } = null!;
    public PoolBehaviour SortButtonPool { get; set; } = null!;
    public Label SortOrderText { get; set; } = null!;
    public SortFilterGroup FilterGroupClass { get; set; } = null!;
    public SortFilterGroup FilterGroupRarity { get; set; } = null!;
    public SortFilterGroup FilterGroupTz { get; set; } = null!;
    public SortFilterGroup FilterGroupEquip { get; set; } = null!;

    protected override SortOption BackAnswer => TakeChoice(isOk: false);

    /// <summary>Opens the dialog. Resolves with the settings, which are already saved if <see cref="SortOption.Ok"/> is true.</summary>
    public static Promise<SortOption> Open(Option opt) =>
        Open<SortDialog>("menu/SortDialog", dialog => dialog.DoOpen(opt));

    public void OnSortTabClick() => ShowTab(SortTab);
    public void OnFilterTabClick() => ShowTab(FilterTab);
    public void OnCloseClick() => Close(false);

    public void OnSortOrderClick()
    {
        result_.SortOrder = result_.SortOrder == SortOrder.Desc ? SortOrder.Asc : SortOrder.Desc;
        Redraw();
    }

    public void OnOkClick()
    {
        if (FindCaution() is not { } caution)
        {
            Close(isOk: true);
            return;
        }
        CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(caution)).Done(answer =>
        {
            if (answer == CommonDialog.PositiveButton) Close(isOk: true);
        });
    }

    /// <summary>Returns a warning if the chosen key cannot sort the kind of items in the list; null if it can.</summary>
    MESSAGE_MD_COMMON? FindCaution() => opt_.ItemMode switch
    {
        ItemMode.EquipItem when result_.ItemSortKey == ItemSortKey.None => MESSAGE_MD_COMMON.SORT_DIALOG__DIALOG_CAUTION_EQUIPMENT,
        ItemMode.ConsumeItem when !sortKeysOnlyConsumable.Contains(result_.ItemSortKey) => MESSAGE_MD_COMMON.SORT_DIALOG__DIALOG_CAUTION_ITEM,
        ItemMode.Crystal when !sortKeysOnlyCrystal.Contains(result_.ItemSortKey) => MESSAGE_MD_COMMON.SORT_DIALOG__DIALOG_CAUTION_CRYSTAL,
        _ => null,
    };

    void DoOpen(Option opt)
    {
        opt_ = opt;
        var current = GetSortOptionByMode(opt.Mode);
        bool isForTitles = opt.Mode == Mode.ItemTitle;
        result_ = new()
        {
            SortType = current.SortType, SortOrder = current.SortOrder, CharacterSortKey = current.CharacterSortKey, ItemSortKey = current.ItemSortKey,
            // XTitle tells that the list contains the titles of the player.
            XTitle = isForTitles,
        };
        FillFilters(current);
        HideUselessFilters(current.SortType);
        // Titles cannot be filtered, so they need no tabs for sorting and filtering.
        Tab.Object.Active = !isForTitles;
        ShowTab(opt.BeginsWithFilter && !isForTitles ? FilterTab : SortTab);
    }

    void FillFilters(SortOption current)
    {
        FilterGroupClass.Fill(AllClasses, current.ClassFilter, LookOfClass);
        FilterGroupRarity.Fill(AllRarities, current.RarityFilter, LookOfRarity);
        // "Tz" stands for terrain, and "Equip" for the kind of a consumable item.
        FilterGroupTz.Fill(AllTzs, current.TzFilter, LookOfTerrain);
        FilterGroupEquip.Fill(AllEquips, current.EquipFilter, LookOfKind);
    }

    void HideUselessFilters(SortOption.Type type)
    {
        // Home items are kept outside the warehouse. They can be filtered neither by terrain nor by kind.
        bool isForHomeItems = opt_.Mode == Mode.ItemHomeItem;
        FilterGroupTz.Object.Active = !isForHomeItems;
        FilterGroupEquip.Object.Active = type == SortOption.Type.Item && !isForHomeItems;
    }

    // The following methods return the icon and the name on the button for one choice of a filter.

    static (Sprite?, string) LookOfClass(dg.xclass.Index index) => (IconManager.GetClassIcon(index), GameData.Instance.GetClassName(index));

    static (Sprite?, string) LookOfRarity(int stars) => (IconManager.GetUiICon($"Ui_Icon_ItemIconStar_Normal_0{stars}"), "");

    static (Sprite?, string) LookOfTerrain(dg.terrain.Index index) => (IconManager.GetUiICon($"Ui_Icon_ItemAreaIcon_{index}"), TerrainName(index));

    static (Sprite?, string) LookOfKind(EquipFilterType type)
    {
        var (emoji, name) = consumableFilters[(int)type];
        return (EmojiIconResources.InfoByTag[emoji].Sprite, Words.Of(name));
    }

    static string TerrainName(dg.terrain.Index index) =>
        index == dg.terrain.Index.NONE ? Words.Of(MESSAGE_MD_COMMON.SORT_DIALOG_FILTER_DISABLE) : GameData.Instance.GetTerrainName(index);

    void ShowTab(int number)
    {
        Tab.SetTabNumber(number);
        SortPanel.Active = number == SortTab;
        FilterPanel.Active = number == FilterTab;
        Redraw();
    }

    void Redraw()
    {
        SortOrderText.Text = result_.GetSortOrderName();
        SortButtonPool.ReleaseAll();
        if (result_.SortType == SortOption.Type.Item)
        {
            foreach (var key in ItemKeys) AddKey((int)key, ItemSortKeyMessageId, key == result_.ItemSortKey, () => result_.ItemSortKey = key);
            return;
        }
        foreach (var key in CharacterKeys)
            AddKey((int)key, CharacterSortKeyMessageId, key == result_.CharacterSortKey, () => result_.CharacterSortKey = key);
    }

    ItemSortKey[] ItemKeys => opt_.Mode switch
    {
        Mode.ItemHomeItem => HomeItemSortKeys,
        Mode.ItemTitle => TitleItemSortKeys,
        _ => AllItemSortKeys,
    };

    CharacterSortKey[] CharacterKeys => opt_.Mode switch
    {
        <= Mode.CharacterTeamEdit => AllCharacterSortKeys,
        Mode.CharacterEpisode => EposodeCharacterSortKeys,
        _ => FriendCharacterSortKeys,
    };

    void AddKey(int key, MESSAGE_MD_COMMON[] names, bool isChosen, Action choose)
    {
        var button = SortButtonPool.Create(SortContent, active: true);
        button.MoveToFront();
        button.Name = $"Button:{key}";
        button.Part<Label>("Text").Text = Words.Of(names[key]);
        button.Part("FrameOn").Active = isChosen;
        UIUtility.SetEventListener(button.Get<AppButton>()!.Click, () =>
        {
            choose();
            Redraw();
        });
    }

    void Close(bool isOk) => Close(TakeChoice(isOk));

    /// <summary>Returns the chosen settings. Also saves them if the player has confirmed the dialog.</summary>
    SortOption TakeChoice(bool isOk)
    {
        var classes = FilterGroupClass;
        var rarities = FilterGroupRarity;
        var terrains = FilterGroupTz;
        var kinds = FilterGroupEquip;
        result_.Ok = isOk;
        result_.HasAllClassFileter = classes.HasAll;
        result_.ClassFilter = classes.Chosen<dg.xclass.Index>();
        result_.HasAllRarityFileter = rarities.HasAll;
        result_.RarityFilter = rarities.Chosen<int>();
        result_.HasAllTzFileter = terrains.HasAll;
        result_.TzFilter = terrains.Chosen<dg.terrain.Index>();
        result_.HasAllEquipFileter = kinds.HasAll;
        result_.EquipFilter = kinds.Chosen<EquipFilterType>();
        bool showsEverything = classes.HasAll && rarities.HasAll && terrains.HasAll && kinds.HasAll;
        result_.FilterEnabled = !showsEverything;
        if (isOk) SaveSortOption(opt_.Mode, result_);
        return result_;
    }
}
