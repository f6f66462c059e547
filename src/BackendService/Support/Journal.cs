namespace Quorlane.BackendService.Support;

/// <summary>Answers the requests with which the game logs what the player does. The log stays on this machine.</summary>
sealed class Journal : Area
{
    /// <summary>The highest number of entries. They cover some weeks of play, and need a few megabytes.</summary>
    public const int MaxEntries = 5000;

    public void SendUsageLogs(UsageLog[] logs)
    {
        int player = Player;
        foreach (var log in logs) Data.Run("INSERT INTO journal (player, time, event, json) VALUES (?1, ?2, ?3, ?4)", player, Time, log.EventId, log.Json);
        Data.Run("DELETE FROM journal WHERE id <= (SELECT max(id) FROM journal) - ?1", MaxEntries);
    }

    // With these requests, the game tells how it was opened. They do nothing, because the service does not collect this.
    public void SetLaunchURLWithAttribution(string? url = null) { }
    public void SendLaunchEventWithAttribution(string payloadJson) { }
    public void SendResumeEventWithAttribution(string payloadJson) { }
}
