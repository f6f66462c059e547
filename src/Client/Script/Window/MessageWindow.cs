using Quorlane.Client.Script.Api;

namespace Quorlane.Client.Script;

/// <summary>What characters say, and what the game tells beside them.</summary>
[Pending]
public sealed class MessageWindow : SingletonComponent<MessageWindow>
{
    /// <summary>What it looks like.</summary>
    public enum Type { NONE, MESSAGE, NORMAL_MESSAGE, TALK, NORMAL_TALK, COMMENTARY, COMMENTARY_ADD_FACE, HAPPY, NARRATION, ILLUST, MOVIE }

    public sealed class Option
    {
        public Type eType { get; set; } = Type.MESSAGE;
        /// <summary>Stays open at the end.</summary>
        public bool bNotClose { get; set; }
        /// <summary>Does not wait for a tap at the end.</summary>
        public bool bNotKeyWait { get; set; }
        public bool bFrameNone { get; set; }
        public bool bTransparency { get; set; }
        public bool bLogHistory { get; set; } = true;
        public bool bForceCentering { get; set; }
        public bool bBlackFont { get; set; }
        public string stFaceFileName { get; set; } = "";
        /// <summary>The picture or the film to show.</summary>
        public string stImageFileName { get; set; } = "";
        public int param { get; set; }
        public int flag { get; set; }
    }

    [Pending] public Routine Talk(string stText, string talkMaster) => ToCome.Nothing();
    [Pending] public Routine Talk(string stText, string talkMaster, bool bAllAtOnce, Option option) => ToCome.Nothing();
    [Pending] public Routine Notice(string stText, bool bAllAtOnce, Option option) => ToCome.Nothing();
    [Pending] public Routine KeyWait(float fWaitSec) => ToCome.Nothing();
    [Pending] public void Close(bool bAsk) { }
    [Pending] public void SetWindowOffsetPosition(float x, float y) { }
    [Pending] public void SetScriptMode(bool bEnable) { }
    [Pending] public void SetStringAlpha(float fAlpha) { }
    [Pending] public void SetTouchDetect(bool enable) { }
    /// <summary>A tap that the window has not seen itself.</summary>
    [Pending] public void OnButtonClick(int buttonId) { }
    [Pending] public void Re_SetTalkWindowImage(Image textBg) { }
}
