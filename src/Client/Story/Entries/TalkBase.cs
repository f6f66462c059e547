using System.Numerics;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

/// <summary>What somebody says: a card with the name of who speaks, and the figure that stands behind it.</summary>
public sealed class TalkBase : BaseCommon, IUpdate
{
    /// <summary>What an actor is, as the table of actors has it.</summary>
    public enum TalkBaseAttribute { UNKNOWN, MALE, FEMALE, BOSS }

    const float NORMAL_LINE_SPACING = 0.9f, BACKLOG_LINE_SPACING = 0.8f;
    /// <summary>A card that was read becomes lower. What stands on it comes down with its edge, but for a little that stays hidden behind it.</summary>
    const float LogScale = 0.6f, HiddenEdge = 3;
    /// <summary>Whoever speaks next stands before the left part of the card, so the words there draw together on the right: smaller, and in lines of this width.</summary>
    const float CoveredWords = 0.76f, CoveredLine = 328;
    /// <summary>What is left free around a window, and more where an effect plays.</summary>
    const float Space = 80;
    /// <summary>More of that is above the card, where the name is.</summary>
    const float Lift = 20;
    const float TalkBgHeight = 320;
    /// <summary>How far beyond their own width figures stand that shall not be seen.</summary>
    const float OutOfSight = 800;

    readonly MoveFloat talkBgFade = new(0);
    string talkerName = "", actorSymbol = "";
    float adjustY;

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

    /// <summary>Where the figure is, and how much of it shows.</summary>
    public float currentTop { get; set; }
    public float currentHeight { get; set; }
    /// <summary>Which picture shows of whoever speaks.</summary>
    public int talkerSlot { get; set; }
    public bool attachedEffect { get; set; }
    public bool bVoicePlay { get; set; }

    public Image WindowImage => GetCurrentTextBg();
    public Image NameImage => Plate.Get<Image>()!;
    public Label NameText => Plate.namestr;
    public Label RubyText => Plate.phonetic;

    TalkPlate Plate => IsNamedRight ? name_r : name_l;
    /// <summary>A voice that was heard keeps its name, where nobody stands before it.</summary>
    bool IsNamedRight => faceType == TALK_FACE_TYPE.TALK_RIGHT || logtype && faceType == TALK_FACE_TYPE.TALK_NOFACE;

    public override SceneObject Paper => GetCurrentTextBg().Object;
    public string GetActorSymbol() => actorSymbol;
    public string GetTalker() => talkerName;
    public Image GetCurrentTextBg() => textBgNormal.Object.Active ? textBgNormal : textBgBoss;
    public Image? GetFaceObject() => faceType <= TALK_FACE_TYPE.TALK_CENTER ? face_c : null;
    public override Sprite? GetFaceSprite() => GetFaceObject()?.Sprite;
    public Sprite? GetTalkBgSprite() => talkBg.Sprite;

    /// <param name="spr">The face beside the words of a copy in the log.</param>
    public override void SetFaceType(TALK_FACE_TYPE ft, bool logtype, Sprite? spr)
    {
        base.SetFaceType(ft, logtype, spr);
        name_l.Object.Active = ft != TALK_FACE_TYPE.TALK_CENTER && !IsNamedRight;
        name_r.Object.Active = IsNamedRight;
        face_c.Object.Active = ft == TALK_FACE_TYPE.TALK_CENTER && spr != null;
        face_c.Sprite = spr;
        if (ft <= TALK_FACE_TYPE.TALK_CENTER) CharactersOff();

        var card = GetCurrentTextBg();
        card.Object.Scale = new(1, logtype ? LogScale : 1, 1);
        LowerBy(logtype ? card.Rect.Size.Y * (1 - LogScale) / 2 - HiddenEdge : 0);
        WindowsText!.LineSpacing = logtype ? BACKLOG_LINE_SPACING : NORMAL_LINE_SPACING;
        PlaceWords(isCovered: logtype && ft != TALK_FACE_TYPE.TALK_CENTER);
        SetTextAlpha(logtype ? 1 : 0);
        SetTouchRect();
    }

