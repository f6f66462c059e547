using Quorlane.Client.Backend;
using static Quorlane.Client.PlayerData.UiaOtherPlayer;

namespace Quorlane.Client.PlayerData;

// The player's friends, and requests to become one. The lists tell what the server said when they were fetched; after a change they are fetched again.
public sealed partial class UiaData
{
    public UiaCacheOtherPlayerList CacheFriend { get; } = new();
    /// <summary>Those whom the player has asked.</summary>
    public UiaCacheOtherPlayerList CacheFriendSent { get; } = new();
    /// <summary>Those who have asked the player.</summary>
    public UiaCacheOtherPlayerList CacheFriendReceived { get; } = new();

    // One page, from 1 on.
    public Promise GetFriend(int page, int ipp) => _WithRetry(async () =>
        await _LoadPage(CacheFriend, EFriendStatus.FRIEND, sk.GetFriends(page, ipp), count => Player.Friend.FriendCount = count));
    public Promise GetFriendSent(int page, int ipp) => _WithRetry(async () =>
        await _LoadPage(CacheFriendSent, EFriendStatus.SENT, sk.GetSentRequests(page, ipp), count => Player.Friend.SentCount = count));
    public Promise GetFriendReceived(int page, int ipp) => _WithRetry(async () =>
        await _LoadPage(CacheFriendReceived, EFriendStatus.RECEIVED, sk.GetReceivedRequests(page, ipp), count => Player.Friend.ReceivedCount = count));

    public Promise GetFriendAll() => _WithRetry(async () =>
    {
        CacheFriend.Records.Clear();
        _CacheFriendConnection.ClearFriendList();
        await _UpdateConnectionFriend();
        await _LoadAll(CacheFriend, EFriendStatus.FRIEND, _CacheFriendConnection.GetFriendIds(), _CacheFriendConnection.GetFriendDate);
        Player.Friend.FriendCount = CacheFriend.Records.Count;
    });

    public Promise GetFriendSentAll() => _WithRetry(async () =>
    {
        CacheFriendSent.Records.Clear();
        _CacheFriendConnection.ClearSentList();
        await _UpdateConnectionFriendSent();
        await _LoadAll(CacheFriendSent, EFriendStatus.SENT, _CacheFriendConnection.GetSentIds(), _CacheFriendConnection.GetSentDate);
        Player.Friend.SentCount = CacheFriendSent.Records.Count;
    });

    public Promise GetFriendReceivedAll() => _WithRetry(async () =>
    {
        CacheFriendReceived.Records.Clear();
        _CacheFriendConnection.ClearReceivedList();
        await _UpdateConnectionFriendReceived();
        await _LoadAll(CacheFriendReceived, EFriendStatus.RECEIVED, _CacheFriendConnection.GetReceivedIds(), _CacheFriendConnection.GetReceivedDate);
        Player.Friend.ReceivedCount = CacheFriendReceived.Records.Count;
    });

    /// <summary>Whoever has asked the player already becomes a friend at once.</summary>
    public Promise SendFriendRequest(int targetId) => _waitUntilUnlock(async () =>
    {
        var reply = await _Retry(async () => await sk.SendFriendRequest(targetId, true));
        int friends = reply["friend_count"].AsInt;
        Player.Friend.SentCount = reply["friend_request_count"].AsInt;
        if (friends > 0) Player.Friend.FriendCount = friends;
        GameData.Instance.MissionProgressFriendApply();
        SendLogFriendOffer(targetId, friends);
        await _Retry(() => _SavePlayerData());
    });

    /// <summary>The player takes a request back.</summary>
    public Promise DeleteFriendRequest(int id) => _WithRetry(async () =>
        Player.Friend.SentCount = (await sk.DeleteFriendRequest(id))["friend_request_count"].AsInt);

