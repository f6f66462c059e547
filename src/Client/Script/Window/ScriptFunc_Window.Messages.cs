using System.Numerics;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

// Contains one method for each kind of message.
public sealed partial class ScriptFunc_Window
{
    Vector2 commentaryPosition;

    public Routine Talk(string msg) => Talk(Player.GetTalkActorName(), msg);
    public Routine Talk(string master, string msg) => Show(MessageType.TALK, new() { eType = MessageWindow.Type.TALK }, msg, master, place: Vector2.Zero);
    public Routine TalkNormal(string master, string msg) => Show(MessageType.NORMAL_TALK, new() { eType = MessageWindow.Type.NORMAL_TALK }, msg, master, place: Vector2.Zero);

    public async Routine TalkNarration(TimeSec timeSec0, TimeSec timeSec1, string msg)
    {
        // KeyWait also waits until the previous narration has faded out. Only then can SetTalkNarrationTime set new durations.
        await KeyWait();
        // The first time is for fading the text in, and the second for fading it out.
        Player.SetTalkNarrationTime(timeSec0.GetSec(), timeSec1.GetSec());
        await Show(MessageType.NARRATION, new() { eType = MessageWindow.Type.NARRATION }, msg, place: Vector2.Zero);
    }

    public Routine TalkIllust_(string bgSymbol, int option) =>
        Show(MessageType.ILLUST, new() { eType = MessageWindow.Type.ILLUST, stImageFileName = bgSymbol, flag = option }, "", place: Vector2.Zero);

    public Routine TalkMovie_(string filename, int frametype) =>
        Show(MessageType.MOVIE, new() { eType = MessageWindow.Type.MOVIE, stImageFileName = filename, param = frametype }, "", place: Vector2.Zero);

    /// <param name="isNormal">Whether a tap anywhere on the screen ends the message, even if it also hits a control.</param>
    public Routine SysMsg(string msg, bool bAllAtOnce, bool isNormal) => isNormal
        ? Show(MessageType.NORMAL_SYSMSG, new() { eType = MessageWindow.Type.NORMAL_MESSAGE }, msg, "", bAllAtOnce, Vector2.Zero)
        : Show(MessageType.SYSMSG, new(), msg, "", bAllAtOnce, Vector2.Zero);

    public void SetCommentaryPosition(float x, float y) => commentaryPosition = new(x, y);
    public Routine CommentaryNotice(string text, bool bAllAtOnce) => Show(MessageType.COMMENTARY, new(), text, "", bAllAtOnce, commentaryPosition);

    public Routine CommentaryTalk(string text, string actorSymbol) =>
        Show(MessageType.COMMENTARY_TALK, WithFace(MessageWindow.Type.COMMENTARY_ADD_FACE, actorSymbol), text, place: commentaryPosition);

    public Routine Happy(string text, string actorSymbol) => Show(MessageType.HAPPY, WithFace(MessageWindow.Type.HAPPY, actorSymbol), text, place: Vector2.Zero);

    public Routine Narration(TimeSec timeSec1, TimeSec timeSec2, string utf8Msg) => CenterMessage(timeSec1.GetSec(), timeSec2.GetSec(), utf8Msg, true, false, true);
    public Routine NarrationB(TimeSec timeSec1, TimeSec timeSec2, string utf8Msg) => CenterMessage(timeSec1.GetSec(), timeSec2.GetSec(), utf8Msg, true, true, true);
    public Routine Explanation(string utf8Msg) => CenterMessage(0, 0, utf8Msg, false, false, false);
    public Routine ExplanationB(string utf8Msg) => CenterMessage(0, 0, utf8Msg, false, true, false);

    /// <summary>Shows a text without a frame.</summary>
    /// <param name="fadeInTime">Seconds in which the text fades in.</param>
    /// <param name="fadeOutTimeAfterTap">Seconds in which the text fades out after the player's tap.</param>
    async Routine CenterMessage(float fadeInTime, float fadeOutTimeAfterTap, string text, bool bOutputAll, bool bBlackFont, bool bForceCenter)
    {
        var option = new MessageWindow.Option { bFrameNone = true, bForceCentering = bForceCenter, bBlackFont = bBlackFont, bTransparency = fadeInTime > 0 };
        // A text that fades in must be complete, so it does not appear letter by letter.
        bool isWholeTextShown = bOutputAll || fadeInTime > 0;
        await Show(MessageType.CENTER, option, text, speaker: "", isWholeTextShown);
        for (float seconds = 0; seconds < fadeInTime; seconds += Clock.Delta)
        {
            Window.SetStringAlpha(seconds / fadeInTime);
            await Wait.NextFrame;
        }
        Window.SetStringAlpha(1);
        fadeOutTime = fadeOutTimeAfterTap;
    }

    static MessageWindow.Option WithFace(MessageWindow.Type type, string actorSymbol) =>
        new() { eType = type, stFaceFileName = ScenarioActorDatabase.Instance.Find(actorSymbol)?.dramaIconFile ?? "" };
}
