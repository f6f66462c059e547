namespace Quorlane.Client.PlayerData;

/// <summary>A list of other players, such as the player's friends, as the server last sent it.</summary>
public sealed class UiaCacheOtherPlayerList
{
    public List<UiaOtherPlayer> Records { get; } = [];

    public void SetRecords(IEnumerable<UiaOtherPlayer> records)
    {
        // Copy the new records first, because they can come from the list that is cleared.
        UiaOtherPlayer[] newRecords = [.. records];
        Records.Clear();
        Records.AddRange(newRecords);
    }
}
