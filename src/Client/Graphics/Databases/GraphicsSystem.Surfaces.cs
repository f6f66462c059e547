using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>The ways to draw a figure: solid, transparent, as a ghost, or into a render texture.</summary>
    public enum CharacterShaderStatus { DEFAULT, BLEND, GHOST, RENDER_TEXTURE }

    /// <summary>The normal shader of a material, and those that replace it while a figure is not drawn as usual.</summary>
    public sealed record CharacterShaderStatusParameter(string stBaseShader, string stBlendShader, string stGhostShader, string stRenderTextureShader)
    {
        public string For(CharacterShaderStatus status) => status switch
        {
            CharacterShaderStatus.BLEND => stBlendShader,
            CharacterShaderStatus.GHOST => stGhostShader,
            CharacterShaderStatus.RENDER_TEXTURE => stRenderTextureShader,
            _ => stBaseShader,
        };
    }

    /// <summary>The shaders that replace a figure's usual shader, for example while it is a ghost, by the CRC-32 of the usual shader's name.</summary>
    public static Dictionary<uint, CharacterShaderStatusParameter> DicCharacterShaderStatus { get; } = [];

    public void InitializeForGameMain()
    {
        DicCharacterShaderStatus.Clear();
        foreach (uint shader in GetCharacterShaderStatusList()) DicCharacterShaderStatus.Add(shader, GetCharacterShaderStatusDataFromNativeDatabase(shader));
    }

    public CharacterShaderStatusParameter GetCharacterShaderStatusDataFromNativeDatabase(uint symbol)
    {
        var stream = Ask(Bind.CharacterGraphicsDatabase_GetShaderStatusParameter, symbol);
        return new(Read(), Read(), Read(), Read());

        string Read() => stream.ReadString(Encoding.ASCII);
    }

    /// <summary>Returns the perceived brightness of a colour, from 0 to 1.</summary>
    public static float CalcGrayScaleValue(float r, float g, float b)
    {
        const float Gamma = 2.2f;
        return MathF.Pow(0.222015f * MathF.Pow(r, Gamma) + 0.706655f * MathF.Pow(g, Gamma) + 0.07133f * MathF.Pow(b, Gamma), 1 / Gamma);
    }
}
