using Quorlane.Client.Backend;
using Quorlane.Client.Characters;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Rescue of fallen parties, the hospital, and parties on timed missions.
public sealed partial class GameData
{
    /// <summary>How many patients one message to the game core can release from hospital.</summary>
    const int MaxPatientsPerMessage = 3;
    const float FadeTime = 0.15f;

    /// <summary>Whether other players can rescue a party. Without a server there are no other players.</summary>
    public static bool HasRescuers => !UiaData.Instance.IsBrennikDummy;

    /// <summary>Returns the index of the party that waits for rescue; -1 if none does.</summary>
    public int GetRescuePartyIndex()
    {
        var request = UiaData.Instance.Player.RescueRequest;
        // The status Request means that the party was defeated and waits for rescue.
        int[] waiting = [.. Enumerable.Range(0, aPartyUnit.Length).Where(party => aPartyUnit[party].PlayingStatus == PartyUnitPlayingStatus.Request)];
        var waitingWithRequest = waiting.Where(IsInRequest);
        return waitingWithRequest.Concat(waiting).FirstOrDefault(-1);

        bool IsInRequest(int party) =>
            (uint)aPartyUnit[party].DungeonIndex == request.DungeonIndex && aPartyUnit[party].FloorIndex == request.DeadFloorIndex;
    }

    /// <summary>Whether a party waits for rescue, but its request does not exist or has expired, so that no other player can rescue it.</summary>
    public bool WaitsForRescueInVain
    {
        get
        {
            if (GetRescuePartyIndex() < 0) return false;
            var request = UiaData.Instance.Player.RescueRequest;
            bool isExpired = request.IsWait && request.IsExpired;
            return request.IsNone || isExpired;
        }
    }

    public ResultCode ExitDungeonGiveupRescue(int partyUnitIndex) => (ResultCode)Send(MsgV8.ExitDungeon_GiveupRescue, callSite: 19700, partyUnitIndex);

    /// <summary>Lets a rescued party continue its run or go home.</summary>
    public ResultCode EnterDungeonReborn(int partyUnitIndex, bool isEscape)
    {
        UiaData.Instance.SendUsedEventPointToNative();
        return (ResultCode)Send(MsgV8.EnterDungeon_Reborn, callSite: 19701, partyUnitIndex, isEscape ? RebornRescueMode.Return : RebornRescueMode.Continue);
    }

    /// <summary>Ends the request for rescue, and keeps the screen locked until the server has confirmed this.</summary>
    public async Routine RescueGiveUp()
    {
        ScreenLocker.Lock();
        var cancelCheck = UiaData.Instance.CheckRescueCancel();
        await cancelCheck.Settled();
        // If the party was rescued in the meantime, or if the request has expired, there is nothing to give up.
        if (!cancelCheck.IsResolved)
        {
            ScreenLocker.Unlock();
            return;
        }
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, FadeTime, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
        var giveUp = UiaData.Instance.RescueGiveUp();
        await giveUp.Settled();
        ScreenLocker.Unlock();
        if (!giveUp.IsResolved && !GameSceneManager.Instance.IsChanging) Fader.Instance.Fadein(Fader.ColorType.BLACK, FadeTime, FadeConst.Pattern.TOP);
    }

    /// <summary>Returns the support points that a rescuer earns.</summary>
    public int ReadDungeonRescuePoint(dg.dungeon.Index dungeonIndex, int startFloorIndex, int deadFloorIndex) =>
        Send(MsgV8.ReadDungeonRescuePoint, callSite: 82917, (int)dungeonIndex, startFloorIndex, deadFloorIndex);

    public List<PartyStatus> GetHospitalizationPartyStatus() => partyWarehouse_.FindAll(status => status.IsInHospital());

    /// <summary>Returns the characters whose time in hospital is over.</summary>
    public List<PartyStatus> GetLeaveHospitalPartyStatus() => GetHospitalizationPartyStatus().FindAll(status => status.IsLeaveHospitalTimeExpired());
    public List<int> GetLeaveHospitalXids() => GetLeaveHospitalPartyStatus().ConvertAll(status => status.GetUniqueId());

    public ResultCode RecoveryFromHospitalization(int xid0, int xid1, int xid2) =>
        (ResultCode)Send(MsgV8.RecoveryFromHospitalization, callSite: 19700, Math.Max(0, xid0), Math.Max(0, xid1), Math.Max(0, xid2));

    /// <summary>Lets characters leave hospital. Stops at the first error of the game core, and returns it.</summary>
    public ResultCode RecoveryFromHospitalization(List<int> xids)
    {
        foreach (int[] group in xids.Chunk(MaxPatientsPerMessage))
        {
            // A message has room for the ids of three patients. The id 0 stands for none.
            var result = RecoveryFromHospitalization(group[0], group.ElementAtOrDefault(1), group.ElementAtOrDefault(2));
            if (result != ResultCode.NoError) return result;
        }
        return ResultCode.NoError;
    }

    /// <summary>Returns whether no member of the party has to stay in hospital any longer.</summary>
    public bool IsHospitalizationPartyExpired(int partyIndex) => MembersOf(partyIndex).All(member => member.IsLeaveHospitalTimeExpired());
    public bool IsPartyInHospital(int partyIndex) => MembersOf(partyIndex).Any(member => member.IsInHospital());

    /// <summary>Returns how many items the player has that let one character leave hospital early.</summary>
    public int GetDischargeOneCount() => Send(MsgV8.ReadDischargeOneCount, callSite: 909090);
    /// <summary>Returns how many items the player has that let a whole party leave hospital early.</summary>
    public int GetDischargeAllCount() => Send(MsgV8.ReadDischargeAllCount, callSite: 909090);

    /// <summary>Asks whether the player wants to use up items so that a character leaves hospital early.</summary>
    /// <returns>Whether items were used up. False if the character was already allowed to leave.</returns>
    public Promise<bool> ExcuteLeavingHospital(DialogRecovery.Param param, PartyStatus partyStatus)
    {
        var option = param.noItemMode_ ? CommonDialog.Option.NOTICE_CLOSE : CommonDialog.Option.CONFIRM_YES_NO;
        // The back key presses the button with the index 0, which uses up no items.
        option.backKeyCloseType = 0;
        var question = param.noItemMode_ ? MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_WARNING_NO_ITEM : MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_SINGLE;
        return DialogRecovery.Open("System/DialogRecovery", param, Words.Of(question), option)
            .Then(button => button == AgreeButton ? Discharge().AsPromise() : Promise.Resolved(false));

        async Routine<bool> Discharge() => await HospitalLeave.Discharge([partyStatus.GetUniqueId()], param.item_.Id, param.useNum_) == true;
    }

    /// <summary>Returns the time at which the party on a timed mission comes back.</summary>
    public DateTime GetDeliveryScheduledEndTime()
    {
        if (Array.Find(aPartyUnit, unit => unit.PlayingStatus == PartyUnitPlayingStatus.Delivery) is { } unit)
            return GroundDispatchUtil.GetScheduledEndTime(GetDungeonDataInfo(unit.DungeonIndex), unit);
        DebugSystem.Assert(false, "Error Delivery Unit NONE");
        return SkUtil.GetDateTimeLongAgo();
    }

    IEnumerable<PartyStatus> MembersOf(int partyIndex) => GetPartyUnit(partyIndex)?.GetMemberPartyList(false) ?? [];
}
