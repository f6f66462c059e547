using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>Draws what a camera sees of the world: first the opaque objects, and then the transparent ones.</summary>
sealed class WorldPainter
{
    // Raylib can skip one side of all surfaces. These are its ids for the skipped side.
    const int InnerSides = 0, OuterSides = 1;

    public static WorldPainter Shared { get; } = new();

    readonly List<(float Depth, WorldRenderer Renderer)> opaque = [];
    readonly List<(float Depth, WorldRenderer Renderer)> transparent = [];

    /// <summary>The visible opaque objects that rise above the floor. Only these have outlines.</summary>
    readonly List<(float Depth, WorldRenderer Renderer)> outlined = [];
    /// <summary>The objects whose shadows may be visible.</summary>
    readonly List<(float Depth, WorldRenderer Renderer)> shadowCasters = [];

    /// <summary>In images below this height in pixels, meshes are as detailed as at this height. Otherwise small parts would disappear.</summary>
    const float MinDetailHeight = 960;

    /// <summary>The size in metres that a pixel covers at a distance of one metre from the camera.</summary>
    float pixelSize;

    readonly WorldPass surfacePass = new(PassKind.Surface), outlinePass = new(PassKind.Outline), shadowPass = new(PassKind.Shadow);
    readonly List<DirectionalLight> lights = [];
    readonly ShaderValues common = new();
    Camera? camera;

    /// <summary>Finds the objects and the lights that a camera needs. Called before drawing.</summary>
    public void Prepare(Camera viewer)
    {
        camera = viewer;
        DirectionalLight.Find(camera, lights);
        FindVisible(camera);
        SetCommonValues(camera);
    }

    /// <summary>Draws the opaque objects with their outlines into the current render target.</summary>
    /// <param name="shadows">Whether to draw shadows too.</param>
    public void DrawOpaque(bool shadows)
    {
        // The main light is the strongest one. It only casts shadows on the floor if it comes from above.
        var mainLight = lights.Count > 0 ? lights[0] : null;
        bool isLightFromAbove = mainLight != null && mainLight.Direction.Y < -0.1f;
        bool hasShadows = shadows && isLightFromAbove && mainLight!.CastsShadow;
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.SetCullFace(InnerSides);
        // With GROUND, the shader stores in each pixel of the floor how dark a shadow makes it. DrawShadows needs that.
        var features = hasShadows ? ShaderFeatures.GROUND : ShaderFeatures.None;
        DrawAll(opaque, surfacePass.Begin(camera!, common, features));
        if (hasShadows) DrawShadows();
        DrawOutlines();
        RestoreState();
    }

    /// <summary>Draws the inner sides of slightly larger copies, which are visible around the objects as outlines.</summary>
    void DrawOutlines()
    {
        Rlgl.SetCullFace(OuterSides);
        outlinePass.Begin(camera!, common);
        // Draw outlines from simpler meshes than surfaces, because the difference is not visible.
        foreach (var seen in outlined)
            if (seen.Renderer.HasOutline) Draw(seen, outlinePass, maxPixelError: 4);
    }

    /// <summary>Draws the transparent objects into the current render target.</summary>
    public void DrawTransparent()
    {
        if (transparent.Count == 0) return;
        Rlgl.EnableDepthTest();
        Rlgl.SetCullFace(InnerSides);
        var pass = surfacePass.Begin(camera!, common);
        foreach (var seen in transparent)
        {
            pass.SetBlend(seen.Renderer.Material?.Blend ?? Blend.Normal);
            // First draw the object into the depth buffer alone. This keeps its own far side from shining through.
            if (seen.Renderer.HidesItself)
            {
                Rlgl.ColorMask(false, false, false, false);
                Draw(seen, pass);
                Rlgl.ColorMask(true, true, true, true);
            }
            Draw(seen, pass);
        }
        RestoreState();
    }

    /// <summary>Sets the graphics card back to the state that Raylib and the interface need.</summary>
    static void RestoreState()
    {
        // Raylib's id for the back sides of surfaces, which it usually does not draw.
        const int BackSides = 1;
        Rlgl.SetCullFace(BackSides);
        Painter.UseRaylibsBlend();
        Rlgl.DisableDepthTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }

    void DrawAll(List<(float, WorldRenderer)> objects, WorldPass pass)
    {
        foreach (var seen in objects) Draw(seen, pass);
    }

    /// <summary>Draws one object.</summary>
    /// <param name="maxPixelError">How many pixels a simpler mesh may differ from the full one.</param>
    void Draw((float Depth, WorldRenderer Renderer) seen, WorldPass pass, float maxPixelError = 2f)
    {
        pass.MaxMeshDifference = seen.Depth * pixelSize * maxPixelError;
        seen.Renderer.Draw(pass);
    }

    /// <summary>Draws the shadows on the floor. Where two shadows overlap, the floor does not become darker.</summary>
    void DrawShadows()
    {
        var target = Painter.Target;
        // Draw without the depth buffer. Shadows do not need it, and this is faster on computers without a graphics card.
        Painter.SetTarget(target, colorOnly: true);
        Rlgl.EnableColorBlend();
        SetShadowBlending();
        Rlgl.DisableDepthTest();
        float maxDepth = Atmosphere.Of(camera!).ShadowDistance;
        shadowPass.Begin(camera!, common);
        foreach (var seen in shadowCasters)
            if (seen.Depth <= maxDepth) Draw(seen, shadowPass, maxPixelError: 8);
        Painter.SetTarget(target);
        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
    }

