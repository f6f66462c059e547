using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    /// <summary>The size of the area at the bottom that the "multiply" filters darken, relative to the screen.</summary>
    static readonly Vector2 lowerArea = new(1, 0.3f);

    /// <summary>How far a wallpaper extends beyond the screen, relative to its size, so that no edge shows while it shakes.</summary>
    static readonly Vector2 overhang = new(0.055555f, 0.03115f);

    Material? m_allFilterTextureShaderMaterial, m_allFilterTextureShaderMaterialNormalCamera,
        m_bottomFilterTextureShaderMaterial, m_bottomFilterTextureShaderMaterialNormalCamera;
    Sprite? wallpaperSprite_;
    Vector2 wallpaperShakeOffset_;

    /// <summary>Sets the filters of a dungeon. "Add" filters colour the whole screen, and "multiply" filters darken its lower part.</summary>
    public void SetMainCameraFilter(Material? normalAdd, Material? nearAdd, Material? normalMultiply, Material? nearMultiply)
    {
        SetMainNormalCameraAllFilter(normalAdd);
        SetMainNearCameraAllFilter(nearAdd);
        SetMainNormalCameraBottomFilter(normalMultiply);
        SetMainNearCameraBottomFilter(nearMultiply);
    }

    public void SetMainNormalCameraAllFilter(Material? material) => m_allFilterTextureShaderMaterialNormalCamera = material;
    public void SetMainNearCameraAllFilter(Material? material) => m_allFilterTextureShaderMaterial = material;
    public void SetMainNormalCameraBottomFilter(Material? material) => m_bottomFilterTextureShaderMaterialNormalCamera = material;
    public void SetMainNearCameraBottomFilter(Material? material) => m_bottomFilterTextureShaderMaterial = material;

    /// <summary>Sets an image that covers the 3D world, but not the user interface; null for none.</summary>
    public void SetWallpaperSprite(Sprite? sprite) => wallpaperSprite_ = sprite;

    /// <summary>Moves the wallpaper by this number of pixels.</summary>
    public void SetWallpaperShakeOffset(float x, float y) => wallpaperShakeOffset_ = new(x, y);

    /// <summary>Fills the background of the 3D world with black, unless the background already has a colour.</summary>
    public void FillBackground() => mainCamera_.Background ??= Color.Black;

    void DrawGhostCharacters()
    {
        SpotView.Current?.PostRender();
        if (ghostBlendCamera is { IsValid: true } ghosts && ghosts.GetMainRenderTexture() is { } picture)
            ScreenQuad.Draw(GetCommonMaterial("Tex2d"), picture.Sprite, Color.White);
    }

    void DrawOverlays()
    {
        if (!bStarted_) return;
        bool areFiltersOn = postAddTexLevel_ != PostAddTexLevel.LEVEL_0 && !postEffectForceDisable_;
        // Leave out the filters while a run hides its user interface.
        if (areFiltersOn && GameData.Instance.dungeon is null or { IsDispAllUI: true }) DrawFilters();
        if (wallpaperSprite_ != null) DrawWallpaper(wallpaperSprite_);
        // Draw the 2D graphics of the game core.
        lunet.NativeController.Instance.UpdateGLFromNaitve();
        // Draw the fades that cover the 3D world, but not the user interface.
        Fader.Current?.RenderPatternUIBack();
        if (bDramaScreenshotShow_ && dramaScreenshotTexture_ != null)
            ScreenQuad.Draw(GetCommonMaterial("Tex2d"), new Sprite(dramaScreenshotTexture_), Color.White);
    }

    void DrawFilters()
    {
        DrawFilter(m_allFilterTextureShaderMaterial, m_allFilterTextureShaderMaterialNormalCamera, Vector2.One);
        DrawFilter(m_bottomFilterTextureShaderMaterial, m_bottomFilterTextureShaderMaterialNormalCamera, lowerArea);
    }

    /// <summary>Draws the filter of the current camera. Between the near and the normal camera, blends their filters.</summary>
    /// <param name="size">The width and height that the filter covers, from the lower left corner on. (1, 1) is the whole screen.</param>
    void DrawFilter(Material? near, Material? normal, Vector2 size)
    {
        // CircuitRate tells which camera is in use: 0 for the near one, and NormalCameraRate for the normal one. In between, blend the filters.
        float progressToNormalCamera = MathF.Min(1, CircuitRate / NormalCameraRate);
        float nearOpacity = 1 - progressToNormalCamera;
        if (near == normal) Draw(near, 1);
        else
        {
            Draw(near, nearOpacity);
            Draw(normal, 1 - nearOpacity);
        }

        void Draw(Material? filter, float opacity)
        {
            if (filter == null || opacity == 0) return;
            filter.Values.Set("_Rate", opacity);
            ScreenQuad.Draw(filter, null, Color.White, Vector2.Zero, size);
        }
    }

    void DrawWallpaper(Sprite picture)
    {
        var shift = wallpaperShakeOffset_ / Screen.Pixels;
        ScreenQuad.Draw(GetCommonMaterial("Tex2d"), picture, Color.White, shift - overhang, shift + Vector2.One + overhang);
    }
}
