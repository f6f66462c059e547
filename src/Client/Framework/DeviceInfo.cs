using System.Runtime.InteropServices;

namespace Quorlane.Client.Framework;

/// <summary>Rates how well the player's computer can run the game.</summary>
public static class DeviceInfo
{
    public static string DeviceOSVersion { get; } = DeviceSetting.GetOSVersion(RuntimeInformation.OSDescription);

    public static DeviceSpecType OSSpecType { get; } = DeviceSetting.Instance.GetOSSpecType(DeviceOSVersion);

    /// <summary>How well this computer can run the game, judged by its type of processor. Desktop computers do not report a model name.</summary>
    public static DeviceSpecType DeviceNameSpecType { get; } = DeviceSetting.Instance.GetDeviceNameSpecType($"{RuntimeInformation.OSArchitecture}");

    public static DeviceSpecType MemorySpecType { get; } =
        DeviceSetting.Instance.GetMemorySpecType((int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / (1024 * 1024)));

    /// <summary>The lowest of three ratings: for the system, for the device (judged by its type of processor), and for the memory.</summary>
    public static DeviceSpecType DeviceSpecType { get; } = new[] { OSSpecType, DeviceNameSpecType, MemorySpecType }.Min();

    public static bool IsSupportedDevice => DeviceSpecType > DeviceSpecType.NotSupported;
    public static bool IsVeryLowSpecDevice => DeviceSpecType < DeviceSpecType.LowSpec;
    public static bool IsLowSpecDevice => DeviceSpecType < DeviceSpecType.NormalSpec;

    public static bool Is64BitProcess => Environment.Is64BitProcess;
}
