using Quorlane.Client.Backend;
using static Quorlane.Client.PlayerData.UiaCacheRescueCall;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// Calls for help that the player could answer. The same are offered for a while, less those that others have answered.
public sealed partial class UiaData
{
    static readonly string[] shownOfCallers = ["rescue_request", "public_data"];

    /// <summary>Calls of friends and guild members, of anybody, and those in events.</summary>
    public UiaCacheRescueCall CacheRescueCallGuildOrFriend { get; } = [];
    public UiaCacheRescueCall CacheRescueCallGeneral { get; } = [];
    public UiaCacheRescueCall CacheRescueCallEvent { get; } = [];

    /// <summary>All calls of other players that are offered now.</summary>
    public List<CRescueCall> CacheRescueCallAll => [.. CacheRescueCallGuildOrFriend, .. CacheRescueCallEvent, .. CacheRescueCallGeneral];

    /// <summary>The call that was asked for last by its number, such as by a link.</summary>
    [NotAuthored] public CRescueCall? CacheLastGetRescueCall { get; private set; }

    UiaCacheRescueCall[] RescueCalls => [CacheRescueCallGuildOrFriend, CacheRescueCallEvent, CacheRescueCallGeneral];

    /// <summary>Brings all of them up to date.</summary>
    public Promise GetRescueCallList() => _WithRetry(async () =>
    {
        bool isNew = await _GetRescueCallList();
        await _SavePlayerData();
        if (!isNew && !_CheckRescueCallCheck()) await _GetRescueCallByPlayerData();
        if (CacheRescueCallAll.ConvertAll(call => call.RescueRequest.RescueId) is not { Count: > 0 } ids) return;
        var reply = await sk.SRGetResourcesByIds(ids);
        foreach (var calls in RescueCalls) calls.Adjust(reply);
    });

    /// <summary>Looks for other calls when those that were chosen last have been offered long enough. Friends come first.</summary>
    /// <returns>Whether there are others now.</returns>
    public async Routine<bool> _GetRescueCallList()
    {
        if (!Player.RescueCall.IsExpired) return false;
        int level = GameData.Instance.GetClearDungeonDifficulty(), count = Setting(SkMasterData.CONFIG_KEYS.RESCUE_LIST_COUNT);
        foreach (var calls in RescueCalls) calls.Clear();

        var friends = (await _GetRescueCall(Setting(SkMasterData.CONFIG_KEYS.RESCUE_LIST_SEARCH_COUNT_FRIEND), level, true)).FindAll(GetRescueCallByRescueIdSub1);
        foreach (var call in friends) call.OtherPlayer.FriendStatus = UiaOtherPlayer.EFriendStatus.FRIEND;
        CacheRescueCallGuildOrFriend.AddRange(SomeOf(friends, count));
        if (count - CacheRescueCallGuildOrFriend.Count is > 0 and var free)
        {
            var known = CacheRescueCallGuildOrFriend.GetRescueIds();
            var others = await _GetRescueCall(Setting(SkMasterData.CONFIG_KEYS.RESCUE_LIST_SEARCH_COUNT_OTHER), level, false);
            CacheRescueCallGeneral.AddRange(SomeOf(others.FindAll(call => GetRescueCallByRescueIdSub1(call) && !known.Contains(call.RescueRequest.RescueId)), free));
        }

        await _CheckGuildConnection(CacheRescueCallAll.ConvertAll(call => call.OtherPlayer));
        Player.RescueCall.SetCalls(CacheRescueCallGuildOrFriend, CacheRescueCallGeneral, CacheRescueCallEvent);
        return true;
    }

    static int Setting(string key) => SkMasterData.Instance.GetConfigInt(key);

