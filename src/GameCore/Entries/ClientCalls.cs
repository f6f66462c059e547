namespace Quorlane.GameCore;

/// <summary>The functions of the client that the core can call.</summary>
sealed class ClientCalls
{
    /// <summary>Throws an exception that ends the client's current call.</summary>
    public Action<string> Panic { get; set; } = message => throw new InvalidOperationException(message);

    /// <summary>Saves a text under a name on the device. The text stays there even if the player's data is deleted.</summary>
    public Func<string, string, int> WriteValue { get; set; } = (_, _) => 0;
    public Func<string, int> ReadValue { get; set; } = _ => 1;
}
