using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Boot;

// What is settled between the touched title and the loading. Whoever refuses something, or whom the server refuses, finds the title as it was.
public sealed partial class Bootstrap
{
    const string AgreementKey = "PREFS_KEY_TERMS_OF_SERVICE_AGREEMENT", PushKey = "PREFS_KEY_PUSH_NOTIFICATION_CONFIRM";
    const float TitleFadeTime = 0.5f;

    /// <summary>The title's buttons do nothing, because one of them is at work.</summary>
    bool titleClosedClicked_;

    /// <returns>False when somebody else has the title's buttons.</returns>
    public bool LockBootstrapButtonFlag() => !titleClosedClicked_ && (titleClosedClicked_ = true);
    public void UnlockBootstrapButtonFlag() => titleClosedClicked_ = false;
    public bool IsLockBootstrapButtonFlag() => titleClosedClicked_;

    /// <summary>The title can be touched.</summary>
    public bool IsTitleReady => TitlePanel.Active && !titleClosedClicked_;

    /// <summary>The player has touched the title.</summary>
    public void OnTitleClosed()
    {
        if (!LockBootstrapButtonFlag()) return;
        _backKeyGameQuitDisabled = true;
        Run(LeaveTitle());
    }

    async Routine LeaveTitle()
    {
        if (await CheckBeforeStartLoading())
        {
            TitlePanel.FadeTo(0, TitleFadeTime).AtEnd(() => TitlePanel.Active = false);
            StartLoading();
            return;
        }
        UnlockBootstrapButtonFlag();
        _backKeyGameQuitDisabled = false;
        TitlePanel.Active = true;
        Title.Welcome();
    }

    async Routine<bool> CheckBeforeStartLoading()
    {
        try
        {
            if (!await OpenPlayerData()) return false;
            await UiaData.Instance.CheckPlayerStatusForBootstrap(true);
            if (!await AgreeToTerms()) return false;
            if (KeyValueStore.Shared.GetString(PushKey) == "")
            {
                await UiaData.Instance.ConfirmAndSetPushNotification();
                Remember(PushKey, "done");
            }
            await UiaData.Instance.ConfirmAndSetVoiceDownload();
            return true;
        }
        catch (Exception refusal) when (refusal is not RoutineStoppedException)
        {
            DebugSystem.Print($"The title stays: {refusal.Message}");
            return false;
        }
    }

    /// <summary>Everybody agrees once, and again when the terms have changed.</summary>
    static async Routine<bool> AgreeToTerms()
    {
        string terms = SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.TERMS_OF_SERVICE_AGREEMENT_KEY) is { Length: > 0 } key ? key : "agree";
        if (KeyValueStore.Shared.GetString(AgreementKey) == terms) return true;
        if (await BootstrapUserPolicyDialog.Open() != 0) return false;
        Remember(AgreementKey, terms);
        return true;
    }

    static void Remember(string key, string value)
    {
        KeyValueStore.Shared.Set(key, value);
        KeyValueStore.Shared.Save();
    }
}
