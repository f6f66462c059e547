using static Quorlane.Client.Graphics.GraphicsSystem;

namespace Quorlane.Client.Graphics;

// The materials of a figure. They change when the figure becomes transparent or a ghost.
public sealed partial class CharacterModel
{
    /// <summary>The name of the default shader in <see cref="DicCharacterShaderStatus"/>. Materials whose Shader is null use the default shader.</summary>
    const string NoShader = "Figure";

    /// <summary>The original material of each renderer, which is used while the figure is solid.</summary>
    readonly Dictionary<WorldRenderer, Material?> originalMaterials = [];

    /// <summary>Sets the colour of the figure's shaded sides. Each dungeon has its own.</summary>
    public override void OnUpdateGlobalShadowColor(Color color) => SetMaterialValue("_ShadowColor", color);

    public override void SetAllMultMaterialColorRate(bool bEnable)
    {
        base.SetAllMultMaterialColorRate(bEnable);
        signs.SetAllMultMaterialColorRate(bEnable);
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
        foreach (var renderer in renderers)
        {
            originalMaterials.TryAdd(renderer, renderer.Material);
            renderer.Material = MaterialFor(status, originalMaterials[renderer]);
        }
    }

    /// <summary>Returns the material for a figure with this status. May be a copy, because figures share their materials.</summary>
    static Material? MaterialFor(CharacterShaderStatus status, Material? original)
    {
        string usualShader = original?.Shader?.Name ?? NoShader;
        if (!DicCharacterShaderStatus.TryGetValue(Crc32.Of(usualShader), out var shaders)) return original;
        string shader = shaders.For(status);
        if (shader == usualShader) return original;
        var changed = original?.Copy() ?? new(usualShader);
        changed.Shader = shader == NoShader ? null : Bundles.Find<Shader>("shader/" + shader);
        return changed;
    }
}
