using Quorlane.Client.Debug;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Dungeon;

// The checks and questions before a party enters a dungeon.
public static partial class DungeonEntering
{
    const int Yes = 0, No = 1;

    /// <summary>The id of the rescue request during which the player has agreed to send out another party; 0 if there is none.</summary>
    static int agreedRescueId;

    /// <summary>Returns whether the game core lets the party enter. If not, the player is told the reason.</summary>
    public static async Routine<bool> checkPartyStatus(
        dg.dungeon.DataInfo dungeon, int unitNo, string key, uint rand, int floor, bool usePortal, bool isRescue)
    {
        var result = Data.EnterDungeon(dungeon.DungeonIndex, (short)unitNo, key, rand, floor, usePortal, checkOnly: true, isRescue);
        bool isBackFromErrand = result == ResultCode.EnterDungeonError_BadUnitStatus && GroundDispatchUtil.IsBack(Data.GetPartyUnit(unitNo)?.GetMemberPlayingStatus());
        if (!isBackFromErrand) return await CheckResult(result);
        // The party has just come back from an errand. Welcome it first, and let the player enter again afterwards.
        GroundDispatchUtil.BringFinishedPartyHome();
        return false;
    }

    /// <summary>Returns whether the party may enter, according to the game core. After a warning, the player decides.</summary>
    public static async Routine<bool> CheckResult(ResultCode result)
    {
        switch (result)
        {
            case ResultCode.NoError: return true;
            case ResultCode.EnterDungeonError_CannotCarryItem or ResultCode.EnterDungeonError_BadUnitStatus
                or ResultCode.EnterDungeonError_MemberAbsence:
                return await Refuse(MAP_DUNGEON__DIALOG_MEMBER_BUSY);
            case ResultCode.EnterDungeonError_Hospitalization: return await Refuse(MAP_DUNGEON__DIALOG_MEMBER_IN_HOSPITAL);
            case ResultCode.EnterDungeonError_TooManyItemWarehouse:
                return await RefuseAndOfferScreen(MAP_DUNGEON__DIALOG_TOO_MANY_ITEMS, MAP_DUNGEON__BUTTON_SELL, "/menu/GroundItemList?mode=sell");
            case ResultCode.EnterDungeonError_TooManyPartyWarehouse:
                return await RefuseAndOfferScreen(MAP_DUNGEON__DIALOG_TOO_MANY_MEMBER, MAP_DUNGEON__BUTTON_DISMISS,
                    $"/menu/CharcterSelectBaseBorad?SetSelectMode={CharacterSelectMode.SelectTypeCharcterSale}");
            case ResultCode.EnterDungeonError_LessUnlockKey: return await Refuse(MAP_FRIEND_SELECT__DIALOG_UNLOCK_KEY_SHORT);
            case ResultCode.EnterDungeonError_NotOpenDungeon: return await Refuse(MAP_FRIEND_SELECT__DIALOG_DUNGEON_CLOSED);
            // "JCost" stands for the conditions that a party must meet to enter the dungeon.
            case ResultCode.EnterDungeonError_NoEnterByJCost: return await Refuse(MAP_DUNGEON__DIALOG_TERMS);
            case ResultCode.EnterDungeonError_LocalStorageFileError or ResultCode.EnterDungeonError_RunOfNewerGame:
                return await Refuse(GameData.ReasonOf(result));
            // Another party is still in a dungeon, so ask the player. "Risk" means that a defeat in the chosen dungeon costs items.
            case ResultCode.EnterDungeonError_AlreadyRiskDungeon: return await ConfirmSecondParty(MAP_FRIEND_SELECT__DIALOG_ALREADY_ENTER_RISK_DUNGEON);
            case ResultCode.EnterDungeonError_AlreadyNoRiskDungeon: return await ConfirmSecondParty(MAP_FRIEND_SELECT__DIALOG_ALREADY_ENTER_NORISK_DUNGEON);
            default:
                await Server.DialogNotice(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"{result}"));
                return false;
        }
    }

    /// <summary>Returns whether the party may enter, after checks that only the client can make.</summary>
    public static async Routine<bool> CheckAndConfirmEnterDungeon(dg.dungeon.DataInfo dungeon, int unitNo, bool isRescue, bool rentalCheck, bool hasGuest)
    {
        var unit = Data.GetPartyUnit(unitNo);
        if (unit == null || !IsAtHome(unit)) return await Refuse(MAP_DUNGEON__DIALOG_MEMBER_BUSY);
        // Automatic tests ignore the limits that would end them.
        bool isTest = Data.IsAgingMode();
        if (!isTest && !await CheckLimits(dungeon, hasGuest)) return false;
        // Developers can open all areas for automatic tests.
        bool isEverythingOpen = AutoPlay.Param.EnableHiddenEvent;
        if (!isEverythingOpen && !isRescue && IsSecretAreaOver(dungeon)) return await Refuse(MAP_FRIEND_SELECT__DIALOG_FRIEND_DUNGEON_EXPIRED);
        var area = Data.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);
        bool isOpen = isEverythingOpen || isTest || area.IsStarted;
        if (!isOpen) return await RefuseClosedArea();
        bool isTower = area.IsBabel;
        bool showsRules = isTower && CommonDialogBabelRule.IsShowAtEnterDungeon();
        if (showsRules && await CommonDialogBabelRule.Open(confirm: true, unlock: true) != Yes) return false;
        // Despite its name, RentalCheck asks the player to confirm if a member has no weapon.
        return !rentalCheck || await RentalCheck(dungeon, unit);
    }

    /// <summary>Returns whether the party can still enter the dungeon today, and meets its conditions.</summary>
    static async Routine<bool> CheckLimits(dg.dungeon.DataInfo dungeon, bool hasGuest)
    {
        // Only check the limit here. The entry is counted when the player pays for it.
        if (!await CheckEntriesOfToday(dungeon, counts: false)) return false;
        return await CheckJcost(dungeon, hasGuest);
    }

    /// <summary>Returns whether the dungeon belongs to a secret area whose time is over. IsDungeonEnter is true for all other dungeons.</summary>
    static bool IsSecretAreaOver(dg.dungeon.DataInfo dungeon) => !Server.Player.FriendDungeon.IsDungeonEnter(dungeon);

    static async Routine<bool> RefuseClosedArea()
    {
        await Refuse(MAP_FRIEND_SELECT__DIALOG_DUNGEON_CLOSED);
        GroundMain.SetFrame("menu/MapEventArea");
        return false;
    }

    static bool IsAtHome(PartyUnit unit) =>
        unit.PlayingStatus == PartyUnitPlayingStatus.OnGround && unit.GetMemberPlayingStatus() == PartyUnitPlayingStatus.OnGround;

    /// <summary>Returns whether the player can pay and agrees to it. Must be the last check, because he may buy something here.</summary>
    static async Routine<bool> Pay(dg.dungeon.DataInfo dungeon, bool isRescue)
    {
        if (!await ConfirmCosts(dungeon, isRescue)) return false;
        return Data.IsAgingMode() || await CheckEntriesOfToday(dungeon, counts: true);
    }

    /// <summary>Returns whether the party meets the conditions of the dungeon. If not, shows the conditions to the player.</summary>
    public static async Routine<bool> CheckJcost(dg.dungeon.DataInfo dungeon, bool hasGuest)
    {
        // "JCost" stands for the conditions, and currentPrisetNo is the number of the chosen party.
        bool meetsConditions = Data.IsEnterDungeonByJCost(dungeon.DungeonIndex, Data.currentPrisetNo, hasGuest).resultCode == 0;
        if (meetsConditions) return true;
        await JcostConditionDialog.Open(new() { Dungeon = dungeon, HasGuest = hasGuest, EnteringDungeon = true, Unlock = true });
        return false;
    }

    /// <summary>Asks the player to confirm if a member has no weapon. Returns false if the player declines.</summary>
    public static async Routine<bool> RentalCheck(dg.dungeon.DataInfo dungeon, PartyUnit partyUnit)
    {
        // Despite the name of this method, nothing is rented. It asks the player to confirm if a member has no weapon.
        var members = partyUnit.GetMemberPartyList(updateStatus: false);
        members.AllReadStatus(dungeon.DungeonIndex);
        bool isUnarmed = members.Take(PartyUnit.MAX_MEMBER).Any(member => member.IsCharacterEnable() && !HasWeapon(member));
        bool mustConfirm = isUnarmed && !AutoPlay.Running;
        return !mustConfirm || await Confirm(MAP_DUNGEON__DIALOG_UNARMED);

        // Index 0 of the equipment is the weapon.
        static bool HasWeapon(PartyStatus member) => member.GetItemObjectArray() is [{ KindIndex: not 0 }, ..];
    }

    /// <summary>Returns whether the player has enough stamina, and agrees to spend the keys.</summary>
    static async Routine<bool> ConfirmCosts(dg.dungeon.DataInfo dungeon, bool isRescue)
    {
        int neededStamina = isRescue ? 0 : dungeon.GetUseStamina();
        var stamina = Server.Player.Stamina;
        int usableStamina = Math.Min(stamina.GetCurrent(), stamina.Max);
        if (usableStamina < neededStamina)
        {
            // Let the player use the dialog, which offers more stamina.
            ScreenLocker.Unlock();
            await Server.DialogShortageStamina(neededStamina).Settled();
            ScreenLocker.Lock();
            return false;
        }
        int neededKeys = dungeon.GetUseKeyCount();
        return neededKeys < 1 || await ConfirmKeys(neededKeys);
    }

    static async Routine<bool> ConfirmKeys(int neededKeys)
    {
        int keys = Data.ReadUnlockKeyCount();
        int answer = await CommonDialogConfirmUnlockKey.Open(new() { NumCurrent = keys, NumAfter = keys - neededKeys });
        return answer == CommonDialogConfirmUnlockKey.GoOn;
    }

    /// <summary>Returns whether the party may enter the dungeon once more today.</summary>
    /// <param name="counts">True to count this entry, and to offer more entries for sale if no free one is left; false only to check.</param>
    static async Routine<bool> CheckEntriesOfToday(dg.dungeon.DataInfo dungeon, bool counts)
    {
        var check = Server.CheckEnteringRestriction(dungeon.DungeonIndex, counts, alreadyScreenLocked: true);
        await check.Settled();
        return check.IsResolved;
    }

    static async Routine<bool> Refuse(MESSAGE_MD_COMMON reason)
    {
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE.WithUnlock(), Words.Of(reason));
        return false;
    }

    static async Routine<bool> Confirm(MESSAGE_MD_COMMON question) =>
        await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO.WithUnlock(), Words.Of(question)) == Yes;

    /// <summary>Asks the player whether to send out a second party. If he agrees, he is not asked again while the first party waits for its rescue.</summary>
    static async Routine<bool> ConfirmSecondParty(MESSAGE_MD_COMMON question)
    {
        int rescueId = Server.Player.RescueRequest.RescueId;
        if (rescueId > 0 && rescueId == agreedRescueId) return true;
        if (!await Confirm(question)) return false;
        agreedRescueId = rescueId;
        return true;
    }

    /// <summary>Tells the player that he has too many items or characters, and offers the screen where he can sell some.</summary>
    static async Routine<bool> RefuseAndOfferScreen(MESSAGE_MD_COMMON reason, MESSAGE_MD_COMMON button, string screenPath)
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO.WithUnlock();
        // The dialog has the buttons Yes and No. Here, Yes is labelled "Close", and No opens the screen where the player can sell something.
        option.ButtonOk = Words.Of(MESSAGE_MD_BOOTSTRAP.BUTTON_CLOSE);
        option.ButtonCancel = Words.Of(button);
        option.backKeyCloseType = Yes;
        if (await CommonDialog.Open(option, Words.Of(reason)) == No) GroundMain.SetFrame(screenPath);
        return false;
    }
}
