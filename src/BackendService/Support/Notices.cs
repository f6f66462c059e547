using System.Text.Json;

namespace Quorlane.BackendService.Support;

/// <summary>Who wants to hear from the game while it is closed.</summary>
sealed class Notices : Area
{
    public object AcceptPushNotifications() => Keep(true);
    public object BlockPushNotifications() => Keep(false);
    public object GetPushNotificationStatus() => new { accepted = Data.Find<bool>("SELECT hears_notices FROM devices WHERE name = ?1", Device) };

    // A desktop shows them without having been told of any kinds.
    public void RegisterPushNotificationSettings() { }
    public void CreateNotificationChannel(string id, string name, int importance) { }

    /// <summary>The other players of this machine are never away. What they would read stands in the journal.</summary>
    public void SendPushNotification(int[] recipientIds, PushPayload payload)
    {
        string json = JsonSerializer.Serialize(payload);
        foreach (int player in recipientIds) Data.Run("INSERT INTO journal (player, time, event, json) SELECT id, ?2, 'PUSH', ?3 FROM players WHERE id = ?1", player, Time, json);
    }

    public void SendPushNotificationToFriends(PushPayload payload) { }

    object Keep(bool accepted)
    {
        Data.Run("UPDATE devices SET hears_notices = ?2 WHERE name = ?1", Device, accepted);
        return GetPushNotificationStatus();
    }
}
