using System.Numerics;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

/// <summary>A speech in a story: a text box with the name and the words of the speaker, whose figure stands behind the box.</summary>
public sealed class TalkBase : BaseCommon, IUpdate
{
    /// <summary>The kind of character, with the values that the table of actors uses.</summary>
    public enum TalkBaseAttribute { UNKNOWN, MALE, FEMALE, BOSS }

    const float NORMAL_LINE_SPACING = 0.9f, BACKLOG_LINE_SPACING = 0.8f;
    /// <summary>The vertical scale of a text box in the log, which is less high than the text box of the current speech.</summary>
    const float LogScale = 0.6f;
    /// <summary>The extra distance between the text box and the name and figure above it, for speeches in the log.</summary>
    const float ExtraHeightInLog = 3;
    /// <summary>The scale of the words if another character's figure covers the left part of the text box.</summary>
    const float CoveredWordsScale = 0.76f;
    /// <summary>The maximum width of a line if another character's figure covers the left part of the text box.</summary>
    const float CoveredLineWidth = 328;
    /// <summary>The empty height above and below a speech in the log, in total. It is doubled if a visual effect is attached to the speaker's figure.</summary>
    const float Margin = 80;
    /// <summary>The middle of a speech is this much higher than the middle of its text box, because the name sticks out above the box.</summary>
    const float MiddleRaisedByName = 20;
    const float TalkBgHeight = 320;
    /// <summary>Figures are hidden by moving them this far to the right, in addition to their own width.</summary>
    const float OutOfSight = 800;

    readonly MoveFloat talkBgFade = new(0);
    string talkerName = "", actorSymbol = "";
    float loweredBy;

    public SceneObject window { get; set; } = null!;
    public SceneObject characters { get; set; } = null!;
    public SceneObject effects { get; set; } = null!;
    public Image talkBg { get; set; } = null!;
    public Image face_c { get; set; } = null!;
    public Image textBgNormal { get; set; } = null!;
    public Image textBgBoss { get; set; } = null!;
    public TalkPlate name_l { get; set; } = null!;
    public TalkPlate name_r { get; set; } = null!;
    public AlphaGroup textCanvas { get; set; } = null!;
    public SceneObject voiceIcon { get; set; } = null!;
    public SceneObject voiceAnime { get; set; } = null!;

    /// <summary>The middle of the space for the current speech and its figure. Despite the name, this y position is not the upper edge.</summary>
    public float currentTop { get; set; }
    /// <summary>The height of the visible part of the speaker's figure.</summary>
    public float currentHeight { get; set; }
    float MiddleOfSpeechWithFigure => currentTop;
    float VisibleHeightOfFigure => currentHeight;
    /// <summary>Which image of the speaker is shown: 0 for the whole figure, 1 for the eyes, 2 for the face.</summary>
    public int talkerSlot { get; set; }
    public bool attachedEffect { get; set; }
    public bool bVoicePlay { get; set; }

    public Image WindowImage => GetCurrentTextBg();
    public Image NameImage => Plate.Get<Image>()!;
    public Label NameText => Plate.namestr;
    public Label RubyText => Plate.phonetic;

    TalkPlate Plate => IsNamedRight ? name_r : name_l;
    /// <summary>Whether the name stands on the right of the text box, instead of on the left.</summary>
    bool IsNamedRight
    {
        get
        {
            bool isInLogWithoutFigure = isInLog && faceType == TALK_FACE_TYPE.TALK_NOFACE;
            return isInLogWithoutFigure || faceType == TALK_FACE_TYPE.TALK_RIGHT;
        }
    }

    public override SceneObject SolidPart => GetCurrentTextBg().Object;
    public string GetActorSymbol() => actorSymbol;
    public string GetTalker() => talkerName;
    public Image GetCurrentTextBg() => textBgNormal.Object.Active ? textBgNormal : textBgBoss;
    public Image? GetFaceObject() => faceType <= TALK_FACE_TYPE.TALK_CENTER ? face_c : null;
    public override Sprite? GetFaceSprite() => GetFaceObject()?.Sprite;
    public Sprite? GetTalkBgSprite() => talkBg.Sprite;

