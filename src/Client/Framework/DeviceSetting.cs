namespace Quorlane.Client.Framework;

/// <summary>What the game can ask of a machine. Worse is lower.</summary>
public enum DeviceSpecType { NotSupported = 1, VeryLowSpec, LowSpec, NormalSpec }

/// <summary>Where the grades of machines begin. The names are those of the settings file, and hold for every system.</summary>
public sealed class DeviceSetting : Setting<DeviceSetting>
{
    /// <summary>Parts of the names of machines.</summary>
    public List<string> notSupportedAndroidDevices = [], veryLowSpecAndroidDevices = [], lowSpecAndroidDevices = [];

    /// <summary>In megabytes; with less a machine has the grade.</summary>
    public int notSupportedMemorySize = 400, veryLowSpecMemorySize = 700, lowSpecMemorySize = 1000;

    /// <summary>Older systems have the grade.</summary>
    public string androidMinimumVersion = "2.3.0", androidVeryLowSpecVersion = "3.100.100", androidLowSpecVersion = "3.100.100";

    /// <summary>The first numbers with dots in how a system describes itself.</summary>
    public static string GetOSVersion(string description) =>
        string.Concat(description.SkipWhile(letter => !IsOfVersion(letter)).TakeWhile(IsOfVersion));

    /// <summary>A system that tells no proper version counts as good.</summary>
    public DeviceSpecType GetOSSpecType(string deviceVersionString) =>
        ReadVersion(deviceVersionString) is not { } version ? DeviceSpecType.NormalSpec
        : IsOlder(version, androidMinimumVersion) ? DeviceSpecType.NotSupported
        : IsOlder(version, androidVeryLowSpecVersion) ? DeviceSpecType.VeryLowSpec
        : IsOlder(version, androidLowSpecVersion) ? DeviceSpecType.LowSpec
        : DeviceSpecType.NormalSpec;

    public DeviceSpecType GetDeviceNameSpecType(string model) =>
        notSupportedAndroidDevices.Any(model.Contains) ? DeviceSpecType.NotSupported
        : veryLowSpecAndroidDevices.Any(model.Contains) ? DeviceSpecType.VeryLowSpec
        : lowSpecAndroidDevices.Any(model.Contains) ? DeviceSpecType.LowSpec
        : DeviceSpecType.NormalSpec;

    public DeviceSpecType GetMemorySpecType(int megabytes) =>
        megabytes < notSupportedMemorySize ? DeviceSpecType.NotSupported
        : megabytes < veryLowSpecMemorySize ? DeviceSpecType.VeryLowSpec
        : megabytes < lowSpecMemorySize ? DeviceSpecType.LowSpec
        : DeviceSpecType.NormalSpec;

    static bool IsOfVersion(char letter) => letter is '.' or >= '0' and <= '9';

    static bool IsOlder(Version version, string threshold)
    {
        if (ReadVersion(threshold) is { } least) return version < least;
        Log.Error($"\"{threshold}\" in DeviceSetting is not a version number.");
        return false;
    }

    /// <summary>Up to three numbers; missing ones are 0.</summary>
    static Version? ReadVersion(string text)
    {
        string[] parts = text.Split('.');
        if (parts.Length > 3) return null;
        var numbers = new int[3];
        for (int i = 0; i < parts.Length; i++)
            if (!int.TryParse(parts[i], out numbers[i])) return null;
        return new(numbers[0], numbers[1], numbers[2]);
    }
}
