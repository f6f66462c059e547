namespace Quorlane.Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>Receives messages from the engine and the game. Listeners, such as the log file, decide what happens with them.</summary>
public static class Log
{
    static readonly HashSet<string> givenWarnings = [];

    public static event Action<LogLevel, string>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);
    public static void Error(string doing, Exception error) => Write(LogLevel.Error, $"{doing}: {error}");

    /// <summary>Writes a warning the first time it is given. This is for problems that would otherwise be reported in each frame.</summary>
    public static void WarnOnce(string text)
    {
        lock (givenWarnings)
            if (!givenWarnings.Add(text)) return;
        Warning(text);
    }

    /// <summary>Passes a message to all listeners. One that fails, such as a file on a full disk, does not disturb the caller.</summary>
    static void Write(LogLevel level, string text)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
        {
            try { listener(level, text); }
            catch (Exception error) when (Storage.IsProblem(error)) { }
        }
    }
}
