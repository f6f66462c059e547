using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;

namespace Quorlane.Client.Story;

// This part of the class shows transitions from one place to the next, and the card with the title of a scene.
public sealed partial class DramaLogManager
{
    public enum SceneTransitionId { CROSS_FADE, SLIDE_LEFT, SLIDE_RIGHT, CENTER_SHRINK, SLIDE_STRIP }

    const int sliceNum = 40;
    const string TitleCard = "Anime_DramaTitle";
    /// <summary>The title card disappears after this number of seconds, even if its animation is not over.</summary>
    const float TitleLimit = 12;
    const float TitleFilterTime = 0.3f, TitleCardY = 320;

    readonly List<SceneObject> strips = [];
    string sceneAnimeBgChara = "", sceneAnimebgBack = "";
    SceneObject? titleCard;

    /// <summary>Whether the screenshot of the old background is still moving away.</summary>
    internal bool isScreenshotMoving { get; set; }
    internal SceneTransitionId sceneChangeType { get; set; }
    internal float sceneChangeTime { get; set; }

    static bool IsSkipped => ScenarioScriptManager.Instance.DebugCancel;

    /// <summary>Chooses the two images on the title card by their names: the one in the foreground, and the place behind it.</summary>
    public void InitSceneAnime(string bgChara, string bgBack)
    {
        sceneAnimeBgChara = bgChara;
        sceneAnimebgBack = bgBack;
    }

    /// <summary>Shows the title of the scene on a card.</summary>
    /// <param name="sec">Seconds for the fade-in of the screen before the card appears.</param>
    public async Routine StartSceneAnime(float sec)
    {
        // The background is an image of coloured paper ("common mode"), or the picture of a place.
        bool isBackgroundPaper = IsCurrentBgCommonMode;
        var backgroundColors = BackgroundColorsOfStory;
        bool isFast = ScenarioScriptManager.Instance.IsFastMode();
        FixedPanel.Active = false;
        // Show a place without its colour filter at first. The filter comes back together with the title card.
        if (!isBackgroundPaper) ShowPlace(BgFilterType.None, fadeInTime: 0);
        try
        {
            Fader.Instance.Fadein(Fader.ColorType.BLACK, isFast ? 0 : sec, FadeConst.Pattern.TOP);
            await Wait.For(() => Fader.Instance.IsFadeEnd() || IsSkipped);
            if (!isFast) await WaitASecond();
            if (!IsSkipped) await ShowTitleCard(isBackgroundPaper, backgroundColors, isFast);
        }
        finally
        {
            RemoveTitleCard();
            if (IsDramaStarted) ShowPanel();
        }
    }

    async Routine ShowTitleCard(bool isBackgroundPaper, BgFilterType backgroundColors, bool isFast)
    {
        await LoadTitleCard();
        if (titleCard is not { } card) return;
        FillTitleCard(card);
        // The background is an image of coloured paper, or the picture of a place. Fade in its colours together with the title card.
        if (isBackgroundPaper) ShowPaper(backgroundColors, TitleFilterTime);
        else ShowPlace(backgroundColors, TitleFilterTime);
        await PlayTitleCard(card);
        if (!isFast) await WaitASecond();
    }

    /// <summary>Covers the screen with a screenshot, so that the background can change behind it.</summary>
    public async Routine BeginSceneChange(int type, float sec)
    {
        ClearSceneChange();
        sceneChangeType = (SceneTransitionId)type;
        sceneChangeTime = sec;
        if (sceneChangeType == SceneTransitionId.CROSS_FADE)
        {
            Fader.Instance.CaptureCrossFadein(sec);
            await Wait.NextFrame;
            return;
        }
        // Ask for a screenshot. It is only ready in a later frame.
        MainCamera.Instance.RequestDisplayCaptureAll(0);
        await Wait.For(() => MainCamera.Instance.GetDisplayCaptureAllTexture() != null || IsSkipped);
        if (MainCamera.Instance.GetDisplayCaptureAllTexture() is not { } picture) return;
        SceneImage.Sprite = new(picture);
        SceneImage.Object.Active = true;
        foreach (var entry in ReadEntries) Hide(entry);
    }

    /// <summary>Moves the screenshot of the old background away, and waits until it is gone.</summary>
    public async Routine EndSceneChange()
    {
        await Wait.NextFrame;
        if (sceneChangeType == SceneTransitionId.CROSS_FADE) await Fader.Instance.WaitAll();
        else if (SceneImage.Object.Active) MoveScreenshotAway();
        while (isScreenshotMoving) await Wait.NextFrame;
    }

