namespace Quorlane.Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>Where the engine and the game say what went wrong. Listeners decide where it goes.</summary>
public static class Log
{
    static readonly HashSet<string> said = [];

    public static event Action<LogLevel, string>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);
    public static void Error(string doing, Exception error) => Write(LogLevel.Error, $"{doing}: {error}");

    /// <summary>For what would otherwise be said each frame.</summary>
    public static void WarnOnce(string text)
    {
        lock (said)
            if (!said.Add(text)) return;
        Warning(text);
    }

    /// <summary>A listener that fails, such as a file on a full disk, never harms whoever has something to say.</summary>
    static void Write(LogLevel level, string text)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
        {
            try { listener(level, text); }
            catch (Exception error) when (Storage.IsProblem(error)) { }
        }
    }
}
