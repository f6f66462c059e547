/*
 * Shows system messages through the shared ScriptFunc_Window. Overloads that take an id look up
 * the text first and pass it to the string overload, whose two flags choose the display mode and
 * the style. Both ways to close a message also clear the active talker in ScenarioScriptManager.
 */
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

// Functions for system messages. After each message, the script can wait for a tap.
public sealed partial class ScriptBind_Window
{
    public Routine SysMsg_(int msgId) => SysMsg_(Text(msgId));
    public Routine SysMsg_(string msg) => Window.SysMsg(msg, bAllAtOnce: false, isNormal: false);
    public Routine SysAllMsg_(int msgId) => SysAllMsg_(Text(msgId));
    public Routine SysAllMsg_(string msg) => Window.SysMsg(msg, bAllAtOnce: true, isNormal: false);
    public Routine NormalSysMsg_(int msgId) => NormalSysMsg_(Text(msgId));
    public Routine NormalSysMsg_(string msg) => Window.SysMsg(msg, bAllAtOnce: false, isNormal: true);
    public Routine NormalSysAllMsg_(int msgId) => NormalSysAllMsg_(Text(msgId));
    public Routine NormalSysAllMsg_(string msg) => Window.SysMsg(msg, bAllAtOnce: true, isNormal: true);

    public async Routine KeyWait_()
    {
        // In fast mode, the script goes on at once, without a tap.
        if (!ScenarioScriptManager.Instance.IsFastMode()) await Window.KeyWait();
    }

    public Routine CloseMessage_(int option)
    {
        Player.SetNextOption(option);
        // With an empty talker, ScenarioScriptManager.Update starts no new fades.
        ScenarioScriptManager.Instance.ClearActiveTalker();
        return Window.CloseMessage(option);
    }

    public void ForceCloseMessage()
    {
        ScenarioScriptManager.Instance.ClearActiveTalker();
        Window.ForceCloseMessage();
    }

    public async Routine WaitSec_(float sec) => await PromiseFactory.StartDelay(sec).WithScreenLock();
}
