using System.ComponentModel;
using System.Diagnostics;

namespace Quorlane.Engine;

/// <summary>Notifications that appear at a set time while the game is minimised. They do not appear after the game has ended.</summary>
public static class Reminders
{
    /// <summary>The script that shows a notification on Windows, and prints "default" if the player has clicked it.</summary>
    const string WindowsScript = """
        Add-Type -AssemblyName System.Windows.Forms, System.Drawing
        $icon = New-Object System.Windows.Forms.NotifyIcon -Property @{ Icon = [System.Drawing.SystemIcons]::Information; Visible = $true }
        $icon.add_BalloonTipClicked({ $global:answer = 'default' })
        $icon.ShowBalloonTip(10000, $env:REMINDER_TITLE, $env:REMINDER_TEXT, 'None')
        for ($i = 0; $i -lt 100 -and -not $answer; $i++) { [System.Windows.Forms.Application]::DoEvents(); Start-Sleep -Milliseconds 100 }
        $icon.Dispose()
        $answer
        """;

    /// <summary>The word that the programs for notifications print if the player has clicked the notification.</summary>
    const string OutputIfClicked = "default";

    const string MacScript = "on run words\ndisplay notification (item 2 of words) with title (item 1 of words)\nend run";

    static readonly List<Timer> timers = [];

    /// <summary>Shows a notification, and returns whether the player has clicked it. On some systems, waits until the notification is gone.</summary>
    public static Func<string, string, bool> Show { get; set; } = ShowAndCheckClick;

    /// <summary>The number of notifications that were added since the last <see cref="Clear"/>.</summary>
    public static int Count => timers.Count;

    /// <summary>Shows a notification after a delay.</summary>
    /// <param name="link">Where a click on the notification leads in the game. Not every system reports clicks.</param>
    public static void Add(TimeSpan delay, string title, string text, string link)
    {
        // A timer cannot wait longer than this.
        const uint MaxMilliseconds = uint.MaxValue - 1;
        if (delay < TimeSpan.Zero || delay.TotalMilliseconds >= MaxMilliseconds) return;
        // Use a thread of its own for each notification, because it waits until the notification is gone.
        var timer = new Timer(_ => Task.Factory.StartNew(ShowNow, TaskCreationOptions.LongRunning), state: null, dueTime: delay, period: Timeout.InfiniteTimeSpan);
        timers.Add(timer);

        void ShowNow()
        {
            bool wasClicked = Show(title, text);
            if (wasClicked) LinkPipe.KeepLink(link);
        }
    }

    public static void Clear()
    {
        foreach (var timer in timers) timer.Dispose();
        timers.Clear();
    }

    static bool ShowAndCheckClick(string title, string text)
    {
        try
        {
            string? output = RunNotificationProgram(title, text);
            bool wasClicked = output == OutputIfClicked;
            return wasClicked;
        }
        catch (Win32Exception missing)
        {
            Log.Warning($"The system cannot show a notice: {missing.Message}");
            return false;
        }
    }

    /// <summary>Returns what the program that shows the notification has printed; null if it has failed.</summary>
    static string? RunNotificationProgram(string title, string text)
    {
        if (OperatingSystem.IsWindows()) return Run("powershell", "-NoProfile", "-WindowStyle", "Hidden", "-Command", WindowsScript);
        if (OperatingSystem.IsMacOS()) return Run("osascript", "-e", MacScript, title, text);
        // Older versions of notify-send refuse the option that reports clicks, so try again without it.
        return Run("notify-send", $"--action={OutputIfClicked}={title}", "--", title, text) ?? Run("notify-send", "--", title, text);

        string? Run(string program, params string[] arguments)
        {
            var start = new ProcessStartInfo(program, arguments) { CreateNoWindow = true, RedirectStandardOutput = true };
            // The script for Windows reads the texts from these variables.
            start.Environment["REMINDER_TITLE"] = title;
            start.Environment["REMINDER_TEXT"] = text;
            return RunToEnd(start);
        }
    }

    static string? RunToEnd(ProcessStartInfo start)
    {
        using var process = Process.Start(start)!;
        string answer = process.StandardOutput.ReadToEnd().Trim();
        process.WaitForExit();
        return process.ExitCode == 0 ? answer : null;
    }
}
