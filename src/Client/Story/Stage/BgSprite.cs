using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Script;
using Quorlane.Client.Ui.Widgets;

namespace Quorlane.Client.Story;

/// <summary>The image of a place in a story, or another large picture.</summary>
public sealed class BgSprite : ISpriteObject
{
    /// <summary>A new background image shakes a little when it appears, by at most this distance.</summary>
    const float SHAKE_RADIUS = 0.3f;
    /// <summary>By how much the shake of a new background image gets weaker in each frame, until the image stands still.</summary>
    const float FirstRadiusLoss = 0.002f;

    readonly string bgSymbol_;
    readonly Sprite? baseContainer_;
    bool bVisible_;
    float shakeRadius = SHAKE_RADIUS, radiusLossPerFrame = FirstRadiusLoss;

    BgSprite(string symbol, Sprite? picture)
    {
        bgSymbol_ = symbol;
        baseContainer_ = picture;
        SpriteObjectManager.Instance.Register(this);
    }

    /// <summary>Loads the image of a place for the current scene. Scripts can then find the place by its symbol.</summary>
    public static void LoadASyncScnearioScript(string symbol) =>
        SpriteResourceManager.Instance.LoadBundle(ScenarioBgDatabase.Instance.GetParameter(symbol).file, new BundleLoader(symbol));

    /// <summary>Returns a place whose image was loaded before; null if the symbol is unknown.</summary>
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

    /// <summary>Returns the image of the place; null if it was not loaded.</summary>
    public Sprite? GetSprite() => baseContainer_;

    /// <summary>Shows or hides the image as wallpaper. It covers the 3D world, but not the interface.</summary>
    public void SetVisible(bool visible)
    {
        if (visible || bVisible_) MainCamera.Current?.SetWallpaperSprite(visible ? baseContainer_ : null);
        bVisible_ = visible;
    }

    public bool IsVisible() => bVisible_;

    /// <param name="fSec">Seconds until the image stands still. If this is 0, the image shakes until <see cref="ResetShake"/> is called.</param>
    public void SetShake(float fSize, float fSec)
    {
        shakeRadius = fSize;
        radiusLossPerFrame = fSec == 0 ? 0 : fSize * Clock.Delta / fSec;
    }

    public void ResetShake()
    {
        shakeRadius = 0;
        radiusLossPerFrame = 0;
        MoveWallpaper(Vector2.Zero);
    }

    public void Bg2FadeIn(float fSec) => DramaLogManager.Instance.Bg2FadeIn(baseContainer_, fSec);
    public void Bg2FadeOut(float fSec) => DramaLogManager.Instance.Bg2FadeOut(baseContainer_, fSec);

    public void Update()
    {
        if (shakeRadius == 0) return;
        shakeRadius = MathF.Max(shakeRadius - radiusLossPerFrame, 0);
        var (sin, cos) = MathF.SinCos(Fate.Dice().NextSingle() * MathF.Tau);
        // Choose a random distance from the middle. The square root spreads the points evenly over the circle.
        float distance = MathF.Sqrt(Fate.Dice().NextSingle());
        MoveWallpaper(new Vector2(cos, sin) * distance * shakeRadius);
    }

    /// <summary>Moves the wallpaper if it shows this image. Other images that are loaded must not move it.</summary>
    void MoveWallpaper(Vector2 offset)
    {
        if (bVisible_) MainCamera.Current?.SetWallpaperShakeOffset(offset.X, offset.Y);
    }

    sealed class BundleLoader(string symbol) : ISpriteResourceBundle
    {
        public SpriteResourceManager.GroupId GetGroupId() => SpriteResourceManager.GroupId.DRAMA;

        public void OnLoadedAfter(ResourceCache.Resource resource, string bundleName)
        {
            // Add the loaded place to the current scene, unless the scene already contains it.
            var scene = ScenarioScriptManager.Instance;
            bool hasPlace = scene.FindProductionDramaBg(symbol) != null;
            if (!hasPlace && Create(symbol) is { } place) scene.SetProductionBg(symbol, place);
        }
    }
}
