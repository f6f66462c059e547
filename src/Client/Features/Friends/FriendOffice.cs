using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.PlayerData.UiaOtherPlayer;

namespace Quorlane.Client.Features.Friends;

/// <summary>Loads and changes the player's friends and friend requests. After most changes, load them again.</summary>
public sealed class FriendOffice(UiaData server)
{
    public UiaCacheOtherPlayerList Friends { get; } = new();
    /// <summary>Players who have received a friend request from the player.</summary>
    public UiaCacheOtherPlayerList Invited { get; } = new();
    /// <summary>Players who have sent a friend request to the player.</summary>
    public UiaCacheOtherPlayerList Inviters { get; } = new();

    UiaPlayer.CFriend Counts => server.Player.Friend;
    UiaCacheFriendConnection Known => server.FriendConnections.Known;

    // Load one page of a list. The first page is 1, and ipp is the number of players on a page.
    public Promise LoadFriends(int page, int ipp) => server._WithRetry(async () =>
        await _LoadPage(Friends, EFriendStatus.FRIEND, server.sk.GetFriends(page, ipp), count => Counts.FriendCount = count));
    public Promise LoadAsked(int page, int ipp) => server._WithRetry(async () =>
        await _LoadPage(Invited, EFriendStatus.SENT, server.sk.GetSentRequests(page, ipp), count => Counts.SentCount = count));
    public Promise LoadAsking(int page, int ipp) => server._WithRetry(async () =>
        await _LoadPage(Inviters, EFriendStatus.RECEIVED, server.sk.GetReceivedRequests(page, ipp), count => Counts.ReceivedCount = count));

    public Promise LoadAllFriends() => server._WithRetry(async () =>
    {
        Friends.Records.Clear();
        Known.ClearFriendList();
        await server.FriendConnections._LoadFriends();
        await _LoadAll(Friends, EFriendStatus.FRIEND, Known.GetFriendIds(), Known.GetFriendDate);
        Counts.FriendCount = Friends.Records.Count;
    });

    public Promise LoadAllAsked() => server._WithRetry(async () =>
    {
        Invited.Records.Clear();
        Known.ClearSentList();
        await server.FriendConnections._LoadAsked();
        await _LoadAll(Invited, EFriendStatus.SENT, Known.GetSentIds(), Known.GetSentDate);
        Counts.SentCount = Invited.Records.Count;
    });

    public Promise LoadAllAsking() => server._WithRetry(async () =>
    {
        Inviters.Records.Clear();
        Known.ClearReceivedList();
        await server.FriendConnections._LoadAsking();
        await _LoadAll(Inviters, EFriendStatus.RECEIVED, Known.GetReceivedIds(), Known.GetReceivedDate);
        Counts.ReceivedCount = Inviters.Records.Count;
    });

    /// <summary>Sends a friend request. If the other player has already sent one, both become friends at once.</summary>
    public Promise Ask(int targetId) => server._waitUntilUnlock(async () =>
    {
        var reply = await UiaData._Retry(async () => await server.sk.SendFriendRequest(targetId, true));
        int friends = reply["friend_count"].AsInt;
        Counts.SentCount = reply["friend_request_count"].AsInt;
        if (friends > 0) Counts.FriendCount = friends;
        GameData.Instance.MissionProgressFriendApply();
        server.SendLogFriendOffer(targetId, friends);
        await UiaData._Retry(() => server._SavePlayerData());
    });

    /// <summary>Deletes a friend request that the player has sent.</summary>
    public Promise Withdraw(int id) => server._WithRetry(async () =>
        Counts.SentCount = (await server.sk.DeleteFriendRequest(id))["friend_request_count"].AsInt);

    public Promise Accept(int id) => server._WithRetry(async () =>
    {
        var reply = await server.sk.AcceptFriendRequest(id);
        Counts.FriendCount = reply["friend_count"].AsInt;
        Counts.ReceivedCount = reply["friend_request_count"].AsInt;
        server.SendLogFriendAccespt(id, Counts.FriendCount);
    });

