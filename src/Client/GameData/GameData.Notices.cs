/*
 * Turns a result code of the game core into a dialog that tells the player why a request was
 * refused. Control runs one way: a code is looked up in the table of refusals, the text found
 * there is put into words, and a dialog with these words opens. There are two ways in. Code that
 * already holds a ResultCode can open the dialog directly and may wait for it to close, while
 * methods that send a message can pass the raw number through the int overload of ShowRefusal,
 * which opens a dialog only for a number other than 0 and hands the number back.
 */
using static Quorlane.Records.Const;
using static Quorlane.Records.Const.ResultCode;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>The texts that explain why the game core refuses a request. All other result codes share one general text.</summary>
    static readonly Dictionary<ResultCode, MESSAGE_MD_COMMON> refusals = new()
    {
        [EnterDungeonError_LocalStorageFileError] = MAP_DUNGEON__DIALOG_RUN_UNREADABLE,
        [EnterDungeonError_RunOfNewerGame] = MAP_DUNGEON__DIALOG_RUN_OF_NEWER_GAME,
        [SynthPartyError_ShortMoney] = CHARCTER_DETAIL_MERGE__DIALOG_MONEY_SHORT,
        [SynthPartyError_Limit] = CHARCTER_SELECT_BASE_BORAD_MERGE__DIALOG_CHARACTER_LEVEL_MAX,
        [SynthPartyError_Locked] = CHARCTER_DETAIL_MERGE__DIALOG_LOCKED_CHARACTER,
        [SynthPartyError_BadUnitStatus] = CHARCTER_DETAIL_MERGE__DIALOG_NOT_FOUND_IN_GROUND,
        [SynthPartyError_NoFeed] = CHARCTER_DETAIL_MERGE__DIALOG_TRAINER_ZERO,
        [SynthPartyError_ItemWarehouseFull] = CHARCTER_DETAIL_MERGE__DIALOG_ERROR_OVER_ITEM,

        [ItemEnhanceLevelError_LostItem] = GAME_MENU_CRAFT_STR_LOST_ITEM,
        [ItemEnhanceLevelError_LimitLevel] = EQUIP_LEVEL_UP__DIALOG_LEVEL_MAX,
        [ItemEnhanceLevelError_InvalidItem] = GAME_MENU_CRAFT_STR_INVALID_ITEM,
        [ItemEnhanceLevelError_LessMaterial] = GAME_MENU_CRAFT_STR_LESS_MATERIAL,
        [ItemEnhanceLevelError_LessMoney] = GAME_MENU_CRAFT_STR_NO_MONEY,

        [SynthItemError_ShortMoney] = CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_MONEY,
        [SynthItemError_ShortGarbage] = CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_GARAKUTA,
        [SynthItemError_LessMaterial] = CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_MATERIAL,
        [SynthItemError_ItemWarehouseFull] = CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_ITEM_WAREHOUSE_FULL,

        [ClassLevelError_LessMaterial] = GAME_MENU_CLASS_MANAGEMENT_SKILL_UNLOCK_ERROR_NO_SOZAI,
        [ClassLevelError_LessMoney] = GAME_MENU_CLASS_MANAGEMENT_SKILL_UNLOCK_ERROR_NO_MONEY,
        [ClassLevelError_MissingPedigreeChart] = GAME_MENU_CLASS_MANAGEMENT_MISSING_PEDINGREECHART,

        [ItemEnhanceAwakeError_LostItem] = GAME_MENU_CRAFT_AWAKE_LOST_ITEM,
        [ItemEnhanceAwakeError_LimitLevel] = GAME_MENU_CRAFT_AWAKE_LIMIT_LEVEL,
        [ItemEnhanceAwakeError_NotAwakeItem] = GAME_MENU_CRAFT_AWAKE_NOT_AWAKE_ITEM,
        [ItemEnhanceAwakeError_InvalidItem] = GAME_MENU_CRAFT_AWAKE_INVALID_ITEM,
        [ItemEnhanceAwakeError_LessMaterial] = GAME_MENU_CRAFT_AWAKE_NO_MATERIAL,
        [ItemEnhanceAwakeError_LessMoney] = GAME_MENU_CRAFT_AWAKE_NO_MONEY,
        [ItemEnhanceAwakeError_LessGarbage] = GAME_MENU_CRAFT_AWAKE_LESS_GARAKUTA,

        [PartyLimitterError_LostParty] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_LOST_PARTY,
        [PartyLimitterError_MaxRarity] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_MAX_RARITY,
        [PartyLimitterError_ShortMoney] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_MONEY_SHORT,
        [PartyLimitterError_LessFeedParty] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_TRAINER_SHORT,
        [PartyLimitterError_InvalidFeedParty] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_TRAINER_SHORT,
        [PartyLimitterError_InvalidRarityFeedParty] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_TRAINER_SHORT,
        [PartyLimitterError_DuplicateFeedParty] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_DUPLICATE_FEED,
        [PartyLimitterError_WrongCountFeedParty] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_WRONG_COUNT_FEED,
        [PartyLimitterError_BusyFeedParty] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_BUSY_FEED,
        [PartyLimitterError_FeedPartyLocked] = CHARCTER_DETAIL_MERGE__DIALOG_LOCKED_CHARACTER,
        [PartyLimitterError_ItemWarehouseFull] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_ITEM_WAREHOUSE_FULL,
        [PartyLimitterError_InvalidCharacter] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_INVALID_CHARACTER,
        [PartyLimitterError_NoMaxLevel] = CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_NO_MAX_LEVEL,

        [PartyAwakeError_LostParty] = GAME_MENU_MEMBER_AWAKE_ERROR_LOST_PARTY,
        [PartyAwakeError_NoAwakeParty] = GAME_MENU_MEMBER_AWAKE_ERROR_NO_AWAKE_PARTY,
        [PartyAwakeError_NotRiseYet] = GAME_MENU_MEMBER_AWAKE_ERROR_NOT_RISE_YET,
        [PartyAwakeError_LessLevel] = GAME_MENU_MEMBER_AWAKE_ERROR_LESS_LEVEL,
        [PartyAwakeError_NotOnGround] = GAME_MENU_MEMBER_AWAKE_ERROR_NOT_MONEY,
        [PartyAwakeError_NotRiseForScenario] = GAME_MENU_MEMBER_AWAKE_ERROR_NOT_RISE_FOR_SCENARIO,
        [PartyAwakeError_LessMaterial] = CHARCTER_DETAIL_AWAKENING__DIALOG_ERROR_MATERIAL_SHORT,
        [PartyAwakeError_ShortMoney] = CHARCTER_DETAIL_AWAKENING__DIALOG_ERROR_MONEY_SHORT,

        [EnterDungeonError_MemberAbsence] = TEAM_EDIT__DIALOG_NOBODY_LEFT,
        [EquipItemRecommendedError_ItemWarehouseFull] = TEAM_EDIT__DIALOG_WARNING_FULL,
        [EquipItemRecommendedError_InDungeonUnit] = TEAM_EDIT__DIALOG_WARNING_ABSENCE,

        [UpperOrLowerHomeItemError_NotHomeItem] = SOZAI_ITEM_WINDOW_MERGE__OTHER_ERROR,
        [UpperOrLowerHomeItemError_CountZero] = SOZAI_ITEM_WINDOW_MERGE__DIALOG_WARNING_NUMBER,
        [UpperOrLowerHomeItemError_NotChangeItem] = SOZAI_ITEM_WINDOW_MERGE__OTHER_ERROR,
        [UpperOrLowerHomeItemError_ShortCount] = SOZAI_ITEM_WINDOW_MERGE__DIALOG_CAUTION,
        [UpperOrLowerHomeItemError_CannotModify] = SOZAI_ITEM_WINDOW_MERGE__DIALOG_WARNING_DONT_HAVE,
        [UpperOrLowerHomeItemError_IllegalCount] = SOZAI_ITEM_WINDOW_MERGE__OTHER_ERROR,
        [UpperOrLowerHomeItemError_NotChangeItemUp] = SOZAI_ITEM_WINDOW_MERGE__OTHER_ERROR,
        [UpperOrLowerHomeItemError_NotChangeItemDown] = SOZAI_ITEM_WINDOW_MERGE__OTHER_ERROR,
        [UpperOrLowerHomeItemError_NotChangeItemEnd] = SOZAI_ITEM_WINDOW_MERGE__OTHER_ERROR,
    };

    /// <summary>Shows the player why a request was refused. Callers do not wait until the player closes the dialog.</summary>
    public void ShowDialogMessageWindowForResultCode(ResultCode resultCode) => ShowRefusal(resultCode);

    /// <summary>Shows the player why a request was refused. The promise resolves when the player has closed the dialog.</summary>
    public static Promise<int> ShowRefusal(ResultCode code) => ShowNotice(ReasonOf(code));

    /// <summary>
    /// Looks the code up in the table and falls back to the general text, so a code without an
    /// entry causes no exception and still gives the player an answer. The success code NoError has
    /// no entry either and would also give the general error text, so callers have to rule out
    /// success first. Different codes can share a text: PartyLimitterError_LessFeedParty and
    /// PartyLimitterError_InvalidFeedParty both give
    /// CHARCTER_DETAIL_BREAKTHROUGH__DIALOG_TRAINER_SHORT, so the code cannot be recovered from the
    /// text.
    /// </summary>
    public static MESSAGE_MD_COMMON ReasonOf(ResultCode code) => refusals.GetValueOrDefault(code, GAME_MENU__DIALOG_ERROR);

    /// <summary>
    /// Opens the dialog at once and returns its promise, which ShowRefusal passes on as it is. The
    /// int in the promise comes from the dialog and is not the result code, so a caller that still
    /// needs the code has to keep it.
    /// </summary>
    static Promise<int> ShowNotice(MESSAGE_MD_COMMON text) => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(text));

    /// <summary>If the result is an error code, shows a dialog with the reason. Returns the result unchanged.</summary>
    int ShowRefusal(int result)
    {
        // Any number other than 0 counts as a refusal, including negative ones, and a number that
        // matches no entry still opens the dialog with the general text. The cast matters for more
        // than the parameter type: with a ResultCode the call ends in the static overload of
        // ShowRefusal, whereas an int would select this method again.
        if (result != 0) ShowDialogMessageWindowForResultCode((ResultCode)result);
        // This runs while the dialog may still be open, because its promise is dropped. Handing
        // the number back lets a caller wrap a Send in one expression: in SetPartyUnitData a
        // result of 0 opens nothing and becomes true, and any other result opens the dialog and
        // becomes false.
        return result;
    }
}
