using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>The ways in which a figure is drawn.</summary>
    public enum CharacterShaderStatus { DEFAULT, BLEND, GHOST, RENDER_TEXTURE }

    /// <summary>The shader of a surface, and those that take its place in the other ways.</summary>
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

    /// <summary>By the checksums of the usual shaders' names.</summary>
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

    /// <summary>How bright a colour looks.</summary>
    public static float CalcGrayScaleValue(float r, float g, float b)
    {
        const float Gamma = 2.2f;
        return MathF.Pow(0.222015f * MathF.Pow(r, Gamma) + 0.706655f * MathF.Pow(g, Gamma) + 0.07133f * MathF.Pow(b, Gamma), 1 / Gamma);
    }
}
