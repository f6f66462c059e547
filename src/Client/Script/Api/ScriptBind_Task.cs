using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>Provides a function with which scripts wait.</summary>
public sealed class ScriptBind_Task
{
    public async Routine Sleep_(TimeSec timeSec)
    {
        if (!ScenarioScriptManager.Instance.IsFastMode()) await ScriptFunc_Task.Sleep(timeSec.GetSec());
    }
}

public static class ScriptFunc_Task
{
    /// <summary>Waits for some seconds, or for one frame if the time is 0. The time does not pass while the game is paused.</summary>
    public static async Routine Sleep(float fSec)
    {
        if (fSec == 0) await Wait.NextFrame;
        for (float secondsLeft = fSec; secondsLeft > 0; secondsLeft -= Clock.Delta) await Wait.NextFrame;
    }
}
