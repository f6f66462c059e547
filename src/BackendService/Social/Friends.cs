using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Social;

/// <summary>Reads and changes the player's list of friends, and the friend requests between players.</summary>
sealed class Friends : Area
{
    /// <summary>The highest friend limit that the server accepts from a client. Normal limits are always lower.</summary>
    const int MaxFriends = 300;

    public object GetFriends(int page, int ipp) => Page("friends", CountFriends(Player), page, ipp, Data.Read(
        "SELECT friend, favorite, since FROM friends WHERE player = ?1 ORDER BY since DESC, friend LIMIT ?2 OFFSET ?3", row => (object)new
        {
            player = new { id = row.GetInt32(0) },
            friend = new { target_player_id = row.GetInt32(0), favorite = row.GetInt32(1), created_at = row.GetInt64(2) },
        }, Player, ipp, OffsetOf(page, ipp)));

    public object GetSentRequests(int page, int ipp) => Page("friend_requests", CountSent(Player), page, ipp, Data.Read(
        "SELECT receiver, sent FROM friend_requests WHERE sender = ?1 ORDER BY sent DESC, receiver LIMIT ?2 OFFSET ?3",
        row => (object)new { player = new { id = row.GetInt32(0) }, created_at = row.GetInt64(1) }, Player, ipp, OffsetOf(page, ipp)));

    public object GetReceivedRequests(int page, int ipp) => Page("friend_requests", CountReceived(Player), page, ipp, Data.Read(
        "SELECT sender, sent FROM friend_requests WHERE receiver = ?1 ORDER BY sent DESC, sender LIMIT ?2 OFFSET ?3",
        row => (object)new { player = new { id = row.GetInt32(0) }, created_at = row.GetInt64(1) }, Player, ipp, OffsetOf(page, ipp)));

    /// <summary>Sends a friend request to a player.</summary>
    /// <param name="autoAcception">Whether the two become friends at once if the other player has already sent a request.</param>
    public object SendFriendRequest(int id, bool autoAcception)
    {
        int player = Player;
        CheckPlayerExists(id);
        if (id == player) throw new RefusedException("FRIEND_REQUEST_FORBIDDEN");
        if (AreFriends(player, id)) throw new RefusedException("ALREADY_BECOME_FRIEND");
        if (HasAsked(player, id)) throw new RefusedException("ALREADY_SENT_FRIEND_REQUEST");
        bool hasOtherAsked = HasAsked(id, player);
        if (hasOtherAsked && !autoAcception) throw new RefusedException("ALREADY_RECEIVED_FRIEND_REQUEST");
        // If each has asked the other, they become friends at once.
        if (hasOtherAsked) Befriend(player, id);
        else
        {
            CheckRoom(player, id);
            Data.Run("INSERT INTO friend_requests VALUES (?1, ?2, ?3)", player, id, Time);
        }
        return new { friend_request_count = CountSent(player), friend_count = CountFriends(player) };
    }

    public object AcceptFriendRequest(int id)
    {
        int player = Player;
        if (!HasAsked(id, player)) throw new RefusedException("FRIEND_REQUEST_NOT_FOUND");
        Befriend(player, id);
        return new { friend_count = CountFriends(player), friend_request_count = CountReceived(player) };
    }

    public object RefuseFriendRequest(int id)
    {
        int player = Player;
        DeleteRequest(id, player);
        return new { friend_request_count = CountReceived(player) };
    }

    public object DeleteFriendRequest(int id)
    {
        int player = Player;
        DeleteRequest(player, id);
        return new { friend_request_count = CountSent(player) };
    }

    public object DeleteFriend(int id)
    {
        int player = Player;
        if (Data.Run("DELETE FROM friends WHERE player = ?1 AND friend = ?2 OR player = ?2 AND friend = ?1", player, id) == 0) throw new RefusedException("FRIEND_NOT_FOUND");
        return new { friend_count = CountFriends(player) };
    }

    /// <summary>Marks friends as favourites or removes the mark. Players who are no longer friends are left out of the reply.</summary>
    public object SetFriendsFavoriteValue(int[] playerIds, int favorite)
    {
        int player = Player;
        int[] changedFriends = Array.FindAll(playerIds, SetFavorite);
        return new { friends = changedFriends.Select(id => new { friend = new { target_player_id = id, favorite } }).ToArray() };

        bool SetFavorite(int id) => Data.Run("UPDATE friends SET favorite = ?3 WHERE player = ?1 AND friend = ?2", player, id, favorite) > 0;
    }

    public object GetFriendsLimit() => new { friend_limit = LimitOf(Player) };

    /// <summary>Sets the highest number of friends of the player. It can be raised, but not lowered.</summary>
    public object SetFriendsLimit(int friendLimit)
    {
        int player = Player;
        if (friendLimit < LimitOf(player)) throw new RefusedException("CANNOT_LOWER_FRIENDS_LIMIT");
        if (friendLimit > MaxFriends) throw new RefusedException("SYSTEM_FRIENDS_LIMIT_EXCEEDED");
        Data.Run("UPDATE players SET friend_limit = ?2 WHERE id = ?1", player, friendLimit);
        return GetFriendsLimit();
    }

    public object SetFriendsLimitAndSave(JsonObject data, int friendLimit)
    {
        SetFriendsLimit(friendLimit);
        SaveSections(Player, data);
        return new { friend_limit = friendLimit, balances = Balances(Player) };
    }

    void Befriend(int player, int other)
    {
        CheckRoom(player, other);
        Data.Run("DELETE FROM friend_requests WHERE sender = ?1 AND receiver = ?2 OR sender = ?2 AND receiver = ?1", player, other);
        Data.Run("INSERT INTO friends (player, friend, since) VALUES (?1, ?2, ?3), (?2, ?1, ?3)", player, other, Time);
    }

    void CheckRoom(int player, int other)
    {
        if (CountFriends(player) >= LimitOf(player)) throw new RefusedException("FRIEND_LIMIT_EXCEEDED");
        if (CountFriends(other) >= LimitOf(other)) throw new RefusedException("TARGET_PLAYER_FRIEND_LIMIT_EXCEEDED");
    }

    void DeleteRequest(int sender, int receiver)
    {
        if (Data.Run("DELETE FROM friend_requests WHERE sender = ?1 AND receiver = ?2", sender, receiver) == 0) throw new RefusedException("FRIEND_REQUEST_NOT_FOUND");
    }

    bool AreFriends(int player, int other) => Data.Find<int>("SELECT count(*) FROM friends WHERE player = ?1 AND friend = ?2", player, other) > 0;
    bool HasAsked(int sender, int receiver) => Data.Find<int>("SELECT count(*) FROM friend_requests WHERE sender = ?1 AND receiver = ?2", sender, receiver) > 0;
    int CountFriends(int player) => Data.Find<int>("SELECT count(*) FROM friends WHERE player = ?1", player);
    int CountSent(int player) => Data.Find<int>("SELECT count(*) FROM friend_requests WHERE sender = ?1", player);
    int CountReceived(int player) => Data.Find<int>("SELECT count(*) FROM friend_requests WHERE receiver = ?1", player);
    int LimitOf(int player) => Data.Find<int>("SELECT friend_limit FROM players WHERE id = ?1", player);
}
