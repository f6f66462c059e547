namespace Quorlane.Records;

/// <summary>Where the game core and the service say what went wrong and what they did about it. The program writes it down.</summary>
public static class Trouble
{
    public static event Action<string>? Told;

    public static void Tell(string text) => Told?.Invoke(text);
}
