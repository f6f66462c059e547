using System.ComponentModel;
using System.Diagnostics;
using Microsoft.Win32;

namespace Quorlane.Engine;

/// <summary>Whether the system shows the notices of programs. Only the player can change that.</summary>
public static class SystemNotices
{
    const string WindowsSwitch = @"HKEY_CURRENT_USER\Software\Microsoft\Windows\CurrentVersion\PushNotifications";

    /// <summary>Nothing where the system does not say. A test can answer in its place.</summary>
    public static Func<bool?> AreShown { get; set; } = AskSystem;

    /// <summary>Opens the system's settings, where they have a page for it.</summary>
    public static Action OpenSettings { get; set; } = () =>
    {
        string page = OperatingSystem.IsWindows() ? "ms-settings:notifications" : OperatingSystem.IsMacOS() ? "x-apple.systempreferences:com.apple.preference.notifications" : "";
        try
        {
            if (page != "") Process.Start(new ProcessStartInfo(page) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception missing) { Log.Warning($"The system's settings cannot be opened: {missing.Message}"); }
    };

    static bool? AskSystem() => OperatingSystem.IsWindows() && Registry.GetValue(WindowsSwitch, "ToastEnabled", null) is int shown ? shown != 0 : null;
}