    /// <param name="face">The image of the face beside the words; null for no face. Only entries in the log with the type TALK_CENTER show a face.</param>
    public override void SetFaceType(TALK_FACE_TYPE ft, bool isInLog, Sprite? face)
    {
        base.SetFaceType(ft, isInLog, face);
        // TALK_CENTER shows a small face in place of the speaker's name and figure. Only the older speeches in the log use this type.
        bool showsSmallFace = ft == TALK_FACE_TYPE.TALK_CENTER;
        ShowNameOrFace(showsSmallFace, face);
        bool hasFigure = !showsSmallFace && ft != TALK_FACE_TYPE.TALK_NOFACE;
        if (!hasFigure) CharactersOff();
        // In the newest speech of the log, leave the left part of the text box free. The current speaker's figure covers this part.
        bool isNewestInLog = isInLog && !showsSmallFace;
        ArrangeTextBox(isLeftPartCovered: isNewestInLog);
        // The words of the current speech are invisible until they fade in.
        SetTextAlpha(isInLog ? 1 : 0);
        UpdateSpaceInLog();
    }

    void ShowNameOrFace(bool showsFace, Sprite? face)
    {
        name_l.Object.Active = !showsFace && !IsNamedRight;
        name_r.Object.Active = !showsFace && IsNamedRight;
        face_c.Object.Active = showsFace && face != null;
        face_c.Sprite = face;
    }

    /// <summary>Arranges the text box and its words. A speech in the log is smaller than the current one.</summary>
    /// <param name="isLeftPartCovered">Whether the current speaker's figure covers the left part of this text box.</param>
    void ArrangeTextBox(bool isLeftPartCovered)
    {
        var textBox = GetCurrentTextBg();
        float scale = isInLog ? LogScale : 1;
        textBox.Object.Scale = new(1, scale, 1);
        // The text box shrinks around its middle, so its upper edge moves down by half of the lost height.
        float lostHeight = textBox.Rect.Size.Y * (1 - LogScale);
        float edgeMovement = lostHeight / 2;
        // Move the name and the other parts on this edge down with it. In the log, they stand a little higher above the edge.
        float lowering = isInLog ? edgeMovement - ExtraHeightInLog : 0;
        LowerPartsBy(lowering);
        WindowsText!.LineSpacing = isInLog ? BACKLOG_LINE_SPACING : NORMAL_LINE_SPACING;
        PlaceWords(isLeftPartCovered);
    }

    /// <summary>Sets the character who speaks, and the colour of the name plate.</summary>
    /// <param name="bSetBg">Whether to also show the text box that fits the speaker. Bosses have a special text box.</param>
    public void SetActorSymbol(string str, bool bSetBg)
    {
        actorSymbol = str;
        var kind = (TalkBaseAttribute)(ScenarioActorDatabase.Instance.Find(str)?.attribute ?? 0);
        Plate.Show(kind);
        if (bSetBg) ShowTextBox(kind == TalkBaseAttribute.BOSS);
    }

    /// <summary>Shows the speaker's name. Leaves out its pronunciation if the script shows another name, such as "???".</summary>
    public void SetTalker(string str)
    {
        if (isInLog) return;
        talkerName = str;
        var actor = ScenarioActorDatabase.Instance.Find(actorSymbol);
        bool isUsualName = actor != null && actor.dummyName == str;
        Plate.Write(str, isUsualName ? actor!.rubyName : "");
    }

    public override void SetText(string str, bool noEffect)
    {
        base.SetText(str, noEffect);
        WindowsText!.Text = str;
        ready = true;
    }

    /// <param name="size">The font size; 0 to keep the current size.</param>
    public void SetFont(Font font, int size)
    {
        WindowsText!.Font = font;
        if (size != 0) WindowsText.Size = size;
    }

    public void SetTextAlpha(float alpha) => textCanvas.Alpha = alpha;
    public void SetTextPosX(float x) => textCanvas.Object.Position = textCanvas.Object.Position with { X = x };

    /// <summary>Sets the voice of the speech, and shows an icon for it. Does not play the voice.</summary>
    /// <param name="start">Whether the voice is playing now. The icon then moves.</param>
    public void SetVoice(string? voiceName, bool start)
    {
        this.voiceName = voiceName;
        ShowVoice(start);
    }

    public void StopVoiceIcon() => ShowVoice(false);

    /// <summary>Plays the voice again when the player taps the speech in the log.</summary>
    public void OnTapText()
    {
        if (!DramaLogManager.Instance.IsBacklogMode || string.IsNullOrEmpty(voiceName)) return;
        if (DramaLogManager.Instance.ReplayVoice(voiceName)) SetVoice(voiceName, start: true);
    }

    /// <summary>Calculates how much of the speaker's figure is visible above the middle of the text box.</summary>
    /// <param name="at">The y position of the middle of the figure.</param>
    public void MeasureFigure(Sprite? figure, float at)
    {
        float height = figure?.Size.Y ?? 0;
        float heightAboveMiddleOfTextBox = height / 2 + at;
        currentHeight = MathF.Min(height, heightAboveMiddleOfTextBox);
        currentTop = currentHeight / 2 + MiddleRaisedByName;
    }

