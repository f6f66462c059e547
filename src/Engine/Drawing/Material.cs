using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>The blend mode: how a new colour is mixed with the colour that is already drawn.</summary>
public enum Blend
{
    Normal,
    Add,
    Multiply,

    /// <summary>The new colour replaces the old one, even if the new one is transparent.</summary>
    Replace,
}

/// <summary>The uniforms of a shader by their names. Changing an existing value creates no garbage.</summary>
public sealed class ShaderValues
{
    struct Value
    {
        public Type Kind;
        /// <summary>The value, if it is a number, a vector or a matrix. A number or a vector only uses the first bytes of this field.</summary>
        public Matrix4x4 Data;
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

    /// <summary>Returns the value of a uniform that is not a texture; null if there is none with this name and type.</summary>
    public T? Find<T>(string name) where T : unmanaged =>
        values.TryGetValue(name, out var value) && value.Kind == typeof(T) ? Unsafe.As<Matrix4x4, T>(ref value.Data) : null;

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
        Unsafe.As<Matrix4x4, T>(ref value.Data) = number;
    }

    /// <summary>Returns a reference to the stored value of that name. Creates the value if there is none.</summary>
    ref Value Slot(string name) => ref CollectionsMarshal.GetValueRefOrAddDefault(values, name, out _);

    /// <summary>Sets all uniforms of a shader except textures. The shader must be the current one.</summary>
    internal unsafe void SetUniforms(Shader shader)
    {
        foreach (var (name, value) in values)
        {
            if (value.Picture != null) continue;
            int location = shader.LocationOf(name);
            bool isUsedByShader = location >= 0;
            if (!isUsedByShader) continue;
            // The data have the size of a matrix. Numbers and vectors only use the first bytes.
            var data = value.Data;
            if (value.Kind == typeof(Matrix4x4)) Rlgl.SetUniformMatrix(location, Matrix4x4.Transpose(data));
            else Rlgl.SetUniform(location, &data, (int)KindOf(value.Kind), 1);
        }
    }

    static ShaderUniformDataType KindOf(Type type) =>
        type == typeof(float) ? ShaderUniformDataType.Float
        : type == typeof(int) ? ShaderUniformDataType.Int
        : type == typeof(Vector2) ? ShaderUniformDataType.Vec2
        : type == typeof(Vector3) ? ShaderUniformDataType.Vec3
        : ShaderUniformDataType.Vec4;

    /// <summary>Binds each texture to a slot of its own, and returns the next free slot. Slot 0 belongs to the object that is drawn.</summary>
    internal unsafe int BindTextures(Shader shader, int slot = 1)
    {
        foreach (var (name, value) in values)
        {
            if (value.Picture == null) continue;
            int location = shader.LocationOf(name);
            bool isUsedByShader = location >= 0;
            if (!isUsedByShader) continue;
            Rlgl.ActiveTextureSlot(slot);
            Rlgl.EnableTexture(value.Picture.Id);
            Rlgl.SetUniform(location, &slot, (int)ShaderUniformDataType.Int, 1);
            slot++;
        }
        Rlgl.ActiveTextureSlot(0);
        // Return the next free slot.
        return slot;
    }
}

/// <summary>How a surface is drawn: a shader with its values. To change it for only one object, use a <see cref="Copy"/>.</summary>
public sealed class Material(string name, Shader? shader = null)
{
    public string Name { get; } = name;

    /// <summary>The shader; null for the standard one.</summary>
    public Shader? Shader { get; set; } = shader;
    public Blend Blend { get; set; }

    /// <summary>Whether surfaces in the world count as transparent although their blend mode and their colour are those of opaque ones.</summary>
    public bool SeeThrough { get; set; }

    /// <summary>Whether surfaces in the world cast shadows. False for what surrounds everything, such as the walls of a room.</summary>
    public bool CastsShadow { get; set; } = true;
    public ShaderValues Values { get; } = new();

    public Material Copy()
    {
        var copy = new Material(Name, Shader) { Blend = Blend, SeeThrough = SeeThrough, CastsShadow = CastsShadow };
        Values.CopyTo(copy.Values);
        return copy;
    }
}
