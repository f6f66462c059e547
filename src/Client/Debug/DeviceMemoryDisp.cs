namespace Quorlane.Client.Debug;

/// <summary>Gives information about the device.</summary>
public static class DeviceMemoryDisp
{
    public static int getRefreshRate() => Window.RefreshRate;
}
