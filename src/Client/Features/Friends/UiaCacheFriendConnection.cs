using Quorlane.Client.Backend;

namespace Quorlane.Client.Features.Friends;

/// <summary>The IDs of the player's friends and of the players with open friend requests, as the server last sent them.</summary>
public sealed class UiaCacheFriendConnection
{
    readonly List<int> _FriendList = [], _ReceivedList = [], _SentList = [];
    readonly Dictionary<int, int> _FavoriteDict = [];
    readonly Dictionary<int, DateTime> _FriendDateDict = [], _ReceivedDateDict = [], _SentDateDict = [];

    public int GetFriendCount() => _FriendList.Count;
    public int GetReceivedCount() => _ReceivedList.Count;
    public int GetSentCount() => _SentList.Count;

    public List<int> GetFriendIds() => [.. _FriendList];
    public List<int> GetReceivedIds() => [.. _ReceivedList];
    public List<int> GetSentIds() => [.. _SentList];

    // Add IDs to a list. The server sends each list in several pages.
    public void SetFriendList(IEnumerable<int> playerIds) => _FriendList.AddRange(playerIds);
    public void SetReceivedList(IEnumerable<int> playerIds) => _ReceivedList.AddRange(playerIds);
    public void SetSentList(IEnumerable<int> playerIds) => _SentList.AddRange(playerIds);

    /// <summary>Returns a number above 0 if the player has protected this friend from being removed by mistake; otherwise 0.</summary>
    public int GetFavorite(int playerId) => _FavoriteDict.GetValueOrDefault(playerId);
    public void SetFavorite(int playerId, int favorite) => _FavoriteDict[playerId] = favorite;

    // These methods return the date of the friendship or request. If it is unknown, they return a date long ago.
    public DateTime GetFriendDate(int playerId) => _FriendDateDict.GetValueOrDefault(playerId, SkUtil.GetDateTimeLongAgo());
    public DateTime GetReceivedDate(int playerId) => _ReceivedDateDict.GetValueOrDefault(playerId, SkUtil.GetDateTimeLongAgo());
    public DateTime GetSentDate(int playerId) => _SentDateDict.GetValueOrDefault(playerId, SkUtil.GetDateTimeLongAgo());
    public void SetFriendDate(int playerId, DateTime dt) => _FriendDateDict[playerId] = dt;
    public void SetReceivedDate(int playerId, DateTime dt) => _ReceivedDateDict[playerId] = dt;
    public void SetSentDate(int playerId, DateTime dt) => _SentDateDict[playerId] = dt;

    public void Clear()
    {
        ClearFriendList();
        ClearReceivedList();
        ClearSentList();
    }

    public void ClearFriendList()
    {
        _FriendList.Clear();
        _FavoriteDict.Clear();
        _FriendDateDict.Clear();
    }

    public void ClearReceivedList()
    {
        _ReceivedList.Clear();
        _ReceivedDateDict.Clear();
    }

    public void ClearSentList()
    {
        _SentList.Clear();
        _SentDateDict.Clear();
    }
}
