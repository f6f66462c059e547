using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>Shows any reward as an icon: an item, a character or jewels. Set the options before the reward.</summary>
public sealed class RewardThumbnail : Component
{
    ItemThumbnail? itemThumbnail_;
    CharacterThumbnail? characterThumbnail_;
    VestrelThumbnail? vestrelThumbnail_;
    KorvoRewardParameter? reward_;
    KorvoGiftRewardResult? gift_;
    int vestrel_;

    public bool ShowDetailOnClick { get; set; } = true;
    public bool ShowDetailOnLongTap { get; set; } = true;
    /// <summary>Whether a small icon shows the terrain for which an item has awakened.</summary>
    public bool ShowMiniIcons { get; set; } = true;
    public bool ShowRarity { get; set; } = true;
    public bool ShowName { get; set; }
    /// <summary>Whether the icon is dimmed, for example because the player already has the reward.</summary>
    public bool ShowDisable { get; set; }
    public bool ShowNumberYellow { get; set; }
    public bool ShowUnreleasableImage
    {
        get;
        set
        {
            field = value;
            if (itemThumbnail_ == null) return;
            itemThumbnail_.ShowUnreleasableImage = value;
            itemThumbnail_.Redraw();
        }
    }

    public UiEvent OnClick { get; set; } = new();
    public UiEvent OnLongTap { get; set; } = new();

    /// <summary>The name of the item or character that was shown last.</summary>
    public string RewardName { get; private set; } = "";

    /// <summary>The reward that the icon shows. Null if the icon shows a <see cref="Gift"/> or <see cref="Vestrel"/> instead.</summary>
    [NotAuthored]
    public KorvoRewardParameter? Reward
    {
        get => reward_;
        set
        {
            Clear();
            reward_ = value;
            DrawReward(value);
        }
    }

    /// <summary>
    /// The gift that the icon shows, such as a present or the reward of a mission. Null if the icon shows a <see cref="Reward"/> or <see cref="Vestrel"/>
    /// instead.
    /// </summary>
    [NotAuthored]
    public KorvoGiftRewardResult? Gift
    {
        get => gift_;
        set
        {
            Clear();
            gift_ = value;
            DrawGift(value);
        }
    }

    /// <summary>The amount of the premium currency that the icon shows. 0 while the icon shows a <see cref="Reward"/> or <see cref="Gift"/>.</summary>
    [NotAuthored]
    public int Vestrel
    {
        get => vestrel_;
        set
        {
            Clear();
            vestrel_ = value;
            DrawVestrel(value);
        }
    }

    /// <summary>Returns the name of the reward; empty if it has none.</summary>
    public string GetRewardGiftName()
    {
        if (gift_ != null) return NameOf(gift_);
        if (reward_ != null) return NameOf(reward_);
        return vestrel_ > 0 ? VestrelName : "";
    }

    static string VestrelName => Words.Of(MESSAGE_MD_COMMON.MISSION_DIALOG_REWARD_VESTREL_TEXT);

    static string NameOf(KorvoGiftRewardResult gift)
    {
        if (gift.itemIndex > 0) return ItemOf(gift.itemIndex).Name;
        if (gift.creatureXID > 0 || gift.creatureIndex > 0) return CharacterOf(gift).Name;
        if (gift.recipeIndex > 0) return ItemOf(gift.recipeIndex).Name;
        if (gift.xtitleIndex != 0) return GameData.KorvoCharToString(gift.xtitleName);
        // Vellin is the money.
        if (gift.vellin != 0) return ItemOf(Const.ItemIndex.MONEY_EN).Name;
        return gift.guildPoint != 0 ? ItemOf(Const.ItemIndex.GUILD_EXP).Name : "";
    }

    static string NameOf(KorvoRewardParameter reward)
    {
        if (reward.itemIndex > 0) return ItemOf(reward.itemIndex).Name;
        if (reward.creatureIndex > 0) return GameData.KorvoCharToString(reward.creatureName);
        if (reward.recipeIndex > 0) return ItemOf(reward.recipeIndex).Name;
        if (reward.xtitleIndex > 0) return GameData.KorvoCharToString(reward.xtitleName);
        return reward.magicCount != 0 ? VestrelName : "";
    }

    /// <summary>Destroys the icons, because they still have actions that were added for the last reward.</summary>
    public void ResetObjects()
    {
        foreach (var icon in new Component?[] { itemThumbnail_, characterThumbnail_, vestrelThumbnail_ }) icon?.Object.Destroy();
        itemThumbnail_ = null;
        characterThumbnail_ = null;
        vestrelThumbnail_ = null;
    }

    /// <summary>Hides the old reward. An icon can show only one reward, although several properties can set it.</summary>
    void Clear()
    {
        reward_ = null;
        gift_ = null;
        vestrel_ = 0;
        foreach (var icon in new Component?[] { itemThumbnail_, characterThumbnail_, vestrelThumbnail_ })
            if (icon != null) icon.Object.Active = false;
    }

    void DrawReward(KorvoRewardParameter? reward)
    {
        if (reward == null) return;
        if (reward.itemIndex != 0) DrawItem(ItemOf(reward.itemIndex), Math.Max(1, (int)reward.itemCount));
        else if (reward.xtitleIndex != 0) DrawItem(TitleOf(reward.xtitleIndex), 1);
        else if (reward.creatureIndex != 0) DrawCharacter(CharacterOf(reward.creatureIndex, reward.creatureLevel), Math.Max(1, (int)reward.creatureCount));
        else if (reward.recipeIndex != 0) DrawItem(ItemOf(reward.recipeIndex), Math.Max(1, (int)reward.itemCount), isRecipe: true);
        // magicCount is an amount of vestrel, the premium currency.
        else if (reward.magicCount != 0) DrawVestrel(reward.magicCount);
    }

