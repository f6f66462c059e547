using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// What the player decides for this device.
public sealed partial class UiaData
{
    const string PushKey = "PUSH_NOTIFICATION_ACCEPTED", VoiceKey = "PREFS_KEY_VOICE_DOWNLOAD_CONFIRM";

    /// <summary>The player wants to hear from the game while it is closed.</summary>
    public static bool IsPushAccepted => KeyValueStore.Shared.GetInt(PushKey) == 1;

    [Pending]
    public Promise TogglePushNotification()
    {
        KeyValueStore.Shared.Set(PushKey, IsPushAccepted ? 0 : 1);
        return Promise.Resolved();
    }

    /// <summary>Voices come with the game, and are there until the player does without them.</summary>
    public static bool IsVoiceDownload => KeyValueStore.Shared.GetString(VoiceKey) != "false";

    public static void SetVoiceDownloadState(bool wanted)
    {
        KeyValueStore.Shared.Set(VoiceKey, wanted ? "true" : "false");
        KeyValueStore.Shared.Save();
    }

    /// <summary>Has the next start look again for what is to be downloaded.</summary>
    [Pending]
    public static void SetNextForceCheckDownloadRescources() { }
}
