namespace Quorlane.Client.Shell;

/// <summary>Writes messages of the game to the log. No method here throws an exception, even if a condition does not hold.</summary>
public static class DebugSystem
{
    public static void Print(string message) => Engine.Log.Info(message);
    public static void Log(string message) => Engine.Log.Info(message);
    public static void Warning(string message) => Engine.Log.Warning(message);
    public static void PrintError(string message) => Engine.Log.Error(message);

    /// <summary>Writes a warning if a condition does not hold, but only once, because many are checked in every frame.</summary>
    public static void Assert(bool condition, string message = "An assertion does not hold.")
    {
        if (!condition) Engine.Log.WarnOnce(message);
    }

    public static void EngineAssert(bool condition, string message = "An assertion does not hold.") => Assert(condition, message);
}
