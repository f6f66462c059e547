using Quorlane.Client.Story;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Script;

/// <summary>Shows the messages of the game and its characters, one at a time, in a text box or in the log of a story.</summary>
public sealed class MessageWindow : SingletonComponent<MessageWindow>
{
    /// <summary>How a message is shown. TALK, NARRATION, ILLUST and MOVIE are entries in the log of a story.</summary>
    public enum Type { NONE, MESSAGE, NORMAL_MESSAGE, TALK, NORMAL_TALK, COMMENTARY, COMMENTARY_ADD_FACE, HAPPY, NARRATION, ILLUST, MOVIE }

    public sealed class Option
    {
        public Type eType { get; set; } = Type.MESSAGE;
        /// <summary>Whether the window stays open after the message.</summary>
        public bool bNotClose { get; set; }
        /// <summary>Whether the message ends without waiting for a tap.</summary>
        public bool bNotKeyWait { get; set; }
        public bool bFrameNone { get; set; }
        /// <summary>Whether the text is transparent at first, so that the caller can fade it in.</summary>
        public bool bTransparency { get; set; }
        public bool bForceCentering { get; set; }
        public bool bBlackFont { get; set; }
        public string stFaceFileName { get; set; } = "";
        /// <summary>The name of the picture or movie to show.</summary>
        public string stImageFileName { get; set; } = "";
        /// <summary>Only used if the message is a movie: the kind of frame around it, a value of MovieBase.FrameType.</summary>
        public int param { get; set; }
        /// <summary>Only used if the message is a picture: how it appears, as flags of IllustBase.Option.</summary>
        public int flag { get; set; }
    }

    /// <summary>How many letters appear in each frame after the player has tapped.</summary>
    const int VALUE_MESSAGE_BSKIP_SPEED = 4;
    /// <summary>The tag in a text that centres the text.</summary>
    const string Centered = "[CN]";
    /// <summary>The tag in a text at which the message waits for a tap.</summary>
    const string Pause = "[K]";
    /// <summary>The tag in a text that is replaced by the name of the hero.</summary>
    const string Hero = "[hero]";

    /// <summary>The percentage of the letters in a text that appear immediately. The remaining letters appear one after another.</summary>
    const int PercentAtOnce = 70;

    MessageBox? box;
    Type messageType;
    /// <summary>The number of the current message. Code that waits for an older message sees by it that a newer one has started.</summary>
    int currentMessage;
    bool wasTapped, isScriptMode;

    public SceneObject objectCtrl_ { get; set; } = null!;
    /// <summary>The object that receives taps anywhere on the screen.</summary>
    public SceneObject touchDetect_ { get; set; } = null!;
    public MessageBox Plain { get; set; } = null!;
    public MessageBox Commentary { get; set; } = null!;
    public MessageBox FaceCommentary { get; set; } = null!;
    public MessageBox Happy { get; set; } = null!;

    public bool IsOpen => objectCtrl_.Active;

    bool IsStorySkipped => isScriptMode && ScenarioScriptManager.Instance.DebugCancel;
    static bool IsHurried => ScenarioScriptManager.Instance.IsFastMode();

    public Routine Talk(string stText, string talkMaster) => Talk(stText, talkMaster, false, new());
    public Routine Notice(string stText, bool bAllAtOnce, Option option) => Talk(stText, "", bAllAtOnce, option);

    public async Routine Talk(string stText, string talkMaster, bool bAllAtOnce, Option option)
    {
        currentMessage++;
        int message = currentMessage;
        string[] parts = SplitAtPauses(stText);
        Open(option.eType);
        // The method Open has set the text box for this type of message. It is null if the message belongs in the log of a story.
        bool isInStoryLog = box == null;
        if (isInStoryLog) AddToLog(string.Concat(parts), talkMaster, option);
        else
        {
            box!.Show(talkMaster, option, isCentered: option.bForceCentering || stText.Contains(Centered));
            if (option.bTransparency) SetStringAlpha(0);
            await Write(box, parts, bAllAtOnce, message);
        }
        bool endsWithTap = !option.bNotKeyWait && !IsHurried;
        if (endsWithTap) await WaitForTap(message);
        // While this message was waiting, a newer one may have started. The window then belongs to the newer message.
        if (message == currentMessage && !option.bNotClose) Close(true);
    }

    /// <summary>Returns the parts of a message. Before each further part, the message waits for a tap.</summary>
    static string[] SplitAtPauses(string message)
    {
        string[] parts = message.Replace(Centered, "").Replace(Pause, "|").Split('|');
        return [.. parts.Select(part => part.Replace(Hero, GameData.Instance.GetHeroName()))];
    }

    /// <summary>Waits for a tap if the window is open.</summary>
    /// <param name="fWaitSec">Seconds after which the wait ends without a tap; negative to wait for a tap only.</param>
    public async Routine KeyWait(float fWaitSec)
    {
        if (IsOpen) await WaitForTap(currentMessage, fWaitSec);
    }

    /// <summary>Ends the current message and closes its text box. A message in the story log has no text box, and stays visible in the log.</summary>
    /// <param name="bAsk">Has no effect.</param>
    public void Close(bool bAsk)
    {
        currentMessage++;
        if (box != null) box.Object.Active = false;
        box = null;
        objectCtrl_.Active = false;
    }