    public Promise Refuse(int id) => server._WithRetry(async () =>
        Counts.ReceivedCount = (await server.sk.RefuseFriendRequest(id))["friend_request_count"].AsInt);

    public Promise Drop(int id) => server._WithRetry(async () =>
    {
        Counts.FriendCount = (await server.sk.DeleteFriend(id))["friend_count"].AsInt;
        server.SendLogFriendCancel(id, Counts.FriendCount);
    });

    /// <param name="favorite">1 to lock the friend, so that he cannot be removed by mistake; 0 to unlock him.</param>
    /// <returns>The changed friend; null if he is not in the loaded list.</returns>
    public Promise<UiaOtherPlayer?> Lock(int targetId, int favorite) =>
        server._WithRetry(async () => (await _Lock([targetId], favorite)).Find(friend => friend.PlayerId == targetId));

    /// <summary>Loads the numbers of friends and open requests, and how many friends the player can have.</summary>
    public Promise Count() => server._WithRetry(async () =>
    {
        await server._CheckFriendLimit();
        Counts.FriendCount = (await server.sk.GetFriends(1, 1))["count"].AsInt;
        Counts.SentCount = (await server.sk.GetSentRequests(1, 1))["count"].AsInt;
        await _CountAsking();
    });

    /// <summary>Loads the IDs of all friends and open requests, and how many friends the player can have.</summary>
    public async Routine _Meet()
    {
        await server._CheckFriendLimit();
        await server._UpdateCacheFriendAll();
    }

    public async Routine _CountAsking() => Counts.ReceivedCount = (await server.sk.GetReceivedRequests(1, 1))["count"].AsInt;

    async Routine<List<UiaOtherPlayer>> _Lock(IReadOnlyList<int> targetIds, int favorite)
    {
        var changed = new List<UiaOtherPlayer>();
        // The value is 1 to lock the friends, and 0 to unlock them.
        var reply = await server.sk.SetFriendsFavoriteValue(targetIds, favorite);
        foreach (var friendship in reply["friends"].Select(row => row["friend"]))
        {
            var friend = Friends.Records.Find(known => known.PlayerId == friendship["target_player_id"].AsInt);
            if (friend == null) continue;
            friend.Favorite = friendship["favorite"].AsInt;
            changed.Add(friend);
        }
        return changed;
    }

    async Routine _LoadPage(UiaCacheOtherPlayerList cache, EFriendStatus status, Promise<SkJsonNode> request, Action<int> setCount)
    {
        cache.Records.Clear();
        var reply = await request;
        setCount(reply["count"].AsInt);
        bool listsFriends = status == EFriendStatus.FRIEND;
        var rows = reply[listsFriends ? "friends" : "friend_requests"];
        // Find the details of each player, such as "favorite". A row about a friend has them in "friend", and other rows directly.
        var detailsByPlayer = rows.ToDictionary(row => row["player"]["id"].AsInt, row => listsFriends ? row["friend"] : row);
        var players = await server._GetOtherPlayerList([.. detailsByPlayer.Keys]);
        foreach (var player in players)
        {
            var details = detailsByPlayer[player.PlayerId];
            player.FriendStatus = status;
            player.Favorite = details["favorite"].AsInt;
            player.FriendDate = details["created_at"].AsDateTime;
        }
        cache.SetRecords(players);
    }

    async Routine _LoadAll(UiaCacheOtherPlayerList cache, EFriendStatus status, List<int> ids, Func<int, DateTime> dateOf)
    {
        var players = await server._GetPlayerDataByIdList(ids);
        foreach (var player in players)
        {
            player.FriendStatus = status;
            player.Favorite = Known.GetFavorite(player.PlayerId);
            player.FriendDate = dateOf(player.PlayerId);
        }
        cache.SetRecords(players);
    }
}
