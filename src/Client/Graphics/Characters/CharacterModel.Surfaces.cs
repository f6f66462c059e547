using static Quorlane.Client.Graphics.GraphicsSystem;

namespace Quorlane.Client.Graphics;

// The materials of a figure. They change when the figure becomes transparent or a ghost.
public sealed partial class CharacterModel
{
    /// <summary>The name that stands for a material without a shader of its own.</summary>
    const string PlainSurface = "Figure";

    /// <summary>The material that each part of the model was made with.</summary>
    readonly Dictionary<WorldRenderer, Material?> surfaces = [];

    /// <summary>Sets the colour of the sides that lie in the shade. Each place has its own.</summary>
    public override void OnUpdateGlobalShadowColor(Color color) => SetLook("_ShadowColor", color);

    public override void SetAllMultMaterialColorRate(bool bEnable)
    {
        base.SetAllMultMaterialColorRate(bEnable);
        marks.SetAllMultMaterialColorRate(bEnable);
    }

    protected override void OnMaterialShaderChange(LayerId layerId)
    {
        var status = layerId switch
        {
            LayerId.BLEND_MESH => CharacterShaderStatus.BLEND,
            LayerId.GHOST_BLEND_MESH => CharacterShaderStatus.GHOST,
            LayerId.RENDER_TARGET_MESH or LayerId.RENDER_TARGET_MESH2 => CharacterShaderStatus.RENDER_TEXTURE,
            _ => CharacterShaderStatus.DEFAULT,
        };
        foreach (var renderer in m_aRenderer)
        {
            surfaces.TryAdd(renderer, renderer.Material);
            renderer.Material = Change(surfaces[renderer], status);
        }
    }

    /// <summary>Returns the material for another way of drawing. It is a copy if anything differs, because figures share their materials.</summary>
    static Material? Change(Material? made, CharacterShaderStatus status)
    {
        string usual = made?.Shader?.Name ?? PlainSurface;
        if (!DicCharacterShaderStatus.TryGetValue(Crc32.Of(usual), out var shaders) || shaders.For(status) is var shader && shader == usual) return made;
        var changed = made?.Copy() ?? new(usual);
        changed.Shader = shader == PlainSurface ? null : Bundles.Find<Shader>("shader/" + shader);
        return changed;
    }
}
