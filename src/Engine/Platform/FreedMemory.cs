using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>Makes the C library of Linux give the memory of large pictures back to the system, which it would otherwise keep.</summary>
static class FreedMemory
{
    // The numbers by which the C function mallopt knows its two settings.
    const int TrimThreshold = -1, MapThreshold = -3;

    /// <summary>Blocks of this many bytes or more get a memory area of their own, which the system gets back as soon as they are freed.</summary>
    const int LargeBlockSize = 8 << 20;
    /// <summary>How many free bytes the C library may keep.</summary>
    const int MaxFreeBytes = 16 << 20;

    public static void GiveBackToSystem()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            // From now on, give large blocks back to the system as soon as they are freed, and keep only a few free bytes of all others.
            _ = mallopt(MapThreshold, LargeBlockSize);
            _ = mallopt(TrimThreshold, MaxFreeBytes);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Other C libraries do not keep freed memory and do not have the function mallopt, so there is nothing to do.
        }
    }

    [DllImport("libc")]
    static extern int mallopt(int parameter, int value);
}
