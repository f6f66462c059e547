using Quorlane.Client.Script.Api;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Script;

// Runs the functions of scenes as tasks. The script "system" manages these tasks, and the game continues meanwhile.
public sealed partial class ScenarioScriptManager
{
    /// <summary>Calls a script function that returns immediately.</summary>
    public void CallFunction(string stFuncName) => lua.Call(stFuncName);

    public bool CallFunctionReturnBool(string stFuncName) =>
        lua.Call(stFuncName) as bool? ?? throw new LuaException($"\"{stFuncName}\" should return true or false.");

    /// <summary>Whether a function of a scene is still running.</summary>
    public bool IsTaskExecution => lua.Find("Task_IsExecute") != null && CallFunctionReturnBool("Task_IsExecute");

    public Routine ExecuteFunc_Init() => ExecutePart("_init", bEnableCancel: false);
    public Routine ExecuteFunc_Start() => ExecutePart("_start", bEnableCancel: true);
    public Routine ExecuteFunc_End() => ExecutePart("_end", bEnableCancel: false);

    async Routine ExecutePart(string part, bool bEnableCancel)
    {
        if (currentScene != null) await ExecuteFunctionFromTaskSystem(currentScene.stFunction + part, bEnableCancel);
    }

    /// <summary>Runs a script function as a task, and waits for its end. Only one task runs at a time.</summary>
    /// <param name="bEnableCancel">Whether the function stops when the player skips the scene.</param>
    public async Routine ExecuteFunctionFromTaskSystem(string stFuncName, bool bEnableCancel)
    {
        if (IsSkipped()) return;
        while (IsTaskExecution) await Wait.NextFrame;
        lua.Call("Task_ExecuteAsync", lua.Find(stFuncName));
        while (IsTaskExecution)
        {
            if (IsSkipped())
            {
                await ForceTaskKill();
                return;
            }
            await Wait.NextFrame;
        }

        // DebugCancel is true after the player has chosen to skip the scene.
        bool IsSkipped() => bEnableCancel && DebugCancel;
    }

    /// <summary>Starts the script function of a cut-scene or an effect, if it exists. Does not wait for its end.</summary>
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
