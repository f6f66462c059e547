namespace Quorlane.Client.Framework.Native;

/// <summary>The base class of plug-ins, such as the audio server. A plug-in gets tasks as bytes, and answers with bytes.</summary>
public abstract class Plugin
{
    /// <summary>Executes one task. More bytes can follow after its arguments; they are all 0 and have no meaning.</summary>
    public abstract void Execute(ReadOnlySpan<byte> arguments);

    /// <summary>Called once per frame, so that a plug-in can report the results that it has collected.</summary>
    public virtual void PullResults() { }

    /// <param name="inSuspend">Whether the game goes to the background; false if it comes back.</param>
    public virtual void ChangeApplicationRunning(bool inSuspend) { }

    public virtual void Terminate() { }

    /// <summary>Sends an answer to the game, at any time and from any thread. The bytes are copied.</summary>
    protected void Report(ReadOnlySpan<byte> result) => PluginBundlerDefinition.Report(this, result);
}
