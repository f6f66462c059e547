using System.ComponentModel;
using System.Diagnostics;
using Microsoft.Win32;

namespace Quorlane.Engine;

/// <summary>Tells whether the system shows notifications of programs. Only the player can change that.</summary>
public static class SystemNotices
{
    const string WindowsSwitch = @"HKEY_CURRENT_USER\Software\Microsoft\Windows\CurrentVersion\PushNotifications";

    /// <summary>Returns whether the system shows notifications; null if the system does not tell. Tests can replace this function.</summary>
    public static Func<bool?> AreShown { get; set; } = AskSystem;

    /// <summary>Opens the notification settings of the system. Does nothing on systems without such a page.</summary>
    public static Action OpenSettings { get; set; } = () =>
    {
        string page = "";
        if (OperatingSystem.IsWindows()) page = "ms-settings:notifications";
        else if (OperatingSystem.IsMacOS()) page = "x-apple.systempreferences:com.apple.preference.notifications";
        try
        {
            if (page != "") Process.Start(new ProcessStartInfo(page) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception missing) { Log.Warning($"The system's settings cannot be opened: {missing.Message}"); }
    };

    static bool? AskSystem()
    {
        if (!OperatingSystem.IsWindows()) return null;
        return Registry.GetValue(WindowsSwitch, "ToastEnabled", null) is int setting ? setting != 0 : null;
    }
}
