using System.Numerics;
using Quorlane.Client.Script;
using Quorlane.Client.Script.Api;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Story;

// This part of the class prepares speeches and places the speaker's figure.
public sealed partial class DramaLogManager
{
    const int fontSize = 27, divuSIze = 28;

    /// <summary>The value of <see cref="talkerSlot"/> for an image of the whole figure. All other values are for close-ups.</summary>
    internal const int WholeFigure = 0;

    static readonly Vector2 figureOnLeft = new(-170, 208), figureOnRight = new(202, 208), closeUpOnLeft = new(0, 130), closeUpOnRight = new(0, 120);

    internal SymActor? talkActor { get; set; }
    /// <summary>Which image of the speaker is shown: 0 for the whole figure, 1 for the eyes, 2 for the face.</summary>
    internal int talkerSlot { get; set; }
    internal Dictionary<string, BaseCommon.TALK_FACE_TYPE> actor_position { get; } = [];
    internal string nextAppearChara { get; set; } = "";
    internal string nextAppearShake { get; set; } = "";
    internal string currentFaceExpression { get; set; } = "";
    /// <summary>Set by scripts with <see cref="CaptureTalk"/>. It has no effect.</summary>
    internal bool captured { get; set; }
    internal BgSprite? talkBgSprite { get; private set; }
    internal float talkBgFadeTime { get; private set; }

    /// <summary>Whether the current speaker has not appeared yet.</summary>
    public bool IsSpeakerStillHidden { get; set; }

    public int GetTalkerSlot() => talkerSlot;
    public void SetTalkerChange() => talkerSlot = WholeFigure;
    public string GetTalkActorName() => talkActor?.GetName() ?? "";
    public string GetCurrentFaceExpression() => currentFaceExpression;
    public void SetCurrentFaceExpression(string face) => currentFaceExpression = face;

    /// <summary>Sets the image behind the text box of the next speech.</summary>
    public void SetTalkBg(BgSprite? obj, float sec)
    {
        talkBgSprite = obj;
        talkBgFadeTime = sec;
    }

    public void BeginTalk(SymActor actor, int slot)
    {
        talkActor = actor;
        talkerSlot = slot;
        currentFaceExpression = "";
        // Scripts can set this flag, but it has no effect.
        captured = false;
        IsSpeakerStillHidden = true;
        var speaker = ScenarioScriptManager.Instance.FindProductionDramaCharacter(actor.GetSymbol());
        // The slot says which image of the speaker is shown, such as the whole figure or only the face.
        speaker?.SetResource(slot);
        ShowEntry(talk);
    }

    public void EndTalk()
    {
        captured = false;
        talkerSlot = WholeFigure;
    }

    public void CaptureTalk() => captured = true;
    public void ClearCaptureObject() => captured = false;

    /// <summary>Stores which character appears next, and closes the current message when the player has read it.</summary>
    public async Routine SetNextAppearInfo(string chara, string face, string shake)
    {
        // Store how the next figure shakes. The parameter "face" is not used, because the script sets the face when the character appears.
        nextAppearShake = shake;
        bool hasSpeakerAppeared = !IsSpeakerStillHidden;
        // Store who speaks next, because a character who speaks again keeps its figure. Before the speaker appears, there is no figure to keep.
        nextAppearChara = hasSpeakerAppeared ? chara : "";
        if (!hasSpeakerAppeared) return;
        ScenarioScriptManager.Instance.ClearActiveTalker();
        const int NoOptions = 0;
        // Wait until the player has read the current speech, and then close it.
        await ScriptFunc_Window.Instance.CloseMessage(NoOptions);
    }

    public void ResetNextAppearInfo() => nextAppearChara = "";
    public bool IsNextFaceShake() => DramaCharacter.EffectOf(nextAppearShake) != null;

    /// <summary>Lets the character appear on the left, like every speaker. The parameter <c>pos</c> is not used.</summary>
    public void SetTalkerPosition(string actorSymbol, int pos) => actor_position[actorSymbol] = BaseCommon.TALK_FACE_TYPE.TALK_LEFT;
    public BaseCommon.TALK_FACE_TYPE GetTalkerPositionType(string actorSymbol) => actor_position.GetValueOrDefault(actorSymbol);

