using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;

namespace Quorlane.Client.Story;

/// <summary>A character in a story. The image shows the whole figure, only the eyes, or only the face.</summary>
public sealed class DramaCharacter : SpriteObject
{
    /// <summary>NORMAL: the figure stands alone on the screen. DRAMA: the figure belongs to a speech, and stands behind the speech's text box.</summary>
    public enum Mode { NORMAL, DRAMA }

    const int FigureSlot = 0, EyesSlot = 1;
    /// <summary>The slot with the image of the face, which old entries in the log show beside the words.</summary>
    internal const int FaceSlot = 2;
    const float FlashStrength = 0.2f, FlashTime = 0.066f, FlashEnd = 0.198f;

    readonly Mode mode_;
    readonly ScenarioActorDatabase.Parameter actor;
    string face_ = "";
    Shake? shake;
    bool bWhiteOut;

    DramaCharacter(ScenarioActorDatabase.Parameter actor, Mode mode) : base("DramaCharaImage", "", "Drama Character")
    {
        this.actor = actor;
        mode_ = mode;
        LoadPictures();
        if (mode == Mode.DRAMA) DramaLogManager.Instance.SetParentToDramaCharacter(TransformObject);
    }

    /// <returns>Null if there is no character with this symbol.</returns>
    public static DramaCharacter? Create(string symbol, Mode mode) => ScenarioActorDatabase.Instance.Find(symbol) is { } actor ? new(actor, mode) : null;

    /// <summary>Loads the bundles with the images of a character, before the scene begins.</summary>
    public static void LoadASyncScnearioScript(string symbol, string? face)
    {
        if (ScenarioActorDatabase.Instance.Find(symbol) is not { } actor) return;
        // Some characters are only heard, so they have no images.
        if (actor.dramaCharacterFile == "") return;
        foreach (string picture in (ReadOnlySpan<string>)[StandingOf(actor, face), actor.dramaCharacterFile, actor.dramaEyeFile])
            SpriteResourceManager.Instance.LoadBundle(picture, new BundleLoader());
    }

    public bool DrawModeNormal => mode_ == Mode.NORMAL;
    public bool DrawModeDrama => mode_ == Mode.DRAMA;
    public Mode DrawMode => mode_;

    /// <summary>Whether the figure is darker while another character speaks.</summary>
    public bool TalkerBrightnessMode { get; private set; }
    /// <summary>Seconds in which the figure gets darker when another character speaks, or bright again when it speaks itself.</summary>
    public float TalkerBrightnessSec { get; private set; }

    public void SetTalkerBrightnessMode(bool bEnable, float fTalkerBrightnessSec)
    {
        TalkerBrightnessMode = bEnable;
        TalkerBrightnessSec = fTalkerBrightnessSec;
    }

    public Sprite? GetDramaCharacterResource(int slotId) => GetResource(slotId);

    public void ChangeFaceType(string face)
    {
        if (face == face_) return;
        face_ = face;
        LoadPictures();
    }

    /// <summary>Forgets the current face. <see cref="ChangeFaceType"/> then loads the next face even if it is the same as before.</summary>
    public void ResetFaceType() => face_ = "";

    /// <summary>Shows a mood by a short movement. For anger, the screen flashes as well.</summary>
    public void StartFaceShake(string face)
    {
        StopShake();
        if (DrawModeNormal || ScenarioScriptManager.Instance.IsFastMode()) return;
        if (EffectOf(face) is not { } effect) return;
        if (effect == DramaLogManager.FaceEffectType.ANGRY) StartFlash();
        DramaLogManager.Instance.StartFaceEffect(effect, GetSceneObject());
    }

    void StartFlash()
    {
        Fader.Instance.SetFadeParameter(Fader.FadeType.OUT, Fader.ColorType.WHITE, FlashTime, FadeConst.Pattern.TOP, 0, FlashStrength);
        bWhiteOut = true;
    }

    public async Routine WaitFaceShake()
    {
        while (DramaLogManager.Instance.IsFaceEffectBusy || bWhiteOut)
        {
            await Wait.NextFrame;
            if (ScenarioScriptManager.Instance.DebugCancel) return;
        }
    }

    /// <summary>
    /// Shakes the figure for <c>fSec</c> seconds, weaker and weaker. With 0, it shakes at full strength until <see cref="StopShake"/> is called.
    /// </summary>
    public void StartShake(float fSize, float fSec)
    {
        StopShake();
        shake = new(GetSceneObject(), Vector2.Zero, fSize, fSec);
    }

    public void StopShake()
    {
        shake?.Destroy();
        shake = null;
    }

    public override void Update()
    {
        base.Update();
        shake?.Update();
        if (bWhiteOut && Fader.Instance.IsFadeEnd(FadeConst.Pattern.TOP)) EndFlash();
    }

    protected override void OnTerminate() => EndFlash();

    internal static DramaLogManager.FaceEffectType? EffectOf(string face) => face switch
    {
        "ANGRY" => DramaLogManager.FaceEffectType.ANGRY,
        "SURPRISE" => DramaLogManager.FaceEffectType.SURPRISE,
        "SAD" => DramaLogManager.FaceEffectType.SAD,
        "FINE" => DramaLogManager.FaceEffectType.FINE,
        _ => null,
    };

    /// <summary>Fades out the white flash. Does nothing if another fade has replaced it.</summary>
    void EndFlash()
    {
        bool isFlashVisible = bWhiteOut && Fader.Instance.GetParameter(FadeConst.Pattern.TOP).endColor == Color.White.WithAlpha(FlashStrength);
        if (isFlashVisible)
            Fader.Instance.SetFadeParameter(Fader.FadeType.IN, Fader.ColorType.WHITE, FlashEnd, FadeConst.Pattern.TOP, FlashStrength, 0);
        bWhiteOut = false;
    }

    static string StandingOf(ScenarioActorDatabase.Parameter actor, string? face) =>
        string.IsNullOrEmpty(face) ? actor.dramaCharacterFile : $"{actor.dramaCharacterFile}_{face}";

    void LoadPictures()
    {
        string standing = StandingOf(actor, face_);
        LoadFirst(FigureSlot, (standing, standing), (actor.dramaCharacterFile, actor.dramaCharacterFile));
        LoadFirst(EyesSlot, (actor.dramaEyeFile, actor.dramaEyeFile));
        LoadFirst(FaceSlot, ("ui", actor.dramaIconFile), ("icon", actor.dramaIconFile));
        SetResource(FigureSlot);
    }

    /// <summary>Loads the first image in the list that exists.</summary>
    void LoadFirst(int slot, params ReadOnlySpan<(string Bundle, string Picture)> places)
    {
        foreach (var (bundle, picture) in places)
        {
            LoadResource(slot, bundle, picture);
            if (GetResource(slot) != null) return;
        }
    }

    sealed class BundleLoader : ISpriteResourceBundle
    {
        public void OnLoadedAfter(ResourceCache.Resource resource, string bundleName) { }
        public SpriteResourceManager.GroupId GetGroupId() => SpriteResourceManager.GroupId.DRAMA;
    }
}
