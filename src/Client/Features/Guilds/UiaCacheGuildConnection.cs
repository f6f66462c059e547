namespace Quorlane.Client.Features.Guilds;

/// <summary>Who is in the player's guild, and who asks its master to join. Rows of other players are marked by it.</summary>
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