    /// <summary>Returns the position of a character's figure.</summary>
    /// <param name="actorSymbol">The symbol of the character; null for the current speaker.</param>
    /// <param name="entryInLog">The entry in the log to which the figure belongs; null while the character speaks.</param>
    public Vector2 GetTalkerPositionVector(string? actorSymbol, DramaCharacter chara, BaseCommon.TALK_FACE_TYPE pos, TalkBase? entryInLog)
    {
        bool hasImage = chara.TransformObject.Children.Count > 0;
        if (!hasImage) return Vector2.Zero;
        // TALK_NOFACE means that the caller has not chosen a side.
        bool isSideGiven = pos != BaseCommon.TALK_FACE_TYPE.TALK_NOFACE;
        var side = isSideGiven ? pos : GetTalkerPositionType(actorSymbol ?? talkActor?.GetSymbol() ?? "");
        // "talkerSlot" tells which image of a speaker is shown: the whole figure, or a close-up. The two kinds have different positions.
        switch (side)
        {
            // The current speaker stands on the left.
            case BaseCommon.TALK_FACE_TYPE.TALK_LEFT:
                bool isWholeFigure = talkerSlot == WholeFigure;
                return isWholeFigure ? figureOnLeft : closeUpOnLeft;
            // The speaker of an entry in the log stands on the right.
            case BaseCommon.TALK_FACE_TYPE.TALK_RIGHT:
                bool isWholeFigureInLog = entryInLog == null || entryInLog.talkerSlot == WholeFigure;
                return isWholeFigureInLog ? figureOnRight : closeUpOnRight;
            default:
                return Vector2.Zero;
        }
    }

    /// <summary>Shows the figure of one character, and hides all others.</summary>
    public void AppearCharacter(DramaCharacter chara)
    {
        foreach (var figure in characters.Children) figure.Active = figure == chara.TransformObject;
        if (IsFirstEntry) CountEntryInProgressBar();
        talk.SetVisible(true);
        IsSpeakerStillHidden = false;
    }

    /// <summary>Prepares the object "talk" for the next speech, and returns it.</summary>
    public TalkBase CreateTalk()
    {
        // Despite the name "CreateTalk", all speeches use the same object. Remove what is left of the last speech.
        CancelTalkVoice();
        talk.Object.Position = new(0, TALK_CURRENT_POS_Y, 0);
        talk.SetVisible(true);
        string speaker = talkActor?.GetSymbol() ?? "";
        // Move the figures of all other characters out of the screen.
        ScenarioScriptManager.Instance.SetProductionDramaCharacterToOutArea(speaker);
        talk.Layer = BaseCommon.LAYER.LAYER_CURRENT;
        ShowSpeaker(speaker);
        // Store which large picture has appeared since the last entry, if any. The log shows this picture above the speech.
        StorePictureBeforeEntry(talk);
        ShowImageBehindTextBox();
        talk.attachedEffect = false;
        isEntryAppearing = true;
        KeepEntryInPlaceUntilRead();
        return talk;
    }

    /// <summary>Prepares the figure, the name plate, the text box and the font for a speaker.</summary>
    void ShowSpeaker(string speaker)
    {
        // The slot tells which image of the speaker is shown: the whole figure, or a close-up.
        talk.talkerSlot = talkerSlot;
        var figure = ScenarioScriptManager.Instance.FindProductionDramaCharacter(speaker);
        if (figure != null) ReserveSpaceForFigure(speaker, figure);
        // The "face type" is the side on which the figure stands, or TALK_NOFACE without a figure.
        var side = figure == null ? BaseCommon.TALK_FACE_TYPE.TALK_NOFACE : GetTalkerPositionType(speaker);
        talk.SetFaceType(side, isInLog: false, face: null);
        // Set the colour of the name plate and, with bSetBg, the kind of text box. Bosses have a text box of their own.
        talk.SetActorSymbol(speaker, bSetBg: true);
        SetTalkFont(talk, speaker);
    }

    /// <summary>Shows the image that the script has chosen for this speech, if there is one.</summary>
    void ShowImageBehindTextBox()
    {
        if (talkBgSprite != null) talk.SetTalkBg(talkBgSprite, talkBgFadeTime);
        talkBgSprite = null;
    }

    /// <summary>Tells the speech how high the visible part of the speaker's figure is, because the log needs space for it.</summary>
    void ReserveSpaceForFigure(string speaker, DramaCharacter figure)
    {
        var image = figure.GetDramaCharacterResource(talkerSlot);
        var position = GetTalkerPositionVector(speaker, figure, BaseCommon.TALK_FACE_TYPE.TALK_NOFACE, entryInLog: null);
        talk.MeasureFigure(image, position.Y);
    }

    /// <summary>Sets the font of a speech. The lamp spirit DIVU has a different font.</summary>
    internal void SetTalkFont(TalkBase window, string speaker)
    {
        if (speaker is "DIVU" or "DIVU_?") window.SetFont(divuFont, divuSIze);
        else window.SetFont(mainFont, fontSize);
    }

    public void SetParentToDramaCharacter(SceneObject obj) => obj.SetParent(characters);

    /// <summary>Makes an effect a child of the visible figure, so that both move together.</summary>
    public void SetParentToDramaEffect(SceneObject effect)
    {
        var visibleFigure = characters.Children.LastOrDefault(figure => figure.ActiveInTree);
        if (visibleFigure == null) return;
        effect.SetParent(visibleFigure, keepWorld: false);
        bool isCurrentEntrySpeech = mainObject == talk.Object;
        if (!isCurrentEntrySpeech) return;
        // A speech with an effect needs more space in the log. SetTouchRect reads this flag when it calculates the space.
        talk.attachedEffect = true;
        talk.SetTouchRect();
    }
}
