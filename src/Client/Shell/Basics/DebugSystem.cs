namespace Quorlane.Client.Shell;

/// <summary>Where the game's own code says what it does and what it did not expect. Nothing here ever stops the caller.</summary>
public static class DebugSystem
{
    public static void Print(string message) => Engine.Log.Info(message);
    public static void Log(string message) => Engine.Log.Info(message);
    public static void Warning(string message) => Engine.Log.Warning(message);
    public static void PrintError(string message) => Engine.Log.Error(message);

    /// <summary>Tells about a condition that does not hold, once for each message: many are tested in every frame.</summary>
    public static void Assert(bool condition, string message = "An assertion does not hold.")
    {
        if (!condition) Engine.Log.WarnOnce(message);
    }

    public static void EngineAssert(bool condition, string message = "An assertion does not hold.") => Assert(condition, message);
}
