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
        $icon.add_BalloonTipClicked({ $global:answer = 'default' })
        $icon.ShowBalloonTip(10000, $env:REMINDER_TITLE, $env:REMINDER_TEXT, 'None')
        for ($i = 0; $i -lt 100 -and -not $answer; $i++) { [System.Windows.Forms.Application]::DoEvents(); Start-Sleep -Milliseconds 100 }
        $icon.Dispose()
        $answer
        """;

    /// <summary>What the system's programs say when the notice was touched.</summary>
    const string Touched = "default";

    const string MacScript = "on run words\ndisplay notification (item 2 of words) with title (item 1 of words)\nend run";

    static readonly List<Timer> waiting = [];

    /// <summary>Shows a notice until it is gone, on a thread of its own. True when the player has touched it. A test can take its place.</summary>
    public static Func<string, string, bool> Show { get; set; } = ShowBySystem;

    public static int Count => waiting.Count;

    /// <param name="link">Where a touch leads in the game. Not every system tells of touches.</param>
    public static void Add(TimeSpan delay, string title, string text, string link)
    {
        if (delay < TimeSpan.Zero || delay.TotalMilliseconds >= uint.MaxValue - 1) return;
        waiting.Add(new(_ => Task.Factory.StartNew(Tell, TaskCreationOptions.LongRunning), null, delay, Timeout.InfiniteTimeSpan));

        void Tell()
        {
            if (Show(title, text)) Doorbell.Hear(link);
        }
    }

    public static void Clear()
    {
        foreach (var timer in waiting) timer.Dispose();
        waiting.Clear();
    }

    static bool ShowBySystem(string title, string text)
    {
        try
        {
            string? answer = OperatingSystem.IsWindows() ? Ask("powershell", "-NoProfile", "-WindowStyle", "Hidden", "-Command", WindowsScript)
                : OperatingSystem.IsMacOS() ? Ask("osascript", "-e", MacScript, title, text)
                // Older ones know nothing of touches, and refuse.
                : Ask("notify-send", $"--action={Touched}={title}", "--", title, text) ?? Ask("notify-send", "--", title, text);
            return answer == Touched;
        }
        catch (Win32Exception missing)
        {
            Log.Warning($"The system cannot show a notice: {missing.Message}");
            return false;
        }

        string? Ask(string program, params string[] arguments)
        {
            var start = new ProcessStartInfo(program, arguments) { CreateNoWindow = true, RedirectStandardOutput = true };
            start.Environment["REMINDER_TITLE"] = title;
            start.Environment["REMINDER_TEXT"] = text;
            using var shown = Process.Start(start)!;
            string answer = shown.StandardOutput.ReadToEnd().Trim();
            shown.WaitForExit();
            return shown.ExitCode == 0 ? answer : null;
        }
    }
}
