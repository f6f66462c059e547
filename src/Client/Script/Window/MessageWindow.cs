using Quorlane.Client.Story;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Script;

/// <summary>
/// What the game and its characters say, one message at a time: in a box of its own, or as a new entry in the log of a story. A newer message, and whoever
/// closes the window, ends the one before.
/// </summary>
public sealed class MessageWindow : SingletonComponent<MessageWindow>
{
    /// <summary>What it looks like. The last three and TALK belong to the log of a story.</summary>
    public enum Type { NONE, MESSAGE, NORMAL_MESSAGE, TALK, NORMAL_TALK, COMMENTARY, COMMENTARY_ADD_FACE, HAPPY, NARRATION, ILLUST, MOVIE }

    public sealed class Option
    {
        public Type eType { get; set; } = Type.MESSAGE;
        /// <summary>Stays open at the end.</summary>
        public bool bNotClose { get; set; }
        /// <summary>Does not wait for a tap at the end.</summary>
        public bool bNotKeyWait { get; set; }
        public bool bFrameNone { get; set; }
        /// <summary>The words are there, but nobody sees them yet.</summary>
        public bool bTransparency { get; set; }
        public bool bForceCentering { get; set; }
        public bool bBlackFont { get; set; }
        public string stFaceFileName { get; set; } = "";
        /// <summary>The picture or the film to show.</summary>
        public string stImageFileName { get; set; } = "";
        public int param { get; set; }
        public int flag { get; set; }
    }

    /// <summary>Once the player has tapped, so many letters come in each frame.</summary>
    const int VALUE_MESSAGE_BSKIP_SPEED = 4;
    const string Centered = "[CN]", Pause = "[K]", Hero = "[hero]";

    MessageBox? box;
    Type eType_;
    int turn;
    bool isMessageTouch, m_bScriptMode;

    public SceneObject objectCtrl_ { get; set; } = null!;
    /// <summary>Takes taps anywhere.</summary>
    public SceneObject touchDetect_ { get; set; } = null!;
    public MessageBox Plain { get; set; } = null!;
    public MessageBox Commentary { get; set; } = null!;
    public MessageBox FaceCommentary { get; set; } = null!;
    public MessageBox Happy { get; set; } = null!;

    public bool IsOpen => objectCtrl_.Active;

    bool IsCancelled => m_bScriptMode && ScenarioScriptManager.Instance.DebugCancel;
    static bool IsHurried => ScenarioScriptManager.Instance.IsFastMode();

    public Routine Talk(string stText, string talkMaster) => Talk(stText, talkMaster, false, new());
    public Routine Notice(string stText, bool bAllAtOnce, Option option) => Talk(stText, "", bAllAtOnce, option);

    public async Routine Talk(string stText, string talkMaster, bool bAllAtOnce, Option option)
    {
        int mine = ++turn;
        string[] parts = [.. stText.Replace(Centered, "").Replace(Pause, "|").Split('|').Select(part => part.Replace(Hero, GameData.Instance.GetHeroName()))];
        Open(option.eType);
        if (box == null) Enter(string.Concat(parts), talkMaster, option);
        else
        {
            box.Show(talkMaster, option, option.bForceCentering || stText.Contains(Centered));
            if (option.bTransparency) SetStringAlpha(0);
            await Write(box, parts, bAllAtOnce, mine);
        }
        if (!option.bNotKeyWait && !IsHurried) await WaitForTap(mine);
        if (mine == turn && !option.bNotClose) Close(true);
    }

    /// <summary>Waits for a tap while the window is open.</summary>
    /// <param name="fWaitSec">It goes on by itself after this time; below 0 it never does.</param>
    public async Routine KeyWait(float fWaitSec)
    {
        if (IsOpen) await WaitForTap(turn, fWaitSec);
    }

    /// <summary>What it gave to the log of a story stays there.</summary>
    public void Close(bool bAsk)
    {
        turn++;
        if (box != null) box.Object.Active = false;
        box = null;
        objectCtrl_.Active = false;
    }

    public void SetWindowOffsetPosition(float x, float y) => objectCtrl_.Position = new(x, y, 0);
    public void SetScriptMode(bool bEnable) => m_bScriptMode = bEnable;
    public void SetStringAlpha(float fAlpha) => box?.SetAlpha(fAlpha);
    public void SetTouchDetect(bool enable) => touchDetect_.Active = enable;

    /// <summary>A tap, also one that the player of stories has seen.</summary>
    public void OnButtonClick(int buttonId) => isMessageTouch = true;

    void Open(Type type)
    {
        var next = type switch
        {
            Type.MESSAGE or Type.NORMAL_MESSAGE or Type.NORMAL_TALK => Plain,
            Type.COMMENTARY => Commentary,
            Type.COMMENTARY_ADD_FACE => FaceCommentary,
            Type.HAPPY => Happy,
            // Nobody could tap the log away where no story is on.
            _ => DramaLogManager.Current is { IsDramaStarted: true } ? null : Plain,
        };
        if (box != null && box != next) box.Object.Active = false;
        box = next;
        eType_ = type;
        isMessageTouch = false;
        SetTouchDetect(box != null && type != Type.NORMAL_TALK);
        objectCtrl_.Active = true;
    }

    /// <summary>The log of a story shows all of a message at once: it goes on only when there is nothing left to say.</summary>
    static void Enter(string text, string talkMaster, Option option)
    {
        var story = DramaLogManager.Instance;
        switch (option.eType)
        {
            case Type.TALK when story.CreateTalk() is { } talk:
                story.AppearText();
                talk.SetText(text, true);
                talk.SetTalker(talkMaster);
                break;
            case Type.NARRATION: story.CreateNarration()?.SetText(text, true); break;
            case Type.ILLUST: story.CreateIllust(option.flag)?.SetIllust(ScenarioScriptManager.Instance.FindProductionDramaBg(option.stImageFileName), option.flag); break;
            case Type.MOVIE: story.CreateMovie()?.SetMovie(option.stImageFileName, (MovieBase.FrameType)option.param); break;
        }
    }

    /// <summary>Most of each part is there at once, and the rest comes letter by letter.</summary>
    async Routine Write(MessageBox into, string[] parts, bool allAtOnce, int mine)
    {
        string text = "";
        foreach (string part in parts)
        {
            if (text != "" && !IsHurried) await WaitForTap(mine);
            if (mine != turn) return;
            int letters = text.Length + (allAtOnce ? part.Length : part.Length * 7 / 10);
            into.Text = text += part;
            into.Letters = letters;
            for (bool isTapped = false; letters < text.Length;)
            {
                into.Letters = ++letters;
                isTapped |= TakeTap();
                if (IsCancelled || isTapped && (text.Length - letters) % VALUE_MESSAGE_BSKIP_SPEED != 0) continue;
                await Wait.NextFrame;
                if (mine != turn) return;
            }
        }
    }

    async Routine WaitForTap(int mine, float seconds = -1)
    {
        if (box != null) box.Mark.Active = true;
        for (float left = seconds < 0 ? float.PositiveInfinity : seconds; left >= 0; left -= Clock.Delta)
        {
            await Wait.NextFrame;
            if (mine != turn || IsCancelled || TakeTap()) break;
        }
        if (mine == turn && box != null) box.Mark.Active = false;
    }

    /// <summary>Each tap counts once.</summary>
    bool TakeTap()
    {
        if (eType_ is Type.NORMAL_MESSAGE or Type.NORMAL_TALK) return InputSystem.Instance.IsMessageThrough;
        bool isTapped = isMessageTouch;
        isMessageTouch = false;
        return isTapped;
    }
}
