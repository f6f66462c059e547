using System.Numerics;

namespace Quorlane.Client.Story;

// This part of the class shows the background of a story: a place, the 3D world of the game, or an image of coloured paper.
public sealed partial class DramaLogManager
{
    /// <summary>The colours of the background. None and Max have no colours. Max can also remove the image of paper.</summary>
    public enum BgFilterType { None, Normal, Blue, Red, Black, Log, Max }

    /// <summary>The colours for one type of background: the colour filter, the colour of the paper, and the colour of the brush strokes on the paper.</summary>
    /// <param name="Filter">The transparent colour that lies over the place or the 3D world.</param>
    sealed record BackgroundColors(Color Filter, Color Paper, Color Brush)
    {
        public BackgroundColors(string filter, string paper, string brush) : this(Color.Parse(filter), Color.Parse(paper), Color.Parse(brush)) { }
    }

    static readonly Dictionary<BgFilterType, BackgroundColors> colorsByType = new()
    {
        [BgFilterType.Normal] = new("#007F7F40", "#4B849D", "#182F3A"),
        [BgFilterType.Blue] = new("#002266C0", "#2490EE", "#0E283FCC"),
        [BgFilterType.Red] = new("#4D0000C0", "#924990", "#2F172DCC"),
        [BgFilterType.Black] = new("#000000C0", "#080814", "#080814"),
        [BgFilterType.Log] = new("#00404CC0", "#96FFFF", "#356F76"),
    };

    /// <summary>The position of the second image (Bg2), which lies over the background. Measured from the middle of the screen's lower edge.</summary>
    static readonly Vector2 secondImagePosition = new(0, 640);

    Tween? secondImageFade;

    internal BgFilterType currentBgFilterType { get; set; } = BgFilterType.Normal;
    internal BgFilterType currentCommonBgType { get; set; } = BgFilterType.Normal;
    /// <summary>Whether the background is an image of coloured paper, instead of a place or the 3D world.</summary>
    internal bool IsCurrentBgCommonMode { get; set; }
    internal Shake? bg1Shake { get; set; }
    internal Shake? bg2Shake { get; set; }

    /// <summary>Shows the place or the 3D world behind the story in its normal colours, and removes the image of paper.</summary>
    public void SetDefaultBg1() => SetBg1Filter(BgFilterType.Normal, fadeInTime: 0);

    /// <summary>Shows the picture of a place behind the story; null for no picture.</summary>
    public void SetBg1(BgSprite? bgObject)
    {
        // CaptureBg is the image of the place.
        CaptureBg.Sprite = bgObject?.GetSprite();
        CaptureBg.Color = CaptureBg.Sprite == null ? Color.Black : Color.White;
        CaptureBg.Object.Active = bgObject != null;
        CaptureBg.Enabled = bgObject != null;
        if (bgObject == null) return;
        SetBg1Filter(currentBgFilterType, 0);
        // Remove the image of paper, because the picture of the place replaces it.
        HidePaper();
    }

    /// <summary>The image of paper. It covers the 3D world, but lies behind the picture of a place.</summary>
    SceneObject Paper => BeforeBg;
    /// <summary>The image that gives the paper its colour. Without it, only the brush strokes and a shadow are visible.</summary>
    Image PaperColor => BeforeBgFilter;

    /// <summary>Shows an image of paper in these colours as the background.</summary>
    void ShowPaper(BgFilterType colors, float fadeInTime) => SetBg1BeforeBg(colors, fadeInTime);
    void HidePaper() => SetBg1BeforeBg(BgFilterType.Max, 0);
    /// <summary>Shows the picture of a place, or the 3D world, with this colour filter.</summary>
    void ShowPlace(BgFilterType filter, float fadeInTime) => SetBg1Filter(filter, fadeInTime);

    /// <summary>The colours that the story has chosen for its current background. Opening the log does not change them.</summary>
    BgFilterType BackgroundColorsOfStory => IsCurrentBgCommonMode ? currentCommonBgType : currentBgFilterType;

    /// <summary>Lays a transparent colour over the place or the 3D world behind the story.</summary>
    /// <param name="fadeInTime">Seconds until the colour is completely visible.</param>
    public void SetBg1Filter(BgFilterType type, float fadeInTime)
    {
        var colors = colorsByType.GetValueOrDefault(type);
        CaptureBgFilter.Object.Active = colors != null;
        if (colors != null)
        {
            // Activate the object CaptureBg even if it shows no picture, because the colour filter is its child.
            CaptureBg.Object.Active = true;
            CaptureBgFilter.Color = colors.Filter;
            FadeInLayer(CaptureBgFilter.Object, colors.Filter.A, fadeInTime);
            // Remove the image of paper, because the place or the 3D world is the background now.
            HidePaper();
        }
        // Store the colours of the story, but not those of the open log. The stored colours come back when the log closes.
        if (type != BgFilterType.Log) currentBgFilterType = type;
    }

