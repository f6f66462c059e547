namespace Quorlane.Engine;

/// <summary>A failure that has been told already. Nobody need report it when it is left alone.</summary>
public class ToldException(string? message = null) : Exception(message);
