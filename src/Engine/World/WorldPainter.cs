using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>Draws what a camera sees: solid things, the nearest first, with their outlines and shadows, then see-through ones, the farthest first.</summary>
sealed class WorldPainter
{
    const int CullFront = 0, CullBack = 1;

    public static WorldPainter Shared { get; } = new();

    readonly List<(float Depth, WorldRenderer Renderer)> solid = [];
    readonly List<(float Depth, WorldRenderer Renderer)> clear = [];

    /// <summary>Metres that a pixel shows at a metre from the camera.</summary>
    float pixelSize;

    /// <summary>Draws into the target in use.</summary>
    public void Draw(Camera camera, bool shadows)
    {
        Gather(camera);
        var common = Surroundings(camera);
        shadows &= DirectionalLight.Main is { CastsShadow: true, Direction.Y: < -0.1f };

        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.SetCullFace(CullFront);
        Run(solid, new WorldPass(PassKind.Surface, common, shadows ? "GROUND" : ""));
        Rlgl.SetCullFace(CullBack);
        Run(solid, new WorldPass(PassKind.Outline, common));
        Rlgl.EnableColorBlend();
        if (shadows) DrawShadows(common);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.SetCullFace(CullFront);
        Run(clear, new WorldPass(PassKind.Surface, common));

        Rlgl.SetCullFace(CullBack);
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.DisableDepthTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }

    /// <param name="pixels">How far the shapes may be from the truth.</param>
    void Run(IEnumerable<(float, WorldRenderer)> seen, WorldPass pass, float pixels = 0.7f)
    {
        foreach (var (depth, renderer) in seen)
        {
            pass.Tolerance = depth * pixelSize * pixels;
            renderer.Draw(pass);
        }
    }

    /// <summary>The floor's opacity tells how much of it shows through a shadow. The first shadow on a place fills it up, so a second one changes nothing.</summary>
    void DrawShadows(ShaderValues common)
    {
        const int Zero = 0, One = 1, TargetAlpha = 0x304, OneMinusTargetAlpha = 0x305, Add = 0x8006;
        Rlgl.SetBlendFactorsSeparate(OneMinusTargetAlpha, TargetAlpha, One, Zero, Add, Add);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        // A floor would only darken itself.
        float floor = Atmosphere.Current.Ground + 0.1f;
        Run(solid.Where(s => s.Renderer.CastsShadow && s.Renderer.Extent.Max.Y > floor), new WorldPass(PassKind.Shadow, common), pixels: 2.5f);
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
    }

    void Gather(Camera camera)
    {
        solid.Clear();
        clear.Clear();
        var view = camera.View;
        float height = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2), width = height * camera.Pixels.X / camera.Pixels.Y;
        pixelSize = height * 2 / camera.Pixels.Y;
        float aslantX = MathF.Sqrt(1 + width * width), aslantY = MathF.Sqrt(1 + height * height);
        foreach (var renderer in WorldRenderer.Running)
        {
            if ((camera.Layers >> renderer.Object.Layer & 1) == 0) continue;
            var room = renderer.Extent;
            var at = Vector3.Transform(room.Center, view);
            float radius = room.Size.Length() / 2;
            if (at.Z + radius < camera.Near || at.Z - radius > camera.Far) continue;
            if (MathF.Abs(at.X) > at.Z * width + radius * aslantX || MathF.Abs(at.Y) > at.Z * height + radius * aslantY) continue;
            (renderer.IsSeeThrough ? clear : solid).Add((at.Z, renderer));
        }
        solid.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        clear.Sort(static (a, b) => b.Depth.CompareTo(a.Depth));
    }

    static ShaderValues Surroundings(Camera camera)
    {
        var (main, fill, air) = (DirectionalLight.Main, DirectionalLight.Fill, Atmosphere.Current);
        var common = new ShaderValues();
        common.Set("ViewProjection", camera.View * camera.Projection);
        common.Set("PixelSize", new Vector2(2) / camera.Pixels * MathF.Max(1, camera.Pixels.Y / Screen.CanvasSize.Y));
        common.Set("Time", (float)(Clock.Now % 3600));
        common.Set("MainDirection", -(main?.Direction ?? Vector3.UnitZ));
        common.Set("MainColor", main?.Strength ?? Vector3.Zero);
        common.Set("FillDirection", -(fill?.Direction ?? Vector3.UnitZ));
        common.Set("FillColor", fill?.Strength ?? Vector3.Zero);
        common.Set("Ambient", air.Ambient.Vector.AsVector3());
        common.Set("FogColor", air.FogColor.Vector.AsVector3());
        common.Set("Fog", air.FogEnd > air.FogStart ? new Vector2(air.FogStart, 1 / (air.FogEnd - air.FogStart)) : Vector2.Zero);
        common.Set("Ground", air.Ground);
        common.Set("ShadowColor", air.ShadowColor);
        common.Set("InkColor", air.InkColor);
        return common;
    }
}