    void DrawGift(KorvoGiftRewardResult? gift)
    {
        if (gift == null) return;
        if (gift.itemIndex != 0) DrawItem(ItemOf(gift.itemIndex), Math.Max(1, (int)gift.itemCount));
        else if (gift.xtitleIndex != 0) DrawItem(TitleOf((uint)gift.xtitleIndex), count: null);
        else if (gift.creatureXID != 0 || gift.creatureIndex != 0) DrawCharacter(CharacterOf(gift), gift.creatureCount, CharacterThumbnail.ViewMode.Easy);
        else if (gift.recipeIndex != 0)
        {
            var recipe = ItemOf(gift.recipeIndex);
            recipe.Name = GameData.KorvoCharToString(gift.recipeName);
            DrawItem(recipe, Math.Max(1, (int)gift.itemCount), isRecipe: true);
        }
        // Vellin is the money.
        else if (gift.vellin != 0) DrawItem(ItemOf(Const.ItemIndex.MONEY_EN), gift.vellin);
        else if (gift.guildPoint != 0) DrawItem(ItemOf(Const.ItemIndex.GUILD_EXP), gift.guildPoint);
        else if (gift.guildEventPoint != 0) DrawItem(ItemOf(Const.ItemIndex.INDEX_STONE_GUILD_POINT_3), gift.guildEventPoint);
    }

    /// <param name="count">The number that the icon shows; null for none.</param>
    void DrawItem(Item item, int? count, bool isRecipe = false)
    {
        var icon = itemThumbnail_ ??= Make<ItemThumbnail>("Item");
        Prepare(icon, showsNumber: count != null);
        icon.ShowLevel = false;
        icon.ShowRarity = ShowRarity;
        icon.ShowMiniIcons = ShowMiniIcons;
        icon.ShowName = ShowName;
        icon.Disable = ShowDisable;
        icon.IsRecipe = isRecipe;
        icon.ShowUnreleasableImage = ShowUnreleasableImage;
        item.Count = count ?? 1;
        icon.Item = item;
        RewardName = item.Name;
    }

    void DrawCharacter(PartyStatus who, int count, CharacterThumbnail.ViewMode mode = CharacterThumbnail.ViewMode.Normal)
    {
        var icon = characterThumbnail_ ??= Make<CharacterThumbnail>("Character");
        // Do not open the details as a screen of the hub: if this icon is in a dialog, the dialog would cover that screen.
        icon.ShowTypeFrameBaseMode = false;
        Prepare(icon, showsNumber: count > 1);
        icon.Mode = mode;
        icon.Count = count;
        // "Unknown" dims the icon without showing a reason.
        icon.DisableState = ShowDisable ? CharacterThumbnail.DisableStateType.Unknown : CharacterThumbnail.DisableStateType.None;
        icon.PartyStatus = who;
        RewardName = who.Name;
    }

    void DrawVestrel(int amount)
    {
        vestrelThumbnail_ ??= MenuTemplate.Place("VestrelThumbnail", Object)?.Get<VestrelThumbnail>();
        if (vestrelThumbnail_ is not { } icon) return;
        icon.ShowName = ShowName;
        icon.ShowNumberYellow = ShowNumberYellow;
        icon.ShowDisable = ShowDisable;
        icon.ShowDetailOnClick = ShowDetailOnClick;
        icon.ShowDetailOnLongTap = ShowDetailOnLongTap;
        icon.Set(amount, thumbnailName: null);
        icon.Object.Active = true;
    }

    T Make<T>(string name) where T : Thumbnail, new()
    {
        var icon = new SceneObject(name, Object).Add<T>();
        icon.Rect.Size = new(122);
        return icon;
    }

    void Prepare(Thumbnail icon, bool showsNumber)
    {
        icon.ShowNumber = showsNumber;
        icon.ShowNumberYellow = ShowNumberYellow;
        icon.ShowDetailOnClick = ShowDetailOnClick;
        icon.ShowDetailOnLongTap = ShowDetailOnLongTap;
        icon.OnClick = OnClick;
        icon.OnLongTap = OnLongTap;
        icon.soundType_ = ShowDetailOnClick ? AppButton.SoundType.Decide : AppButton.SoundType.None;
        icon.Object.Active = true;
    }

    static Item ItemOf(uint index)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex((int)index);
        return item;
    }

    static Item TitleOf(uint index)
    {
        var title = new Item();
        title.ReadBaseParameterByXTitleIndex(index, 0);
        return title;
    }

    static PartyStatus CharacterOf(uint index, int level)
    {
        var who = new PartyStatus();
        who.ReadBaseParameter((dg.creature.Index)index, Math.Max(1, level));
        return who;
    }

    /// <summary>Returns the character of a gift. A character that only serves as a material is shown at its highest level.</summary>
    static PartyStatus CharacterOf(KorvoGiftRewardResult gift)
    {
        uint index = gift.creatureIndex != 0 ? gift.creatureIndex : GameData.Instance.GetCreatureAttrParameterOnGround((int)gift.creatureXID).index;
        var who = CharacterOf(index, gift.creatureLevel);
        bool isMaterial = who.GetCompositType() is COMPOSIT_TYPE_LUCK or COMPOSIT_TYPE_EXPERIENCE or COMPOSIT_TYPE_BREAKTHROUGH;
        return isMaterial ? CharacterOf(index, who.GetMaxLevel()) : who;
    }
}
