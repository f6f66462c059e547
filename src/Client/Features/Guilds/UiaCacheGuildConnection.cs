namespace Quorlane.Client.Features.Guilds;

/// <summary>The IDs of the players who are in the player's guild, and of those who ask its master to join. Lists of other players mark both.</summary>
public sealed class UiaCacheGuildConnection
{
    List<int> _MemberList = [], _ReceivedList = [];

    public void SetMemberList(List<int> playerIds) => _MemberList = [.. playerIds];
    public void SetReceivedList(List<int> playerIds) => _ReceivedList = [.. playerIds];
    public void ClearMemberList() => _MemberList.Clear();
    public void ClearReceivedList() => _ReceivedList.Clear();
    public int GetMemberCount() => _MemberList.Count;
    public int GetReceivedCount() => _ReceivedList.Count;
    public List<int> GetMemberIds() => [.. _MemberList];
    public List<int> GetReceivedIds() => [.. _ReceivedList];
}
