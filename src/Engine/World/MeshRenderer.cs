using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Something that cameras see.</summary>
public abstract class WorldRenderer : Component
{
    static readonly List<WorldRenderer> running = [];
    internal static IReadOnlyList<WorldRenderer> Running => running;

    public Material? Material { get; set; }

    /// <summary>Values for this one alone, on top of its material's. None takes them off again.</summary>
    [NotAuthored] public ShaderValues? Overrides { get; set; }

    public bool CastsShadow { get; set; }

    /// <summary>The room it takes up in the world.</summary>
    public abstract Box Extent { get; }

    /// <summary>All that may be seen of it, however it moves.</summary>
    internal virtual Box Reach => Extent;

    /// <summary>Drawn after the solid things, the farthest first.</summary>
    internal virtual bool IsSeeThrough => Material is { SeeThrough: true } or { Blend: not Blend.Normal }
        || (Overrides?.Find<Vector4>("_Visible") ?? Material?.Values.Find<Vector4>("_Visible")) is { W: < 1 };

    /// <summary>Seen through, it shows only its near side.</summary>
    internal virtual bool HidesItself => false;

    internal bool HasOutline => Material?.Values.Find<float>("_Outline") != 0;

    internal abstract void Draw(WorldPass pass);

    protected override void OnEnable() => running.Add(this);
    protected override void OnDisable() => running.Remove(this);
}

/// <summary>Shows a mesh where its object is, or bent by a skeleton.</summary>
public sealed class MeshRenderer : WorldRenderer
{
    public MeshRenderer() => CastsShadow = true;

    public Mesh? Mesh { get; set; }

    /// <summary>The objects that carry the mesh along, in the order its corners count them.</summary>
    public SceneObject[] Bones { get; set; } = [];

    /// <summary>From the mesh into each bone's own space, in the resting figure.</summary>
    public Matrix4x4[] IntoBones { get; set; } = [];

    /// <summary>Whoever falls or leaps leaves his usual room.</summary>
    internal override Box Reach
    {
        get
        {
            var room = Extent;
            var leap = new Vector3(Bones.Length > 1 ? MathF.Max(room.Size.X, MathF.Max(room.Size.Y, room.Size.Z)) / 2 : 0);
            return new(room.Min - leap, room.Max + leap);
        }
    }

    internal override bool HidesItself => Material is null or { Blend: Blend.Normal };

    /// <summary>For a skeleton, the room that it may stretch to.</summary>
    public override Box Extent
    {
        get
        {
            if (Mesh == null) return new(Object.WorldPosition, Object.WorldPosition);
            if (Bones.Length == 0) return Mesh.Extent.In(Object.ToWorld);
            if (Bones.Length == 1) return Mesh.Extent.In(IntoBones[0] * Bones[0].ToWorld);
            var room = Mesh.Extent;
            return new Box(room.Min - room.Size / 4, room.Max + room.Size / 4).In(Object.ToWorld);
        }
    }

    /// <summary>Where the mesh's corners are in the world, as the skeleton bends it now.</summary>
    public IEnumerable<Vector3> Corners
    {
        get
        {
            if (Mesh == null) return [];
            if (Bones.Length == 0) return Mesh.Vertices.ToArray().Select(corner => Vector3.Transform(corner.Position, Object.ToWorld));
            var places = IntoBones.Zip(Bones, (into, bone) => into * bone.ToWorld).ToArray();
            Vector3 At(Vector3 corner, int bone) => Vector3.Transform(corner, places[places.Length == 1 ? 0 : bone]);
            return Mesh.Vertices.ToArray().Select(corner => Vector3.Lerp(At(corner.Position, corner.BoneB), At(corner.Position, corner.BoneA), corner.WeightA));
        }
    }

    internal override void Draw(WorldPass pass)
    {
        if (Mesh == null) return;
        pass.Use(this, Bones.Length > 1);
        if (Bones.Length == 0) pass.SendPlaces([Object.ToWorld]);
        else
        {
            Span<Matrix4x4> places = stackalloc Matrix4x4[Bones.Length];
            for (int i = 0; i < places.Length; i++) places[i] = IntoBones[i] * Bones[i].ToWorld;
            pass.SendPlaces(places);
        }
        // What a large figure strays shows larger too.
        Mesh.Draw(pass.Tolerance / Object.WorldScale.Y);
    }
}
