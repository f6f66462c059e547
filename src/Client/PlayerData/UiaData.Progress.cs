namespace Quorlane.Client.PlayerData;

// The progress of downloads, which the title screen shows.
public sealed partial class UiaData
{
    const string VoiceKey = "PREFS_KEY_VOICE_DOWNLOAD_CONFIRM";

    (int Total, int Current, string? Message) lastReport;

    public enum EProcState { SOMETHING, FILE_DOWNLOAD }

    /// <summary>The kind of work that is in progress, such as a download.</summary>
    [NotAuthored] public EProcState ProcState { get; set; }

    /// <summary>The callback for the progress of the current download; null if there is none.</summary>
    [NotAuthored] public Action<LoadingProgressInfo>? ProgressCb { get; private set; }

    /// <summary>Reports the progress, unless it is the same as in the last report.</summary>
    public void UpdateProgress(int total, int current, string message)
    {
        if (ProgressCb == null || lastReport == (total, current, message)) return;
        lastReport = (total, current, message);
        ProgressCb(new() { Total = total, Current = current, Message = message });
    }

    /// <summary>Whether the player wants to download voices; false until the player has been asked.</summary>
    public static bool IsVoiceDownload => _GetVoiceDownloadState() == true;

    public static void SetVoiceDownloadState(bool flag)
    {
        KeyValueStore.Shared.Set(VoiceKey, flag ? "true" : "false");
        KeyValueStore.Shared.Save();
    }

    /// <summary>Asks whether the player wants to download voices, unless the player has already answered.</summary>
    public Promise ConfirmAndSetVoiceDownload() => _waitUntilUnlock(async () =>
    {
        if (_GetVoiceDownloadState() != null) return;
        int button = await DialogConfirm(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_VOICE_DOWNLOAD_CONFIRM, ("msg", ""));
        SetVoiceDownloadState(button == YesButton);
    });

    /// <summary>Returns the player's answer to the question about voices; null if the player has not been asked.</summary>
    static bool? _GetVoiceDownloadState()
    {
        string answer = KeyValueStore.Shared.GetString(VoiceKey);
        return answer == "" ? null : answer == "true";
    }
}
