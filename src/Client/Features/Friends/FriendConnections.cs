using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.PlayerData.UiaOtherPlayer;

namespace Quorlane.Client.Features.Friends;

/// <summary>Loads which players are friends of the player, and which friend requests are open.</summary>
public sealed class FriendConnections(UiaData server)
{
    const int FriendsPerPage = 50, RequestsPerPage = 30;

    public UiaCacheFriendConnection Known { get; } = new();

    /// <summary>Sets for each player whether he is a friend, and whether a friend request to or from him is open.</summary>
    /// <returns>The same list.</returns>
    public async Routine<List<UiaOtherPlayer>> _Mark(List<UiaOtherPlayer> players)
    {
        await _Load();
        var friends = Known.GetFriendIds().ToHashSet();
        var sent = Known.GetSentIds().ToHashSet();
        var received = Known.GetReceivedIds().ToHashSet();
        foreach (var player in players) player.FriendStatus = StatusOf(player.PlayerId);
        return players;

        EFriendStatus StatusOf(int playerId)
        {
            if (friends.Contains(playerId)) return EFriendStatus.FRIEND;
            if (sent.Contains(playerId)) return EFriendStatus.SENT;
            return received.Contains(playerId) ? EFriendStatus.RECEIVED : EFriendStatus.NONE;
        }
    }

    public async Routine _Load()
    {
        Known.Clear();
        await _LoadFriends();
        await _LoadAsked();
        await _LoadAsking();
    }

    // The next three methods add players to those that are already known. They remove none.

    public async Routine _LoadFriends()
    {
        await UiaData._GetPagedAll(async page =>
        {
            var reply = await server.sk.GetFriends(page, FriendsPerPage);
            // Despite its name, SetFriendList adds the friends of this page to those of the pages before.
            Known.SetFriendList(IdsOf(reply["friends"]));
            foreach (var friend in reply["friends"].Select(row => row["friend"]))
            {
                int playerId = friend["target_player_id"].AsInt;
                Known.SetFavorite(playerId, friend["favorite"].AsInt);
                Known.SetFriendDate(playerId, friend["created_at"].AsDateTime);
            }
            int nextPage = reply["next_page"].AsInt;
            return nextPage;
        });
        server.Player.Friend.FriendCount = Known.GetFriendCount();
    }

    public async Routine _LoadAsked()
    {
        await UiaData._GetPagedAll(async page => TakeRequests(await server.sk.GetSentRequests(page, RequestsPerPage), Known.SetSentList, Known.SetSentDate));
        server.Player.Friend.SentCount = Known.GetSentCount();
    }

    public async Routine _LoadAsking()
    {
        await UiaData._GetPagedAll(async page => TakeRequests(await server.sk.GetReceivedRequests(page, RequestsPerPage), Known.SetReceivedList, Known.SetReceivedDate));
        server.Player.Friend.ReceivedCount = Known.GetReceivedCount();
    }

    static int TakeRequests(SkJsonNode reply, Action<IEnumerable<int>> setList, Action<int, DateTime> setDate)
    {
        setList(IdsOf(reply["friend_requests"]));
        foreach (var request in reply["friend_requests"]) setDate(request["player"]["id"].AsInt, request["created_at"].AsDateTime);
        return reply["next_page"].AsInt;
    }

    static List<int> IdsOf(SkJsonNode rows) => [.. rows.Select(row => row["player"]["id"].AsInt)];
}
