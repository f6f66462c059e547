namespace Quorlane.Client.Debug;

/// <summary>What the device says about itself.</summary>
public static class DeviceMemoryDisp
{
    public static int getRefreshRate() => Window.RefreshRate;
}
