using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>The C library of Linux keeps the memory of blocks that it was given back, and more of it the larger they were. Pictures would leave some hundred megabytes.</summary>
static class LargeBlocks
{
    const int TrimThreshold = -1, MapThreshold = -3;

    /// <summary>Bytes from which on a block is mapped by itself, and that may lie idle.</summary>
    const int Large = 8 << 20, MaxIdle = 16 << 20;

    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { _ = (mallopt(MapThreshold, Large), mallopt(TrimThreshold, MaxIdle)); }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Another C library has no such habit.
        }
    }

    [DllImport("libc")]
    static extern int mallopt(int parameter, int value);
}
