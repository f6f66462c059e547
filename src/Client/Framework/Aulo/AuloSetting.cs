using Quorlane.Client.Framework.Mornet;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>
/// The settings of the audio server. The game sets <see cref="AudioFileBasePath"/> and <see cref="ProjectFileName"/> itself before it starts the
/// server.
/// </summary>
public sealed class AuloSetting : Setting<AuloSetting>
{
    static string? audioFileBasePath;

    // The names of these fields are the keys in the settings file.
    public string projectFileName = "ProjectAudio/SampleProject.json";
    public string audioAssetBundleIncludedName = "Audio";
    public bool isUseOggEncryption;
    public SafeBytes oggEncryptionAesKey = new();
    public string? dummyBankName, dummyEventName;
    public bool useAuloManagedLog, useAuloNativeLog;
    public bool useInternalStoragePathAsTemporaryInAndroid;
    public string temporaryRelativePath = "";

    public static string AudioFileBasePath
    {
        get => audioFileBasePath ??= Path.Combine(Storage.Folder, "audio/cache");
        set => audioFileBasePath = value;
    }

    public static string ProjectFileName
    {
        get => Instance.projectFileName;
        set => Instance.projectFileName = value;
    }

    public static string AudioAssetBundleIncludedName => Instance.audioAssetBundleIncludedName;
    public static bool IsUseOggEncryption => Instance.isUseOggEncryption;
    public static byte[] OggEncryptionAesKey => Instance.oggEncryptionAesKey;
    public static string? DummyBankName => Instance.dummyBankName;
    public static string? DummyEventName => Instance.dummyEventName;

    /// <summary>Always true, because the audio server is the only way to play music, effects and voices.</summary>
    public static bool UseAuloOnEditor => true;

    /// <summary>Whether the client logs which sounds it plays and which commands the audio server refuses.</summary>
    public static bool UseAuloManagedLog => Instance.useAuloManagedLog;
    public static bool UseAuloNativeLog => Instance.useAuloNativeLog;

    /// <summary>Whether the audio server keeps its temporary files in the game's cache folder, below <see cref="TemporaryRelativePath"/>.</summary>
    public static bool UseInternalStoragePathAsTempoaryInAndroid => Instance.useInternalStoragePathAsTemporaryInAndroid;
    public static string TemporaryRelativePath => Instance.temporaryRelativePath;
}

/// <summary>Writes the log lines of the audio client, if the settings enable them.</summary>
public static class AuloLogger
{
    public static void Log(string message)
    {
        if (AuloSetting.UseAuloManagedLog) Engine.Log.Info(message);
    }

    public static void LogWarning(string message)
    {
        if (AuloSetting.UseAuloManagedLog) Engine.Log.Warning(message);
    }
}
