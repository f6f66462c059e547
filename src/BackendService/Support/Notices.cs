using System.Text.Json;

namespace Quorlane.BackendService.Support;

/// <summary>Requests about notifications that the player sees while the game is closed.</summary>
sealed class Notices : Area
{
    public object AcceptPushNotifications() => SetAccepted(true);
    public object BlockPushNotifications() => SetAccepted(false);
    public object GetPushNotificationStatus() => new { accepted = Data.Find<bool>("SELECT hears_notices FROM devices WHERE name = ?1", Device) };

    // These requests do nothing, because a desktop shows notifications without any registration.
    public void RegisterPushNotificationSettings() { }
    public void CreateNotificationChannel(string id, string name, int importance) { }

    /// <summary>Only logs a notification for other players. It is not sent, because they are simulated, or play on this same computer.</summary>
    public void SendPushNotification(int[] recipientIds, PushPayload payload)
    {
        string json = JsonSerializer.Serialize(payload);
        foreach (int player in recipientIds)
            Data.Run("INSERT INTO journal (player, time, event, json) SELECT id, ?2, 'PUSH', ?3 FROM players WHERE id = ?1", player, Time, json);
    }

    public void SendPushNotificationToFriends(PushPayload payload) { }

    object SetAccepted(bool accepted)
    {
        Data.Run("UPDATE devices SET hears_notices = ?2 WHERE name = ?1", Device, accepted);
        return GetPushNotificationStatus();
    }
}