    /// <summary>Shows on the plate, and if wished on the card, what kind of somebody speaks.</summary>
    public void SetActorSymbol(string str, bool bSetBg)
    {
        actorSymbol = str;
        var kind = (TalkBaseAttribute)(ScenarioActorDatabase.Instance.Find(str)?.attribute ?? 0);
        Plate.Show(kind);
        if (bSetBg) ShowCard(kind == TalkBaseAttribute.BOSS);
    }

    /// <summary>A name that somebody else goes by has no reading, so that it does not give away who it is.</summary>
    public void SetTalker(string str)
    {
        if (logtype) return;
        talkerName = str;
        Plate.Write(str, ScenarioActorDatabase.Instance.Find(actorSymbol) is { } actor && actor.dummyName == str ? actor.rubyName : "");
    }

    public override void SetText(string str, bool noEffect)
    {
        base.SetText(str, noEffect);
        WindowsText!.Text = str;
        ready = true;
    }

    /// <param name="size">0 for the one it has.</param>
    public void SetFont(Font font, int size)
    {
        WindowsText!.Font = font;
        if (size != 0) WindowsText.Size = size;
    }

    public void SetTextAlpha(float alpha) => textCanvas.Alpha = alpha;
    public void SetTextPosX(float x) => textCanvas.Object.Position = textCanvas.Object.Position with { X = x };

    /// <param name="start">It is heard now.</param>
    public void SetVoice(string? voiceName, bool start)
    {
        this.voiceName = voiceName;
        ShowVoice(start);
    }

    public void StopVoiceIcon() => ShowVoice(false);

    /// <summary>The player taps a window of the log to hear it again.</summary>
    public void OnTapText()
    {
        if (DramaLogManager.Instance.IsBacklogMode && voiceName is { Length: > 0 } voice && DramaLogManager.Instance.ReplayVoice(voice)) SetVoice(voice, true);
    }

    /// <summary>Measures how much of somebody shows. What is below the middle of the card does not.</summary>
    /// <param name="at">Where the middle of the figure is.</param>
    public void MeasureFigure(Sprite? figure, float at)
    {
        float height = figure?.Size.Y ?? 0;
        currentHeight = MathF.Min(height, height / 2 + at);
        currentTop = currentHeight / 2 + Lift;
    }

    /// <summary>Something to see behind the card while it is there.</summary>
    public void SetTalkBg(BgSprite? obj, float sec)
    {
        if (obj == null) talkBgFade.Set(0);
        else talkBgFade.Linear(1, sec);
        ShowTalkBg(obj?.GetSprite(), new(GameSystem.GetVirtualResolutionW(), TalkBgHeight));
    }

    /// <summary>Only a window beside whose card somebody stands can do without the name.</summary>
    public void SetVisibleNamePanel(bool sw)
    {
        if (faceType is TALK_FACE_TYPE.TALK_LEFT or TALK_FACE_TYPE.TALK_RIGHT) Plate.Object.Active = sw;
    }

    public void ChangeNameSide()
    {
        if (faceType is not (TALK_FACE_TYPE.TALK_LEFT or TALK_FACE_TYPE.TALK_RIGHT)) return;
        var before = Plate;
        faceType = faceType == TALK_FACE_TYPE.TALK_LEFT ? TALK_FACE_TYPE.TALK_RIGHT : TALK_FACE_TYPE.TALK_LEFT;
        Plate.Write(before.namestr.Text, before.phonetic.Text);
        before.Object.Active = false;
        Plate.Object.Active = true;
        SetActorSymbol(actorSymbol, false);
    }

    /// <summary>Whoever has spoken goes on, and stands before the new words. These keep the name.</summary>
    public void StayBehind()
    {
        Layer = LAYER.LAYER_BACKLOG;
        ChangeNameSide();
        CharactersOff();
        SetTouchRect();
    }

    public void CharactersOff()
    {
        foreach (var figure in characters.Children)
        {
            var size = figure.Children.FirstOrDefault()?.Rect?.Size ?? Vector2.Zero;
            figure.Position = new(size.X + OutOfSight, size.Y, 0);
        }
    }

