using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>Lets scripts rest.</summary>
public sealed class ScriptBind_Task
{
    public async Routine Sleep_(TimeSec timeSec)
    {
        if (!ScenarioScriptManager.Instance.IsFastMode()) await ScriptFunc_Task.Sleep(timeSec.GetSec());
    }
}

public static class ScriptFunc_Task
{
    /// <summary>With 0 it takes one frame. A paused game does not count.</summary>
    public static async Routine Sleep(float fSec)
    {
        if (fSec == 0) await Wait.NextFrame;
        for (float rest = fSec; rest > 0; rest -= Clock.Delta) await Wait.NextFrame;
    }
}
