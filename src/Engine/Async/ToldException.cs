namespace Quorlane.Engine;

/// <summary>An error that was already reported to the player or in the log, so that it is not reported again.</summary>
public class ToldException(string? message = null) : Exception(message);
