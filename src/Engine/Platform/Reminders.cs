using System.ComponentModel;
using System.Diagnostics;

namespace Quorlane.Engine;

/// <summary>Notices that the system shows at their time, while the player has put the game away and it stands still. They end with the program.</summary>
public static class Reminders
{
    /// <summary>A toast that only a program with a window can show; its words come from outside the script.</summary>
    const string WindowsScript = """
        Add-Type -AssemblyName System.Windows.Forms, System.Drawing
        $icon = New-Object System.Windows.Forms.NotifyIcon -Property @{ Icon = [System.Drawing.SystemIcons]::Information; Visible = $true }
        $icon.ShowBalloonTip(10000, $env:REMINDER_TITLE, $env:REMINDER_TEXT, 'None')
        Start-Sleep 10
        $icon.Dispose()
        """;

    const string MacScript = "on run words\ndisplay notification (item 2 of words) with title (item 1 of words)\nend run";

    static readonly List<Timer> waiting = [];

    /// <summary>Called on another thread. A test can take its place.</summary>
    public static Action<string, string> Show { get; set; } = ShowBySystem;

    public static int Count => waiting.Count;

    public static void Add(TimeSpan delay, string title, string text)
    {
        if (delay >= TimeSpan.Zero && delay.TotalMilliseconds < uint.MaxValue - 1) waiting.Add(new(_ => Show(title, text), null, delay, Timeout.InfiniteTimeSpan));
    }

    public static void Clear()
    {
        foreach (var timer in waiting) timer.Dispose();
        waiting.Clear();
    }

    static void ShowBySystem(string title, string text)
    {
        var start = OperatingSystem.IsWindows() ? new ProcessStartInfo("powershell", ["-NoProfile", "-WindowStyle", "Hidden", "-Command", WindowsScript]) { CreateNoWindow = true }
            : OperatingSystem.IsMacOS() ? new("osascript", ["-e", MacScript, title, text]) : new ProcessStartInfo("notify-send", ["--", title, text]);
        (start.Environment["REMINDER_TITLE"], start.Environment["REMINDER_TEXT"]) = (title, text);
        try { Process.Start(start)?.Dispose(); }
        catch (Win32Exception missing) { Log.Warning($"The system shows no notices: {missing.Message}"); }
    }
}
