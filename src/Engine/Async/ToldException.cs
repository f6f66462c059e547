namespace Quorlane.Engine;

/// <summary>
/// An error that was already reported to the player or in the log. If a promise is rejected with it and no code handles that, it is not reported again.
/// </summary>
public class ToldException(string? message = null) : Exception(message);
