namespace Quorlane.Engine;

/// <summary>
/// An error that was already reported to the player or in the log. A promise that is rejected with it is not reported again, even if no code handles the
/// rejection.
/// </summary>
public class ToldException(string? message = null) : Exception(message);
