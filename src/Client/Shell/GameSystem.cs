using Quorlane.Client.Native;

namespace Quorlane.Client.Shell;

/// <summary>
/// The skeleton of the game, which lives as long as the process: it loads the game core, creates and deletes the managers in their order,
/// and owns the frame. In boot mode there is what the title needs; the game-main mode comes and goes with the playing game.
/// </summary>
[CoreCalls]
public sealed partial class GameSystem : SingletonComponent<GameSystem>, IUpdate, ILateUpdate
{
    /// <summary>The game core runs and must not be started again.</summary>
    static bool NativeInitialized;

    bool bStarted_, bStartedGameMainMode_;

    /// <summary>Why the game core could not be loaded.</summary>
    Exception? failure;

    /// <summary>Boot mode has been reached.</summary>
    public bool IsStarted => bStarted_;
    public bool Started => bStarted_;
    public bool StartedGameMainMode => bStartedGameMainMode_;

    /// <summary>All desktops share their downloads, and so their name.</summary>
    public static string RuntimePlatform => "StandaloneWindows";

    public string PersistentDataPath { get; } = Storage.Folder;

    /// <summary>For downloads and whatever else can be had again.</summary>
    public string TemporaryCachePath { get; } = Storage.CacheFolder;

    /// <summary>Where the game core works on a run.</summary>
    public string DungeonTemporaryPath { get; } = Storage.CacheFolder;

    /// <summary>Whoever makes the object keeps it across scenes.</summary>
    protected override void OnCreate()
    {
        DirectFirstUpdateScreenAspect();
        RequestUpdateResolution();
        DirectUpdateResolution();
        Window.FocusChanged += OnApplicationFocus;
        Window.MinimisedChanged += OnApplicationPause;
        if (!NativeInitialized) InitializeNative();
    }

    /// <summary>The game ends.</summary>
    protected override void OnDestroy()
    {
        Window.FocusChanged -= OnApplicationFocus;
        Window.MinimisedChanged -= OnApplicationPause;
        if (!bStarted_) return;
        KeyValueStore.Shared.Save();
        ShutdownForGameMainMode();
        ShutdownForBootstrapMode();
        Plugin_Unload();
        NativeInitialized = false;
    }

    /// <summary>Without the game core there is no game, which the boot will find out.</summary>
    void InitializeNative()
    {
        try
        {
            Plugin_Initialize(0, GetVirtualResolutionW(), GetVirtualResolutionH(), PersistentDataPath,
                Path.Combine(TemporaryCachePath, RuntimePlatform), DungeonTemporaryPath);
        }
        catch (Exception error) { failure = error; }
    }

    // The hooks by which the game core is loaded, moved on and ended.
    private static partial void Plugin_Initialize(int unused, float baseWidth, float baseHeight, string savePath, string cachePath, string dungeonWorkPath);
    private static partial void OnAwake();
    private static partial void TerminateGameMainMode();
    private static partial void Plugin_Unload();
    internal static partial void UpdateFromPlugin(bool started, int resolutionType, float baseWidth, float baseHeight, float screenWidth, float screenHeight);
    internal static partial void OnPostRenderFromPlugin();
    internal static partial void UpdateCameraParameterFromPlugin(int[] numbers, float[] reals);
}
