using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Boot;

// The questions and checks between the touch on the title and the loading screen.
public sealed partial class Bootstrap
{
    const string AgreementKey = "PREFS_KEY_TERMS_OF_SERVICE_AGREEMENT", PushKey = "PREFS_KEY_PUSH_NOTIFICATION_CONFIRM";
    const float TitleFadeSeconds = 0.5f;

    /// <summary>Whether the title's buttons are locked, because the game is still busy with the last one that was pressed.</summary>
    bool areTitleButtonsLocked;

    /// <summary>Locks the title's buttons.</summary>
    /// <returns>False if the buttons were already locked.</returns>
    public bool LockBootstrapButtonFlag()
    {
        if (areTitleButtonsLocked) return false;
        areTitleButtonsLocked = true;
        return true;
    }

    public void UnlockBootstrapButtonFlag() => areTitleButtonsLocked = false;
    public bool IsLockBootstrapButtonFlag() => areTitleButtonsLocked;

    /// <summary>Whether the player can touch the title.</summary>
    public bool IsTitleReady => TitlePanel.Active && !areTitleButtonsLocked;

    /// <summary>Called when the player has touched the title.</summary>
    public void OnTitleClosed()
    {
        if (!LockBootstrapButtonFlag()) return;
        isQuittingDisabled = true;
        Run(CheckAndLeaveTitle());
    }

    async Routine CheckAndLeaveTitle()
    {
        if (await CheckBeforeStartLoading())
        {
            TitlePanel.FadeTo(0, TitleFadeSeconds).AtEnd(() => TitlePanel.Active = false);
            StartLoading();
            return;
        }
        UnlockBootstrapButtonFlag();
        isQuittingDisabled = false;
        TitlePanel.Active = true;
        Title.ShowTouchPrompt();
    }

    async Routine<bool> CheckBeforeStartLoading()
    {
        try
        {
            if (!await OpenPlayerData()) return false;
            await UiaData.Instance.CheckPlayerStatusForBootstrap(checkSnsDataLinkage: true);
            if (!await AgreeToTerms()) return false;
            await AskForNotifications();
            await UiaData.Instance.ConfirmAndSetVoiceDownload();
            return true;
        }
        catch (Exception refusal) when (refusal is not RoutineStoppedException)
        {
            DebugSystem.Print($"The title stays: {refusal.Message}");
            return false;
        }
    }

    /// <summary>Asks once whether the game may send notifications.</summary>
    static async Routine AskForNotifications()
    {
        if (KeyValueStore.Shared.GetString(PushKey) != "") return;
        await UiaData.Instance.ConfirmAndSetPushNotification();
        SaveSetting(PushKey, "done");
    }

    /// <summary>Asks the player to agree to the current terms, unless he already has. Returns whether he agrees.</summary>
    static async Routine<bool> AgreeToTerms()
    {
        string? version = SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.TERMS_OF_SERVICE_AGREEMENT_KEY);
        // If the server names no version of the terms, only save that the player has agreed.
        if (string.IsNullOrEmpty(version)) version = "agree";
        if (KeyValueStore.Shared.GetString(AgreementKey) == version) return true;
        bool agrees = await BootstrapUserPolicyDialog.Open() == 0;
        if (!agrees) return false;
        SaveSetting(AgreementKey, version);
        return true;
    }

    static void SaveSetting(string key, string value)
    {
        KeyValueStore.Shared.Set(key, value);
        KeyValueStore.Shared.Save();
    }
}
