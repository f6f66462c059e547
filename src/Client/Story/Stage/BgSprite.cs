using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Script;
using Quorlane.Client.Ui.Widgets;

namespace Quorlane.Client.Story;

/// <summary>Where a story takes place, or what it shows large.</summary>
public sealed class BgSprite : ISpriteObject
{
    /// <summary>New places settle, which shows where one covers the world.</summary>
    const float SHAKE_RADIUS = 0.3f, SettlingPerFrame = 0.002f;

    readonly string bgSymbol_;
    readonly Sprite? baseContainer_;
    bool bVisible_;
    float fShakeRadius_ = SHAKE_RADIUS, fShakeTickDecl_ = SettlingPerFrame;

    BgSprite(string symbol, Sprite? picture)
    {
        bgSymbol_ = symbol;
        baseContainer_ = picture;
        SpriteObjectManager.Instance.Register(this);
    }

    /// <summary>Loads a place for the scene that plays, which finds it by its symbol from then on.</summary>
    public static void LoadASyncScnearioScript(string symbol) =>
        SpriteResourceManager.Instance.LoadBundle(ScenarioBgDatabase.Instance.GetParameter(symbol).file, new BundleLoader(symbol));

    /// <summary>A place whose picture is loaded, or none.</summary>
    public static BgSprite? Create(string symbol)
    {
        if (ScenarioBgDatabase.Instance.Find(symbol) is not { } place) return null;
        var picture = IconManager.GetIcon(place.file, place.file);
        return new(symbol, picture == null ? null : picture with { Density = picture.Density / place.magnification });
    }

    public void Destroy()
    {
        SpriteObjectManager.Current?.Unregister(this);
        SetVisible(false);
    }

    public string GetBgSymbol() => bgSymbol_;

    /// <summary>As large as the scene shows it.</summary>
    public Sprite? GetSprite() => baseContainer_;

    /// <summary>Covers the world, but not the interface.</summary>
    public void SetVisible(bool visible)
    {
        if (visible || bVisible_) MainCamera.Current?.SetWallpaperSprite(visible ? baseContainer_ : null);
        bVisible_ = visible;
    }

    public bool IsVisible() => bVisible_;

    /// <param name="fSec">How long until it is still; with 0 it goes on until <see cref="ResetShake"/>.</param>
    public void SetShake(float fSize, float fSec)
    {
        fShakeRadius_ = fSize;
        fShakeTickDecl_ = fSec == 0 ? 0 : fSize * Clock.Delta / fSec;
    }

    public void ResetShake()
    {
        fShakeRadius_ = 0;
        fShakeTickDecl_ = 0;
        MoveWallpaper(Vector2.Zero);
    }

    public void Bg2FadeIn(float fSec) => DramaLogManager.Instance.Bg2FadeIn(baseContainer_, fSec);
    public void Bg2FadeOut(float fSec) => DramaLogManager.Instance.Bg2FadeOut(baseContainer_, fSec);

    public void Update()
    {
        if (fShakeRadius_ == 0) return;
        fShakeRadius_ = MathF.Max(fShakeRadius_ - fShakeTickDecl_, 0);
        var (sin, cos) = MathF.SinCos(Fate.Dice().NextSingle() * MathF.Tau);
        MoveWallpaper(new Vector2(cos, sin) * MathF.Sqrt(Fate.Dice().NextSingle()) * fShakeRadius_);
    }

    /// <summary>Several places may be loaded, and only one can be the wallpaper.</summary>
    void MoveWallpaper(Vector2 offset)
    {
        if (bVisible_) MainCamera.Current?.SetWallpaperShakeOffset(offset.X, offset.Y);
    }

    sealed class BundleLoader(string symbol) : ISpriteResourceBundle
    {
        public SpriteResourceManager.GroupId GetGroupId() => SpriteResourceManager.GroupId.DRAMA;

        public void OnLoadedAfter(ResourceCache.Resource resource, string bundleName)
        {
            if (ScenarioScriptManager.Instance.FindProductionDramaBg(symbol) == null && Create(symbol) is { } place)
                ScenarioScriptManager.Instance.SetProductionBg(symbol, place);
        }
    }
}
