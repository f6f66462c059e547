namespace Quorlane.Client.Script.Api;

/// <summary>Shows what scripts say. Each message first waits for the tap that the one before it is still owed.</summary>
[Pending]
public sealed class ScriptFunc_Window : Singleton<ScriptFunc_Window>
{
    /// <summary>What is on the screen.</summary>
    public enum MessageType { NONE, SYSMSG, NORMAL_SYSMSG, TALK, NORMAL_TALK, COMMENTARY, COMMENTARY_TALK, HAPPY, CENTER, NARRATION, ILLUST, MOVIE }

    [Pending] public Routine KeyWait() => ToCome.Nothing();
    [Pending] public Routine KeyWait(float fWaitSec) => ToCome.Nothing();
    [Pending] public void KeyWaitReset() { }
    [Pending] public Routine CloseMessage(int option) => ToCome.Nothing();
    [Pending] public void ForceCloseMessage() { }
    [Pending] public void ChangeMessageType(MessageType eMessageType) { }
}
