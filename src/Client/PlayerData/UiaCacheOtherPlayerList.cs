namespace Quorlane.Client.PlayerData;

/// <summary>Other players of one kind, as the server last told of them.</summary>
public sealed class UiaCacheOtherPlayerList
{
    public List<UiaOtherPlayer> Records { get; } = [];

    public void SetRecords(IEnumerable<UiaOtherPlayer> records)
    {
        UiaOtherPlayer[] all = [.. records];
        Records.Clear();
        Records.AddRange(all);
    }
}
