namespace Quorlane.GameCore;

/// <summary>Where the core says what went wrong and what it did about it, each time in one line. The program writes it down.</summary>
public static class Trouble
{
    public static event Action<string>? Told;

    internal static void Tell(string text) => Told?.Invoke(text);
}