    /// <summary>Shows an image of paper as the background. The type decides its colours; <see cref="BgFilterType.Max"/> removes the image.</summary>
    public void SetBg1BeforeBg(BgFilterType type, float fadeInTime)
    {
        // Max removes the image of paper. None only shows its brush strokes and shadow. All other types also colour the paper.
        bool showsPaper = type < BgFilterType.Max;
        var colors = colorsByType.GetValueOrDefault(type);
        bool isPaperColored = colors != null;
        // "Common mode" means that the background is an image of coloured paper, and not the picture of a place.
        IsCurrentBgCommonMode = isPaperColored;
        Paper.Active = showsPaper;
        PaperColor.Object.Active = isPaperColored;
        if (colors != null) ReplacePlaceByPaper(colors, fadeInTime);
        // Store the colours of the story, but not those of the open log. The stored colours come back when the log closes.
        if (type != BgFilterType.Log) currentCommonBgType = type;
    }

    void ReplacePlaceByPaper(BackgroundColors colors, float fadeInTime)
    {
        // Colour the image of paper, and the brush strokes on it ("Kasure").
        PaperColor.Color = colors.Paper;
        BeforeKasure2.Color = colors.Brush;
        BeforeKasure1.Color = colors.Brush;
        FadeInLayer(Paper, alpha: 1, fadeInTime);
        // Remove the picture of the place and its colour filter, because the image of paper replaces them.
        SetBg1(null);
        const BgFilterType NoFilter = BgFilterType.Max;
        SetBg1Filter(NoFilter, fadeInTime: 0);
    }

    /// <summary>Changes the colours of the current background. This is the image of paper if it is visible, otherwise the place or the 3D world.</summary>
    void ColorBackground(BgFilterType type)
    {
        bool isPaperShown = IsCurrentBgCommonMode;
        if (isPaperShown) ShowPaper(type, fadeInTime: 0);
        else ShowPlace(type, fadeInTime: 0);
    }

    public void Bg1Shake(float fSize, float fSec)
    {
        Bg1ShakeStop();
        bg1Shake = new(CaptureBg.Object.Parent!, Vector2.Zero, fSize, fSec);
    }

    public void Bg1ShakeStop()
    {
        bg1Shake?.Destroy();
        bg1Shake = null;
    }

    public void Bg2Shake(float fSize, float fSec)
    {
        Bg2ShakeStop();
        bg2Shake = new(Bg2.Object, secondImagePosition, fSize, fSec);
    }

    public void Bg2ShakeStop()
    {
        bg2Shake?.Destroy();
        bg2Shake = null;
    }

    /// <summary>Shows an image over the background, in its original size; null for no image.</summary>
    public Image SetBg2(Sprite? sprite)
    {
        secondImageFade?.Stop();
        Bg2.Sprite = sprite;
        Bg2.SetNativeSize();
        Bg2.Object.Active = sprite != null;
        return Bg2;
    }

    public void Bg2FadeIn(Sprite? sprite, float fSec) => secondImageFade = FadeInLayer(SetBg2(sprite).Object, 1, fSec);

    /// <summary>Fades out the image over the background, and then removes it. The first parameter is not used.</summary>
    public void Bg2FadeOut(Sprite? _, float fSec)
    {
        secondImageFade?.Stop();
        if (fSec == 0) Clear();
        else secondImageFade = Bg2.Object.FadeTo(0, fSec).From(1).AtEnd(Clear);

        void Clear()
        {
            SetBg2(null);
            Bg2ShakeStop();
        }
    }

    /// <summary>Removes the whole background after a scene, even if the player has skipped the rest of the scene.</summary>
    internal void ClearPlaces()
    {
        // Remove the picture of the place (Bg1), the image over it (Bg2) and the image of paper.
        Bg1ShakeStop();
        Bg2FadeOut(null, 0);
        SetBg1(null);
        HidePaper();
        // Go back to the normal colours, both for places and for the image of paper ("common").
        currentBgFilterType = BgFilterType.Normal;
        currentCommonBgType = BgFilterType.Normal;
        ClearSceneChange();
    }

    static Tween FadeInLayer(SceneObject layer, float alpha, float sec)
    {
        var fade = layer.FadeTo(alpha, sec).From(0);
        if (sec == 0) fade.Finish();
        return fade;
    }
}
