using static Quorlane.Records.Const;

namespace Quorlane.Client;

/// <summary>A copy of one of the player's parties, as it was last read from the game core. Only changes to the members can be saved.</summary>
public sealed class PartyUnit
{
    public const int MAX_MEMBER = 3, UNIT_ID_NONE = -1;

    int[] aPartyMemberId_ = new int[MAX_MEMBER];

    public int UnitId { get; private set; }
    public int GuestUniqueId { get; private set; } = UNIT_ID_NONE;
    /// <summary>The index of the leader's slot. Only the client uses this value.</summary>
    public int LeaderNum { get; set; }

    public PartyUnitPlayingStatus PlayingStatus { get; set; }
    public dg.dungeon.Index DungeonIndex { get; set; }
    public int FloorIndex { get; set; }
    /// <summary>Should tell whether the party is on the floor of a boss. But the game core does not set this value, so it is always 0.</summary>
    public int BossFlag { get; set; }

    /// <summary>The date on which the party left for a timed mission, in the number format of the game core.</summary>
    public int DeliveryDateTime { get; set; }
    /// <summary>The time of day at which the party left for a timed mission, packed into an integer.</summary>
    public int DeliveryParameter1 { get; set; }

    public PartyUnit(int unitId) => UpdateFromNative(unitId);

    public PartyUnit Copy()
    {
        var copy = (PartyUnit)MemberwiseClone();
        copy.aPartyMemberId_ = [.. aPartyMemberId_];
        return copy;
    }

    public void UpdateFromNative() => UpdateFromNative(UnitId);
    public void UpdateFromNative(int unitId) => Read(unitId, GameData.Instance.GetPartyUnitData(unitId));

    /// <summary>Reads the party again, and shows its guest in the third slot if that slot is empty.</summary>
    public void UpdateFromNativeGuest3rd() => UpdateFromNativeGuest3rd(UnitId);
    public void UpdateFromNativeGuest3rd(int unitId) => Read(unitId, GameData.Instance.GetPartyUnitDataGuest3rd(unitId));

    /// <summary>Saves the members in the game core. If it refuses, a dialog explains why.</summary>
    /// <returns>False if the game core has refused.</returns>
    public bool FeedbackToNative() => FeedbackToNative(UnitId);

    public bool FeedbackToNative(int unitId)
    {
        var parameter = new KorvoWritePartyUnitParameter();
        for (int i = 0; i < MAX_MEMBER; i++) parameter.xid[i] = (uint)Math.Max(0, aPartyMemberId_[i]);
        return GameData.Instance.SetPartyUnitData(unitId, parameter);
    }

    /// <summary>Returns the id of the member in this slot; 0 or less if the slot is empty.</summary>
    public int GetMemberUniqueId(int memberId) => aPartyMemberId_[memberId];
    public void SetMemberUniqueId(int memberId, int uniqueId) => aPartyMemberId_[memberId] = uniqueId;
    public int GetMenberCount() => aPartyMemberId_.Count(id => id > 0);

    public void ExchangePartyMember(int firstSlot, int secondSlot)
    {
        bool isSlotMissing = (uint)firstSlot >= MAX_MEMBER || (uint)secondSlot >= MAX_MEMBER;
        if (isSlotMissing)
        {
            DebugSystem.Assert(false, "Error! exchangeParty OverArray!");
            return;
        }
        // If the leader is in neither slot, make firstSlot the leader's slot. So far, nothing in the game depends on the leader's slot.
        bool isLeaderInvolved = LeaderNum == firstSlot || LeaderNum == secondSlot;
        if (!isLeaderInvolved) LeaderNum = firstSlot;
        (aPartyMemberId_[firstSlot], aPartyMemberId_[secondSlot]) = (aPartyMemberId_[secondSlot], aPartyMemberId_[firstSlot]);
    }

    /// <summary>Returns the members in the order of their slots, with an empty character for each empty slot.</summary>
    /// <param name="updateStatus">Whether to read each member again.</param>
    public PartyList GetMemberPartyList(bool updateStatus) => [.. aPartyMemberId_.Select(id => FindMember(id, updateStatus) ?? new())];

    /// <summary>Returns the members who are at home.</summary>
    public PartyList GetMemberEnablePartyList(bool updateStatus) =>
        [.. aPartyMemberId_.Select(id => FindMember(id, updateStatus)).OfType<PartyStatus>().Where(IsAtHome)];

    /// <summary>Returns what the members are doing. If only some of them are away, returns the status of the first one who is away.</summary>
    public PartyUnitPlayingStatus GetMemberPlayingStatus() => Members.Select(member => member.GetPlayingStatus())
        .FirstOrDefault(status => status != PartyUnitPlayingStatus.OnGround, PartyUnitPlayingStatus.OnGround);

    /// <summary>Returns whether all members are away.</summary>
    public bool GetMemberPlayingStatusAllDungeon() => !Members.Any(IsAtHome);

    /// <summary>Returns whether at least one member is not in hospital.</summary>
    public bool IsMemberNotAppliedHospital() => Members.Any(member => !member.IsInHospital());

    IEnumerable<PartyStatus> Members => GetMemberPartyList(false).Where(member => member.IsCharacterEnable());

    static bool IsAtHome(PartyStatus member) => member.GetPlayingStatus() == PartyUnitPlayingStatus.OnGround;

    static PartyStatus? FindMember(int uniqueId, bool update)
    {
        if (uniqueId < 1) return null;
        var member = GameData.Instance.GetPartyWarehouse().FindLast(status => status.GetUniqueId() == uniqueId);
        if (update) member?.readStatusByUniqueIdOfBase(uniqueId);
        return member;
    }

    void Read(int unitId, KorvoPartyUnitMarker? marker)
    {
        UnitId = unitId;
        if (marker == null) return;
        PlayingStatus = (PartyUnitPlayingStatus)marker.status;
        BossFlag = marker.bossFlag;
        DungeonIndex = (dg.dungeon.Index)marker.dungeonIndex;
        FloorIndex = marker.floorIndex;
        // "Delivery" means a timed mission. DeliveryDateTime is the day on which the party left for it, and DeliveryParameter1 the time of day.
        DeliveryDateTime = marker.deliveryDateTime;
        DeliveryParameter1 = marker.deliveryParameter1;
        // The array xid contains the ids of the members, and after them the id of the guest.
        for (int i = 0; i < MAX_MEMBER; i++) aPartyMemberId_[i] = (int)marker.xid[i];
        GuestUniqueId = (int)marker.xid[MAX_MEMBER];
    }
}
