using Quorlane.Client.Debug;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Dungeon;

// What is checked and asked before a party goes. Each refusal tells why, and some show a way out.
public static partial class DungeonEntering
{
    const int Yes = 0, No = 1;

    /// <summary>While this call is open, the player has agreed to go without help.</summary>
    static int agreedDuring;

    /// <summary>Asks the game core whether the party could go.</summary>
    public static async Routine<bool> checkPartyStatus(
        dg.dungeon.DataInfo dungeon, int unitNo, string key, uint rand, int floor, bool usePortal, bool isRescue)
    {
        var result = Data.EnterDungeon(dungeon.DungeonIndex, (short)unitNo, key, rand, floor, usePortal, checkOnly: true, isRescue);
        if (result != ResultCode.EnterDungeonError_BadUnitStatus || !GroundDispatchUtil.IsBack(Data.GetPartyUnit(unitNo)?.GetMemberPlayingStatus())) return await Judge(result);
        // They are back from an errand, and have only to be welcomed.
        GroundDispatchUtil.WelcomeWhoIsBack();
        return false;
    }

    /// <summary>Tells what the game core has against it. Some of it is up to the player.</summary>
    public static async Routine<bool> Judge(ResultCode result)
    {
        switch (result)
        {
            case ResultCode.NoError: return true;
            case ResultCode.EnterDungeonError_CannotCarryItem or ResultCode.EnterDungeonError_BadUnitStatus
                or ResultCode.EnterDungeonError_MemberAbsence:
                return await Refuse(MAP_DUNGEON__DIALOG_MEMBER_BUSY);
            case ResultCode.EnterDungeonError_Hospitalization: return await Refuse(MAP_DUNGEON__DIALOG_MEMBER_IN_HOSPITAL);
            case ResultCode.EnterDungeonError_TooManyItemWarehouse:
                return await RefuseForRoom(MAP_DUNGEON__DIALOG_TOO_MANY_ITEMS, MAP_DUNGEON__BUTTON_SELL, "/menu/GroundItemList?mode=sell");
            case ResultCode.EnterDungeonError_TooManyPartyWarehouse:
                return await RefuseForRoom(MAP_DUNGEON__DIALOG_TOO_MANY_MEMBER, MAP_DUNGEON__BUTTON_DISMISS,
                    $"/menu/CharcterSelectBaseBorad?SetSelectMode={CharacterSelectMode.SelectTypeCharcterSale}");
            case ResultCode.EnterDungeonError_LessUnlockKey: return await Refuse(MAP_FRIEND_SELECT__DIALOG_UNLOCK_KEY_SHORT);
            case ResultCode.EnterDungeonError_NotOpenDungeon: return await Refuse(MAP_FRIEND_SELECT__DIALOG_DUNGEON_CLOSED);
            case ResultCode.EnterDungeonError_NoEnterByJCost: return await Refuse(MAP_DUNGEON__DIALOG_TERMS);
            case ResultCode.EnterDungeonError_LocalStorageFileError or ResultCode.EnterDungeonError_RunOfNewerGame:
                return await Refuse(GameData.ReasonOf(result));
            case ResultCode.EnterDungeonError_AlreadyRiskDungeon: return await ConfirmRisk(MAP_FRIEND_SELECT__DIALOG_ALREADY_ENTER_RISK_DUNGEON);
            case ResultCode.EnterDungeonError_AlreadyNoRiskDungeon: return await ConfirmRisk(MAP_FRIEND_SELECT__DIALOG_ALREADY_ENTER_NORISK_DUNGEON);
            default:
                await Server.DialogNotice(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"{result}"));
                return false;
        }
    }

    /// <summary>What only the client knows.</summary>
    public static async Routine<bool> CheckAndConfirmEnterDungeon(dg.dungeon.DataInfo dungeon, int unitNo, bool isRescue, bool rentalCheck, bool hasGuest)
    {
        if (Data.GetPartyUnit(unitNo) is not { PlayingStatus: PartyUnitPlayingStatus.OnGround } unit || unit.GetMemberPlayingStatus() != PartyUnitPlayingStatus.OnGround)
            return await Refuse(MAP_DUNGEON__DIALOG_MEMBER_BUSY);

        bool playsItself = Data.IsAgingMode(), seesHidden = AutoPlay.Param.EnableHiddenEvent;
        if (!playsItself && !(await IsAllowedToday(dungeon, counts: false) && await CheckJcost(dungeon, hasGuest))) return false;
        if (!seesHidden && !isRescue && !Server.Player.FriendDungeon.IsDungeonEnter(dungeon)) return await Refuse(MAP_FRIEND_SELECT__DIALOG_FRIEND_DUNGEON_EXPIRED);
        var area = Data.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);
        if (!seesHidden && !playsItself && !area.IsStarted)
        {
            await Refuse(MAP_FRIEND_SELECT__DIALOG_DUNGEON_CLOSED);
            GroundMain.SetFrame("menu/MapEventArea");
            return false;
        }
        if (area.IsBabel && CommonDialogBabelRule.IsShowAtEnterDungeon() && await CommonDialogBabelRule.Open(true, true) != Yes) return false;
        return !rentalCheck || await RentalCheck(dungeon, unit);
    }

    /// <summary>What the entry costs. The player may have to buy some of it on the spot, so that nothing else must be missing by then.</summary>
    static async Routine<bool> Pay(dg.dungeon.DataInfo dungeon, bool isRescue) =>
        await CanPay(dungeon, isRescue) && (Data.IsAgingMode() || await IsAllowedToday(dungeon, counts: true));

    /// <summary>Shows the dungeon's terms to a party that does not meet them.</summary>
    public static async Routine<bool> CheckJcost(dg.dungeon.DataInfo dungeon, bool hasGuest)
    {
        if (Data.IsEnterDungeonByJCost(dungeon.DungeonIndex, Data.currentPrisetNo, hasGuest).resultCode == 0) return true;
        await JcostConditionDialog.Open(new() { Dungeon = dungeon, HasGuest = hasGuest, EnteringDungeon = true, Unlock = true });
        return false;
    }

    /// <summary>Nobody should find out inside that a weapon is missing.</summary>
    public static async Routine<bool> RentalCheck(dg.dungeon.DataInfo dungeon, PartyUnit partyUnit)
    {
        var members = partyUnit.GetMemberPartyList(false);
        members.AllReadStatus(dungeon.DungeonIndex);
        bool isUnarmed = members.Take(PartyUnit.MAX_MEMBER).Any(member => member.IsCharacterEnable() && member.GetItemObjectArray() is not [{ KindIndex: not 0 }, ..]);
        return !isUnarmed || AutoPlay.Running || await Confirm(MAP_DUNGEON__DIALOG_UNARMED);
    }

    static async Routine<bool> CanPay(dg.dungeon.DataInfo dungeon, bool isRescue)
    {
        int stamina = isRescue ? 0 : dungeon.GetUseStamina(), keys = dungeon.GetUseKeyCount();
        var bar = Server.Player.Stamina;
        if (Math.Min(bar.GetCurrent(), bar.Max) < stamina)
        {
            ScreenLocker.Unlock();
            await Server.DialogShortageStamina(stamina).Settled();
            ScreenLocker.Lock();
            return false;
        }
        if (keys < 1) return true;
        int held = Data.ReadUnlockKeyCount();
        return await CommonDialogConfirmUnlockKey.Open(new() { NumCurrent = held, NumAfter = held - keys }) == CommonDialogConfirmUnlockKey.GoOn;
    }

    static async Routine<bool> IsAllowedToday(dg.dungeon.DataInfo dungeon, bool counts)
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

    /// <summary>While one party waits for rescue, the others ask only once.</summary>
    static async Routine<bool> ConfirmRisk(MESSAGE_MD_COMMON question)
    {
        int call = Server.Player.RescueRequest.RescueId;
        if (call > 0 && call == agreedDuring) return true;
        if (!await Confirm(question)) return false;
        agreedDuring = call;
        return true;
    }

    /// <param name="path">Where the player makes room.</param>
    static async Routine<bool> RefuseForRoom(MESSAGE_MD_COMMON reason, MESSAGE_MD_COMMON button, string path)
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO.WithUnlock();
        option.ButtonOk = Words.Of(MESSAGE_MD_BOOTSTRAP.BUTTON_CLOSE);
        option.ButtonCancel = Words.Of(button);
        option.backKeyCloseType = Yes;
        if (await CommonDialog.Open(option, Words.Of(reason)) == No) GroundMain.SetFrame(path);
        return false;
    }
}
