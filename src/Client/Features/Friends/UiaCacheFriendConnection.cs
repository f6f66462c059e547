using Quorlane.Client.Backend;

namespace Quorlane.Client.Features.Friends;

/// <summary>Who the player's friends are, who has asked the player and whom the player has asked: by their numbers, as the server last told.</summary>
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

    // Lists come page by page, and each page is added to those before.
    public void SetFriendList(IEnumerable<int> playerIds) => _FriendList.AddRange(playerIds);
    public void SetReceivedList(IEnumerable<int> playerIds) => _ReceivedList.AddRange(playerIds);
    public void SetSentList(IEnumerable<int> playerIds) => _SentList.AddRange(playerIds);

    /// <summary>Above 0 for friends whom the player has locked.</summary>
    public int GetFavorite(int playerId) => _FavoriteDict.GetValueOrDefault(playerId);
    public void SetFavorite(int playerId, int favorite) => _FavoriteDict[playerId] = favorite;

    // Since when. Long ago, if there is nothing.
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
