using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A program for the graphics card. If it has no vertex shader, the standard one is used.</summary>
public sealed class Shader(string name, string? vertexCode, string? fragmentCode) : IDisposable
{
    readonly Dictionary<string, int> locations = [];
    readonly Dictionary<ShaderFeatures, Shader> variants = [];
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
    internal int LocationOf(string uniform)
    {
        if (locations.TryGetValue(uniform, out int location)) return location;
        location = Raylib.GetShaderLocation(Gpu, uniform);
        locations[uniform] = location;
        return location;
    }

    /// <summary>Returns a version of the shader that contains the given optional parts. Each version is compiled once.</summary>
    internal Shader With(ShaderFeatures features)
    {
        if (variants.TryGetValue(features, out var variant)) return variant;
        var defined = Enum.GetValues<ShaderFeatures>().Where(feature => feature != 0 && features.HasFlag(feature));
        string head = "#version 330\n" + string.Concat(defined.Select(feature => $"#define {feature}\n"));
        return variants[features] = new Shader($"{Name} {features}", vertexCode == null ? null : head + vertexCode, head + fragmentCode);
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
