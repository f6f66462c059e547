using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Characters;

/// <summary>Changes the members of a party, and reports each change to the server's log. The caller must save the game.</summary>
public static class PartyFormation
{
    /// <summary>Puts a character into a slot of the party. If the party was empty, the character becomes its leader.</summary>
    /// <param name="uniqueId">The id of the character; 0 to leave the slot empty.</param>
    public static bool SetPartyCharcter(this PartyUnit unit, int memberId, int uniqueId) => Change(unit, () =>
    {
        if (unit.GetMenberCount() < 1) unit.LeaderNum = memberId;
        unit.SetMemberUniqueId(memberId, uniqueId);
    });

    /// <summary>Removes the member in this slot. If this member was the leader, the next slot becomes the slot of the leader.</summary>
    public static bool SetRemovePartyCharacter(this PartyUnit unit, int memberId)
    {
        if (unit.LeaderNum == memberId) unit.LeaderNum = (memberId + 1) % PartyUnit.MAX_MEMBER;
        return unit.SetPartyCharcter(memberId, 0);
    }

    public static bool ExchangePartyCharacter(this PartyUnit unit, int exchange0, int exchange1) => Change(unit, () => unit.ExchangePartyMember(exchange0, exchange1));

    /// <summary>Makes a change to the party, and sends it to the game core.</summary>
    /// <returns>False if the game core refuses, and the party stays as it was. The player is then told why.</returns>
    static bool Change(PartyUnit unit, Action change)
    {
        var before = unit.GetMemberPartyList(updateStatus: false);
        change();
        // Send the new members to the game core. If it refuses them, UpdateFromNative restores the old ones.
        bool isDone = unit.FeedbackToNative();
        unit.UpdateFromNative();
        if (isDone) UiaData.Instance.SendLogDeckChange(unit.UnitId, before, unit.GetMemberPartyList(updateStatus: false));
        return isDone;
    }
}