    /// <summary>Shows an image behind the text box; null for no image.</summary>
    public void SetTalkBg(BgSprite? obj, float sec)
    {
        if (obj == null) talkBgFade.Set(0);
        else talkBgFade.Linear(1, sec);
        ShowTalkBg(obj?.GetSprite(), new(GameSystem.GetVirtualResolutionW(), TalkBgHeight));
    }

    /// <summary>Shows or hides the name plate. Does nothing if the speech has no figure, because only the name tells who speaks then.</summary>
    public void SetVisibleNamePanel(bool sw)
    {
        if (faceType is TALK_FACE_TYPE.TALK_LEFT or TALK_FACE_TYPE.TALK_RIGHT) Plate.Object.Active = sw;
    }

    public void ChangeNameSide()
    {
        if (faceType is not (TALK_FACE_TYPE.TALK_LEFT or TALK_FACE_TYPE.TALK_RIGHT)) return;
        var oldPlate = Plate;
        // Change the side of the speaker. From now on, the property Plate returns the name plate on the other side.
        faceType = faceType == TALK_FACE_TYPE.TALK_LEFT ? TALK_FACE_TYPE.TALK_RIGHT : TALK_FACE_TYPE.TALK_LEFT;
        Plate.Write(oldPlate.namestr.Text, oldPlate.phonetic.Text);
        oldPlate.Object.Active = false;
        Plate.Object.Active = true;
        // Set the same speaker again, so that the name plate that is visible now gets the speaker's colour.
        SetActorSymbol(actorSymbol, bSetBg: false);
    }

    /// <summary>Hides the figure of this speech in the log, because the same character speaks again.</summary>
    public void LeaveFigureToNextSpeech()
    {
        Layer = LAYER.LAYER_BACKLOG;
        ChangeNameSide();
        CharactersOff();
        UpdateSpaceInLog();
    }

    /// <summary>Hides all figures by moving them out of the screen.</summary>
    public void CharactersOff()
    {
        foreach (var figure in characters.Children)
        {
            var size = figure.Children.FirstOrDefault()?.Rect?.Size ?? Vector2.Zero;
            figure.Position = new(size.X + OutOfSight, size.Y, 0);
        }
    }

    public override float Height() => UpdateSpaceInLog();

    /// <summary>Despite its name, has nothing to do with touches: sets the space that the speech takes in the log, and returns its height.</summary>
    public float SetTouchRect() => UpdateSpaceInLog();

    /// <summary>Sets the space that the speech takes in the log, and returns the height of this space.</summary>
    float UpdateSpaceInLog()
    {
        var textBox = GetCurrentTextBg();
        // LAYER_CURRENT contains all speeches that show the speaker's figure, even if they are already in the log.
        bool hasFigure = Layer == LAYER.LAYER_CURRENT;
        float figureHeight = hasFigure ? VisibleHeightOfFigure : 0;
        float effectMargin = attachedEffect ? Margin : 0;
        float entryHeight = GetRealHeight(textBox.Object) + Margin + figureHeight + effectMargin;
        // Without a figure, the speech gets space for the text box and the name. The name sticks out above the box, and so raises the middle.
        float middleOfTextBoxAndName = textBox.Object.Position.Y + MiddleRaisedByName;
        float middleY = hasFigure ? MiddleOfSpeechWithFigure : middleOfTextBoxAndName;
        areaRect!.Rect!.Size = new(GameSystem.GetVirtualResolutionW(), entryHeight);
        areaRect.Position = new(0, middleY, 0);
        return entryHeight;
    }

    public override float AdvanceDistance => 180;

    /// <summary>Makes this entry of the log show a speech that the player has read.</summary>
    public override void CopyFrom(BaseCommon source, bool wasAlreadyInLog)
    {
        var original = (TalkBase)source;
        if (wasAlreadyInLog) ShowAsOlderInLog(original);
        else ShowAsNewestInLog(original);
    }

    /// <summary>Shows a speech as the newest entry of the log, just above the current speech.</summary>
    void ShowAsNewestInLog(TalkBase original)
    {
        var log = DramaLogManager.Instance;
        // Let this entry of the log show everything that the original speech shows.
        Copy(original);
        log.SetTalkFont(this, original.actorSymbol);
        // If the same character speaks next, hide its figure in the log, because the next speech shows it. Otherwise, make room for the next speaker.
        bool isSameSpeakerNext = original.actorSymbol == log.nextAppearChara;
        if (isSameSpeakerNext) LeaveFigureToNextSpeech();
        else log.MoveFigureAside(this);
    }

