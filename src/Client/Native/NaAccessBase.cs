namespace Quorlane.Client.Native;

/// <summary>The base class of operations that exchange data of the player with the game core.</summary>
public abstract class NaAccessBase
{
    /// <summary>Whether all operations run on another thread. If false, only some of them do.</summary>
    public static bool ExecOnAnotherThread { get; set; }

    protected virtual bool RunsOnAnotherThread => ExecOnAnotherThread;

    /// <summary>The result code of the game core; -1 before the operation has run, and after an exception.</summary>
    public int KorvoResult { get; private set; } = -1;
    public bool Succeeded => KorvoResult == 0;

    /// <summary>Runs the operation, on another thread if necessary, and ends one frame after it.</summary>
    public async Routine Exec()
    {
        if (RunsOnAnotherThread) await Task.Run(RunExchange);
        else RunExchange();
        await Wait.NextFrame;
    }

    /// <summary>Sets a result code, as if the game core had refused the operation.</summary>
    public void Fail(Const.ResultCode code) => KorvoResult = (int)code;

    /// <summary>Sends data to the game core, or reads data from it.</summary>
    /// <returns>The result code of the game core.</returns>
    protected abstract int Exchange();

    void RunExchange()
    {
        try { KorvoResult = Exchange(); }
        catch (Exception error) { DebugSystem.PrintError($"{GetType().Name} failed: {error}"); }
    }
}
