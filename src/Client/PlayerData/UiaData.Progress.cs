namespace Quorlane.Client.PlayerData;

// The progress of downloads, which the title screen shows.
public sealed partial class UiaData
{
    const string VoiceKey = "PREFS_KEY_VOICE_DOWNLOAD_CONFIRM";

    (int Total, int Current, string? Message) told;

    public enum EProcState { SOMETHING, FILE_DOWNLOAD }

    /// <summary>Whether the present work is a download of files.</summary>
    [NotAuthored] public EProcState ProcState { get; set; }

    /// <summary>Called with the progress of the present work; null if there is none.</summary>
    [NotAuthored] public Action<LoadingProgressInfo>? ProgressCb { get; private set; }

    /// <summary>Reports the progress, unless it is the same as in the last report.</summary>
    public void UpdateProgress(int total, int current, string message)
    {
        if (ProgressCb == null || told == (total, current, message)) return;
        told = (total, current, message);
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
        if (_GetVoiceDownloadState() == null) SetVoiceDownloadState(await DialogConfirm(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_VOICE_DOWNLOAD_CONFIRM, ("msg", "")) == 0);
    });

    static bool? _GetVoiceDownloadState() => KeyValueStore.Shared.GetString(VoiceKey) is { Length: > 0 } state ? state == "true" : null;
}
