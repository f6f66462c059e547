using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>The land far below a floor. It is larger than the largest floor.</summary>
public sealed class BottomModel : NormalModel
{
    /// <summary>The fraction of the background colour that is added to the land's own colour.</summary>
    const float SurroundingColor = 0.3f;
    /// <summary>The fraction of its own colour that the land keeps when it fades into the background.</summary>
    const float OwnColorWhenFaded = 0.05f;
    /// <summary>The colour by which the land is multiplied. The land looks dark, so that players do not take it for ground to walk on.</summary>
    static readonly Color shade = new(0.5f, 0.5f, 0.55f);

    BottomModel(string file, float x, float y, float z) : base(NATIVE_CONTROL_ID_NONE, $"{file}/{file}")
    {
        SetSpotDependent(SpotDependentType.NONE);
        foreach (var renderer in renderers)
        {
            renderer.CastsShadow = false;
            // Copy the material, because other models can use it too.
            renderer.Material = renderer.Material?.Copy() ?? new("land");
            // Draw no outlines. They would look like gaps where the height of the land changes.
            renderer.Material.Values.Set("_Outline", 0f);
        }
        SetPosition(x, y, z);
    }

    public static string GetResourcePath(uint gfxSymbol) =>
        GraphicsSystem.Instance.GetFileNameFromNativeDatabase(gfxSymbol, GraphicsSystem.DatabaseGetFileType.MAP_BOTTOM);

    public static BottomModel Create(uint gfxSymbol, float x, float y, float z) => new(GetResourcePath(gfxSymbol), x, y, z);

    /// <param name="hasFaded">Whether the land should fade almost completely into this colour.</param>
    public void SetOutColor(Color color, bool hasFaded)
    {
        float surrounding = hasFaded ? 1 : SurroundingColor;
        float own = hasFaded ? OwnColorWhenFaded : 1;
        SetAddColor(new(color.R * surrounding, color.G * surrounding, color.B * surrounding));
        SetMaterialColorRate(new(shade.R * own, shade.G * own, shade.B * own));
    }
}