    static void SetShadowBlending()
    {
        const int Zero = 0, One = 1, TargetAlpha = 0x304, OneMinusTargetAlpha = 0x305, Add = 0x8006;
        // Darken the floor, and then set its alpha to 1. This marks it as dark, so that a second shadow does not darken it again.
        Rlgl.SetBlendFactorsSeparate(OneMinusTargetAlpha, TargetAlpha, One, Zero, Add, Add);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
    }

    /// <summary>Finds the objects that a camera sees, and sorts them by their distance.</summary>
    void FindVisible(Camera camera)
    {
        ClearLists();
        const float FloorThickness = 0.1f;
        float floor = Atmosphere.Of(camera).Ground + FloorThickness;
        var view = camera.View;
        var frustum = new Frustum(camera);
        pixelSize = frustum.HalfHeight * 2 / MathF.Max(camera.Pixels.Y, MinDetailHeight);
        var shadowPerMetre = ShadowPerMetre();
        foreach (var renderer in WorldRenderer.Running)
        {
            bool isInLayers = (camera.Layers >> renderer.Object.Layer & 1) != 0;
            if (!isInLayers) continue;
            var bounds = renderer.CullingBounds;
            float depth = Vector3.Transform(bounds.Center, view).Z;
            bool isSeen = frustum.Meets(bounds);
            bool isTransparent = renderer.IsTransparent;
            if (isSeen) (isTransparent ? transparent : opaque).Add((depth, renderer));
            // An object that is not higher than the floor has no outline and casts no shadow.
            float heightAboveFloor = bounds.Max.Y - floor;
            if (isTransparent || heightAboveFloor <= 0) continue;
            if (isSeen) outlined.Add((depth, renderer));
            if (!renderer.CastsShadow) continue;
            var shadowBounds = ShadowBounds(bounds, shadowPerMetre * heightAboveFloor, floor);
            if (frustum.Meets(shadowBounds)) shadowCasters.Add((depth, renderer));
        }
        opaque.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        transparent.Sort(static (a, b) => b.Depth.CompareTo(a.Depth));
    }

    void ClearLists()
    {
        opaque.Clear();
        transparent.Clear();
        outlined.Clear();
        shadowCasters.Clear();
    }

    /// <summary>Returns the vector along the shadow of an object that is one metre high; zero if there are no shadows.</summary>
    Vector3 ShadowPerMetre()
    {
        if (lights is not [{ CastsShadow: true, Direction: { Y: < -0.1f } lightDirection }, ..]) return Vector3.Zero;
        return new Vector3(lightDirection.X, 0, lightDirection.Z) / -lightDirection.Y;
    }

    /// <summary>Returns the part of the floor that an object's shadow may darken.</summary>
    /// <param name="toShadowEnd">The vector from the object to the end of its shadow.</param>
    static Box ShadowBounds(Box bounds, Vector3 toShadowEnd, float floor)
    {
        Vector3 low = bounds.Min with { Y = floor }, high = bounds.Max with { Y = floor };
        return new Box(low, high) + new Box(low + toShadowEnd, high + toShadowEnd);
    }

    /// <summary>Sets the uniforms that are the same for all objects that the camera draws.</summary>
    void SetCommonValues(Camera camera)
    {
        common.Set("ViewProjection", camera.View * camera.Projection);
        common.Set("PixelSize", OutlineUnitInClipSpace(camera));
        // Draw outlines a little farther away, so that they do not shine through the surface in front of them.
        common.Set("Behind", camera.Near * 0.014f);
        // The time begins again after an hour, because a large float is too inexact for smooth movements.
        common.Set("Time", (float)(Clock.Now % 3600));
        SetLights();
        SetAtmosphere(Atmosphere.Of(camera));
    }

    void SetLights()
    {
        // The strongest light comes first in the list.
        var mainLight = lights.Count > 0 ? lights[0] : null;
        var secondLight = lights.Count > 1 ? lights[1] : null;
        common.Set("MainDirection", -(mainLight?.Direction ?? Vector3.UnitZ));
        common.Set("MainColor", mainLight?.Strength ?? Vector3.Zero);
        common.Set("FillDirection", -(secondLight?.Direction ?? Vector3.UnitZ));
        common.Set("FillColor", secondLight?.Strength ?? Vector3.Zero);
    }

    void SetAtmosphere(Atmosphere air)
    {
        common.Set("Ambient", air.Ambient.Vector.AsVector3());
        common.Set("FogColor", air.FogColor.Vector.AsVector3());
        bool hasFog = air.FogEnd > air.FogStart;
        float fogPerMetre = hasFog ? 1 / (air.FogEnd - air.FogStart) : 0;
        common.Set("Fog", hasFog ? new Vector2(air.FogStart, fogPerMetre) : Vector2.Zero);
        common.Set("Ground", air.Ground);
        common.Set("ShadowColor", air.ShadowColor);
        common.Set("InkColor", air.InkColor);
    }

    /// <summary>Returns the width and the height of a canvas unit in clip space. The widths of outlines are given in canvas units.</summary>
    static Vector2 OutlineUnitInClipSpace(Camera camera)
    {
        // A render target can have more pixels than are visible later. Resolution is the factor between the two sizes.
        var visiblePixels = camera.Target == null ? camera.Pixels : camera.Pixels / camera.Resolution;
        // The widths of outlines are given in units of the canvas. Count a unit as at least one pixel, so that no outline is too thin.
        float pixelsPerUnit = MathF.Max(1, visiblePixels.Y / Screen.CanvasSize.Y);
        const float ImageSizeInClipSpace = 2;
        var pixelSize = new Vector2(ImageSizeInClipSpace) / visiblePixels;
        return pixelSize * pixelsPerUnit;
    }
}
