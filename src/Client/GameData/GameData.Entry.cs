using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// How runs begin, and where the parties are.
public sealed partial class GameData
{
    /// <param name="passPhrase">The run's key of 20 characters.</param>
    /// <param name="checkOnly">Only tells whether the party may enter. Otherwise a refusal is an error.</param>
    public ResultCode EnterDungeon(dg.dungeon.Index dungeonIndex, short unitIndex, string passPhrase, uint seedValue, int floor, bool usePortal,
        bool checkOnly, bool isRescue)
    {
        uint logId = ReadAndTickDungeonKPIId();
        UiaData.Instance.PlayLog.EnterDungen();
        var entry = new KorvoEnterDungeonParameter
        {
            dungeonIndex = (uint)dungeonIndex, unitIndex = unitIndex, floorIndex = (short)floor, seedValue = seedValue,
            enterFromPortalFlag = (byte)(usePortal ? 1 : 0), dateTime = GetNowQelTime(), KPIId = logId,
        };
        if (passPhrase.Length != entry.passPhrase.Length)
            throw new ArgumentException($"The key of a run has {entry.passPhrase.Length} characters, not {passPhrase.Length}.");
        passPhrase.CopyTo(entry.passPhrase);

        int result = Send(MsgV8.IsEnterDungeon, 145, entry, 0, isRescue ? 1 : 0);
        if (checkOnly) return (ResultCode)result;
        UiaData.Instance.SendUsedEventPointToNative();
        return Admitted(Send(MsgV8.EnterDungeon, 146, entry));
    }

    /// <summary>The next number in the play log. Each check takes one too.</summary>
    public uint ReadAndTickDungeonKPIId() => (uint)Send(MsgV8.ReadAndTickDungeonKPIId, 900003);

    /// <summary>Goes on with a run that the player has put aside. A refusal is an error.</summary>
    public ResultCode EnterDungeon_Suspend(int partyUnitIndex)
    {
        UiaData.Instance.PlayLog.EnterDungen();
        UiaData.Instance.SendUsedEventPointToNative();
        return Admitted(Send(MsgV8.EnterDungeon_Suspend, 3145, partyUnitIndex));
    }

    static ResultCode Admitted(int result) => result == 0 ? ResultCode.NoError
        : throw new Native.KorvoAPIException(MsgV8.EnterDungeon, (ResultCode)result, $"EdiAPI.EnterDungeon failed, result = {result}");

    public ResultCode IsEnterDungeon_Reborn(dg.dungeon.Index dungeonIndex, int unitIndex) => (ResultCode)Send(MsgV8.IsEnterDungeon_Reborn, 3145,
        new KorvoEnterDungeonParameter { dungeonIndex = (uint)dungeonIndex, unitIndex = (short)unitIndex });

    /// <summary>The dungeon has conditions that the chosen party does not meet.</summary>
    public bool MissesTerms(dg.dungeon.DataInfo dungeon, bool hasGuest) =>
        dungeon.JCost.HasCondition && IsEnterDungeonByJCost(dungeon.DungeonIndex, currentPrisetNo, hasGuest).resultCode != 0;

    /// <summary>Which of the dungeon's conditions the party meets.</summary>
    public KorvoEnterDungeonResultByJCost IsEnterDungeonByJCost(dg.dungeon.Index dungeonIndex, int partyNo, bool hasGuest)
    {
        var answer = new KorvoEnterDungeonResultByJCost();
        int result = Send(MsgV8.IsEnterDungeon_ByJCost, 3146, answer, (int)dungeonIndex, partyNo, hasGuest ? 1 : 0);
        if ((ResultCode)result == ResultCode.EnterDungeonError_InvalidJCost) Check(result, "EdiAPI.EnterDungeon");
        return answer;
    }

    /// <summary>Whether the player can go to a dungeon at all. If not, a dialog says why.</summary>
    public bool IsEnableStatusEnterDungeon()
    {
        if (!HasRoomAtHome()) return false;
        if (IsPartySettingApplied()) return true;
        ShowNotice(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_MEMBER_ZERO);
        return false;
    }

    /// <summary>Whether neither things nor characters are too many. If not, a dialog leads to where room is made.</summary>
    public bool HasRoomAtHome()
    {
        var nothing = new KorvoXStringTag("msg", "");
        if (IsOverSizeItemWarehouse()) UiaData.Instance.DialogLimitOverItem(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_ITEM_OVER, nothing);
        else if (IsOver(GetPartyWarehouseUsefulSize()))
            UiaData.Instance.DialogLimitOverCharacter(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_MEMBER_OVER, nothing);
        else return true;
        return false;
    }

    /// <summary>The chosen party has a member.</summary>
    public bool IsPartySettingApplied() => GetPartyUnitCurrent()?.GetMemberPartyList(false).Exists(member => member.IsCharacterEnable()) == true;

    /// <summary>The dungeon where a party has put its run aside. Of several it is one that cannot be found on the map now, or else the last.</summary>
    public dg.dungeon.Index IsSuspendDungeon() => aPartyUnit.Where(unit => IsSuspend(unit.PlayingStatus) && unit.DungeonIndex != 0)
        .OrderByDescending(unit => IsOnMap(GetDungeonDataInfo(unit.DungeonIndex))).LastOrDefault()?.DungeonIndex ?? default;

    bool IsOnMap(dg.dungeon.DataInfo dungeon) => GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId).IsOpenFor(dungeon.Difficulty);

    /// <summary>The floor on which a party has put its run aside in this dungeon, of several the one that goes on first; 0 for none.</summary>
    public int IsSuspendDungeon(dg.dungeon.Index index) => aPartyUnit
        .LastOrDefault(unit => IsSuspend(unit.PlayingStatus) && dg.dungeon.DataInfo.IsSameIndex(unit.DungeonIndex, index))?.FloorIndex ?? 0;

    /// <summary>A party rests in the area, or waits there for rescue.</summary>
    public bool HasPartyIn(world.area.Index area) =>
        Array.Exists(aPartyUnit, unit =>
            unit is { PlayingStatus: not (PartyUnitPlayingStatus.OnGround or PartyUnitPlayingStatus.Delivery), DungeonIndex: not 0 } && GetDungeonDataInfo(unit.DungeonIndex).AreaId == (uint)area);

    /// <summary>The dungeon where a party waits to be rescued, as the map knows it.</summary>
    public dg.dungeon.Index IsRescueDungeon() => dg.dungeon.DataInfo.NormalizeDungeonIndex(GetWatingForRescuePartyUnit()?.DungeonIndex ?? default);
    public PartyUnit? GetWatingForRescuePartyUnit() => GetRescuePartyIndex() is >= 0 and var unit ? aPartyUnit[unit] : null;

    /// <summary>Gives the party of the tutorial its helper back.</summary>
    public void SetEmergencySukettoForTutorialError() => Send(MsgV8.SetEmergencySukettoForTutorialError, 1435);

    /// <summary>The next run is to rescue another player's party.</summary>
    public void WriteRescueExecute(KorvoRescueExecuteParameter rescueExecuteParameter) => Send(MsgV8.WriteRescueExecute, 203, rescueExecuteParameter);

    public void DeleteDungeonLocalStorageFile(int unitIndex) => Send(MsgV8.DeleteDungeonLocalStorageFile, 204, unitIndex);
}
