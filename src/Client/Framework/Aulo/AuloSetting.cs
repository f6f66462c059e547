using Quorlane.Client.Framework.Mornet;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>What the audio server works with. The game decides the first two itself before it starts the server.</summary>
public sealed class AuloSetting : Setting<AuloSetting>
{
    static string? audioFileBasePath;

    // The names of the fields are those of the settings file.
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

    /// <summary>There is no other way to hear anything.</summary>
    public static bool UseAuloOnEditor => true;

    /// <summary>The client tells what it plays and what the server refuses.</summary>
    public static bool UseAuloManagedLog => Instance.useAuloManagedLog;
    public static bool UseAuloNativeLog => Instance.useAuloNativeLog;

    /// <summary>The server keeps its passing files in the folder for what can be made again, and there below the next.</summary>
    public static bool UseInternalStoragePathAsTempoaryInAndroid => Instance.useInternalStoragePathAsTemporaryInAndroid;
    public static string TemporaryRelativePath => Instance.temporaryRelativePath;
}

/// <summary>What the audio client tells, if the settings want to hear it.</summary>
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
