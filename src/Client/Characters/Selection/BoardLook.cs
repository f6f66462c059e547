using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Client.Hub.CharacterSelectMode;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The texts, voices and sort settings of the character list. There is one set for each purpose of the list.</summary>
sealed record BoardLook(SortOption.Mode Sort, MESSAGE_MD_COMMON Caption = CHARCTER_SELECT_BASE_BORAD__CAPTION_SELL)
{
    public MESSAGE_MD_COMMON? Subcaption { get; init; }
    public string? TalkHelp { get; init; }
    public string? EntryVoice { get; init; }
    /// <summary>The name of the hint that explains the list when the player opens it for the first time; null for no hint.</summary>
    public string? Hint { get; init; }
    /// <summary>The text of an empty list.</summary>
    public MESSAGE_MD_COMMON EmptyListText { get; init; } = CHARCTER_SELECT_BASE_BORAD__TEXT_NOBODY;

    public static BoardLook Of(CharacterSelectMode mode) => mode switch
    {
        SelectTypeNormal => Warehouse with { Hint = "CHARACTER_SELECT_START" },
        SelectTypeCharcterSale => Warehouse,
        SelectTypeCharcterStrengtheningTarget => new(SortOption.Mode.CharacterStreangthBase, CHARCTER_SELECT_BASE_BORAD__CAPTION_MERGE_BASE)
        {
            Subcaption = CHARCTER_SELECT_BASE_BORAD__CAPTION_MERGE_BASE_SECOND, TalkHelp = "talkhelp_strength_chara",
            EntryVoice = "VO_092_SHOP_02", Hint = "CHARACTER_SELECT_STRENGTHEN_START", EmptyListText = CHARCTER_SELECT_BASE_BORAD__TEXT_NOBODY_MERGE,
        },
        SelectTypeCharcterStrengtheningSet => new(SortOption.Mode.CharacterStreangthMaterial, CHARCTER_SELECT_BASE_BORAD__CAPTION_MERGE_TRAINER),
        SelectTypeCharcterOverLimitTarget => new(SortOption.Mode.CharacterLimitBreakBase, CHARCTER_SELECT_BASE_BORAD__CAPTION_BREAKTHROUGH_BASE)
        {
            Subcaption = CHARCTER_SELECT_BASE_BORAD__CAPTION_BREAKTHROUGH_BASE_SECOND, TalkHelp = "talkhelp_strength_limit_break",
            EntryVoice = "VO_092_SHOP_10", Hint = "CHARACTER_SELECT_OVERLIMIT_START", EmptyListText = CHARCTER_SELECT_BASE_BORAD__TEXT_NOBODY_BREAKTHROUGH,
        },
        SelectTypeCharcterOverLimitSet => new(SortOption.Mode.CharacterLimitBreakMaterial, CHARCTER_SELECT_BASE_BORAD__CAPTION_BREAKTHROUGH_TRAINER),
        SelectTypeCharcterAwakeTarget => new(SortOption.Mode.CharacterAwaking, CHARCTER_SELECT_BASE_BORAD__CAPTION_AWAKENING_BASE)
        {
            Subcaption = CHARCTER_SELECT_BASE_BORAD__CAPTION_AWAKENING_BASE_SECOND, TalkHelp = "talkhelp_strength_chara_awake",
            EntryVoice = "VO_092_SHOP_06", Hint = "CHARACTER_SELECT_AWAKE_START", EmptyListText = CHARCTER_SELECT_BASE_BORAD__TEXT_NOBODY_AWAKENING,
        },
        SelectTypeUserInfomation => new(SortOption.Mode.CharacterSelect) { Subcaption = PLAYER_INFOMATION__CAPTION_SECOND },
        SelectTypeScenarioDetail => new(SortOption.Mode.CharacterEpisode, CATALOG_EPISODE__CAPTION)
        {
            Subcaption = CATALOG_EPISODE_LIST__CAPTION_SECOND, EmptyListText = CATALOG_EPISODE_LIST__TEXT_NOBODY,
        },
        _ => new(SortOption.Mode.CharacterSelect),
    };

    static BoardLook Warehouse => new(SortOption.Mode.CharacterSelect)
    {
        Subcaption = CHARCTER_SELECT_BASE_BORAD__CAPTION_SELL_SECOND, TalkHelp = "talkhelp_warehouse_chara",
    };
}
