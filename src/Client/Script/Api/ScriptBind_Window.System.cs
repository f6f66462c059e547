namespace Quorlane.Client.Script.Api;

// What the game itself says, and the tap that each message waits for.
public sealed partial class ScriptBind_Window
{
    [Pending] public Routine SysMsg_(int msgId) => ToCome.Nothing();
    [Pending] public Routine SysMsg_(string msg) => ToCome.Nothing();
    [Pending] public Routine SysAllMsg_(int msgId) => ToCome.Nothing();
    [Pending] public Routine SysAllMsg_(string msg) => ToCome.Nothing();
    [Pending] public Routine NormalSysMsg_(int msgId) => ToCome.Nothing();
    [Pending] public Routine NormalSysMsg_(string msg) => ToCome.Nothing();
    [Pending] public Routine NormalSysAllMsg_(int msgId) => ToCome.Nothing();
    [Pending] public Routine NormalSysAllMsg_(string msg) => ToCome.Nothing();
    [Pending] public Routine KeyWait_() => ToCome.Nothing();
    [Pending] public Routine CloseMessage_(int option) => ToCome.Nothing();
    [Pending] public void ForceCloseMessage() { }
    [Pending] public Routine WaitSec_(float sec) => ToCome.Nothing();
}
