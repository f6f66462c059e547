using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Hub.UiaCacheRescueCall;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Hub;

/// <summary>The calls for rescue that the player can answer. The lists stay the same for some time, until new calls are chosen.</summary>
public sealed class RescueCalls(UiaData server)
{
    /// <summary>The parts of other players' data that are requested from the server.</summary>
    internal static readonly string[] neededPlayerData = ["rescue_request", "public_data"];

    /// <summary>The calls from friends that the player can answer. Despite its name, this list gets no calls from other guild members.</summary>
    public UiaCacheRescueCall OfFriendsAndGuild { get; } = [];
    /// <summary>The calls for rescue that the player can answer now, from players who are not friends.</summary>
    public UiaCacheRescueCall OfAnybody { get; } = [];
    /// <summary>The offered calls from event areas. Only <see cref="RescueCallsByKind"/> uses this list.</summary>
    public UiaCacheRescueCall OfEvents { get; } = [];

    /// <summary>All calls of other players that are offered now.</summary>
    public List<CRescueCall> All => [.. OfFriendsAndGuild, .. OfEvents, .. OfAnybody];

    /// <summary>The call that was last requested by its id, for example from a link; null if there is none.</summary>
    [NotAuthored] public CRescueCall? LastFound { get; private set; }

    UiaCacheRescueCall[] OfferedLists => [OfFriendsAndGuild, OfEvents, OfAnybody];

    /// <summary>Loads the calls for rescue that the player can answer now, without those that others have answered.</summary>
    public Promise Load() => server._WithRetry(async () =>
    {
        bool isNew = await _RenewIfExpired();
        await server._SavePlayerData();
        if (!isNew && !_AreOfferedCallsLoaded()) await _LoadOfferedCalls();
        if (All.ConvertAll(call => call.RescueRequest.RescueId) is not { Count: > 0 } ids) return;
        var reply = await server.sk.SRGetResourcesByIds(ids);
        foreach (var calls in OfferedLists) calls.Adjust(reply);
    });

    /// <summary>Chooses new calls if the current ones have been offered for long enough. Calls from friends have priority.</summary>
    /// <returns>Whether new calls were chosen.</returns>
    public async Routine<bool> _RenewIfExpired()
    {
        if (!server.Player.RescueCall.IsExpired) return false;
        int highestClearedDifficulty = GameData.Instance.GetClearDungeonDifficulty();
        int maxCalls = Setting(SkMasterData.CONFIG_KEYS.RESCUE_LIST_COUNT);
        foreach (var calls in OfferedLists) calls.Clear();
        await _AddCallsOfFriends(highestClearedDifficulty, maxCalls);
        int freePlaces = maxCalls - OfFriendsAndGuild.Count;
        if (freePlaces > 0) await _AddCallsOfOthers(highestClearedDifficulty, freePlaces);
        // Mark the callers who are members of the player's guild.
        await server._CheckGuildConnection(All.ConvertAll(call => call.OtherPlayer));
        server.Player.RescueCall.SetCalls(OfFriendsAndGuild, OfAnybody, OfEvents);
        return true;
    }

    async Routine _AddCallsOfFriends(int maxDifficulty, int maxCalls)
    {
        int maxFriends = Setting(SkMasterData.CONFIG_KEYS.RESCUE_LIST_SEARCH_COUNT_FRIEND);
        var friends = (await _SearchFor(maxFriends, maxDifficulty, onlyFriends: true)).FindAll(CanAnswer);
        foreach (var call in friends) call.OtherPlayer.FriendStatus = UiaOtherPlayer.EFriendStatus.FRIEND;
        OfFriendsAndGuild.AddRange(SomeOf(friends, maxCalls));
    }

    async Routine _AddCallsOfOthers(int maxDifficulty, int maxCalls)
    {
        var knownIds = OfFriendsAndGuild.GetRescueIds();
        int maxOthers = Setting(SkMasterData.CONFIG_KEYS.RESCUE_LIST_SEARCH_COUNT_OTHER);
        var others = await _SearchFor(maxOthers, maxDifficulty, onlyFriends: false);
        var newCalls = others.FindAll(call => CanAnswer(call) && !knownIds.Contains(call.RescueRequest.RescueId));
        OfAnybody.AddRange(SomeOf(newCalls, maxCalls));
    }

    internal static int Setting(string key) => SkMasterData.Instance.GetConfigInt(key);

