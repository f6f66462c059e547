using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// What the player decides for this device.
public sealed partial class UiaData
{
    const string PushKey = "PUSH_NOTIFICATION_ACCEPTED";

    /// <summary>The player wants to hear from the game while it is closed.</summary>
    public static bool IsPushAccepted => KeyValueStore.Shared.GetInt(PushKey) == 1;

    [Pending]
    public Promise TogglePushNotification()
    {
        KeyValueStore.Shared.Set(PushKey, IsPushAccepted ? 0 : 1);
        return Promise.Resolved();
    }
}
