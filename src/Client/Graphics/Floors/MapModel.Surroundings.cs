using System.Numerics;
using Quorlane.Client.lunet;

namespace Quorlane.Client.Graphics;

// The surroundings of a floor, such as distant water, particles in the air, and pieces on single cells.
public partial class MapModel
{
    /// <summary>The x and z coordinates of the centre of the largest possible floor. Floors extend towards negative x and positive z.</summary>
    static readonly Vector2 floorMiddle = new(-32, 32);
    const string Dust = "BG_DUST_LP";

    readonly ExtraFloorParts carpets, waterSurfaces;
    /// <summary>All objects around the floor that must be destroyed together with the floor.</summary>
    readonly List<Frame> surroundings = [];
    BottomModel? land;
    /// <summary>Whether the land far below has faded into the background colour; null before the first update.</summary>
    bool? hasLandFaded;
    readonly BMEffect airEffect;
    readonly bool isAirEffectOff;
    readonly BlinkAnimationCurve? glowCurve;
    float glowTime;

    /// <summary>Covers a cell with the surface of water.</summary>
    public void CreateWaterMask(int blockX, int blockY, float x, float y, float z) => waterSurfaces.Set(blockX, blockY, new(x, y, z), 0);
    public void ClearWaterMask(int blockX, int blockY) => waterSurfaces.Clear(blockX, blockY);

    /// <summary>Does nothing, because each piece of water is visible as soon as it is created.</summary>
    public void ApplyWaterMask() { }

    /// <summary>Lays a carpet on a cell of a shop.</summary>
    public void SetShopFloorParts(int blockX, int blockY, float x, float y, float z, int type) => carpets.Set(blockX, blockY, new(x, y, z), type);
    protected bool HasCarpet(int blockX, int blockY) => carpets.Covers(blockX, blockY);
    public void ClearFloorParts(int blockX, int blockY) => carpets.Clear(blockX, blockY);

    ExtraFloorParts CreateParts(Action<SceneObject> prepare, params string[] templates)
    {
        var parts = new ExtraFloorParts(templates, prepare);
        surroundings.Add(parts);
        return parts;
    }

    void UseWaterColor(SceneObject surface)
    {
        foreach (var renderer in surface.GetBelow<MeshRenderer>()) renderer.Overrides = waterValues;
    }

    void CreateSurroundings()
    {
        MainCamera.Current?.SetBackgroundColor(graphicsData.OuterColor);
        if (graphicsData.warterHashGfxSymbol != 0)
        {
            var water = WaterModel.Create(graphicsData.warterHashGfxSymbol, graphicsData.fWaterHeight, graphicsData.WaterColor, graphicsData.OuterColor);
            surroundings.Add(water);
        }
        if (graphicsData.bottomHashGfxSymbol != 0)
        {
            land = BottomModel.Create(graphicsData.bottomHashGfxSymbol, floorMiddle.X, graphicsData.fBottomHeight, floorMiddle.Y);
            surroundings.Add(land);
        }
        // eyeAttachHash stands for a model that surrounds the camera, such as distant stars.
        if (graphicsData.eyeAttachHash != 0) surroundings.Add(SkyModel.Create(graphicsData.eyeAttachHash));
    }

    /// <summary>Sets the colour filters that the camera draws over this dungeon. They replace those of the previous dungeon.</summary>
    void SetFilters()
    {
        MainCamera.Current?.SetMainCameraFilter(Find(graphicsData.stAddFilter), Find(graphicsData.stAddFilterNear),
            Find(graphicsData.stMulFilter), Find(graphicsData.stMulFilterNear));

        static Material? Find(string name) => name == "" ? null : Bundles.Find<Material>($"shader/{name}");
    }

    /// <summary>Creates the particles in the air around the camera. Dungeons without them get an effect that stays invisible.</summary>
    static BMEffect CreateAirEffect(uint symbol)
    {
        uint symbolOrDust = symbol != 0 ? symbol : Crc32.Of(Dust);
        var effect = BMEffect.Create(symbolOrDust, pos: Vector3.Zero, rotateDegree: Vector3.Zero, GraphicsSystem.LayerId.DEFAULT);
        effect.SetAutoDestroy(false);
        effect.SetLoop(true);
        // Keep this effect when all other effects are removed.
        effect.DestroyGuard = true;
        effect.StartEffect();
        return effect;
    }

    void UpdateSurroundings()
    {
        if (MainCamera.Current is { } camera)
        {
            var pointLookedAt = camera.GetMainCameraAt();
            airEffect.SetPosition(pointLookedAt);
            // "DownPlane" is the land far below the floor. The result is 1 while this land must fade into the background colour, and otherwise 0.
            bool mustLandFade = camera.CalcDownPlaneOutColorParameter() != 0;
            if (mustLandFade != hasLandFaded) land?.SetOutColor(graphicsData.OuterColor, mustLandFade);
            hasLandFaded = mustLandFade;
        }
        UpdateAirEffect();
        UpdateGlow();
    }

    /// <summary>Shows or hides the particles in the air. They are only shown in the best picture quality.</summary>
    void UpdateAirEffect()
    {
        // Hide the particles during cut-scenes, and while a skill or a story scene turns the whole world black.
        bool isHiddenByScene = SceneObjectManager.Instance.IsCutSceneProduction || AllMultMaterialColorRate.IsBlack;
        bool isQualityHigh = GameData.Current == null || GameData.Current.IsBGEffectQuality();
        bool isVisible = !isAirEffectOff && !isHiddenByScene && isQualityHigh;
        if (isVisible == airEffect.IsVisible) return;
        airEffect.SetVisible(isVisible);
        if (isVisible) airEffect.RestartEffect();
        else airEffect.StopEffect();
    }

    /// <summary>Lets the glowing parts of the floor become brighter and darker.</summary>
    void UpdateGlow()
    {
        if (glowCurve is not { } curve) return;
        float brightness = curve.Evaluate(glowTime);
        glowTime += Clock.Delta;
        if (glowTime >= curve.MaxTime) glowTime -= curve.MaxTime;
        foreach (var (original, own) in floorMaterials)
            if (original.Name == "glow") own.Values.Set("_Glow", brightness);
    }
}
