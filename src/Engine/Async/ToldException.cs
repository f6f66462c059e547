namespace Quorlane.Engine;

/// <summary>An error that was already reported to the player or in the log. If no code handles it, it is not reported again.</summary>
public class ToldException(string? message = null) : Exception(message);
