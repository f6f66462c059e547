using Quorlane.Client.Native;

namespace Quorlane.Client.Shell;

/// <summary>The central object of the game. It starts the game core, and creates, updates and deletes all managers.</summary>
[CoreCalls]
public sealed partial class GameSystem : SingletonComponent<GameSystem>, IUpdate, ILateUpdate
{
    /// <summary>Whether the game core is running, so that it must not be started again.</summary>
    static bool NativeInitialized;

    bool bStarted_, bStartedGameMainMode_;

    /// <summary>The reason why the game core could not be loaded; null if there was no problem.</summary>
    Exception? failure;

    /// <summary>Whether the managers for boot and title are ready.</summary>
    public bool IsStarted => bStarted_;
    public bool Started => bStarted_;
    public bool StartedGameMainMode => bStartedGameMainMode_;

    /// <summary>The name of the platform for downloads. All desktop systems use the same name, because they share their downloads.</summary>
    public static string RuntimePlatform => "StandaloneWindows";

    public string PersistentDataPath { get; } = Storage.Folder;

    /// <summary>The folder for downloads and other files that the game can download again.</summary>
    public string TemporaryCachePath { get; } = Storage.CacheFolder;

    /// <summary>The folder for temporary files of runs. The game core gets this path, but does not use it.</summary>
    public string DungeonTemporaryPath { get; } = Storage.CacheFolder;

    /// <summary>Sets up the screen, and starts the game core.</summary>
    /// <remarks>Does not call the base method, because the code that creates this object already keeps it between scenes.</remarks>
    protected override void OnCreate()
    {
        // Set the size of the canvas now. The first frame sets it again, and also deletes a screenshot of another size.
        DirectUpdateResolution();
        RequestUpdateResolution();
        Window.FocusChanged += OnApplicationFocus;
        Window.MinimisedChanged += OnApplicationPause;
        if (!NativeInitialized) InitializeNative();
    }

    /// <summary>Saves the settings, and ends all managers and the game core, when the program closes.</summary>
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

    /// <summary>Starts the game core. If this fails, the boot reports the reason later.</summary>
    void InitializeNative()
    {
        try
        {
            Plugin_Initialize(unused: 0, GetVirtualResolutionW(), GetVirtualResolutionH(), PersistentDataPath,
                Path.Combine(TemporaryCachePath, RuntimePlatform), DungeonTemporaryPath);
        }
        // The boot reports the failure later.
        catch (Exception error) { failure = error; }
    }

    // The calls that load, run and end the game core.
    private static partial void Plugin_Initialize(int unused, float baseWidth, float baseHeight, string savePath, string cachePath, string dungeonWorkPath);
    private static partial void OnAwake();
    private static partial void TerminateGameMainMode();
    private static partial void Plugin_Unload();
    internal static partial void UpdateFromPlugin(bool started, int resolutionType, float baseWidth, float baseHeight, float screenWidth, float screenHeight);
    internal static partial void OnPostRenderFromPlugin();
    internal static partial void UpdateCameraParameterFromPlugin(int[] numbers, float[] reals);
}
