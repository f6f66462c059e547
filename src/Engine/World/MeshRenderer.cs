using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A component that cameras can see, such as a mesh or particles.</summary>
public abstract class WorldRenderer : Component
{
    static readonly List<WorldRenderer> running = [];
    internal static IReadOnlyList<WorldRenderer> Running => running;

    public Material? Material { get; set; }

    /// <summary>Shader values for this component alone. They replace the values of its material. null if there are none.</summary>
    [NotAuthored] public ShaderValues? Overrides { get; set; }

    public bool CastsShadow { get; set; }

    /// <summary>The component's bounding box in the world.</summary>
    public abstract Box Bounds { get; }

    /// <summary>The box for the decision whether a camera sees the component. It can be larger than <see cref="Bounds"/>.</summary>
    internal virtual Box CullingBounds => Bounds;

    /// <summary>Whether the component is transparent, and so must be drawn after the opaque ones.</summary>
    internal virtual bool IsTransparent
    {
        get
        {
            if (Material is { SeeThrough: true } or { Blend: not Blend.Normal }) return true;
            var color = Overrides?.Find<Vector4>("_Visible") ?? Material?.Values.Find<Vector4>("_Visible");
            return color is { W: < 1 };
        }
    }

    /// <summary>Whether the back of a transparent component stays invisible, instead of shining through its front.</summary>
    internal virtual bool HidesItself => false;

    internal bool HasOutline => Material?.Values.Find<float>("_Outline") != 0;

    internal abstract void Draw(WorldPass pass);

    protected override void OnEnable() => running.Add(this);
    protected override void OnDisable() => running.Remove(this);
}

/// <summary>Shows a mesh at the position of its object. A mesh with a skeleton is bent by its bones.</summary>
public sealed class MeshRenderer : WorldRenderer
{
    public MeshRenderer() => CastsShadow = true;

    public Mesh? Mesh { get; set; }

    /// <summary>The bones that move the mesh. Empty if the mesh only follows its own object.</summary>
    public SceneObject[] Bones { get; set; } = [];

    /// <summary>The inverse bind matrix of each bone. It converts points of the mesh in its bind pose into the bone's own space.</summary>
    public Matrix4x4[] InverseBindMatrices { get; set; } = [];

    /// <summary>The box for deciding whether a camera sees the mesh. It is larger for figures, which can fall or jump.</summary>
    internal override Box CullingBounds
    {
        get
        {
            var bounds = Bounds;
            if (Bones.Length <= 1) return bounds;
            float longestSide = MathF.Max(bounds.Size.X, MathF.Max(bounds.Size.Y, bounds.Size.Z));
            var margin = new Vector3(longestSide / 2);
            return new(bounds.Min - margin, bounds.Max + margin);
        }
    }

    internal override bool HidesItself => Material is null or { Blend: Blend.Normal };

    /// <summary>The mesh's bounding box in the world, enlarged if there are several bones, because figures stretch.</summary>
    public override Box Bounds
    {
        get
        {
            if (Mesh == null) return new(Object.WorldPosition, Object.WorldPosition);
            if (Bones.Length == 0) return Mesh.Bounds.In(Object.ToWorld);
            if (Bones.Length == 1) return Mesh.Bounds.In(InverseBindMatrices[0] * Bones[0].ToWorld);
            var bounds = Mesh.Bounds;
            return new Box(bounds.Min - bounds.Size / 4, bounds.Max + bounds.Size / 4).In(Object.ToWorld);
        }
    }

    /// <summary>The positions of all vertices in the world, in the current pose of the skeleton.</summary>
    public IEnumerable<Vector3> Corners
    {
        get
        {
            if (Mesh == null) return [];
            if (Bones.Length == 0) return Mesh.Vertices.ToArray().Select(corner => Vector3.Transform(corner.Position, Object.ToWorld));
            // These matrices move the vertices of each bone from the bind pose to the current pose.
            var boneMatrices = InverseBindMatrices.Zip(Bones, (toBone, bone) => toBone * bone.ToWorld).ToArray();
            // Each vertex follows two bones: the first one with its weight, and the second one with the rest.
            return Mesh.Vertices.ToArray().Select(vertex => Vector3.Lerp(Moved(vertex, vertex.BoneB), Moved(vertex, vertex.BoneA), vertex.WeightA));

            Vector3 Moved(ModelVertex vertex, int bone) => Vector3.Transform(vertex.Position, boneMatrices[boneMatrices.Length == 1 ? 0 : bone]);
        }
    }

    internal override void Draw(WorldPass pass)
    {
        if (Mesh == null) return;
        // With only one bone, all vertices move in the same way, so the shader needs no skeleton.
        bool hasSkeleton = Bones.Length > 1;
        pass.SetMaterial(this, hasSkeleton);
        if (Bones.Length == 0) pass.SendMatrices([Object.ToWorld]);
        else
        {
            Span<Matrix4x4> matrices = stackalloc Matrix4x4[Bones.Length];
            for (int i = 0; i < matrices.Length; i++) matrices[i] = InverseBindMatrices[i] * Bones[i].ToWorld;
            pass.SendMatrices(matrices);
        }
        // Convert the allowed difference between the full and a simpler mesh from metres in the world to units of the mesh.
        float maxDifference = pass.MaxMeshDifference / Object.WorldScale.Y;
        Mesh.Draw(maxDifference);
    }
}