    public void SetWindowOffsetPosition(float x, float y) => objectCtrl_.Position = new(x, y, 0);
    public void SetScriptMode(bool bEnable) => isScriptMode = bEnable;
    public void SetStringAlpha(float fAlpha) => box?.SetAlpha(fAlpha);
    public void SetTouchDetect(bool enable) => touchDetect_.Active = enable;

    /// <summary>Called when the player taps the window. DramaLogManager also calls this method when the player goes on in a story.</summary>
    public void OnButtonClick(int buttonId) => wasTapped = true;

    void Open(Type type)
    {
        var next = type switch
        {
            Type.MESSAGE or Type.NORMAL_MESSAGE or Type.NORMAL_TALK => Plain,
            Type.COMMENTARY => Commentary,
            Type.COMMENTARY_ADD_FACE => FaceCommentary,
            Type.HAPPY => Happy,
            // The log of a running story shows all other messages, without a text box.
            _ => DramaLogManager.Current is { IsDramaStarted: true } ? null : Plain,
        };
        if (box != null && box != next) box.Object.Active = false;
        box = next;
        messageType = type;
        wasTapped = false;
        SetTouchDetect(box != null && type != Type.NORMAL_TALK);
        objectCtrl_.Active = true;
    }

    /// <summary>Adds a message to the log of a story. The whole text appears immediately.</summary>
    static void AddToLog(string text, string talkMaster, Option option)
    {
        var story = DramaLogManager.Instance;
        switch (option.eType)
        {
            case Type.TALK: AddTalk(story, text, talkMaster); break;
            case Type.NARRATION: story.CreateNarration()?.SetText(text, noEffect: true); break;
            case Type.ILLUST:
                // The flags are values of IllustBase.Option. They say how the picture appears, for example without a movement.
                int illustFlags = option.flag;
                story.CreateIllust(illustFlags)?.SetIllust(ScenarioScriptManager.Instance.FindProductionDramaBg(option.stImageFileName), illustFlags);
                break;
            case Type.MOVIE:
                var frameType = (MovieBase.FrameType)option.param;
                story.CreateMovie()?.SetMovie(option.stImageFileName, frameType);
                break;
        }
    }

    static void AddTalk(DramaLogManager story, string text, string talkMaster)
    {
        if (story.CreateTalk() is not { } talk) return;
        story.AppearText();
        talk.SetText(text, noEffect: true);
        talk.SetTalker(talkMaster);
    }

    /// <summary>Shows the parts of a message, and waits for a tap between them.</summary>
    async Routine Write(MessageBox messageBox, string[] parts, bool allAtOnce, int message)
    {
        string text = "";
        foreach (string part in parts)
        {
            bool isFirstPart = text == "";
            if (!isFirstPart && !IsHurried) await WaitForTap(message);
            bool isOutdated = message != currentMessage;
            if (isOutdated) return;
            int newLettersAtOnce = allAtOnce ? part.Length : part.Length * PercentAtOnce / 100;
            int visibleLetters = text.Length + newLettersAtOnce;
            text += part;
            messageBox.Text = text;
            messageBox.Letters = visibleLetters;
            await WriteRest(messageBox, text, visibleLetters, message);
            if (message != currentMessage) return;
        }
    }

    /// <summary>Shows the rest of a text letter by letter, and faster after a tap. Stops if a newer message starts.</summary>
    async Routine WriteRest(MessageBox messageBox, string text, int visibleLetters, int message)
    {
        bool isTapped = false;
        while (visibleLetters < text.Length)
        {
            isTapped |= TakeTap();
            if (IsStorySkipped)
            {
                messageBox.Letters = text.Length;
                return;
            }
            visibleLetters += isTapped ? NextFastLetters(lettersLeft: text.Length - visibleLetters) : 1;
            messageBox.Letters = visibleLetters;
            await Wait.NextFrame;
            if (message != currentMessage) return;
        }
    }

    /// <summary>
    /// Returns how many more letters the next frame shows after a tap. This is always the same number, except in the first frame, which can show fewer.
    /// </summary>
    static int NextFastLetters(int lettersLeft)
    {
        const int LettersAfterTap = VALUE_MESSAGE_BSKIP_SPEED;
        int remainder = lettersLeft % LettersAfterTap;
        return remainder > 0 ? remainder : LettersAfterTap;
    }

    /// <param name="message">The number of the message that waits. The wait also ends when <see cref="currentMessage"/> has another number.</param>
    async Routine WaitForTap(int message, float seconds = -1)
    {
        if (box != null) box.Mark.Active = true;
        float maxSeconds = seconds < 0 ? float.PositiveInfinity : seconds;
        for (float secondsLeft = maxSeconds; secondsLeft >= 0; secondsLeft -= Clock.Delta)
        {
            await Wait.NextFrame;
            if (message != currentMessage || IsStorySkipped || TakeTap()) break;
        }
        if (message == currentMessage && box != null) box.Mark.Active = false;
    }

    /// <summary>Returns whether the player has tapped since the last call.</summary>
    bool TakeTap()
    {
        if (messageType is Type.NORMAL_MESSAGE or Type.NORMAL_TALK) return InputSystem.Instance.IsMessageThrough;
        bool isTapped = wasTapped;
        wasTapped = false;
        return isTapped;
    }
}
