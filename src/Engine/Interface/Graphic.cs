using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Something visible on the interface. It builds a mesh in its rectangle's coordinates, which is kept until it is marked dirty or changes size.</summary>
public abstract class Graphic : Component
{
    readonly UiMesh mesh = new();
    Vector2 builtSize = new(float.NaN);
    bool dirty = true;
    Color color = Color.White;

    public Color Color
    {
        get => color;
        set { if (color != value) { color = value; MarkDirty(); } }
    }

    /// <summary>Multiplied onto the colour by the control that owns the graphic.</summary>
    [NotAuthored]
    public Color Tint
    {
        get => tint;
        set { if (tint != value) { tint = value; MarkDirty(); } }
    }
    Color tint = Color.White;

    /// <summary>What the mesh is to be coloured with.</summary>
    protected Color ShownColor => color * tint;

    /// <summary>Takes touches. Graphics without it let them through.</summary>
    public bool HitTarget { get; set; } = true;
    /// <summary>There is nothing of it in the corners of its rectangle.</summary>
    public bool IsRound { get; set; }
    /// <summary>Whether it does so at the moment.</summary>
    protected internal virtual bool TakesHits => HitTarget;
    public Material? Material { get; set; }
    public virtual Texture Texture => Texture.White;

    /// <summary>Told each time the mesh has become stale.</summary>
    public event Action? BecameDirty;

    public UiRect Rect => Object.Rect!;

    /// <summary>The size its content needs, at a given width or (0) at any.</summary>
    public virtual Vector2 Measure(float width) => Vector2.Zero;

    public void MarkDirty()
    {
        if (dirty) return;
        dirty = true;
        BecameDirty?.Invoke();
    }

    internal UiMesh Mesh
    {
        get
        {
            var size = Rect.Size;
            if (dirty || size != builtSize || IsStale)
            {
                dirty = false;
                builtSize = size;
                mesh.Clear();
                Populate(mesh);
                foreach (var component in Object.Components)
                    if (component is IMeshEffect effect && component.Enabled) effect.ModifyMesh(mesh);
                MeasureMesh();
            }
            return mesh;
        }
    }

    /// <summary>The corners of all that is drawn, in the rectangle's coordinates.</summary>
    internal (Vector2 Min, Vector2 Max) Extent { get; private set; }

    /// <summary>Something outside the graphic has changed that its mesh rests on.</summary>
    private protected virtual bool IsStale => false;

    protected abstract void Populate(UiMesh mesh);

    private protected override void OnAttach() => Object.NeedRect().Graphic = this;

    void MeasureMesh()
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (ref var vertex in mesh.Vertices)
        {
            var at = new Vector2(vertex.Position.X, vertex.Position.Y);
            (min, max) = (Vector2.Min(min, at), Vector2.Max(max, at));
        }
        Extent = (min, max);
    }
}

/// <summary>Opacity and touch for an object with all below it.</summary>
public sealed class AlphaGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Graphics inside take touches.</summary>
    public bool TakesHits { get; set; } = true;

    /// <summary>Tells at which points of the canvas touches go through all of it; nowhere without this.</summary>
    [NotAuthored] public Func<Vector2, bool>? Spares { get; set; }

    /// <summary>Groups further up have no say here.</summary>
    public bool IgnoresParents { get; set; }

    private protected override void OnAttach() => Object.NeedRect().Group = this;
}

/// <summary>Cuts off whatever lies outside the object's rectangle, for the eye and for touches.</summary>
public sealed class ClipMask : Component
{
    private protected override void OnAttach() => Object.NeedRect().Clip = this;
}
