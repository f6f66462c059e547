using System.Numerics;
using Quorlane.Client.lunet;

namespace Quorlane.Client.Graphics;

// The surroundings of a floor: water, land or sky, particles in the air, lights that change their brightness, and pieces on single cells.
public partial class MapModel
{
    /// <summary>The x and z of the middle of the largest possible floor. Floors extend towards negative x and positive z.</summary>
    static readonly Vector2 middle = new(-32, 32);
    const string Dust = "BG_DUST_LP";

    readonly ExtraFloorParts m_extraFloorParts, m_waterMasks;
    readonly List<Frame> surroundings = [];
    BottomModel? land;
    /// <summary>Whether the land below has vanished in the colour around it; null until this was decided for the first time.</summary>
    bool? isLandLost;
    readonly BMEffect m_allEffect;
    readonly bool m_bForceAllEffectVisibleOff;
    readonly BlinkAnimationCurve? m_blinkAnimationCurve;
    float m_fBlinkAnimationTimer;

    /// <summary>Covers a cell with the surface of water.</summary>
    public void CreateWaterMask(int blockX, int blockY, float x, float y, float z) => m_waterMasks.Set(blockX, blockY, new(x, y, z), 0);
    public void ClearWaterMask(int blockX, int blockY) => m_waterMasks.Clear(blockX, blockY);

    /// <summary>Does nothing, because each piece of water is visible as soon as it is created.</summary>
    public void ApplyWaterMask() { }

    /// <summary>Lays a carpet on a cell of a shop.</summary>
    public void SetShopFloorParts(int blockX, int blockY, float x, float y, float z, int type) => m_extraFloorParts.Set(blockX, blockY, new(x, y, z), type);
    protected bool HasCarpet(int blockX, int blockY) => m_extraFloorParts.Covers(blockX, blockY);
    public void ClearFloorParts(int blockX, int blockY) => m_extraFloorParts.Clear(blockX, blockY);

    ExtraFloorParts Lay(Action<SceneObject> prepare, params string[] templates)
    {
        var parts = new ExtraFloorParts(templates, prepare);
        surroundings.Add(parts);
        return parts;
    }

    void Flood(SceneObject surface)
    {
        foreach (var renderer in surface.GetBelow<MeshRenderer>()) renderer.Overrides = water;
    }

    void Surround()
    {
        MainCamera.Current?.SetBackgroundColor(look.OuterColor);
        if (look.warterHashGfxSymbol != 0) surroundings.Add(WaterModel.Create(look.warterHashGfxSymbol, look.fWaterHeight, look.WaterColor, look.OuterColor));
        if (look.bottomHashGfxSymbol != 0)
        {
            land = BottomModel.Create(look.bottomHashGfxSymbol, middle.X, look.fBottomHeight, middle.Y);
            surroundings.Add(land);
        }
        if (look.eyeAttachHash != 0) surroundings.Add(SkyModel.Create(look.eyeAttachHash));
    }

    /// <summary>Sets the colour filters of this place. They replace those of the place before.</summary>
    void Filter()
    {
        MainCamera.Current?.SetMainCameraFilter(Find(look.stAddFilter), Find(look.stAddFilterNear), Find(look.stMulFilter), Find(look.stMulFilterNear));

        static Material? Find(string name) => name == "" ? null : Bundles.Find<Material>($"shader/{name}");
    }

    /// <summary>Creates the particles in the air around the camera. Places without any get dust, but that is always kept invisible.</summary>
    static BMEffect FillAir(uint symbol)
    {
        var air = BMEffect.Create(symbol != 0 ? symbol : Crc32.Of(Dust), Vector3.Zero, Vector3.Zero, GraphicsSystem.LayerId.DEFAULT);
        air.SetAutoDestroy(false);
        air.SetLoop(true);
        air.DestroyGuard = true;
        air.StartEffect();
        return air;
    }

    void UpdateSurroundings()
    {
        if (MainCamera.Current is { } camera)
        {
            m_allEffect.SetPosition(camera.GetMainCameraAt());
            bool isLost = camera.CalcDownPlaneOutColorParameter() != 0;
            if (isLost != isLandLost) land?.SetOutColor(look.OuterColor, isLost);
            isLandLost = isLost;
        }
        bool isSeen = !m_bForceAllEffectVisibleOff && !SceneObjectManager.Instance.IsCutSceneProduction && !AllMultMaterialColorRate.IsBlack
            && GameData.Current?.IsBGEffectQuality() != false;
        if (isSeen != m_allEffect.IsVisible)
        {
            m_allEffect.SetVisible(isSeen);
            if (isSeen) m_allEffect.RestartEffect();
            else m_allEffect.StopEffect();
        }
        if (m_blinkAnimationCurve is not { } curve) return;
        float bright = curve.Evaluate(m_fBlinkAnimationTimer);
        m_fBlinkAnimationTimer += Clock.Delta;
        if (m_fBlinkAnimationTimer >= curve.MaxTime) m_fBlinkAnimationTimer -= curve.MaxTime;
        foreach (var (plain, ground) in dicMaterial)
            if (plain.Name == "glow") ground.Values.Set("_Glow", bright);
    }
}