    /// <summary>Rejects when the call is no longer open, of which the player hears.</summary>
    public Promise<CRescueCall> GetRescueCallByRescueId(int rescueId)
    {
        CacheLastGetRescueCall = null;
        return _WithRetry(async () =>
        {
            var resource = (await sk.SRGetResourcesByIds([rescueId]))["shared_resources"].FirstOrDefault();
            if (resource == null || resource["value"].AsString != SkConst.SR_VALUE_OPEN) throw await Gone(BRENNIK_DIALOG_MSG_RESCUE_REQUEST_NOT_AVAILABLE);
            var call = await _GetCurrentRescueCallByPlayerId(resource["player_id"].AsInt);
            if (call?.RescueRequest.RescueId != rescueId) throw await Gone(BRENNIK_DIALOG_MSG_RESCUE_REQUEST_NOT_AVAILABLE2);
            await _CheckFriendConnection([call.OtherPlayer]);
            return CacheLastGetRescueCall = call;
        });

        async Routine<Exception> Gone(MESSAGE_MD_BOOTSTRAP notice)
        {
            Player.RescueCall.ExpireLastUpdated();
            await DialogNotice(notice, ("msg", ""));
            return new OperationCanceledException("The call is no longer open.");
        }
    }

    /// <returns>Nothing when the player does not call, or calls for something that cannot be.</returns>
    async Routine<CRescueCall?> _GetCurrentRescueCallByPlayerId(int targetPlayerId)
    {
        var calls = new UiaCacheRescueCall();
        calls.SetRecords(await sk.GetPlayerData([targetPlayerId], shownOfCallers));
        return calls.FirstOrDefault();
    }

    /// <summary>Whether the player may answer the call: not where a party of their own waits for help.</summary>
    public bool GetRescueCallByRescueIdSub1(CRescueCall rc) => rc.PlayerId != Player.PlayerId && rc.RescueRequest.GetAreaDataInfo().IsStarted
        && (Player.RescueRequest.IsNone || rc.RescueRequest.Place != Player.RescueRequest.Place);

    Routine<List<CRescueCall>> _GetRescueCall(int count, int myDifficulty, bool onlyFriends) =>
        _FindRescueCalls(new(SkConst.SEARCH_KEY_RESCUE_REQUEST_DIFFICULTY, From: 0, To: myDifficulty, OnlyFriends: onlyFriends), count);

    async Routine<List<CRescueCall>> _FindRescueCalls(PlayerSearchCriteria criteria, int count) => count <= 0 ? []
        : await _AdjustRescueCallBySharedResources(await sk.SearchForPlayer(criteria, shownOfCallers, PlayerSearchOrder.UPDATED_DESC, 1, count));

    /// <summary>Reads calls from a reply, without those that somebody has answered meanwhile.</summary>
    async Routine<List<CRescueCall>> _AdjustRescueCallBySharedResources(SkJsonNode r)
    {
        var calls = new UiaCacheRescueCall();
        calls.SetRecords(r);
        if (calls.Count > 0) calls.Adjust(await sk.SRGetResourcesByIds(calls.GetRescueIds()));
        return calls;
    }

    /// <summary>After a new start only the players are known whose calls were chosen.</summary>
    bool _CheckRescueCallCheck()
    {
        var chosen = Player.RescueCall;
        return AreIn(CacheRescueCallGuildOrFriend, chosen.FriendOrGuildList) && AreIn(CacheRescueCallEvent, chosen.EventList) && AreIn(CacheRescueCallGeneral, chosen.GeneralList);

        static bool AreIn(UiaCacheRescueCall calls, List<int> players) => players.TrueForAll(id => calls.Exists(call => call.PlayerId == id));
    }

    async Routine _GetRescueCallByPlayerData()
    {
        var (chosen, calls) = (Player.RescueCall, new UiaCacheRescueCall());
        calls.SetRecords(await sk.GetPlayerData([.. chosen.GetRescueCallPlayerIdSet()], shownOfCallers));
        foreach (var (cache, players) in new[] { (CacheRescueCallGuildOrFriend, chosen.FriendOrGuildList), (CacheRescueCallEvent, chosen.EventList), (CacheRescueCallGeneral, chosen.GeneralList) })
        {
            cache.Clear();
            cache.AddRange(calls.Where(call => players.Contains(call.PlayerId)));
        }
        await _CheckGuildConnection(await _CheckFriendConnection(calls.ConvertAll(call => call.OtherPlayer)));
    }

    static IEnumerable<CRescueCall> SomeOf(List<CRescueCall> calls, int count)
    {
        CRescueCall[] all = [.. calls];
        Fate.Dice().Shuffle(all);
        return all.Take(count);
    }
}
