using System.Text;

namespace Quorlane.GameCore;

/// <summary>The functions of the core that the client finds by their names. They only pass on parameters and results.</summary>
public static partial class EntryPoints
{
    /// <summary>The core that does the work for these functions.</summary>
    internal static Core Core { get; set; } = new();

    /// <summary>Lets the core save its files in the folder savePath, and not in cachePath, which the system may empty.</summary>
    public static void Plugin_Initialize(int unused, float baseWidth, float baseHeight, string savePath, string cachePath, string dungeonWorkPath) =>
        Core.Folder = savePath;

    /// <summary>Does nothing. Each part of the core is created when it is first needed.</summary>
    public static void OnAwake() { }

    /// <summary>Loads all tables and texts. This takes a moment, so the client does it early. It can be called on any thread.</summary>
    public static void InitializeGameMainMode() => Core.Load();

    /// <summary>Clears everything that was shown, so that nothing of it appears in the next game.</summary>
    public static void TerminateGameMainMode() => Core.ClearStage();

    /// <summary>Does nothing. Runs are saved after every turn, and the client saves all other data.</summary>
    public static void Plugin_Unload() { }

    public static void UpdateFromPlugin(bool started, int resolutionType, float baseWidth, float baseHeight, float screenWidth, float screenHeight)
    {
        Core.RunScreen.Fingers.Width = screenWidth;
        Core.RunScreen.Update();
    }

    /// <summary>Does nothing. The core has done its work for this frame in the update.</summary>
    public static void OnPostRenderFromPlugin() { }
    /// <summary>Writes the position and the other values of the camera. If the run screen is closed, the camera stays where it is.</summary>
    public static void UpdateCameraParameterFromPlugin(int[] numbers, float[] reals)
    {
        if (!Core.RunScreen.IsOpen) return;
        numbers[0] = Core.Options.Value.CameraSide;
        Core.RunScreen.Camera.Write(numbers[0], reals);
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
