using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Sends parties into dungeons, and finds out where parties are.
public sealed partial class GameData
{
    /// <summary>Sends a party into a dungeon, or only checks whether it can enter.</summary>
    /// <param name="passPhrase">The random key that identifies the run, 20 characters long.</param>
    /// <param name="checkOnly">Whether to only check. If false, an error throws an exception.</param>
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

        // Each callSite is a number that only tells the game core which code has sent the message.
        int result = Send(MsgV8.IsEnterDungeon, callSite: 145, entry, 0, isRescue ? 1 : 0);
        if (checkOnly) return (ResultCode)result;
        UiaData.Instance.SendUsedEventPointToNative();
        return ThrowIfRefused(Send(MsgV8.EnterDungeon, callSite: 146, entry));
    }

    /// <summary>Returns a new id for a run in the play log. Each call increases the id, even if the party does not enter the dungeon.</summary>
    public uint ReadAndTickDungeonKPIId() => (uint)Send(MsgV8.ReadAndTickDungeonKPIId, callSite: 900003);

    /// <summary>Resumes a run that the player has suspended. Always returns NoError, because an error throws an exception.</summary>
    public ResultCode EnterDungeon_Suspend(int partyUnitIndex)
    {
        UiaData.Instance.PlayLog.EnterDungen();
        UiaData.Instance.SendUsedEventPointToNative();
        // The callSite only tells the game core which code has sent the message.
        return ThrowIfRefused(Send(MsgV8.EnterDungeon_Suspend, callSite: 3145, partyUnitIndex));
    }

    static ResultCode ThrowIfRefused(int result) => result == 0 ? ResultCode.NoError
        : throw new Native.KorvoAPIException(MsgV8.EnterDungeon, (ResultCode)result, $"EdiAPI.EnterDungeon failed, result = {result}");

    public ResultCode IsEnterDungeon_Reborn(dg.dungeon.Index dungeonIndex, int unitIndex) => (ResultCode)Send(MsgV8.IsEnterDungeon_Reborn, callSite: 3145,
        new KorvoEnterDungeonParameter { dungeonIndex = (uint)dungeonIndex, unitIndex = (short)unitIndex });

    /// <summary>Returns whether the dungeon has entry conditions that the chosen party does not meet.</summary>
    public bool FailsEntryConditions(dg.dungeon.DataInfo dungeon, bool hasGuest) =>
        dungeon.JCost.HasCondition && IsEnterDungeonByJCost(dungeon.DungeonIndex, currentPrisetNo, hasGuest).resultCode != 0;

    /// <summary>Returns which of the dungeon's entry conditions the party meets.</summary>
    public KorvoEnterDungeonResultByJCost IsEnterDungeonByJCost(dg.dungeon.Index dungeonIndex, int partyNo, bool hasGuest)
    {
        var answer = new KorvoEnterDungeonResultByJCost();
        // The callSite only tells the game core which code has sent the message.
        int result = Send(MsgV8.IsEnterDungeon_ByJCost, callSite: 3146, answer, (int)dungeonIndex, partyNo, hasGuest ? 1 : 0);
        if ((ResultCode)result == ResultCode.EnterDungeonError_InvalidJCost) Check(result, "EdiAPI.EnterDungeon");
        return answer;
    }

    /// <summary>Returns whether the player can go to any dungeon now. If not, a dialog explains the reason.</summary>
    public bool IsEnableStatusEnterDungeon()
    {
        if (!HasRoomAtHome()) return false;
        if (IsPartySettingApplied()) return true;
        ShowNotice(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_MEMBER_ZERO);
        return false;
    }

    /// <summary>Returns whether items and characters are within their limits. If not, a dialog tells the player.</summary>
    public bool HasRoomAtHome()
    {
        var noMessage = new KorvoXStringTag("msg", "");
        if (IsOverSizeItemWarehouse())
        {
            UiaData.Instance.DialogLimitOverItem(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_ITEM_OVER, noMessage);
            return false;
        }
        // Despite its name, this method returns both the number of the player's characters and their limit.
        var charactersAndLimit = GetPartyWarehouseUsefulSize();
        bool hasTooManyCharacters = HasTooMany(charactersAndLimit);
        if (hasTooManyCharacters)
        {
            UiaData.Instance.DialogLimitOverCharacter(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_MEMBER_OVER, noMessage);
            return false;
        }
        return true;
    }

    /// <summary>Returns whether the chosen party has at least one member.</summary>
    public bool IsPartySettingApplied() => GetPartyUnitCurrent()?.GetMemberPartyList(false).Exists(member => member.IsCharacterEnable()) == true;

    /// <summary>Despite its name, returns the dungeon where a run is suspended; NONE if there is none.</summary>
    public dg.dungeon.Index IsSuspendDungeon()
    {
        var suspended = Array.FindAll(aPartyUnit, unit => IsSuspend(unit.PlayingStatus) && unit.DungeonIndex != 0);
        // If several runs are suspended, prefer a dungeon that is not on the map, because the player could not find it there.
        var notOnMap = Array.FindLast(suspended, unit => !IsOnMap(GetDungeonDataInfo(unit.DungeonIndex)));
        return (notOnMap ?? suspended.LastOrDefault())?.DungeonIndex ?? default;
    }

    bool IsOnMap(dg.dungeon.DataInfo dungeon) => GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId).IsOpenFor(dungeon.Difficulty);

    /// <summary>Returns the floor of the suspended run in this dungeon; 0 if there is none.</summary>
    public int IsSuspendDungeon(dg.dungeon.Index index) => aPartyUnit
        .LastOrDefault(unit => IsSuspend(unit.PlayingStatus) && dg.dungeon.DataInfo.IsSameIndex(unit.DungeonIndex, index))?.FloorIndex ?? 0;

    /// <summary>Returns whether a party is in a run in the area, or waits there for rescue. Timed missions do not count.</summary>
    public bool HasPartyIn(world.area.Index area)
    {
        return Array.Exists(aPartyUnit, IsThere);

        bool IsThere(PartyUnit unit)
        {
            // OnGround means that the party is at home, and Delivery that it is on a timed mission.
            bool isInRun = unit.PlayingStatus is not (PartyUnitPlayingStatus.OnGround or PartyUnitPlayingStatus.Delivery);
            return isInRun && unit.DungeonIndex != 0 && GetDungeonDataInfo(unit.DungeonIndex).AreaId == (uint)area;
        }
    }

    /// <summary>Returns the dungeon where a party waits for rescue; NONE if none does.</summary>
    public dg.dungeon.Index IsRescueDungeon() => dg.dungeon.DataInfo.NormalizeDungeonIndex(GetWatingForRescuePartyUnit()?.DungeonIndex ?? default);
    public PartyUnit? GetWatingForRescuePartyUnit() => GetRescuePartyIndex() is >= 0 and var unit ? aPartyUnit[unit] : null;

    /// <summary>Gives the chosen party a helper for the tutorial's dungeon, in case its helper is missing.</summary>
    public void SetEmergencySukettoForTutorialError() => Send(MsgV8.SetEmergencySukettoForTutorialError, callSite: 1435);

    /// <summary>Tells the game core that the next run is a rescue of another player's party.</summary>
    public void WriteRescueExecute(KorvoRescueExecuteParameter rescueExecuteParameter) => Send(MsgV8.WriteRescueExecute, callSite: 203, rescueExecuteParameter);

    public void DeleteDungeonLocalStorageFile(int unitIndex) => Send(MsgV8.DeleteDungeonLocalStorageFile, callSite: 204, unitIndex);
}
