using System.Runtime.InteropServices;

namespace Quorlane.Client.Framework;

/// <summary>The machine that the game runs on, graded once.</summary>
public static class DeviceInfo
{
    public static string DeviceOSVersion { get; } = DeviceSetting.GetOSVersion(RuntimeInformation.OSDescription);

    public static DeviceSpecType OSSpecType { get; } = DeviceSetting.Instance.GetOSSpecType(DeviceOSVersion);

    /// <summary>A desktop machine tells no model, only the kind of its processor.</summary>
    public static DeviceSpecType DeviceNameSpecType { get; } = DeviceSetting.Instance.GetDeviceNameSpecType($"{RuntimeInformation.OSArchitecture}");

    public static DeviceSpecType MemorySpecType { get; } =
        DeviceSetting.Instance.GetMemorySpecType((int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20));

    /// <summary>The worst of all grades.</summary>
    public static DeviceSpecType DeviceSpecType { get; } = new[] { OSSpecType, DeviceNameSpecType, MemorySpecType }.Min();

    public static bool IsSupportedDevice => DeviceSpecType > DeviceSpecType.NotSupported;
    public static bool IsVeryLowSpecDevice => DeviceSpecType < DeviceSpecType.LowSpec;
    public static bool IsLowSpecDevice => DeviceSpecType < DeviceSpecType.NormalSpec;

    public static bool Is64BitProcess => Environment.Is64BitProcess;
}
