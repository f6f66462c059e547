/*
 * Turns the attributes of one XML element into a Material. Read starts with a default material and
 * passes each attribute to Set, which either changes a property of the material or stores a shader
 * value, leaving plain numbers to SetNumbers.
 */
using System.Xml.Linq;

namespace Quorlane.Engine;

/// <summary>Reads a material file: the shader, how the surface is drawn, and values for the shader.</summary>
static class MaterialReader
{
    public static Material Read(string text, string name, string file, Action<LayoutProblem> report)
    {
        var material = new Material(name);
        // If Parse returns null, the loop has nothing to do and the material keeps its defaults:
        // standard shader, normal blending, casting shadows.
        foreach (var attribute in LayoutXml.Parse(text, file, report)?.Attributes() ?? [])
            LayoutXml.Try(file, attribute, report, () => Set(material, attribute));
        return material;
    }

    /// <summary>
    /// The order of the tests matters: the four fixed names come first, so no uniform can be set
    /// under them, and the slash is tested before the letter, so "wood/oak" is read as a texture,
    /// not a colour.
    /// </summary>
    static void Set(Material material, XAttribute attribute)
    {
        string name = attribute.Name.LocalName;
        string text = attribute.Value;
        if (name == "shader") material.Shader = (Shader)ValueReader.Read(typeof(Shader), "shader/" + text)!;
        else if (name == "blend") material.Blend = (Blend)ValueReader.Read(typeof(Blend), text)!;
        else if (name == "seethrough") material.SeeThrough = (bool)ValueReader.Read(typeof(bool), text)!;
        else if (name == "shadow") material.CastsShadow = (bool)ValueReader.Read(typeof(bool), text)!;
        // All other attributes are values for the shader: textures, colours of the theme, or numbers.
        else if (text.Contains('/')) material.Values.Set(name, (Texture)ValueReader.Read(typeof(Texture), text)!);
        else if (char.IsLetter(text, 0)) material.Values.Set(name, (Color)ValueReader.Read(typeof(Color), text)!);
        else SetNumbers(material.Values, name, ValueReader.Numbers(text));
    }

    /// <summary>
    /// The count of numbers picks the uniform's type, which ShaderValues later passes to the
    /// shader: three give a Vector3, and a single 4 is stored as a float, not an int.
    /// </summary>
    static void SetNumbers(ShaderValues values, string name, float[] numbers)
    {
        switch (numbers)
        {
            case [var x]: values.Set(name, x); break;
            case [var x, var y]: values.Set(name, new System.Numerics.Vector2(x, y)); break;
            case [var x, var y, var z]: values.Set(name, new System.Numerics.Vector3(x, y, z)); break;
            case [var x, var y, var z, var w]: values.Set(name, new System.Numerics.Vector4(x, y, z, w)); break;
            default: throw new FormatException($"{name} should be one to four numbers.");
        }
    }
}
