namespace Quorlane.Client.Features.Guilds;

/// <summary>The ids of the members of the player's guild, and of the players who have applied to join it.</summary>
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
