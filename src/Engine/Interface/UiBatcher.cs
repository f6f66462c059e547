using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>Draws a canvas in few draw calls. Graphics with the same settings share a call, unless another graphic lies between them.</summary>
sealed class UiBatcher
{
    /// <summary>How many earlier batches are tried before a graphic gets a batch of its own.</summary>
    const int MaxBatchesCompared = 24;

    public static UiBatcher Shared { get; } = new();

    readonly List<QuadBatch> batches = [];
    /// <summary>How many of the batches are in use. The others are kept for later frames.</summary>
    int usedCount;

    /// <summary>The batches that were drawn last.</summary>
    internal ReadOnlySpan<QuadBatch> Drawn => CollectionsMarshal.AsSpan(batches)[..usedCount];

    public void Draw(SceneObject root, ScreenArea area, RenderTarget? target)
    {
        usedCount = 0;
        var (alpha, clip) = InheritedSettings(root, area);
        AddTree(root, alpha, clip, clip);
        QuadRenderer.Draw(Drawn, area, target);
    }

    /// <summary>Returns the opacity and the clip area that a canvas inside another one gets from the objects around it.</summary>
    static (float Alpha, Vector4 Clip) InheritedSettings(SceneObject root, ScreenArea area)
    {
        float alpha = 1;
        // A clip area consists of left, bottom, right and top.
        var clip = new Vector4(area.Min, area.Max.X, area.Max.Y);
        for (var ancestor = root.Parent; ancestor?.Rect != null; ancestor = ancestor.Parent)
        {
            if (ancestor.Rect.Group is { IsRunning: true } group) alpha *= group.Alpha;
            if (ancestor.Rect.Clip is { IsRunning: true }) clip = Intersect(clip, ancestor);
        }
        return (alpha, clip);
    }

    /// <summary>Adds the graphics of an object and of everything below it to the batches.</summary>
    /// <param name="clip">The area outside of which these graphics are not drawn.</param>
    void AddTree(SceneObject current, float alpha, Vector4 clip, Vector4 canvasArea)
    {
        var rect = current.Rect!;
        if (rect.Group is { IsRunning: true } group) alpha = group.IgnoresParents ? group.Alpha : alpha * group.Alpha;
        if (alpha <= 0.001f) return;
        bool hasSmallerClip = clip != canvasArea;
        if (rect.Graphic is { IsRunning: true } graphic) Add(graphic, current.ToWorld, alpha, clip, hasSmallerClip);
        if (rect.Clip is { IsRunning: true }) clip = Intersect(clip, current);
        // A clip area consists of left, bottom, right and top.
        bool isClipEmpty = clip.X >= clip.Z || clip.Y >= clip.W;
        if (isClipEmpty) return;
        var children = current.Children;
        for (int i = 0; i < children.Count; i++)
            if (InterfaceTree.IsShown(children[i]) && !InterfaceTree.IsCanvas(children[i])) AddTree(children[i], alpha, clip, canvasArea);
    }

    void Add(Graphic graphic, in Matrix4x4 toWorld, float alpha, Vector4 clip, bool needsClipping)
    {
        var mesh = graphic.Mesh;
        if (mesh.Count == 0) return;
        var (min, max) = Bounds(graphic.Extent, toWorld);
        // The four numbers of the clip area are left, bottom, right and top.
        bool isOutside = max.X <= clip.X || max.Y <= clip.Y || min.X >= clip.Z || min.Y >= clip.W;
        if (isOutside) return;
        // A graphic inside its clip area needs no clipping. So it can share a batch with graphics that have other clip areas.
        bool isInside = min.X >= clip.X && min.Y >= clip.Y && max.X <= clip.Z && max.Y <= clip.W;
        if (isInside) needsClipping = false;
        var batch = FindOrAddBatch(graphic.Texture, graphic.Material, needsClipping ? clip : null, min, max);
        Append(batch, mesh.Vertices, toWorld, alpha);
        (batch.Min, batch.Max) = (Vector2.Min(batch.Min, min), Vector2.Max(batch.Max, max));
    }

    /// <summary>Returns the batch for a graphic: an earlier one that can take it, or a new one.</summary>
    QuadBatch FindOrAddBatch(Texture texture, Material? material, Vector4? clip, Vector2 min, Vector2 max)
    {
        for (int i = usedCount - 1; i >= 0 && i >= usedCount - MaxBatchesCompared; i--)
        {
            var earlier = batches[i];
            if (earlier.Texture == texture && earlier.Material == material && earlier.Clip == clip) return earlier;
            // Do not look at even earlier batches: the graphic covers this batch, so it must be drawn after it.
            if (earlier.Overlaps(min, max)) break;
        }
        var batch = TakeUnusedBatch();
        batch.Texture = texture;
        batch.Material = material;
        batch.Clip = clip;
        batch.Min = min;
        batch.Max = max;
        batch.Count = 0;
        return batch;
    }

    QuadBatch TakeUnusedBatch()
    {
        if (usedCount == batches.Count) batches.Add(new());
        return batches[usedCount++];
    }

    /// <summary>Adds the vertices of a graphic to a batch.</summary>
    static void Append(QuadBatch batch, ReadOnlySpan<QuadVertex> vertices, in Matrix4x4 toWorld, float alpha)
    {
        int end = batch.Count + vertices.Length;
        if (end > batch.Vertices.Length) Array.Resize(ref batch.Vertices, Math.Max(end, batch.Vertices.Length * 2));
        var into = batch.Vertices.AsSpan(batch.Count, vertices.Length);
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly var source = ref vertices[i];
            uint color = alpha >= 1 ? source.Color : Fade(source.Color, alpha);
            into[i] = new(Vector3.Transform(source.Position, toWorld), source.Uv, color);
        }
        batch.Count = end;
    }

    /// <summary>Returns a packed colour with a lower opacity. Also lowers red, green and blue, because the alpha is premultiplied.</summary>
    static uint Fade(uint color, float alpha)
    {
        uint rate = (uint)(alpha * 256);
        uint even = ((color & 0x00FF00FF) * rate >> 8) & 0x00FF00FF;
        uint odd = ((color >> 8) & 0x00FF00FF) * rate & 0xFF00FF00;
        return even | odd;
    }

    /// <summary>Returns the part of a clip area that is inside the rectangle of a mask.</summary>
    static Vector4 Intersect(Vector4 clip, SceneObject mask)
    {
        var rect = mask.Rect!;
        var (min, max) = Bounds((rect.Min, rect.Min + rect.Size), mask.ToWorld);
        return new(MathF.Max(clip.X, min.X), MathF.Max(clip.Y, min.Y), MathF.Min(clip.Z, max.X), MathF.Min(clip.W, max.Y));
    }

    /// <summary>Returns the axis-aligned bounds, on the canvas, of a rectangle in an object's own space. The object may be turned.</summary>
    static (Vector2 Min, Vector2 Max) Bounds((Vector2 Min, Vector2 Max) extent, in Matrix4x4 toWorld)
    {
        var a = Vector2.Transform(extent.Min, toWorld);
        var b = Vector2.Transform(extent.Max, toWorld);
        var c = Vector2.Transform(new(extent.Min.X, extent.Max.Y), toWorld);
        var d = Vector2.Transform(new(extent.Max.X, extent.Min.Y), toWorld);
        return (Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }
}
