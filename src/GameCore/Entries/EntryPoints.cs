using System.Text;

namespace Quorlane.GameCore;

/// <summary>
/// All that the client can ask of the game core. It finds these operations by their names, and what passes is numbers, words, bytes and texts.
/// They only unpack, call and pack.
/// </summary>
public static partial class EntryPoints
{
    /// <summary>The core whose work these are.</summary>
    internal static Core Core { get; set; } = new();

    /// <summary>Runs are kept with the player's other data, as caches may be emptied.</summary>
    public static void Plugin_Initialize(int unused, float baseWidth, float baseHeight, string savePath, string cachePath, string dungeonWorkPath) =>
        Core.Folder = savePath;

    /// <summary>Everything comes to be when it is first needed.</summary>
    public static void OnAwake() { }

    /// <summary>Reads all tables and texts, which takes a moment, so that nobody waits for them later. Any thread can do it.</summary>
    public static void InitializeGameMainMode() => Core.Load();

    /// <summary>Nothing of what was shown may reach into the next game.</summary>
    public static void TerminateGameMainMode() => Core.ClearStage();

    /// <summary>A run is on the disk after every turn, and the client keeps the rest.</summary>
    public static void Plugin_Unload() { }

    public static void UpdateFromPlugin(bool started, int resolutionType, float baseWidth, float baseHeight, float screenWidth, float screenHeight)
    {
        Core.RunScreen.Pinch.Width = screenWidth;
        Core.RunScreen.Update();
    }

    /// <summary>All was done in the update.</summary>
    public static void OnPostRenderFromPlugin() { }
    /// <summary>Without a run the camera stays where it is.</summary>
    public static void UpdateCameraParameterFromPlugin(int[] numbers, float[] reals)
    {
        if (!Core.RunScreen.IsOpen) return;
        numbers[0] = Core.Options.Value.CameraSide;
        Core.RunScreen.Eye.Write(numbers[0], reals);
    }

    public static void Time_Update(float fDeltaSecMain, float fDeltaSecGraphics) => Core.RunScreen.AdvanceTime(fDeltaSecMain, fDeltaSecGraphics);

    public static void Debug_SetExceptionThrow(Action<string> function) => Core.Client.Panic = function;
    public static void WriteToKeyValueStore_SetFunction(Func<string, string, int> function) => Core.Client.WriteValue = function;
    public static void ReadFromKeyValueStore_SetFunction(Func<string, int> function) => Core.Client.ReadValue = function;
    public static void Debug_Panic(byte[] message) => Core.Client.Panic(Encoding.UTF8.GetString(message));
    public static void Debug_Print(byte[] message) => Trouble.Tell(Encoding.UTF8.GetString(message));

    public static int GetDataResourceRoot(byte[] buffer, int count)
    {
        string root = AppContext.BaseDirectory;
        return Encoding.ASCII.GetBytes(root.AsSpan(0, Math.Min(root.Length, count)), buffer);
    }
}
