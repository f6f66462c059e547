namespace Quorlane.GameCore;

/// <summary>What the client lets the core ask of it.</summary>
sealed class ClientCalls
{
    /// <summary>Raises an error that ends the client's current call.</summary>
    public Action<string> Panic { get; set; } = message => throw new InvalidOperationException(message);

    /// <summary>Keeps a text on the device, also when the player's data goes.</summary>
    public Func<string, string, int> WriteValue { get; set; } = (_, _) => 0;
    public Func<string, int> ReadValue { get; set; } = _ => 1;
}
