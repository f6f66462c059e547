namespace Quorlane.Records;

/// <summary>Reports problems of the game core and the online service, and how they were handled. The program writes them to its log.</summary>
public static class Trouble
{
    public static event Action<string>? Told;

    public static void Tell(string text) => Told?.Invoke(text);
}