    public Promise AcceptFriendRequest(int id) => _WithRetry(async () =>
    {
        var reply = await sk.AcceptFriendRequest(id);
        (Player.Friend.FriendCount, Player.Friend.ReceivedCount) = (reply["friend_count"].AsInt, reply["friend_request_count"].AsInt);
        SendLogFriendAccespt(id, Player.Friend.FriendCount);
    });

    public Promise RefuseFriendRequest(int id) => _WithRetry(async () =>
        Player.Friend.ReceivedCount = (await sk.RefuseFriendRequest(id))["friend_request_count"].AsInt);

    public Promise DeleteFriend(int id) => _WithRetry(async () =>
    {
        Player.Friend.FriendCount = (await sk.DeleteFriend(id))["friend_count"].AsInt;
        SendLogFriendCancel(id, Player.Friend.FriendCount);
    });

    /// <param name="favorite">1 for a friend who cannot be dropped by mistake, else 0.</param>
    /// <returns>The friend, or none who is not in the list.</returns>
    public Promise<UiaOtherPlayer?> SetFriendFavorite(int targetId, int favorite) =>
        _WithRetry(async () => (await _SetFriendFavorite([targetId], favorite)).Find(friend => friend.PlayerId == targetId));

    async Routine<List<UiaOtherPlayer>> _SetFriendFavorite(IReadOnlyList<int> targetIds, int favorite)
    {
        var changed = new List<UiaOtherPlayer>();
        foreach (var row in (await sk.SetFriendsFavoriteValue(targetIds, favorite))["friends"].Select(row => row["friend"]))
        {
            if (CacheFriend.Records.Find(friend => friend.PlayerId == row["target_player_id"].AsInt) is not { } friend) continue;
            friend.Favorite = row["favorite"].AsInt;
            changed.Add(friend);
        }
        return changed;
    }

    /// <summary>How many friends and requests there are, and for how many there is room.</summary>
    public Promise CheckFriendInfoForFriendTop() => _WithRetry(async () =>
    {
        await _CheckFriendLimit();
        Player.Friend.FriendCount = (await sk.GetFriends(1, 1))["count"].AsInt;
        Player.Friend.SentCount = (await sk.GetSentRequests(1, 1))["count"].AsInt;
        await _HasNewFriendConnectionReceived();
    });

    /// <summary>The same, for whoever needs to know who they are.</summary>
    public async Routine _CheckFriendInfo()
    {
        await _CheckFriendLimit();
        await _UpdateCacheFriendAll();
    }

    async Routine _HasNewFriendConnectionReceived() => Player.Friend.ReceivedCount = (await sk.GetReceivedRequests(1, 1))["count"].AsInt;

    async Routine _LoadPage(UiaCacheOtherPlayerList cache, EFriendStatus status, Promise<SkJsonNode> page, Action<int> setCount)
    {
        cache.Records.Clear();
        var reply = await page;
        setCount(reply["count"].AsInt);
        var rows = reply[status == EFriendStatus.FRIEND ? "friends" : "friend_requests"];
        var known = rows.ToDictionary(row => row["player"]["id"].AsInt, row => status == EFriendStatus.FRIEND ? row["friend"] : row);
        var players = await _GetOtherPlayerList([.. known.Keys]);
        foreach (var player in players)
            (player.FriendStatus, player.Favorite, player.FriendDate) = (status, known[player.PlayerId]["favorite"].AsInt, known[player.PlayerId]["created_at"].AsDateTime);
        cache.SetRecords(players);
    }

    async Routine _LoadAll(UiaCacheOtherPlayerList cache, EFriendStatus status, List<int> ids, Func<int, DateTime> dateOf)
    {
        var players = await _GetPlayerDataByIdList(ids);
        foreach (var player in players)
            (player.FriendStatus, player.Favorite, player.FriendDate) = (status, _CacheFriendConnection.GetFavorite(player.PlayerId), dateOf(player.PlayerId));
        cache.SetRecords(players);
    }
}
