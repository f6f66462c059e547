/*
 * Labels other players as friends, invited or inviting, using a cache of ids loaded from the
 * server. _CheckFriendConnection refreshes that cache through _UpdateCacheFriendAll, which empties
 * it and then runs three loads in turn. Each load hands _GetPagedAll a function that fetches one
 * page, stores its rows in the shared cache and returns the reply's next page number.
 */
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Friends;
using static Quorlane.Client.PlayerData.UiaOtherPlayer;

namespace Quorlane.Client.PlayerData;

// What other players are to the player.
public sealed partial class UiaData
{
    const int FriendsOfPage = 50, RequestsOfPage = 30;

    readonly UiaCacheFriendConnection _CacheFriendConnection = new();

    /// <summary>Finds out who of them is a friend, has asked to be one, or was asked.</summary>
    /// <returns>The same players.</returns>
    public async Routine<List<UiaOtherPlayer>> _CheckFriendConnection(List<UiaOtherPlayer> otherPlayers)
    {
        // Each check reloads all three lists, so the labels do not rest on an earlier load.
        await _UpdateCacheFriendAll();
        var (friends, sent, received) =
            (_CacheFriendConnection.GetFriendIds().ToHashSet(), _CacheFriendConnection.GetSentIds().ToHashSet(), _CacheFriendConnection.GetReceivedIds().ToHashSet());
        // The first match wins: an id in both the sent and the received set becomes SENT. The
        // status is written into the caller's own player objects.
        foreach (var player in otherPlayers)
            player.FriendStatus = friends.Contains(player.PlayerId) ? EFriendStatus.FRIEND
                : sent.Contains(player.PlayerId) ? EFriendStatus.SENT
                : received.Contains(player.PlayerId) ? EFriendStatus.RECEIVED
                : EFriendStatus.NONE;
        return otherPlayers;
    }

    public async Routine _UpdateCacheFriendAll()
    {
        // Without this, ids of former friends would stay, because the loads only add. If a load
        // throws, the cache keeps just what came before it.
        _CacheFriendConnection.Clear();
        await _UpdateConnectionFriend();
        await _UpdateConnectionFriendSent();
        await _UpdateConnectionFriendReceived();
    }

    // Each adds to what the cache has already.

    async Routine _UpdateConnectionFriend()
    {
        await _GetPagedAll(_CacheFriendIds_Func(FriendsOfPage));
        // Set after the paging has ended, so an exception from a page leaves the former count.
        Player.Friend.FriendCount = _CacheFriendConnection.GetFriendCount();
    }

    async Routine _UpdateConnectionFriendSent()
    {
        await _GetPagedAll(_CacheSentIds_Func(RequestsOfPage));
        Player.Friend.SentCount = _CacheFriendConnection.GetSentCount();
    }

    async Routine _UpdateConnectionFriendReceived()
    {
        await _GetPagedAll(_CacheReceivedIds_Func(RequestsOfPage));
        Player.Friend.ReceivedCount = _CacheFriendConnection.GetReceivedCount();
    }

    Func<int, Routine<int>> _CacheFriendIds_Func(int ipp) => async page =>
    {
        var reply = await sk.GetFriends(page, ipp);
        _CacheFriendConnection.SetFriendList(IdsOf(reply["friends"]));
        // The favorite mark and the date come from the row's "friend" part and are keyed by
        // target_player_id, while IdsOf takes its ids from the "player" part.
        foreach (var friend in reply["friends"].Select(row => row["friend"]))
        {
            _CacheFriendConnection.SetFavorite(friend["target_player_id"].AsInt, friend["favorite"].AsInt);
            _CacheFriendConnection.SetFriendDate(friend["target_player_id"].AsInt, friend["created_at"].AsDateTime);
        }
        return reply["next_page"].AsInt;
    };

    Func<int, Routine<int>> _CacheSentIds_Func(int ipp) => async page =>
        TakeRequests(await sk.GetSentRequests(page, ipp), _CacheFriendConnection.SetSentList, _CacheFriendConnection.SetSentDate);

    Func<int, Routine<int>> _CacheReceivedIds_Func(int ipp) => async page =>
        TakeRequests(await sk.GetReceivedRequests(page, ipp), _CacheFriendConnection.SetReceivedList, _CacheFriendConnection.SetReceivedDate);

    /// <summary>
    /// Replies for sent and received requests are read alike; the two setters passed in decide
    /// which list of the cache is filled.
    /// </summary>
    static int TakeRequests(SkJsonNode reply, Action<IEnumerable<int>> setList, Action<int, DateTime> setDate)
    {
        setList(IdsOf(reply["friend_requests"]));
        foreach (var request in reply["friend_requests"]) setDate(request["player"]["id"].AsInt, request["created_at"].AsDateTime);
        return reply["next_page"].AsInt;
    }

    static List<int> IdsOf(SkJsonNode rows) => [.. rows.Select(row => row["player"]["id"].AsInt)];
}
