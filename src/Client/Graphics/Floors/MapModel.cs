using System.Numerics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>The model of a floor, made of the parts of its terrain.</summary>
public partial class MapModel : ModelBase
{
    protected MapModel(int nativeControlId, uint gfxSymbol)
        : this(nativeControlId, GraphicsSystem.Instance.GetMapDataFromNativeDatabase(gfxSymbol)) { }

    MapModel(int nativeControlId, GraphicsSystem.MapDatabaseParameter look) : base(nativeControlId, look.stFileName, bOffsetNode: false, parent => new("parts", parent))
    {
        this.graphicsData = look;
        Parts = Bundles.Borrow<SceneObject>($"{look.stFileName}/{look.stFileName}");
        GlobalDirectionalLight.Current?.SetLight(look.LightDirection, look.LightColor);
        SceneObjectManager.Instance.SetGlobalShadowColor(look.ShadowColor);
        waterValues.Set("_Visible", look.WaterColor);
        waterSurfaces = CreateParts(UseWaterColor, "watermask/WaterMask");
        carpets = CreateParts(UseFloorMaterials, "shopfloor/ShopFloor", "shopfloor/ShopFloor2", "shopfloor/ShopFloor3");
        airEffect = CreateAirEffect(look.allEffectHashGfxSymbol);
        isAirEffectOff = look.allEffectHashGfxSymbol == 0;
        glowCurve = BlinkAnimationCurve.Find(look.stBlinkAnimation);
        CreateSurroundings();
        SetFilters();
    }

    readonly GraphicsSystem.MapDatabaseParameter graphicsData;

    /// <summary>The factor by which the parts are stretched in height.</summary>
    protected float HeightScale => graphicsData.fHeightScale;

    /// <summary>The models of the terrain, from which the parts of the floor are copied; null if there is no such terrain.</summary>
    protected SceneObject? Parts { get; }

    /// <summary>The floor's own copy of each material, by the original material of the parts.</summary>
    readonly Dictionary<Material, Material> floorMaterials = [];
    readonly ShaderValues waterValues = new();
    /// <summary>The colour by which the whole floor is multiplied. White leaves it unchanged.</summary>
    Vector4 floorColor = Vector4.One;

    const int GridPixels = 128;
    readonly uint[] gridPixels = new uint[GridPixels * GridPixels];
    readonly Texture gridTexture = Texture.CreateWritable("grid", GridPixels, GridPixels);
    bool hasGridChanged, isGridShown;

    protected override void OnUpdateVisible(bool bVisible) => ModelObject.Active = bVisible;

    public override void Update()
    {
        base.Update();
        UpdateSurroundings();
        if (hasGridChanged) gridTexture.SetPixels(gridPixels);
        hasGridChanged = false;
        // SpotView knows which areas are bright and which are dark. Pass them to the materials of the floor, which draw them.
        SpotView.Current?.UpdateSpotTextureFromMaterialDic(floorMaterials.Values);
        foreach (var ground in floorMaterials.Values)
        {
            ground.Values.Set("_gridON", isGridShown ? 1f : 0);
            ground.Values.Set("_gridmask", gridTexture);
            // HaraBeam colours the cells that an attack will hit.
            HaraBeam.Current?.Mark(ground);
        }
    }

    /// <summary>Shows or hides the grid lines. UpdateGridTexturePixel chooses the cells that have them.</summary>
    public void SetShowGrid(bool bShow) => isGridShown = bShow;

    public void UpdateGridTexturePixel(int blockX, int blockY, bool bShow)
    {
        int pixel = (blockY + 1) * GridPixels + blockX + 1;
        if ((uint)blockX >= GridPixels - 1 || (uint)pixel >= (uint)gridPixels.Length) return;
        gridPixels[pixel] = bShow ? Color.White.Packed : 0;
        hasGridChanged = true;
    }

    protected override void OnTerminate()
    {
        base.OnTerminate();
        foreach (var surrounding in surroundings) Destroy(surrounding);
        Destroy(airEffect);
        gridTexture.Dispose();
    }

    /// <summary>Replaces the materials of a part by the floor's own copies, which are darkened where the party cannot see.</summary>
    protected void UseFloorMaterials(SceneObject part)
    {
        foreach (var renderer in part.GetBelow<MeshRenderer>())
        {
            if (renderer.Material is not { } original) continue;
            if (!floorMaterials.TryGetValue(original, out var own))
            {
                own = CopyForFloor(original);
                floorMaterials[original] = own;
            }
            renderer.Material = own;
        }
    }

    Material CopyForFloor(Material original)
    {
        // Materials without a shader use "spot", the usual shader for floors.
        var template = original.Shader == null ? Bundles.Find<Material>("shader/spot")! : original;
        var own = template.Copy();
        original.Values.CopyTo(own.Values);
        ApplyFloorColor(original, own);
        own.Values.Set("_OutColor", graphicsData.OuterColor);
        own.Values.Set("_ShadowColor", SceneObjectManager.Instance.GlobalShadowColor);
        return own;
    }

    public override void OnUpdateGlobalShadowColor(Color color)
    {
        foreach (var ground in floorMaterials.Values) ground.Values.Set("_ShadowColor", color);
    }

    /// <summary>Applies the colour with which a skill, a story or the game core darkens the whole floor.</summary>
    protected override void OnUpdateShaderMaterialVisibleColor(Color color)
    {
        floorColor = color.Vector;
        waterValues.Set("_Visible", graphicsData.WaterColor.Vector * floorColor);
        foreach (var (original, own) in floorMaterials) ApplyFloorColor(original, own);
    }

    void ApplyFloorColor(Material original, Material own)
    {
        var originalColor = original.Values.Find<Vector4>("_Visible") ?? Vector4.One;
        own.Values.Set("_Visible", originalColor * floorColor);
    }

    /// <summary>Creates a floor that is a single model.</summary>
    public static MapModel CreateFromNative(int nativeControlId, uint gfxSymbol)
    {
        var floor = new MapModel(nativeControlId, gfxSymbol);
        floor.UseFloorMaterials(Models.Create($"{floor.graphicsData.stFileName}/{floor.graphicsData.stFileName}", floor.ModelObject));
        return floor;
    }
}