    /// <summary>Shows a speech as an older entry of the log, with a small face in place of the speaker's name and figure.</summary>
    void ShowAsOlderInLog(TalkBase original)
    {
        original.StopVoiceIcon();
        // Show the same kind of text box as the original speech. Bosses have a kind of their own.
        CopyTextBgActive(original);
        DramaLogManager.Instance.SetTalkFont(this, original.actorSymbol);
        var face = ScenarioScriptManager.Instance.FindProductionDramaCharacter(original.actorSymbol)?.GetDramaCharacterResource(DramaCharacter.FaceSlot);
        // With TALK_CENTER, the entry shows a face beside its words.
        SetFaceType(TALK_FACE_TYPE.TALK_CENTER, isInLog: true, face);
        SetText(original.text, noEffect: true);
        SetVoice(original.voiceName, start: false);
    }

    /// <summary>Makes this entry of the log show everything that another speech shows.</summary>
    public void Copy(TalkBase src)
    {
        // Show the same kind of text box as the original speech. Bosses have a kind of their own.
        CopyTextBgActive(src);
        SetFaceType(src.faceType, isInLog: true, face: null);
        CopySizeAndPosition(src);
        Plate.Write(src.NameText.Text, src.RubyText.Text);
        talkerName = src.talkerName;
        SetText(src.text, noEffect: false);
        // Give the name plate the colour of the speaker. The "symbol" is the speaker's id in scripts.
        SetActorSymbol(src.actorSymbol, bSetBg: true);
        CopyImageBehindTextBox(src);
        voiceName = src.voiceName;
        StopVoiceIcon();
    }

    /// <summary>Gives this speech the same size and position in the log as another speech.</summary>
    void CopySizeAndPosition(TalkBase source)
    {
        // Copy the values of the speaker's figure: whether it has an effect, how much of it is visible, and the number of its image ("slot").
        attachedEffect = source.attachedEffect;
        currentTop = source.currentTop;
        currentHeight = source.currentHeight;
        talkerSlot = source.talkerSlot;
        areaRect!.Rect!.Size = source.areaRect!.Rect!.Size;
        areaRect.Position = source.areaRect.Position;
    }

    void CopyImageBehindTextBox(TalkBase source)
    {
        if (source.talkBg.Sprite == null) return;
        talkBgFade.Set(1);
        ShowTalkBg(source.talkBg.Sprite, source.talkBg.Rect.Size);
    }

    public void CopyTextBgActive(TalkBase src) => ShowTextBox(src.textBgBoss.Object.Active);

    public void ClearNameAndText()
    {
        name_r.Object.Active = false;
        name_l.Object.Active = false;
        face_c.Object.Active = false;
        SetText("", false);
        SetTalkBg(null, 0);
    }

    public void Update()
    {
        talkBgFade.Tick();
        talkBg.Color = talkBg.Color.WithAlpha(talkBgFade.Get());
        if (bVoicePlay && !SoundSystem.Instance.IsPlayVoice(voiceName!)) StopVoiceIcon();
    }

    void PlaceWords(bool isCovered)
    {
        textCanvas.Object.Scale = new(isCovered ? CoveredWordsScale : 1);
        textCanvas.Get<Stack>()!.Along = isCovered ? StackAlign.End : StackAlign.Start;
        WindowsText!.Get<FitContent>()!.Most = new(isCovered ? CoveredLineWidth : textCanvas.Object.Rect!.Size.X, 0);
    }

    void ShowTextBox(bool isBoss)
    {
        textBgNormal.Object.Active = !isBoss;
        textBgBoss.Object.Active = isBoss;
    }

    void ShowVoice(bool isHeard)
    {
        voiceIcon.Active = !string.IsNullOrEmpty(voiceName);
        bVoicePlay = isHeard && voiceIcon.Active;
        voiceAnime.Active = bVoicePlay;
    }

    void ShowTalkBg(Sprite? picture, Vector2 size)
    {
        talkBg.Sprite = picture;
        talkBg.Rect.Size = size;
        talkBg.Object.Active = picture != null;
    }

    void LowerPartsBy(float distance)
    {
        var difference = new Vector3(0, distance - loweredBy, 0);
        foreach (var part in (ReadOnlySpan<SceneObject>)[name_l.Object, name_r.Object, characters, talkBg.Object, voiceIcon]) part.Position -= difference;
        loweredBy = distance;
    }
}
