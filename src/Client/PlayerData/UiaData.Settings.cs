using Quorlane.Client.Backend;
using static Quorlane.Client.Backend.SkMasterData.CONFIG_KEYS;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// Whether the player wants push notifications. The choice is saved on the device and on the server.
public sealed partial class UiaData
{
    const string PushKey = "PUSH_NOTIFICATION_ACCEPTED";

    /// <summary>How many seconds to wait while the operating system opens its settings.</summary>
    const float SettingsTime = 1;

    public static bool IsPushAccepted => KeyValueStore.Shared.GetInt(PushKey) == 1;

    /// <summary>Whether the operating system allows notifications; true until the system has answered.</summary>
    public bool OsPushNotificationStatus { get; private set; } = true;

    public bool CheckOSPushStatus() => OsPushNotificationStatus = SystemNotices.AreShown() ?? OsPushNotificationStatus;

    /// <summary>Asks a new player whether to turn on push notifications.</summary>
    public Promise ConfirmAndSetPushNotification() => _waitUntilUnlock(async () =>
    {
        const int DefaultImportance = 3;
        sk.CreateNotificationChannel(SkMasterData.Instance.GetConfig(PUSH_NOTIFICATION_DEFAULT_CHANNEL_ID) ?? "", Words.Of(BRENNIK_MSG__TEXT_TITLE), DefaultImportance);
        if (await DialogConfirm(BRENNIK_DIALOG_MSG_PUSH_NOTIFICATION_CONFIRM) != YesButton) return;
        if (!CheckOSPushStatus()) await ShowSystemSettings(DialogNotice(OTHER_TOP_GAME_SETTING__DIALOG_USE_PUSH_TIPS2));
        await RegisterPushNotification();
    });

    /// <summary>Turns push notifications on or off.</summary>
    public Promise TogglePushNotification()
    {
        return Run(Toggle()).AsPromise();

        async Routine Toggle()
        {
            bool wasAccepted = IsPushAccepted;
            if (!wasAccepted && !CheckOSPushStatus())
            {
                // The operating system blocks notifications. Explain this to the player, and then open the system's settings.
                string explanation = Words.Of(MESSAGE_MD_COMMON.OTHER_TOP_GAME_SETTING__DIALOG_USE_PUSH_TIPS);
                await ShowSystemSettings(CommonDialog.Open(CommonDialog.Option.NOTICE_YES, explanation));
            }
            await _WithRetry(wasAccepted ? UnregisterPushNotification : RegisterPushNotification);
        }
    }

    /// <summary>Registers the player for push notifications again from time to time, in case the server has lost the registration.</summary>
    public void ResetPushNotification()
    {
        if (!IsPushAccepted) return;
        int daysBetween = SkMasterData.Instance.GetConfigInt(EXPIRE_PUSH_NOTIFICATION_RESET_DAY);
        if (GameData.Instance.IsPushNotificationResetDate(daysBetween)) Run(Renew());

        async Routine Renew()
        {
            try
            {
                // Remove the old registration, and then register again.
                await sk.BlockPushNotifications();
                GameData.Instance.SavePushNotificationResetDate();
                await RegisterPushNotification();
            }
            catch (SkError error) { DebugSystem.Warning($"The registration for notices failed, so the player may miss some: {error.Message}"); }
        }
    }

    // Save the player's choice on the device first, so that it applies even if the server does not answer.
    async Routine RegisterPushNotification()
    {
        Remember(true);
        await sk.AcceptPushNotifications();
    }

    async Routine UnregisterPushNotification()
    {
        Remember(false);
        await sk.BlockPushNotifications();
    }

    static void Remember(bool isPushAccepted)
    {
        KeyValueStore.Shared.Set(PushKey, isPushAccepted ? 1 : 0);
        KeyValueStore.Shared.Save();
    }

    static async Routine ShowSystemSettings(Promise<int> notice)
    {
        await notice;
        SystemNotices.OpenSettings();
        await Wait.Seconds(SettingsTime);
    }
}
