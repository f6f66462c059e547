using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>Tells whether a window can be opened. Raylib does not survive trying it where there is no display or no OpenGL.</summary>
static partial class DisplayProbe
{
    /// <summary>To the X server; 0 for none.</summary>
    public static nint Connection { get; private set; }

    public static bool CanOpenWindow()
    {
        if (!OperatingSystem.IsLinux()) return true;
        if (!NativeLibrary.TryLoad("libX11.so.6", out _) || !NativeLibrary.TryLoad("libGL.so.1", out _)) return false;
        // The connection is not closed again: some servers start anew when their only client leaves, and then miss the window.
        return (Connection = XOpenDisplay(0)) != 0;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);
}
