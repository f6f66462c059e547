using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Characters;

/// <summary>Changes who is in a party. The game core and the journal hear of it; whoever has done with it saves.</summary>
public static class PartyFormation
{
    /// <summary>The first to come leads.</summary>
    /// <param name="uniqueId">0 for nobody.</param>
    public static bool SetPartyCharcter(this PartyUnit unit, int memberId, int uniqueId) => Change(unit, () =>
    {
        if (unit.GetMenberCount() < 1) unit.LeaderNum = memberId;
        unit.SetMemberUniqueId(memberId, uniqueId);
    });

    /// <summary>If the leader leaves, the next place leads.</summary>
    public static bool SetRemovePartyCharacter(this PartyUnit unit, int memberId)
    {
        if (unit.LeaderNum == memberId) unit.LeaderNum = (memberId + 1) % PartyUnit.MAX_MEMBER;
        return unit.SetPartyCharcter(memberId, 0);
    }

    public static bool ExchangePartyCharacter(this PartyUnit unit, int exchange0, int exchange1) => Change(unit, () => unit.ExchangePartyMember(exchange0, exchange1));

    /// <returns>False if the game core refuses it. All is as before then, and the player hears why.</returns>
    static bool Change(PartyUnit unit, Action change)
    {
        var before = unit.GetMemberPartyList(false);
        change();
        bool isDone = unit.FeedbackToNative();
        unit.UpdateFromNative();
        if (isDone) UiaData.Instance.SendLogDeckChange(unit.UnitId, before, unit.GetMemberPartyList(false));
        return isDone;
    }
}
