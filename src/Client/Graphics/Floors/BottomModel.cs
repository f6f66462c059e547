using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>Land far below a floor. One piece reaches beyond the largest floor on all sides.</summary>
public sealed class BottomModel : NormalModel
{
    /// <summary>How much of the colour beyond the floor usually lies over it, and how little of its own is left where nothing else is to be seen.</summary>
    const float Mist = 0.3f, Rest = 0.05f;
    /// <summary>It lies in the floor's shade, so that nobody takes it for ground to walk on.</summary>
    static readonly Color shade = new(0.5f, 0.5f, 0.55f);

    BottomModel(string file, float x, float y, float z) : base(NATIVE_CONTROL_ID_NONE, $"{file}/{file}")
    {
        SetSpotDependent(SpotDependentType.NONE);
        foreach (var renderer in m_aRenderer)
        {
            renderer.CastsShadow = false;
            // With lines around them, its steps look like gaps.
            renderer.Material = renderer.Material?.Copy() ?? new("land");
            renderer.Material.Values.Set("_Outline", 0f);
        }
        SetPosition(x, y, z);
    }

    public static string GetResourcePath(uint gfxSymbol) =>
        GraphicsSystem.Instance.GetFileNameFromNativeDatabase(gfxSymbol, GraphicsSystem.DatabaseGetFileType.MAP_BOTTOM);

    public static BottomModel Create(uint gfxSymbol, float x, float y, float z) => new(GetResourcePath(gfxSymbol), x, y, z);

    /// <param name="isLost">It vanishes in that colour.</param>
    public void SetOutColor(Color color, bool isLost)
    {
        var (mist, own) = isLost ? (1f, Rest) : (Mist, 1f);
        SetAddColor(new(color.R * mist, color.G * mist, color.B * mist));
        SetMaterialColorRate(new(shade.R * own, shade.G * own, shade.B * own));
    }
}
