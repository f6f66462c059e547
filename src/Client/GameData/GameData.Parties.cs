using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    public PartyUnit? GetPartyUnit(int unitId) => aPartyUnit.ElementAtOrDefault(unitId);
    public PartyUnit? GetPartyUnitCurrent() => GetPartyUnit(currentPrisetNo);

    /// <summary>Returns a copy of a party, with the guest in the third slot if that slot is empty.</summary>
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

    /// <summary>Saves the members of a party. If the game core refuses, a dialog explains the reason.</summary>
    public bool SetPartyUnitData(int unitId, KorvoWritePartyUnitParameter korvoPatyMaker) =>
        ShowRefusal(Send(MsgV8.WritePartyUnit, callSite: 165, korvoPatyMaker, unitId)) == 0;

    /// <summary>Fills a party with the members that suit a dungeon best.</summary>
    /// <returns>An error code if the party is away or no character is available. The party then keeps its members.</returns>
    public Const.ResultCode SetupPartyUnitRecommended(int partyPrisetNum, dg.dungeon.Index dungeonIndex) =>
        (Const.ResultCode)Send(MsgV8.SetupPartyUnitRecommended, callSite: 20201111, partyPrisetNum, (int)dungeonIndex);

    /// <summary>Gives the party's members the equipment that suits a dungeon best.</summary>
    public int SetupEquipItemRecommended(int partyPrisetNum, dg.dungeon.Index dungeonIndex) =>
        ShowRefusal(Send(MsgV8.SetupEquipItemRecommended, callSite: 20201111, partyPrisetNum, (int)dungeonIndex));

    static KorvoPartyUnitMarker[] ReadPartyUnits(MsgV8 message)
    {
        var units = ABS_UTIL.NewArray<KorvoPartyUnitMarker>(MAX_PARTY_UNIT);
        Send(message, callSite: 164, units);
        return units;
    }

    static KorvoPartyUnitMarker? FindUnit(KorvoPartyUnitMarker[] units, int unitId)
    {
        DebugSystem.Assert((uint)unitId < MAX_PARTY_UNIT, $"Error! UnitId over array!: unitId = {unitId}");
        return units.ElementAtOrDefault(unitId);
    }
}
