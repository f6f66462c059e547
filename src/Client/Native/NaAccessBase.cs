namespace Quorlane.Client.Native;

/// <summary>One exchange of the player's data with the game core.</summary>
public abstract class NaAccessBase
{
    /// <summary>Lets all exchanges run beside the frames.</summary>
    public static bool ExecOnAnotherThread { get; set; }

    protected virtual bool RunsAside => ExecOnAnotherThread;

    /// <summary>The core's result code; -1 when there was none.</summary>
    public int KorvoResult { get; private set; } = -1;
    public bool Succeeded => KorvoResult == 0;

    /// <summary>Unless it runs aside, the exchange is over when this returns. The routine ends in a later frame.</summary>
    public async Routine Exec()
    {
        if (RunsAside) await Task.Run(Try);
        else Try();
        await Wait.NextFrame;
    }

    /// <summary>Fails as if the core had refused.</summary>
    public void Fail(Const.ResultCode code) => KorvoResult = (int)code;

    /// <returns>A result code.</returns>
    protected abstract int Exchange();

    void Try()
    {
        try { KorvoResult = Exchange(); }
        catch (Exception error) { DebugSystem.PrintError($"{GetType().Name} failed: {error}"); }
    }
}
