using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A visible part of the interface, such as a text. Its mesh is kept until it is marked as dirty or changes its size.</summary>
public abstract class Graphic : Component
{
    readonly UiMesh mesh = new();
    Vector2 builtSize = new(float.NaN);
    bool isDirty = true;
    Color color = Color.White;

    public Color Color
    {
        get => color;
        set { if (color != value) { color = value; MarkDirty(); } }
    }

    /// <summary>A colour that is multiplied with <see cref="Color"/>. The control that contains the graphic uses it to show its state.</summary>
    [NotAuthored]
    public Color Tint
    {
        get => tint;
        set { if (tint != value) { tint = value; MarkDirty(); } }
    }
    Color tint = Color.White;

    /// <summary>The colour for the mesh: <see cref="Color"/> multiplied with <see cref="Tint"/>.</summary>
    protected Color ShownColor => color * tint;

    /// <summary>Whether the graphic takes touches. Otherwise they go to what is below it.</summary>
    public bool HitTarget { get; set; } = true;
    /// <summary>Whether the graphic is round. The corners of its rectangle take no touches then.</summary>
    public bool IsRound { get; set; }
    /// <summary>Whether the graphic takes touches at the moment.</summary>
    protected internal virtual bool TakesHits => HitTarget;
    public Material? Material { get; set; }
    public virtual Texture Texture => Texture.White;

    /// <summary>Called when <see cref="MarkDirty"/> marks the mesh as outdated.</summary>
    public event Action? BecameDirty;

    public UiRect Rect => Object.Rect!;

    /// <summary>Returns the size that the content needs.</summary>
    /// <param name="width">The width at which a text breaks its lines; 0 for no limit.</param>
    public virtual Vector2 Measure(float width) => Vector2.Zero;

    /// <summary>Marks the mesh as outdated, so that it is built again before it is next drawn.</summary>
    public void MarkDirty()
    {
        if (isDirty) return;
        isDirty = true;
        BecameDirty?.Invoke();
    }

    /// <summary>The mesh of the graphic. If it is outdated, reading this property builds it again.</summary>
    internal UiMesh Mesh
    {
        get
        {
            var size = Rect.Size;
            if (isDirty || size != builtSize || IsStale)
            {
                isDirty = false;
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

    /// <summary>The lower left and the upper right corner of all that is drawn, in the coordinates of the rectangle.</summary>
    internal (Vector2 Min, Vector2 Max) Extent { get; private set; }

    /// <summary>Whether the mesh is outdated because something outside the graphic has changed, such as the size of the window.</summary>
    private protected virtual bool IsStale => false;

    /// <summary>Adds everything that the graphic shows to an empty mesh.</summary>
    protected abstract void Populate(UiMesh mesh);

    private protected override void OnAttach() => Object.GetOrAddRect().Graphic = this;

    void MeasureMesh()
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (ref var vertex in mesh.Vertices)
        {
            var corner = new Vector2(vertex.Position.X, vertex.Position.Y);
            (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        }
        Extent = (min, max);
    }
}

/// <summary>Sets the opacity of an object with everything below it, and whether they take touches.</summary>
public sealed class AlphaGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Whether the graphics inside the group take touches.</summary>
    public bool TakesHits { get; set; } = true;

    /// <summary>Returns true if a touch at this point goes through the object and its children to what lies behind them. null: no touch does.</summary>
    [NotAuthored] public Func<Vector2, bool>? LetsThrough { get; set; }

    /// <summary>Whether the opacity and the touch settings of the groups above this one do not apply to it.</summary>
    public bool IgnoresParents { get; set; }

    private protected override void OnAttach() => Object.GetOrAddRect().Group = this;
}

/// <summary>Clips all descendants of the object to its rectangle. Clipped parts take no touches either.</summary>
public sealed class ClipMask : Component
{
    private protected override void OnAttach() => Object.GetOrAddRect().Clip = this;
}
