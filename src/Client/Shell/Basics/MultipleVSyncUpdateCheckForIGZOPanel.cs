using Quorlane.Client.Debug;

namespace Quorlane.Client.Shell;

/// <summary>Determines the refresh rate of the display. GameSystem corrects the frame rate of the game only on displays with 60 Hz.</summary>
public static class MultipleVSyncUpdateCheckForIGZOPanel
{
    /// <summary>The value of <see cref="mode"/> before the refresh rate is known. All values from MinUnknown on mean the same.</summary>
    const int Unknown = 9999, MinUnknown = 1000;

    /// <summary>The refresh rate of the display in Hz.</summary>
    public static int mode { get; private set; } = Unknown;

    public static void DoUpdate()
    {
        if (mode >= MinUnknown) mode = DeviceMemoryDisp.getRefreshRate();
    }

    /// <summary>Finds out the refresh rate again, because the player may have moved the game to another display.</summary>
    public static void Reset() => mode = Unknown;
}
