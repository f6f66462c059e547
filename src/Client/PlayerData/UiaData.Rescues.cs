using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// Players ask others to save their fallen parties.
public sealed partial class UiaData
{
    /// <summary>Calls of guild members and friends, of anybody, and those in events.</summary>
    [Pending] public List<UiaCacheRescueCall.CRescueCall> CacheRescueCallGuildOrFriend { get; } = [];
    [Pending] public List<UiaCacheRescueCall.CRescueCall> CacheRescueCallGeneral { get; } = [];
    [Pending] public List<UiaCacheRescueCall.CRescueCall> CacheRescueCallEvent { get; } = [];

    /// <summary>All calls of other players that are offered now.</summary>
    public List<UiaCacheRescueCall.CRescueCall> CacheRescueCallAll => [.. CacheRescueCallGuildOrFriend, .. CacheRescueCallEvent, .. CacheRescueCallGeneral];

    /// <summary>The call that was asked for last by its number, such as by a link.</summary>
    [NotAuthored] public UiaCacheRescueCall.CRescueCall? CacheLastGetRescueCall { get; private set; }

    /// <summary>Rejects when the call is no longer open.</summary>
    [Pending]
    public Promise<UiaCacheRescueCall.CRescueCall> GetRescueCallByRescueId(int rescueId) =>
        Promise.Rejected<UiaCacheRescueCall.CRescueCall>(new InvalidOperationException("Nobody calls."));

    /// <summary>Saves, and tells the one who called that somebody comes.</summary>
    [Pending]
    public Routine _SaveGameDataJSONtoServerForDungeonEnterRescue(UiaCacheRescueCall.CRescueCall rescueRequest) => _SavePlayerData();

    /// <summary>Asks others to come for a party, and saves in the same request.</summary>
    [Pending] Routine _RescueRequestAndSave(int unitIndex, KorvoRescueRequestParameter rescueRequest) => _SavePlayerData();

    /// <summary>Tells the one who called that the party is saved, and saves in the same request.</summary>
    [Pending] Routine _RescueSuccessAndSave(KorvoRescueResultParameter rescue, dg.dungeon.Index dungeon) => _SavePlayerData();

    /// <summary>Fails when the player's own call is no longer open.</summary>
    [Pending]
    public Promise CheckRescueCancel() => Promise.Resolved();

    [Pending]
    public Promise RescueGiveUp() => Promise.Resolved();

    [Pending]
    public void ShutdownResources() { }
}
