using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A program of the graphics card. Vertex code may be left out; the standard one then serves.</summary>
public sealed class Shader(string name, string? vertexCode, string? fragmentCode) : IDisposable
{
    readonly Dictionary<string, int> locations = [];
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

    internal int Locate(string value)
    {
        if (!locations.TryGetValue(value, out int at)) locations[value] = at = Raylib.GetShaderLocation(Gpu, value);
        return at;
    }

    public void Dispose()
    {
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
