using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    public PartyUnit? GetPartyUnit(int unitId) => aPartyUnit.ElementAtOrDefault(unitId);
    public PartyUnit? GetPartyUnitCurrent() => GetPartyUnit(currentPrisetNo);

    /// <summary>The party with its guest in the place of the third member. The one at hand stays as it is.</summary>
    public PartyUnit? GetPartyUnitGuest3rd(int unitId)
    {
        var unit = GetPartyUnit(unitId)?.Copy();
        unit?.UpdateFromNativeGuest3rd();
        return unit;
    }

    public void UpdatePartyUnit(int setNum)
    {
        DebugSystem.Assert(setNum < MAX_PARTY_UNIT, $"PartyUnit UpdateError! Out Of Range: Value:{setNum}");
        GetPartyUnit(setNum)?.UpdateFromNative();
    }

    public KorvoPartyUnitMarker[] ReadPartyUnitAll() => ReadPartyUnits(MsgV8.ReadPartyUnitAll);
    public KorvoPartyUnitMarker? GetPartyUnitData(int unitId) => FindUnit(ReadPartyUnits(MsgV8.ReadPartyUnitAll), unitId);
    public KorvoPartyUnitMarker? GetPartyUnitDataGuest3rd(int unitId) => FindUnit(ReadPartyUnits(MsgV8.ReadPartyUnitAll_SetGuest3rd), unitId);

    /// <summary>Gives a party its members. The player hears of a refusal.</summary>
    public bool SetPartyUnitData(int unitId, KorvoWritePartyUnitParameter korvoPatyMaker) =>
        ShowRefusal(Send(MsgV8.WritePartyUnit, 165, korvoPatyMaker, unitId)) == 0;

    /// <summary>Lets the game choose who goes to a dungeon.</summary>
    /// <returns>Why nobody can. The party is then as it was.</returns>
    public Const.ResultCode SetupPartyUnitRecommended(int partyPrisetNum, dg.dungeon.Index dungeonIndex) =>
        (Const.ResultCode)Send(MsgV8.SetupPartyUnitRecommended, 20201111, partyPrisetNum, (int)dungeonIndex);

    /// <summary>Lets the game choose what the party wears there.</summary>
    public int SetupEquipItemRecommended(int partyPrisetNum, dg.dungeon.Index dungeonIndex) =>
        ShowRefusal(Send(MsgV8.SetupEquipItemRecommended, 20201111, partyPrisetNum, (int)dungeonIndex));

    static KorvoPartyUnitMarker[] ReadPartyUnits(MsgV8 message)
    {
        var units = ABS_UTIL.NewArray<KorvoPartyUnitMarker>(MAX_PARTY_UNIT);
        Send(message, 164, units);
        return units;
    }

    static KorvoPartyUnitMarker? FindUnit(KorvoPartyUnitMarker[] units, int unitId)
    {
        DebugSystem.Assert((uint)unitId < MAX_PARTY_UNIT, $"Error! UnitId over array!: unitId = {unitId}");
        return units.ElementAtOrDefault(unitId);
    }
}
