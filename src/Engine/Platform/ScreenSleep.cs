using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>Whether the system may turn the screen off while nobody touches anything. Whatever happens, it may again when the program ends.</summary>
public static partial class ScreenSleep
{
    const uint KeepsOn = 0x80000000, ScreenIsNeeded = 2;

    /// <summary>On macOS a program of the system keeps the screen on, as long as both run.</summary>
    static Process? caffeine;

    public static bool IsPrevented
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            if (Screen.HasDisplay) Tell(value);
        }
    }

    static void Tell(bool stayOn)
    {
        try
        {
            if (OperatingSystem.IsWindows()) SetThreadExecutionState(stayOn ? KeepsOn | ScreenIsNeeded : KeepsOn);
            else if (OperatingSystem.IsMacOS())
            {
                if (stayOn) caffeine = Process.Start("caffeinate", ["-d", "-w", $"{Environment.ProcessId}"]);
                else caffeine?.Kill();
            }
            else if (DisplayProbe.Connection is not 0 and var display)
            {
                XScreenSaverSuspend(display, stayOn);
                XFlush(display);
            }
        }
        catch (Exception problem) when (problem is DllNotFoundException or EntryPointNotFoundException or Win32Exception)
        {
            Log.Warning($"The screen may turn itself off: {problem.Message}");
        }
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint state);

    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);

    [LibraryImport("libXss.so.1")]
    private static partial void XScreenSaverSuspend(nint display, [MarshalAs(UnmanagedType.Bool)] bool suspend);
}
