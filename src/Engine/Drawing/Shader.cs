using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A program for the graphics card. If it has no vertex shader, the standard one is used.</summary>
public sealed class Shader(string name, string? vertexCode, string? fragmentCode) : IDisposable
{
    readonly Dictionary<string, int> locations = [];
    readonly Dictionary<ShaderWords, Shader> variants = [];
    Raylib_cs.Shader gpu;

    public string Name { get; } = name;

    internal Raylib_cs.Shader Gpu
    {
        get
        {
            if (gpu.Id == 0 && Screen.HasDisplay) Build();
            return gpu;
        }
    }

    /// <summary>Returns the OpenGL location of a uniform; -1 if the shader has no such uniform.</summary>
    internal int Locate(string value)
    {
        if (locations.TryGetValue(value, out int location)) return location;
        location = Raylib.GetShaderLocation(Gpu, value);
        locations[value] = location;
        return location;
    }

    /// <summary>Returns a version of the shader that contains the given optional parts. Each version is compiled once.</summary>
    internal Shader With(ShaderWords words)
    {
        if (variants.TryGetValue(words, out var variant)) return variant;
        var defined = Enum.GetValues<ShaderWords>().Where(word => word != 0 && words.HasFlag(word));
        string head = "#version 330\n" + string.Concat(defined.Select(word => $"#define {word}\n"));
        return variants[words] = new Shader($"{Name} {words}", vertexCode == null ? null : head + vertexCode, head + fragmentCode);
    }

    public void Dispose()
    {
        foreach (var variant in variants.Values) variant.Dispose();
        if (gpu.Id != 0 && Screen.HasDisplay) Raylib.UnloadShader(gpu);
        gpu = default;
        locations.Clear();
    }

    void Build()
    {
        gpu = Raylib.LoadShaderFromMemory(vertexCode!, fragmentCode!);
        if (gpu.Id == Rlgl.GetShaderIdDefault() && fragmentCode != null)
            Log.Error($"The shader \"{Name}\" does not compile; the standard one is used.");
    }
}
