namespace Quorlane.Client.Framework;

/// <summary>How well a computer can run the game, from worst to best.</summary>
public enum DeviceSpecType { NotSupported = 1, VeryLowSpec, LowSpec, NormalSpec }

/// <summary>The limits for rating how well a computer can run the game. Despite their names, they apply to all systems.</summary>
public sealed class DeviceSetting : Setting<DeviceSetting>
{
    /// <summary>Parts of device names. A device whose name contains one of them is rated as NotSupported.</summary>
    public List<string> notSupportedAndroidDevices = [];
    /// <summary>Parts of device names. A device whose name contains one of them is rated as VeryLowSpec.</summary>
    public List<string> veryLowSpecAndroidDevices = [];
    /// <summary>Parts of device names. A device whose name contains one of them is rated as LowSpec.</summary>
    public List<string> lowSpecAndroidDevices = [];

    /// <summary>A computer with less memory than this, in megabytes, is rated as NotSupported.</summary>
    public int notSupportedMemorySize = 400;

    /// <summary>A computer with less memory than this, in megabytes, is rated as VeryLowSpec.</summary>
    public int veryLowSpecMemorySize = 700;

    /// <summary>A computer with less memory than this, in megabytes, is rated as LowSpec.</summary>
    public int lowSpecMemorySize = 1000;

    /// <summary>Operating systems with a lower version than this are rated as NotSupported.</summary>
    public string androidMinimumVersion = "2.3.0";

    /// <summary>Operating systems with a lower version than this are rated as VeryLowSpec.</summary>
    public string androidVeryLowSpecVersion = "3.100.100";

    /// <summary>Operating systems with a lower version than this are rated as LowSpec.</summary>
    public string androidLowSpecVersion = "3.100.100";

    /// <summary>Returns the first version number in the description of an operating system.</summary>
    public static string GetOSVersion(string description) =>
        string.Concat(description.SkipWhile(letter => !IsOfVersion(letter)).TakeWhile(IsOfVersion));

    /// <summary>Returns the rating for a version of the operating system. If the text is not a version number, the rating is normal.</summary>
    public DeviceSpecType GetOSSpecType(string deviceVersionString)
    {
        if (ReadVersion(deviceVersionString) is not { } version) return DeviceSpecType.NormalSpec;
        if (IsOlder(version, androidMinimumVersion)) return DeviceSpecType.NotSupported;
        if (IsOlder(version, androidVeryLowSpecVersion)) return DeviceSpecType.VeryLowSpec;
        return IsOlder(version, androidLowSpecVersion) ? DeviceSpecType.LowSpec : DeviceSpecType.NormalSpec;
    }

    public DeviceSpecType GetDeviceNameSpecType(string model)
    {
        if (notSupportedAndroidDevices.Any(model.Contains)) return DeviceSpecType.NotSupported;
        if (veryLowSpecAndroidDevices.Any(model.Contains)) return DeviceSpecType.VeryLowSpec;
        return lowSpecAndroidDevices.Any(model.Contains) ? DeviceSpecType.LowSpec : DeviceSpecType.NormalSpec;
    }

    public DeviceSpecType GetMemorySpecType(int megabytes)
    {
        if (megabytes < notSupportedMemorySize) return DeviceSpecType.NotSupported;
        if (megabytes < veryLowSpecMemorySize) return DeviceSpecType.VeryLowSpec;
        return megabytes < lowSpecMemorySize ? DeviceSpecType.LowSpec : DeviceSpecType.NormalSpec;
    }

    static bool IsOfVersion(char letter) => letter is '.' or >= '0' and <= '9';

    static bool IsOlder(Version version, string threshold)
    {
        if (ReadVersion(threshold) is { } minimum) return version < minimum;
        Log.Error($"\"{threshold}\" in DeviceSetting is not a version number.");
        return false;
    }

    /// <summary>Reads a version with up to three numbers; missing numbers are 0. Returns null if the text is not a version.</summary>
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
