using Quorlane.Client.Debug;

namespace Quorlane.Client.Shell;

/// <summary>Knows how many pictures a second the display shows. Where it is 60, the game sees to its own frame rate in each frame.</summary>
public static class MultipleVSyncUpdateCheckForIGZOPanel
{
    const int Unknown = 9999, MinUnknown = 1000;

    public static int mode { get; private set; } = Unknown;

    public static void DoUpdate()
    {
        if (mode >= MinUnknown) mode = DeviceMemoryDisp.getRefreshRate();
    }

    /// <summary>The player may have come back on another display.</summary>
    public static void Reset() => mode = Unknown;
}
