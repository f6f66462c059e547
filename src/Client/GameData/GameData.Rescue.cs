using Quorlane.Client.Backend;
using Quorlane.Client.Characters;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// What becomes of parties and characters who have fallen, or who are away by themselves.
public sealed partial class GameData
{
    const int HospitalGroup = 3;

    /// <summary>Whether other players can come to help. Without a server there are none.</summary>
    public static bool HasRescuers => !UiaData.Instance.IsBrennikDummy;

    /// <summary>The party that has called for help, or else one that waits though nobody has heard it; -1 for none.</summary>
    public int GetRescuePartyIndex()
    {
        var call = UiaData.Instance.Player.RescueRequest;
        return Enumerable.Range(0, aPartyUnit.Length).Where(unit => aPartyUnit[unit].PlayingStatus == PartyUnitPlayingStatus.Request)
            .OrderByDescending(unit => ((uint)aPartyUnit[unit].DungeonIndex, (int)aPartyUnit[unit].FloorIndex) == (call.DungeonIndex, call.DeadFloorIndex)).FirstOrDefault(-1);
    }

    /// <summary>A party waits, and nobody will come.</summary>
    public bool WaitsInVain => GetRescuePartyIndex() >= 0 && UiaData.Instance.Player.RescueRequest is { IsNone: true } or { IsWait: true, IsExpired: true };

    public ResultCode ExitDungeonGiveupRescue(int partyUnitIndex) => (ResultCode)Send(MsgV8.ExitDungeon_GiveupRescue, 19700, partyUnitIndex);

    /// <summary>The party stands up again, to go on or to go home.</summary>
    public ResultCode EnterDungeonReborn(int partyUnitIndex, bool isEscape)
    {
        UiaData.Instance.SendUsedEventPointToNative();
        return (ResultCode)Send(MsgV8.EnterDungeon_Reborn, 19701, partyUnitIndex, isEscape ? RebornRescueMode.Return : RebornRescueMode.Continue);
    }

    /// <summary>Gives the rescue up, unless somebody has come meanwhile. The screen stays locked until the server knows.</summary>
    public async Routine RescueGiveUp()
    {
        ScreenLocker.Lock();
        var check = UiaData.Instance.CheckRescueCancel();
        await check.Settled();
        if (!check.IsResolved)
        {
            ScreenLocker.Unlock();
            return;
        }
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, 0.15f, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
        var end = UiaData.Instance.RescueGiveUp();
        await end.Settled();
        ScreenLocker.Unlock();
        if (!end.IsResolved && !GameSceneManager.Instance.IsChanging) Fader.Instance.Fadein(Fader.ColorType.BLACK, 0.15f, FadeConst.Pattern.TOP);
    }

    /// <summary>What a rescuer earns.</summary>
    public int ReadDungeonRescuePoint(dg.dungeon.Index dungeonIndex, int startFloorIndex, int deadFloorIndex) =>
        Send(MsgV8.ReadDungeonRescuePoint, 82917, (int)dungeonIndex, startFloorIndex, deadFloorIndex);

    public List<PartyStatus> GetHospitalizationPartyStatus() => partyWarehouse_.FindAll(status => status.IsInHospital());

    /// <summary>Those in hospital who may leave it.</summary>
    public List<PartyStatus> GetLeaveHospitalPartyStatus() => GetHospitalizationPartyStatus().FindAll(status => status.IsLeaveHospitalTimeExpired());
    public List<int> GetLeaveHospitalXids() => GetLeaveHospitalPartyStatus().ConvertAll(status => status.GetUniqueId());

    public ResultCode RecoveryFromHospitalization(int xid0, int xid1, int xid2) =>
        (ResultCode)Send(MsgV8.RecoveryFromHospitalization, 19700, Math.Max(0, xid0), Math.Max(0, xid1), Math.Max(0, xid2));

    /// <summary>Lets characters leave hospital, up to the first whom the game core refuses.</summary>
    public ResultCode RecoveryFromHospitalization(List<int> xids) => xids.Chunk(HospitalGroup)
        .Select(group => RecoveryFromHospitalization(group[0], group.ElementAtOrDefault(1), group.ElementAtOrDefault(2)))
        .FirstOrDefault(result => result != ResultCode.NoError);

    /// <summary>All members of a party may leave hospital, or have never been there.</summary>
    public bool IsHospitalizationPartyExpired(int partyIndex) => MembersOf(partyIndex).All(member => member.IsLeaveHospitalTimeExpired());
    public bool IsPartyInHospital(int partyIndex) => MembersOf(partyIndex).Any(member => member.IsInHospital());

    /// <summary>How many items the player has that let one character leave hospital early, or a whole party.</summary>
    public int GetDischargeOneCount() => Send(MsgV8.ReadDischargeOneCount, 909090);
    public int GetDischargeAllCount() => Send(MsgV8.ReadDischargeAllCount, 909090);

    /// <summary>Asks whether a character shall leave hospital early, which costs an item.</summary>
    /// <returns>Whether an item was used for it.</returns>
    public Promise<bool> ExcuteLeavingHospital(DialogRecovery.Param param, PartyStatus partyStatus)
    {
        var option = param.noItemMode_ ? CommonDialog.Option.NOTICE_CLOSE : CommonDialog.Option.CONFIRM_YES_NO;
        option.backKeyCloseType = 0;
        var question = param.noItemMode_ ? MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_WARNING_NO_ITEM : MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_SINGLE;
        return DialogRecovery.Open("System/DialogRecovery", param, Words.Of(question), option)
            .Then(answer => answer == 1 ? Discharge().AsPromise() : Promise.Resolved(false));

        async Routine<bool> Discharge() => await HospitalLeave.Discharge([partyStatus.GetUniqueId()], param.item_.Id, param.useNum_) == true;
    }

    /// <summary>When the party comes back that is on a timed mission.</summary>
    public DateTime GetDeliveryScheduledEndTime()
    {
        if (Array.Find(aPartyUnit, unit => unit.PlayingStatus == PartyUnitPlayingStatus.Delivery) is { } unit)
            return GroundDispatchUtil.GetScheduledEndTime(GetDungeonDataInfo(unit.DungeonIndex), unit);
        DebugSystem.Assert(false, "Error Delivery Unit NONE");
        return SkUtil.GetDateTimeLongAgo();
    }

    IEnumerable<PartyStatus> MembersOf(int partyIndex) => GetPartyUnit(partyIndex)?.GetMemberPartyList(false) ?? [];
}