    public override float Height() => SetTouchRect();

    /// <summary>The room that it takes: the card, whoever stands behind it, and some space.</summary>
    public float SetTouchRect()
    {
        var card = GetCurrentTextBg();
        bool plays = Layer == LAYER.LAYER_CURRENT;
        float height = GetRealHeight(card.Object) + Space + (plays ? currentHeight : 0) + (attachedEffect ? Space : 0);
        areaRect!.Rect!.Size = new(GameSystem.GetVirtualResolutionW(), height);
        areaRect.Position = new(0, plays ? currentTop : card.Object.Position.Y + Lift, 0);
        return height;
    }

    public override float Way => 180;

    /// <summary>An old one is smaller, and has a face in place of the figure.</summary>
    public override void CopyFrom(BaseCommon read, bool isOld)
    {
        var log = DramaLogManager.Instance;
        var said = (TalkBase)read;
        if (isOld)
        {
            said.StopVoiceIcon();
            CopyTextBgActive(said);
            log.SetTalkFont(this, said.actorSymbol);
            SetFaceType(TALK_FACE_TYPE.TALK_CENTER, true, ScenarioScriptManager.Instance.FindProductionDramaCharacter(said.actorSymbol)?.GetDramaCharacterResource(2));
            SetText(said.text, true);
            SetVoice(said.voiceName, false);
            return;
        }
        Copy(said);
        log.SetTalkFont(this, said.actorSymbol);
        if (said.actorSymbol == log.nextAppearChara) StayBehind();
        else log.StepAside(this);
    }

    /// <summary>Takes over what another window shows, as the log does.</summary>
    public void Copy(TalkBase src)
    {
        CopyTextBgActive(src);
        SetFaceType(src.faceType, true, null);
        attachedEffect = src.attachedEffect;
        currentTop = src.currentTop;
        currentHeight = src.currentHeight;
        talkerSlot = src.talkerSlot;
        areaRect!.Rect!.Size = src.areaRect!.Rect!.Size;
        areaRect.Position = src.areaRect.Position;
        Plate.Write(src.NameText.Text, src.RubyText.Text);
        talkerName = src.talkerName;
        SetText(src.text, false);
        SetActorSymbol(src.actorSymbol, true);
        if (src.talkBg.Sprite != null)
        {
            talkBgFade.Set(1);
            ShowTalkBg(src.talkBg.Sprite, src.talkBg.Rect.Size);
        }
        voiceName = src.voiceName;
        StopVoiceIcon();
    }

    public void CopyTextBgActive(TalkBase src) => ShowCard(src.textBgBoss.Object.Active);

    public void ClearNameAndText()
    {
        face_c.Object.Active = name_l.Object.Active = name_r.Object.Active = false;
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
        textCanvas.Object.Scale = new(isCovered ? CoveredWords : 1);
        textCanvas.Get<Stack>()!.Along = isCovered ? StackAlign.End : StackAlign.Start;
        WindowsText!.Get<FitContent>()!.Most = new(isCovered ? CoveredLine : textCanvas.Object.Rect!.Size.X, 0);
    }

    void ShowCard(bool isBoss)
    {
        textBgNormal.Object.Active = !isBoss;
        textBgBoss.Object.Active = isBoss;
    }

    void ShowVoice(bool isHeard)
    {
        voiceIcon.Active = !string.IsNullOrEmpty(voiceName);
        voiceAnime.Active = bVoicePlay = isHeard && voiceIcon.Active;
    }

    void ShowTalkBg(Sprite? picture, Vector2 size)
    {
        talkBg.Sprite = picture;
        talkBg.Rect.Size = size;
        talkBg.Object.Active = picture != null;
    }

    void LowerBy(float y)
    {
        foreach (var part in (ReadOnlySpan<SceneObject>)[name_l.Object, name_r.Object, characters, talkBg.Object, voiceIcon]) part.Position -= new Vector3(0, y - adjustY, 0);
        adjustY = y;
    }
}
