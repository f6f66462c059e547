namespace Quorlane.Client.Framework.Native;

/// <summary>Works for the game behind the command buffer, as the audio server does.</summary>
public abstract class Plugin
{
    /// <summary>Does one task. Zeros may stand behind its arguments.</summary>
    public abstract void Execute(ReadOnlySpan<byte> arguments);

    /// <summary>Called once a frame, right before answers are delivered.</summary>
    public virtual void PullResults() { }

    /// <param name="inSuspend">The game goes to the background, or else comes back.</param>
    public virtual void ChangeApplicationRunning(bool inSuspend) { }

    public virtual void Terminate() { }

    /// <summary>Answers, now or later and from any thread. The bytes are copied.</summary>
    protected void Report(ReadOnlySpan<byte> result) => PluginBundlerDefinition.Report(this, result);
}
