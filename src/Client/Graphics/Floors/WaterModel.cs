using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>The water far below a floor. It moves with the camera, so that it has no visible end.</summary>
public sealed class WaterModel : NormalModel
{
    /// <summary>The factor that makes the deep water darker than the water on the floor.</summary>
    const float DepthFactor = 0.5f;

    readonly float height;

    WaterModel(string file, float fHeight, Color color, Color beyond) : base(NATIVE_CONTROL_ID_NONE, $"{file}/{file}")
    {
        height = fHeight;
        SetSpotDependent(SpotDependentType.NONE);
        SetPosition(0, fHeight, 0);
        SetMaterialBaseColor(color.R * DepthFactor, color.G * DepthFactor, color.B * DepthFactor, 1);
        foreach (var renderer in renderers) renderer.Material?.Values.Set("_OutColor", beyond);
    }

    public static string GetResourcePath(uint gfxSymbol) =>
        GraphicsSystem.Instance.GetFileNameFromNativeDatabase(gfxSymbol, GraphicsSystem.DatabaseGetFileType.MAP_WATER);

    /// <param name="beyond">The colour into which the water fades in the distance.</param>
    public static WaterModel Create(uint gfxSymbol, float fHeight, Color color, Color beyond) => new(GetResourcePath(gfxSymbol), fHeight, color, beyond);

    public override void Update()
    {
        base.Update();
        if (MainCamera.Current?.GetMainCameraAt() is { } at) TransformObject.WorldPosition = at with { Y = height };
    }
}
