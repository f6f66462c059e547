namespace Quorlane.Client.PlayerData;

// How far the game's files are, for whoever looks at the boot screen.
public sealed partial class UiaData
{
    const string VoiceKey = "PREFS_KEY_VOICE_DOWNLOAD_CONFIRM";

    (int Total, int Current, string? Message) told;

    public enum EProcState { SOMETHING, FILE_DOWNLOAD }

    /// <summary>Files are on their way from the server.</summary>
    [NotAuthored] public EProcState ProcState { get; set; }

    /// <summary>Hears how far the work is, while there is any.</summary>
    [NotAuthored] public Action<LoadingProgressInfo>? ProgressCb { get; private set; }

    /// <summary>Nobody hears the same thing twice in a row.</summary>
    public void UpdateProgress(int total, int current, string message)
    {
        if (ProgressCb == null || told == (total, current, message)) return;
        told = (total, current, message);
        ProgressCb(new() { Total = total, Current = current, Message = message });
    }

    /// <summary>The player wants voices. Nobody is taken to want them who has not been asked.</summary>
    public static bool IsVoiceDownload => _GetVoiceDownloadState() == true;

    public static void SetVoiceDownloadState(bool flag)
    {
        KeyValueStore.Shared.Set(VoiceKey, flag ? "true" : "false");
        KeyValueStore.Shared.Save();
    }

    /// <summary>Asks each player once.</summary>
    public Promise ConfirmAndSetVoiceDownload() => _waitUntilUnlock(async () =>
    {
        if (_GetVoiceDownloadState() == null) SetVoiceDownloadState(await DialogConfirm(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_VOICE_DOWNLOAD_CONFIRM, ("msg", "")) == 0);
    });

    static bool? _GetVoiceDownloadState() => KeyValueStore.Shared.GetString(VoiceKey) is { Length: > 0 } state ? state == "true" : null;
}
