using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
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

/// <summary>Named inputs for a shader: numbers, colours, vectors, matrices and textures. Setting one that is there already costs no memory.</summary>
public sealed class ShaderValues
{
    struct Value
    {
        public Type Kind;
        /// <summary>Has room for every kind of number.</summary>
        public Matrix4x4 Number;
        public Texture? Picture;
    }

    readonly Dictionary<string, Value> values = [];

    public int Count => values.Count;

    public void Set(string name, float value) => Put(name, value);
    public void Set(string name, int value) => Put(name, value);
    public void Set(string name, Color value) => Put(name, value.Vector);
    public void Set(string name, Vector2 value) => Put(name, value);
    public void Set(string name, Vector3 value) => Put(name, value);
    public void Set(string name, Vector4 value) => Put(name, value);
    public void Set(string name, Matrix4x4 value) => Put(name, value);
    public void Set(string name, Texture value) => Slot(name) = new() { Kind = typeof(Texture), Picture = value };

    /// <summary>A number or vector; none when there is no such one.</summary>
    public T? Find<T>(string name) where T : unmanaged =>
        values.TryGetValue(name, out var value) && value.Kind == typeof(T) ? Unsafe.As<Matrix4x4, T>(ref value.Number) : null;

    public Texture? FindPicture(string name) => values.GetValueOrDefault(name).Picture;
    public void Clear() => values.Clear();

    public void CopyTo(ShaderValues other)
    {
        foreach (var (name, value) in values) other.values[name] = value;
    }

    void Put<T>(string name, T number) where T : unmanaged
    {
        ref var value = ref Slot(name);
        value.Kind = typeof(T);
        value.Picture = null;
        Unsafe.As<Matrix4x4, T>(ref value.Number) = number;
    }

    ref Value Slot(string name) => ref CollectionsMarshal.GetValueRefOrAddDefault(values, name, out _);

    /// <summary>Gives the numbers to the shader in use.</summary>
    internal unsafe void Send(Shader shader)
    {
        foreach (var (name, value) in values)
        {
            if (value.Picture != null || shader.Locate(name) is var at && at < 0) continue;
            var number = value.Number;
            if (value.Kind == typeof(Matrix4x4)) Rlgl.SetUniformMatrix(at, Matrix4x4.Transpose(number));
            else Rlgl.SetUniform(at, &number, (int)KindOf(value.Kind), 1);
        }
    }

    static ShaderUniformDataType KindOf(Type type) =>
        type == typeof(float) ? ShaderUniformDataType.Float
        : type == typeof(int) ? ShaderUniformDataType.Int
        : type == typeof(Vector2) ? ShaderUniformDataType.Vec2
        : type == typeof(Vector3) ? ShaderUniformDataType.Vec3
        : ShaderUniformDataType.Vec4;

    /// <summary>Binds the textures to the slots after the first, which belongs to the picture being drawn.</summary>
    /// <param name="slot">The first one that is free.</param>
    /// <returns>The next one that is free.</returns>
    internal unsafe int Bind(Shader shader, int slot = 1)
    {
        foreach (var (name, value) in values)
        {
            if (value.Picture == null || shader.Locate(name) is var at && at < 0) continue;
            Rlgl.ActiveTextureSlot(slot);
            Rlgl.EnableTexture(value.Picture.Id);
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

    /// <summary>No for what surrounds everything, such as the walls of a room.</summary>
    public bool CastsShadow { get; set; } = true;
    public ShaderValues Values { get; } = new();

    public Material Copy()
    {
        var copy = new Material(Name, Shader) { Blend = Blend, SeeThrough = SeeThrough, CastsShadow = CastsShadow };
        Values.CopyTo(copy.Values);
        return copy;
    }
}
