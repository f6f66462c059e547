using System.Numerics;

namespace Quorlane.Client.Story;

// Where the story is: at a place, or before plain paper. Another picture can lie over both.
public sealed partial class DramaLogManager
{
    /// <summary>In which light: None is plain, Log is for whoever looks back, and Max means that there is none at all.</summary>
    public enum BgFilterType { None, Normal, Blue, Red, Black, Log, Max }

    /// <param name="Filter">What lies over a place.</param>
    sealed record Light(Color Filter, Color Paper, Color Brush)
    {
        public Light(string filter, string paper, string brush) : this(Color.Parse(filter), Color.Parse(paper), Color.Parse(brush)) { }
    }

    static readonly Dictionary<BgFilterType, Light> lights = new()
    {
        [BgFilterType.Normal] = new("#007F7F40", "#4B849D", "#182F3A"),
        [BgFilterType.Blue] = new("#002266C0", "#2490EE", "#0E283FCC"),
        [BgFilterType.Red] = new("#4D0000C0", "#924990", "#2F172DCC"),
        [BgFilterType.Black] = new("#000000C0", "#080814", "#080814"),
        [BgFilterType.Log] = new("#00404CC0", "#96FFFF", "#356F76"),
    };

    /// <summary>The middle of the screen: heights count from its lower edge.</summary>
    static readonly Vector2 secondPlace = new(0, 640);

    Tween? secondFade;

    internal BgFilterType currentBgFilterType { get; set; } = BgFilterType.Normal;
    internal BgFilterType currentCommonBgType { get; set; } = BgFilterType.Normal;
    /// <summary>There is plain paper, and not a place.</summary>
    internal bool IsCurrentBgCommonMode { get; set; }
    internal Shake? bg1Shake { get; set; }
    internal Shake? bg2Shake { get; set; }

    /// <summary>Leaves the world in view, in the usual light.</summary>
    public void SetDefaultBg1() => SetBg1Filter(BgFilterType.Normal, 0);

    /// <summary>Goes to a place, or leaves it.</summary>
    public void SetBg1(BgSprite? bgObject)
    {
        CaptureBg.Sprite = bgObject?.GetSprite();
        CaptureBg.Color = CaptureBg.Sprite == null ? Color.Black : Color.White;
        CaptureBg.Enabled = CaptureBg.Object.Active = bgObject != null;
        if (bgObject == null) return;
        SetBg1Filter(currentBgFilterType, 0);
        SetBg1BeforeBg(BgFilterType.Max, 0);
    }

    /// <param name="finTime">Seconds until the light has changed.</param>
    public void SetBg1Filter(BgFilterType type, float finTime)
    {
        var light = lights.GetValueOrDefault(type);
        CaptureBgFilter.Object.Active = light != null;
        if (light != null)
        {
            // It also falls on the world, where there is no place before it.
            CaptureBg.Object.Active = true;
            CaptureBgFilter.Color = light.Filter;
            Appear(CaptureBgFilter.Object, light.Filter.A, finTime);
            SetBg1BeforeBg(BgFilterType.Max, 0);
        }
        if (type != BgFilterType.Log) currentBgFilterType = type;
    }

    /// <summary>Puts plain paper in place of the place.</summary>
    public void SetBg1BeforeBg(BgFilterType type, float finTime)
    {
        var light = lights.GetValueOrDefault(type);
        IsCurrentBgCommonMode = light != null;
        BeforeBg.Active = type < BgFilterType.Max;
        BeforeBgFilter.Object.Active = light != null;
        if (light != null)
        {
            BeforeBgFilter.Color = light.Paper;
            BeforeKasure1.Color = BeforeKasure2.Color = light.Brush;
            Appear(BeforeBg, 1, finTime);
            SetBg1(null);
            SetBg1Filter(BgFilterType.Max, 0);
        }
        if (type != BgFilterType.Log) currentCommonBgType = type;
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
        bg2Shake = new(Bg2.Object, secondPlace, fSize, fSec);
    }

    public void Bg2ShakeStop()
    {
        bg2Shake?.Destroy();
        bg2Shake = null;
    }

    /// <summary>Lays a picture over the place, as large as it is, or takes it away.</summary>
    public Image SetBg2(Sprite? sprite)
    {
        secondFade?.Stop();
        Bg2.Sprite = sprite;
        Bg2.SetNativeSize();
        Bg2.Object.Active = sprite != null;
        return Bg2;
    }

    public void Bg2FadeIn(Sprite? sprite, float fSec) => secondFade = Appear(SetBg2(sprite).Object, 1, fSec);

    public void Bg2FadeOut(Sprite? _, float fSec)
    {
        secondFade?.Stop();
        if (fSec == 0) Clear();
        else secondFade = Bg2.Object.FadeTo(0, fSec).From(1).AtEnd(Clear);

        void Clear()
        {
            SetBg2(null);
            Bg2ShakeStop();
        }
    }

    /// <summary>Leaves nothing of where the scene was, at whatever moment it has ended.</summary>
    internal void ClearPlaces()
    {
        Bg1ShakeStop();
        Bg2FadeOut(null, 0);
        SetBg1(null);
        SetBg1BeforeBg(BgFilterType.Max, 0);
        currentBgFilterType = BgFilterType.Normal;
        currentCommonBgType = BgFilterType.Normal;
        ClearSceneChange();
    }

    static Tween Appear(SceneObject layer, float alpha, float sec)
    {
        var fade = layer.FadeTo(alpha, sec).From(0);
        if (sec == 0) fade.Finish();
        return fade;
    }
}
