using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

public enum Blend
{
    Normal,
    Add,
    Multiply,

    /// <summary>Puts the new colour in place of the old one, whatever its opacity.</summary>
    Replace,
}

/// <summary>Named inputs for a shader: numbers, colours, vectors, matrices and textures.</summary>
public sealed class ShaderValues
{
    readonly Dictionary<string, object> values = [];

    public IEnumerable<KeyValuePair<string, object>> All => values;
    public int Count => values.Count;

    public void Set(string name, float value) => values[name] = value;
    public void Set(string name, int value) => values[name] = value;
    public void Set(string name, Color value) => values[name] = value.Vector;
    public void Set(string name, Vector2 value) => values[name] = value;
    public void Set(string name, Vector3 value) => values[name] = value;
    public void Set(string name, Vector4 value) => values[name] = value;
    public void Set(string name, Matrix4x4 value) => values[name] = value;
    public void Set(string name, Texture value) => values[name] = value;
    public T? Get<T>(string name) => values.TryGetValue(name, out var value) && value is T found ? found : default;
    public void Clear() => values.Clear();

    internal void CopyTo(ShaderValues other)
    {
        foreach (var (name, value) in values) other.values[name] = value;
    }

    /// <summary>Gives the numbers to the shader in use.</summary>
    internal unsafe void Send(Shader shader)
    {
        foreach (var (name, value) in values)
        {
            int at = shader.Locate(name);
            if (at < 0) continue;
            switch (value)
            {
                case float v: Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Float, 1); break;
                case int v: Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Int, 1); break;
                case Vector2 v: Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Vec2, 1); break;
                case Vector3 v: Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Vec3, 1); break;
                case Vector4 v: Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Vec4, 1); break;
                case Matrix4x4 v: Rlgl.SetUniformMatrix(at, Matrix4x4.Transpose(v)); break;
            }
        }
    }

    /// <summary>Binds the textures to the slots after the first, which belongs to the picture being drawn.</summary>
    /// <param name="slot">The first one that is free.</param>
    /// <returns>The next one that is free.</returns>
    internal unsafe int Bind(Shader shader, int slot = 1)
    {
        foreach (var (name, value) in values)
        {
            if (value is not Texture texture || shader.Locate(name) is var at && at < 0) continue;
            Rlgl.ActiveTextureSlot(slot);
            Rlgl.EnableTexture(texture.Id);
            Rlgl.SetUniform(at, &slot, (int)ShaderUniformDataType.Int, 1);
            slot++;
        }
        Rlgl.ActiveTextureSlot(0);
        return slot;
    }
}

/// <summary>How a surface is drawn: a shader with its values. Several objects may share one; <see cref="Copy"/> makes one's own.</summary>
public sealed class Material(string name, Shader? shader = null)
{
    public string Name { get; } = name;

    /// <summary>None for the standard look.</summary>
    public Shader? Shader { get; set; } = shader;
    public Blend Blend { get; set; }

    /// <summary>In the world: what lies behind shows through, also where no value says so.</summary>
    public bool SeeThrough { get; set; }
    public ShaderValues Values { get; } = new();

    public Material Copy()
    {
        var copy = new Material(Name, Shader) { Blend = Blend, SeeThrough = SeeThrough };
        Values.CopyTo(copy.Values);
        return copy;
    }
}
