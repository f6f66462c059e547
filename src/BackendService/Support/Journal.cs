namespace Quorlane.BackendService.Support;

/// <summary>What the game writes down about how it is played. It never leaves this machine, and the oldest makes room for the newest.</summary>
sealed class Journal : Area
{
    /// <summary>Some weeks of play, and a few megabytes.</summary>
    public const int MaxEntries = 5000;

    public void SendUsageLogs(UsageLog[] logs)
    {
        int player = Player;
        foreach (var log in logs) Data.Run("INSERT INTO journal (player, time, event, json) VALUES (?1, ?2, ?3, ?4)", player, Time, log.EventId, log.Json);
        Data.Run("DELETE FROM journal WHERE id <= (SELECT max(id) FROM journal) - ?1", MaxEntries);
    }

    // Nobody is told who opens the game, or by which link.
    public void SetLaunchURLWithAttribution(string? url = null) { }
    public void SendLaunchEventWithAttribution(string payloadJson) { }
    public void SendResumeEventWithAttribution(string payloadJson) { }
}
