using System.Numerics;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>Shows the messages of scripts. The script continues meanwhile, but its next message waits for the player's tap.</summary>
public sealed partial class ScriptFunc_Window : Singleton<ScriptFunc_Window>
{
    /// <summary>The kinds of messages. When the kind changes, the window closes before the next message.</summary>
    public enum MessageType { NONE, SYSMSG, NORMAL_SYSMSG, TALK, NORMAL_TALK, COMMENTARY, COMMENTARY_TALK, HAPPY, CENTER, NARRATION, ILLUST, MOVIE }

    MessageType lastMessageType;
    /// <summary>Whether the script has shown a message since the last <see cref="KeyWaitReset"/>. Only then can KeyWait wait for a tap.</summary>
    bool hasLastMessage;
    /// <summary>Whether <see cref="KeyWait(float)"/> has already waited for the end of the last message.</summary>
    bool hasWaitedForLastMessage;
    /// <summary>Seconds in which the visible text fades out after the player's tap; 0 to let it disappear without a fade.</summary>
    float fadeOutTime;

    static MessageWindow Window => MessageWindow.Instance;
    static DramaLogManager Player => DramaLogManager.Instance;

    public Routine KeyWait() => KeyWait(-1);

    /// <summary>Waits for the tap that ends the last message. Then fades the text out, if the message was shown with a fade.</summary>
    public async Routine KeyWait(float fWaitSec)
    {
        // Do not wait twice. The script may already have waited for the end of the last message.
        if (!hasWaitedForLastMessage)
        {
            // Tell the story log that the whole message is visible, so that the player may go on.
            Player.SetTalkEndTrigger();
            // Wait until the player taps, or until this time is over. With a negative time, only a tap ends the wait.
            float maxSeconds = fWaitSec;
            if (hasLastMessage) await Window.KeyWait(maxSeconds);
            hasWaitedForLastMessage = true;
        }
        await FadeOutText();
    }

    /// <summary>Fades the text out, if the message was shown with a fade. Otherwise does nothing.</summary>
    async Routine FadeOutText()
    {
        for (float secondsLeft = fadeOutTime; secondsLeft > 0; secondsLeft -= Clock.Delta)
        {
            Window.SetStringAlpha(secondsLeft / fadeOutTime);
            await Wait.NextFrame;
        }
        if (fadeOutTime > 0) Window.SetStringAlpha(0);
        fadeOutTime = 0;
    }

    /// <summary>Forgets the last message, so that <see cref="KeyWait(float)"/> does not wait for its tap.</summary>
    public void KeyWaitReset()
    {
        hasWaitedForLastMessage = false;
        hasLastMessage = false;
    }

    public async Routine CloseMessage(int option)
    {
        await KeyWait();
        ForceCloseMessage();
    }

    /// <summary>Closes the last message without waiting for a tap.</summary>
    public void ForceCloseMessage()
    {
        Window.SetScriptMode(false);
        Window.Close(true);
        fadeOutTime = 0;
        lastMessageType = MessageType.NONE;
        hasWaitedForLastMessage = true;
    }

    public void ChangeMessageType(MessageType eMessageType)
    {
        if (lastMessageType != MessageType.NONE && lastMessageType != eMessageType) ForceCloseMessage();
        lastMessageType = eMessageType;
    }

    /// <summary>Removes the spaces at the beginning of each line, because they only come from the indentation in the script.</summary>
    public static string TrimText(string text) => string.Join('\n', text.Split('\n').Select(line => line.TrimStart()));

    protected override void Startup() => ScenarioScriptManager.Instance.SceneEnded += CloseLastMessage;

    /// <summary>Closes the last message of a scene. Called at the end of each scene, also after an error.</summary>
    void CloseLastMessage()
    {
        if (lastMessageType != MessageType.NONE) ForceCloseMessage();
    }

    /// <param name="place">The position of the window; null to keep the current position.</param>
    async Routine Show(MessageType kind, MessageWindow.Option option, string text, string speaker = "", bool bAllAtOnce = false, Vector2? place = null)
    {
        await KeyWait();
        ChangeMessageType(kind);
        // Let the script go on while the message stays open. Only the next message waits for the tap that ends this one.
        option.bNotClose = true;
        option.bNotKeyWait = true;
        Window.SetScriptMode(true);
        if (place is { } at) Window.SetWindowOffsetPosition(at.X, at.Y);
        await Window.Talk(TrimText(text), speaker, bAllAtOnce, option);
        hasLastMessage = true;
        hasWaitedForLastMessage = false;
    }
}