    /// <summary>Returns the call with this id. If the call is no longer open, tells the player, and the promise is rejected.</summary>
    public Promise<CRescueCall> Find(int rescueId)
    {
        LastFound = null;
        return server._WithRetry(async () =>
        {
            var resource = (await server.sk.SRGetResourcesByIds([rescueId]))["shared_resources"].FirstOrDefault();
            if (resource == null || resource["value"].AsString != SkConst.SR_VALUE_OPEN)
            {
                await TellThatCallIsClosed(BRENNIK_DIALOG_MSG_RESCUE_REQUEST_NOT_AVAILABLE);
                throw new OperationCanceledException("The call is no longer open.");
            }
            var call = await _FindCallOfPlayer(resource["player_id"].AsInt);
            if (call?.RescueRequest.RescueId != rescueId)
            {
                await TellThatCallIsClosed(BRENNIK_DIALOG_MSG_RESCUE_REQUEST_NOT_AVAILABLE2);
                throw new OperationCanceledException("The call is no longer open.");
            }
            await server._CheckFriendConnection([call.OtherPlayer]);
            LastFound = call;
            return call;
        });
    }

    async Routine TellThatCallIsClosed(MESSAGE_MD_BOOTSTRAP notice)
    {
        // The list of calls may still contain this one. Let the list choose new calls when it opens next.
        server.Player.RescueCall.ExpireLastUpdated();
        await server.DialogNotice(notice, ("msg", ""));
    }

    /// <returns>The open call for rescue of this player; null if there is none, or if its data cannot be valid.</returns>
    public async Routine<CRescueCall?> _FindCallOfPlayer(int targetPlayerId)
    {
        var calls = new UiaCacheRescueCall();
        calls.SetRecords(await server.sk.GetPlayerData([targetPlayerId], neededPlayerData));
        return calls.FirstOrDefault();
    }

    /// <summary>Returns whether the player may answer the call. He may not if his own party waits in the same dungeon.</summary>
    public bool CanAnswer(CRescueCall rc)
    {
        if (rc.PlayerId == server.Player.PlayerId || !rc.RescueRequest.GetAreaDataInfo().IsStarted) return false;
        var ownRequest = server.Player.RescueRequest;
        return ownRequest.IsNone || rc.RescueRequest.Place != ownRequest.Place;
    }

    Routine<List<CRescueCall>> _SearchFor(int count, int maxDifficulty, bool onlyFriends) =>
        _Search(new(SkConst.SEARCH_KEY_RESCUE_REQUEST_DIFFICULTY, From: 0, To: maxDifficulty, OnlyFriends: onlyFriends), count);

    public async Routine<List<CRescueCall>> _Search(PlayerSearchCriteria criteria, int count) => count <= 0 ? []
        : await _Read(await server.sk.SearchForPlayer(criteria, neededPlayerData, PlayerSearchOrder.UPDATED_DESC, 1, count));

    /// <summary>Reads the calls from a reply of the server, without those that were already answered.</summary>
    public async Routine<List<CRescueCall>> _Read(SkJsonNode r)
    {
        var calls = new UiaCacheRescueCall();
        calls.SetRecords(r);
        if (calls.Count > 0) calls.Adjust(await server.sk.SRGetResourcesByIds(calls.GetRescueIds()));
        return calls;
    }

    /// <summary>Returns whether the calls that are offered to the player are in memory. The game only saves the ids of their players.</summary>
    bool _AreOfferedCallsLoaded()
    {
        var savedPlayers = server.Player.RescueCall;
        return AreIn(OfFriendsAndGuild, savedPlayers.FriendOrGuildList)
            && AreIn(OfEvents, savedPlayers.EventList)
            && AreIn(OfAnybody, savedPlayers.GeneralList);

        static bool AreIn(UiaCacheRescueCall calls, List<int> players) => players.TrueForAll(id => calls.Exists(call => call.PlayerId == id));
    }

    async Routine _LoadOfferedCalls()
    {
        // The game only saves the ids of the players whose calls it offers, so load the calls themselves from the server.
        var savedPlayers = server.Player.RescueCall;
        var calls = new UiaCacheRescueCall();
        calls.SetRecords(await server.sk.GetPlayerData([.. savedPlayers.GetRescueCallPlayerIdSet()], neededPlayerData));
        Fill(OfFriendsAndGuild, savedPlayers.FriendOrGuildList);
        Fill(OfEvents, savedPlayers.EventList);
        Fill(OfAnybody, savedPlayers.GeneralList);
        // Mark the players who are friends or members of the same guild.
        var callers = await server._CheckFriendConnection(calls.ConvertAll(call => call.OtherPlayer));
        await server._CheckGuildConnection(callers);

        void Fill(UiaCacheRescueCall offeredCalls, List<int> playerIds)
        {
            offeredCalls.Clear();
            offeredCalls.AddRange(calls.Where(call => playerIds.Contains(call.PlayerId)));
        }
    }

    static IEnumerable<CRescueCall> SomeOf(List<CRescueCall> calls, int count)
    {
        CRescueCall[] shuffled = [.. calls];
        Fate.Dice().Shuffle(shuffled);
        return shuffled.Take(count);
    }
}
