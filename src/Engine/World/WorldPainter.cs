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

    /// <summary>The solid things that rise above the floor, whose outlines are seen, and those whose shadows may be.</summary>
    readonly List<(float Depth, WorldRenderer Renderer)> standing = [], casting = [];

    /// <summary>A lower picture is drawn with the shapes of one of this height: simpler ones would save little there, and lose rims and rings.</summary>
    const float MinHeight = 960;

    /// <summary>Metres that a pixel shows at a metre from the camera.</summary>
    float pixelSize;

    readonly WorldPass surfaces = new(PassKind.Surface), outlines = new(PassKind.Outline), shades = new(PassKind.Shadow);
    readonly List<DirectionalLight> lights = [];
    readonly ShaderValues common = new();
    Camera? camera;

    /// <summary>Finds what a camera sees.</summary>
    public void Look(Camera by)
    {
        camera = by;
        DirectionalLight.Find(camera, lights);
        Gather(camera);
        NoteSurroundings(camera);
    }

    /// <summary>Draws into the target in use, as does the next.</summary>
    public void DrawSolid(bool shadows)
    {
        shadows &= lights is [{ CastsShadow: true, Direction.Y: < -0.1f }, ..];
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.SetCullFace(CullFront);
        Run(solid, surfaces.Begin(camera!, common, shadows ? ShaderWords.GROUND : ShaderWords.None));
        if (shadows) DrawShadows();
        Rlgl.SetCullFace(CullBack);
        outlines.Begin(camera!, common);
        // Their own width hides a little more.
        foreach (var seen in standing)
            if (seen.Renderer.HasOutline) Draw(seen, outlines, pixels: 4);
        Leave();
    }

    public void DrawSeeThrough()
    {
        if (clear.Count == 0) return;
        Rlgl.EnableDepthTest();
        Rlgl.SetCullFace(CullFront);
        var pass = surfaces.Begin(camera!, common);
        foreach (var seen in clear)
        {
            pass.Mix(seen.Renderer.Material?.Blend ?? Blend.Normal);
            // Its own far side must not shine through, so each thing first only notes how near it is.
            if (seen.Renderer.HidesItself)
            {
                Rlgl.ColorMask(false, false, false, false);
                Draw(seen, pass);
                Rlgl.ColorMask(true, true, true, true);
            }
            Draw(seen, pass);
        }
        Leave();
    }

    /// <summary>Puts everything back as Raylib and the interface expect it.</summary>
    static void Leave()
    {
        Rlgl.SetCullFace(CullBack);
        Painter.UseRaylibsBlend();
        Rlgl.DisableDepthTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }

    void Run(List<(float, WorldRenderer)> seen, WorldPass pass)
    {
        foreach (var one in seen) Draw(one, pass);
    }

    /// <param name="pixels">How far the shape may be from the truth.</param>
    void Draw((float Depth, WorldRenderer Renderer) seen, WorldPass pass, float pixels = 2f)
    {
        pass.Tolerance = seen.Depth * pixelSize * pixels;
        seen.Renderer.Draw(pass);
    }

    /// <summary>The floor's opacity tells how much of it shows through a shadow. The first shadow on a place fills it up, so a second one changes nothing.</summary>
    void DrawShadows()
    {
        const int Zero = 0, One = 1, TargetAlpha = 0x304, OneMinusTargetAlpha = 0x305, Add = 0x8006;
        // They need no depths. Changing the target also lets software drawing begin with what it has, while the rest is still being told.
        var target = Painter.Target;
        Painter.Use(target, colorOnly: true);
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendFactorsSeparate(OneMinusTargetAlpha, TargetAlpha, One, Zero, Add, Add);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
        Rlgl.DisableDepthTest();
        float most = Atmosphere.Of(camera!).ShadowDistance;
        shades.Begin(camera!, common);
        foreach (var seen in casting)
            if (seen.Depth <= most) Draw(seen, shades, pixels: 8);
        Painter.Use(target);
        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
    }

    void Gather(Camera camera)
    {
        solid.Clear();
        clear.Clear();
        standing.Clear();
        casting.Clear();
        float floor = Atmosphere.Of(camera).Ground + 0.1f;
        var view = camera.View;
        var sight = new Frustum(camera);
        pixelSize = sight.Height * 2 / MathF.Max(camera.Pixels.Y, MinHeight);
        // For each metre that something is high, its shadow is so long.
        var shadow = lights is [{ CastsShadow: true, Direction: { Y: < -0.1f } way }, ..] ? new Vector3(way.X, 0, way.Z) / -way.Y : Vector3.Zero;
        foreach (var renderer in WorldRenderer.Running)
        {
            if ((camera.Layers >> renderer.Object.Layer & 1) == 0) continue;
            var room = renderer.Reach;
            float depth = Vector3.Transform(room.Center, view).Z, rise = room.Max.Y - floor;
            bool isSeen = sight.Meets(room);
            if (renderer.IsSeeThrough)
            {
                if (isSeen) clear.Add((depth, renderer));
                continue;
            }
            if (isSeen) solid.Add((depth, renderer));
            if (isSeen && rise > 0) standing.Add((depth, renderer));
            if (renderer.CastsShadow && rise > 0 && sight.Meets(Shadow(room, shadow * rise, floor))) casting.Add((depth, renderer));
        }
        solid.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        clear.Sort(static (a, b) => b.Depth.CompareTo(a.Depth));
    }

    /// <summary>The part of the floor that a thing may darken.</summary>
    static Box Shadow(Box room, Vector3 way, float floor)
    {
        Vector3 low = room.Min with { Y = floor }, high = room.Max with { Y = floor };
        return new Box(low, high) + new Box(low + way, high + way);
    }

    void NoteSurroundings(Camera camera)
    {
        var main = lights.Count > 0 ? lights[0] : null;
        var fill = lights.Count > 1 ? lights[1] : null;
        var air = Atmosphere.Of(camera);
        common.Set("ViewProjection", camera.View * camera.Projection);
        var shown = camera.Target == null ? camera.Pixels : camera.Pixels / camera.Resolution;
        common.Set("PixelSize", new Vector2(2) / shown * MathF.Max(1, shown.Y / Screen.CanvasSize.Y));
        common.Set("Behind", camera.Near * 0.014f);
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
    }
}
