namespace Quorlane.Client.Boot;

/// <summary>The part of the boot scene that the rest of the game uses.</summary>
public abstract class BootstrapBase : Component
{
    /// <summary>The settings that the game core receives when it starts.</summary>
    public static KorvoNativeBootParameter nativeBootParameter { get; } = new();

    /// <summary>The boot scene; null after the player has entered the game.</summary>
    public static BootstrapBase? Instance { get; protected set; }

    /// <summary>Shows the progress of the start, from 0 to 1.</summary>
    /// <param name="log">Whether to write the message to the log.</param>
    public virtual void Progress(float v, string msg, bool log) { }

    /// <summary>Shows or hides the notice that the game waits for the server.</summary>
    /// <param name="caption">The text of the notice; empty for the usual text.</param>
    public virtual void ShowConnecting(bool isConnecting, string caption) { }

    /// <summary>Called when all systems of the game have started. The loading screen then continues.</summary>
    public virtual void Finish() { }

    /// <summary>Called when the game cannot start. Tells the player the reason.</summary>
    public virtual void Fail(string reason) { }
}
