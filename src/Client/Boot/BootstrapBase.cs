namespace Quorlane.Client.Boot;

/// <summary>What the rest of the game sees of the boot scene.</summary>
public abstract class BootstrapBase : Component
{
    /// <summary>What the game core learns at its start.</summary>
    public static KorvoNativeBootParameter nativeBootParameter { get; } = new();

    /// <summary>None once the game has taken over.</summary>
    public static BootstrapBase? Instance { get; protected set; }

    /// <summary>Shows how far the start is, from 0 to 1.</summary>
    public virtual void Progress(float v, string msg, bool log) { }

    /// <summary>The game waits for the server.</summary>
    /// <param name="caption">What it does meanwhile; empty when it only asks something.</param>
    public virtual void ShowConnecting(bool isConnecting, string caption) { }

    /// <summary>The playing game stands.</summary>
    public virtual void Finish() { }

    /// <summary>The game cannot start, and the player should know.</summary>
    public virtual void Fail(string reason) { }
}
