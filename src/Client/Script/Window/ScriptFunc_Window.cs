using System.Numerics;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>Shows what scripts say. Each message first takes the tap that the player still owes to the one before it, and then waits for nothing itself.</summary>
public sealed partial class ScriptFunc_Window : Singleton<ScriptFunc_Window>
{
    /// <summary>What is on the screen. Only messages of one kind follow each other in the open window.</summary>
    public enum MessageType { NONE, SYSMSG, NORMAL_SYSMSG, TALK, NORMAL_TALK, COMMENTARY, COMMENTARY_TALK, HAPPY, CENTER, NARRATION, ILLUST, MOVIE }

    MessageType m_eMessageType;
    /// <summary>The last message waits for a tap, and the player has given it.</summary>
    bool m_bKeyWaitLast, m_bKeyWaitDone;
    /// <summary>So long the text on the screen takes to fade after its tap.</summary>
    float m_fStringFadeInSec;

    static MessageWindow Window => MessageWindow.Instance;
    static DramaLogManager Player => DramaLogManager.Instance;

    public Routine KeyWait() => KeyWait(-1);

    /// <summary>Takes the tap that the last message is owed.</summary>
    public async Routine KeyWait(float fWaitSec)
    {
        if (!m_bKeyWaitDone)
        {
            Player.SetTalkEndTrigger();
            if (m_bKeyWaitLast) await Window.KeyWait(fWaitSec);
            m_bKeyWaitDone = true;
        }
        for (float left = m_fStringFadeInSec; left > 0; left -= Clock.Delta)
        {
            Window.SetStringAlpha(left / m_fStringFadeInSec);
            await Wait.NextFrame;
        }
        if (m_fStringFadeInSec > 0) Window.SetStringAlpha(0);
        m_fStringFadeInSec = 0;
    }

    /// <summary>Nothing has been said yet.</summary>
    public void KeyWaitReset()
    {
        m_bKeyWaitDone = false;
        m_bKeyWaitLast = false;
    }

    public async Routine CloseMessage(int option)
    {
        await KeyWait();
        ForceCloseMessage();
    }

    /// <summary>The player owes nothing any more.</summary>
    public void ForceCloseMessage()
    {
        Window.SetScriptMode(false);
        Window.Close(true);
        m_fStringFadeInSec = 0;
        m_eMessageType = MessageType.NONE;
        m_bKeyWaitDone = true;
    }

    public void ChangeMessageType(MessageType eMessageType)
    {
        if (m_eMessageType != MessageType.NONE && m_eMessageType != eMessageType) ForceCloseMessage();
        m_eMessageType = eMessageType;
    }

    /// <summary>Blanks at the beginning of lines come from how a script is written.</summary>
    public static string TrimText(string text) => string.Join('\n', text.Split('\n').Select(line => line.TrimStart()));

    protected override void Startup() => ScenarioScriptManager.Instance.SceneEnded += PutAway;

    /// <summary>No scene leaves its last message behind, however it ended.</summary>
    void PutAway()
    {
        if (m_eMessageType != MessageType.NONE) ForceCloseMessage();
    }

    /// <param name="place">Where the window stands; where it stood before if not given.</param>
    async Routine Show(MessageType kind, MessageWindow.Option option, string text, string speaker = "", bool bAllAtOnce = false, Vector2? place = null)
    {
        await KeyWait();
        ChangeMessageType(kind);
        option.bNotClose = true;
        option.bNotKeyWait = true;
        Window.SetScriptMode(true);
        if (place is { } at) Window.SetWindowOffsetPosition(at.X, at.Y);
        await Window.Talk(TrimText(text), speaker, bAllAtOnce, option);
        m_bKeyWaitLast = true;
        m_bKeyWaitDone = false;
    }
}
