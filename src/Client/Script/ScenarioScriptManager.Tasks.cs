using Quorlane.Client.Script.Api;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Script;

// Functions of a scene run beside the game, as tasks of the script "system".
public sealed partial class ScenarioScriptManager
{
    /// <summary>Calls a function that does not wait.</summary>
    public void CallFunction(string stFuncName) => lua.Call(stFuncName);

    public bool CallFunctionReturnBool(string stFuncName) =>
        lua.Call(stFuncName) as bool? ?? throw new LuaException($"\"{stFuncName}\" should return true or false.");

    /// <summary>Something plays that nobody may run away from.</summary>
    public bool IsTaskExecution => lua.Find("Task_IsExecute") != null && CallFunctionReturnBool("Task_IsExecute");

    public Routine ExecuteFunc_Init() => ExecutePart("_init", bEnableCancel: false);
    public Routine ExecuteFunc_Start() => ExecutePart("_start", bEnableCancel: true);
    public Routine ExecuteFunc_End() => ExecutePart("_end", bEnableCancel: false);

    async Routine ExecutePart(string part, bool bEnableCancel)
    {
        if (currentEntryList_ != null) await ExecuteFunctionFromTaskSystem(currentEntryList_.stFunction + part, bEnableCancel);
    }

    /// <summary>Runs a function to its end. One at a time: it waits for what is still on its way.</summary>
    /// <param name="bEnableCancel">It ends early when the player skips the scene.</param>
    public async Routine ExecuteFunctionFromTaskSystem(string stFuncName, bool bEnableCancel)
    {
        if (bEnableCancel && DebugCancel) return;
        while (IsTaskExecution) await Wait.NextFrame;
        lua.Call("Task_ExecuteAsync", lua.Find(stFuncName));
        while (IsTaskExecution)
        {
            if (bEnableCancel && DebugCancel)
            {
                await ForceTaskKill();
                return;
            }
            await Wait.NextFrame;
        }
    }

    /// <summary>Sets off what a cut-scene or an effect asks for, if there is such a thing. Nobody waits for it.</summary>
    public void ExecuteFunctionFromProductionTaskSystem(string stFuncName)
    {
        if (lua.Find(stFuncName) is { } function) lua.Call("Task_ExecuteProductionScriptAsync", function);
    }

    public async Routine ForceTaskKill()
    {
        AllUnregisterProductionDramaCharacter();
        CallFunction("Task_Kill");
        SoundSystem.Instance.AllFadeout(1);
        while (SoundSystem.Instance.IsPlayBgm(0)) await ScriptFunc_Task.Sleep(0);
    }
}