    void MoveScreenshotAway()
    {
        var screen = SceneImage.Object;
        isScreenshotMoving = true;
        switch (sceneChangeType)
        {
            case SceneTransitionId.SLIDE_LEFT: screen.MoveTo(-OutOfSight, 0, sceneChangeTime).AtEnd(ClearSceneChange); break;
            case SceneTransitionId.SLIDE_RIGHT: screen.MoveTo(OutOfSight, 0, sceneChangeTime).AtEnd(ClearSceneChange); break;
            case SceneTransitionId.CENTER_SHRINK: screen.ScaleTo(0, sceneChangeTime).AtEnd(ClearSceneChange); break;
            case SceneTransitionId.SLIDE_STRIP: MoveStripsAway(); break;
            default: ClearSceneChange(); break;
        }
    }

    /// <summary>Cuts the screenshot into horizontal strips. They move away to the left and right in turn, beginning at the top.</summary>
    void MoveStripsAway()
    {
        for (int i = 0; i < sliceNum; i++)
        {
            var strip = AddStrip(i);
            float targetX = i % 2 == 0 ? -OutOfSight : OutOfSight;
            float delay = sceneChangeTime * (i + 1) / sliceNum;
            var movement = strip.MoveTo(targetX, strip.Position.Y, sceneChangeTime).After(delay);
            bool isLast = i == sliceNum - 1;
            if (isLast) movement.AtEnd(ClearSceneChange);
        }
        SceneImage.Object.Active = false;
    }

    SceneObject AddStrip(int index)
    {
        var size = SceneImage.Rect.Size;
        float height = size.Y / sliceNum;
        var strip = new SceneObject("Strip", SceneImage.Object.Parent);
        strips.Add(strip);
        var image = strip.Add<Image>();
        image.HitTarget = false;
        image.Sprite = Slice(SceneImage.Sprite!, index);
        image.Rect.Size = new(size.X, height);
        strip.Position = new(0, size.Y / 2 - height * (index + 0.5f), 0);
        return strip;
    }

    static Sprite Slice(Sprite whole, int index)
    {
        float height = whole.Area.W / sliceNum;
        return whole with { Area = new(whole.Area.X, whole.Area.Y + height * index, whole.Area.Z, height) };
    }

    void ClearSceneChange()
    {
        var screen = SceneImage.Object;
        screen.StopTweens();
        screen.Active = false;
        screen.Position = Vector3.Zero;
        screen.Scale = Vector3.One;
        SceneImage.Sprite = null;
        foreach (var strip in strips) strip.Destroy();
        strips.Clear();
        isScreenshotMoving = false;
        RemoveTitleCard();
    }

    void FillTitleCard(SceneObject card)
    {
        card.SetParent(Object, keepWorld: false);
        card.Position = new(0, TitleCardY, 0);
        Show("Bg", sceneAnimebgBack);
        Show("Chara", sceneAnimeBgChara);
        card.Part<Label>("MainText").Text = titleName;
        card.Part<Label>("SubText").Text = subtitleName;
        card.Part<Label>("SubTimeText").Text = subTimeName;

        void Show(string part, string place) => card.Part<Image>(part).Sprite = ScenarioScriptManager.Instance.FindProductionDramaBg(place)?.GetSprite();
    }

    Promise LoadTitleCard() => ResourceCache.Create<SceneObject>(TitleCard).Then(card =>
    {
        titleCard = card;
        // If the player has skipped the scene while the card was loading, remove the card at once.
        if (!IsDramaStarted) RemoveTitleCard();
    });

    static async Routine PlayTitleCard(SceneObject card)
    {
        if (card.Get<Animator>() is not { } animator) return;
        animator.Speed = 0.5f;
        double end = Clock.Now + TitleLimit;
        await Wait.For(() => !card.IsAlive || animator.NormalizedTime >= 1 || IsSkipped || Clock.Now > end);
    }

    void RemoveTitleCard()
    {
        titleCard?.Destroy();
        titleCard = null;
    }

    void ShowPanel()
    {
        FixedPanel.Active = true;
        OpeButtonVisible(true);
    }

    static async Routine WaitASecond()
    {
        double end = Clock.Now + 1;
        await Wait.For(() => Clock.Now >= end || IsSkipped);
    }
}
