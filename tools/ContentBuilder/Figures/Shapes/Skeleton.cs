using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Shapes;

/// <summary>The two bones that a point of the surface follows. "WeightA" is how much it follows the first, from 0 to 1; the rest is for the second.</summary>
record struct Hold(int A, int B, float WeightA);

/// <summary>The bones of a figure, placed by the positions of their joints in the resting figure. A parent must be added before its children.</summary>
sealed class Skeleton
{
    readonly List<ModelBone> bones = [];
    readonly List<Vector3> joints = [];

    public IReadOnlyList<ModelBone> Bones => bones;
    public int Find(string name) => bones.FindIndex(b => b.Name == name) is >= 0 and var at ? at
        : throw new ArgumentException($"There is no bone \"{name}\".");
    public Vector3 Joint(string name) => joints[Find(name)];

    public Skeleton Add(string name, string parent, float x, float y, float z, Quaternion? turn = null)
    {
        int above = parent == "" ? -1 : Find(parent);
        var at = new Vector3(x, y, z);
        // Ignore the parent's turn. That is correct, because a bone below a turned one has its joint at the same place.
        bones.Add(new(name, above, new(above < 0 ? at : at - joints[above], turn ?? Quaternion.Identity, Vector3.One)));
        joints.Add(at);
        return this;
    }

    /// <summary>Returns a function that lets all points follow one bone.</summary>
    public Func<Vector3, Hold> Follow(string bone)
    {
        int at = Find(bone);
        return _ => new(at, at, 1);
    }

    /// <summary>
    /// Returns a function that lets points follow the upper bone as far as the joint of the lower bone, and the lower bone from there on. The change at the
    /// joint is gradual.
    /// </summary>
    public Func<Vector3, Hold> Bend(string upper, string lower, float softness = 0.05f)
    {
        int a = Find(upper);
        int b = Find(lower);
        var along = Vector3.Normalize(joints[b] - joints[a]);
        return point => new(a, b, 1 - SmoothStep(Vector3.Dot(point - joints[b], along) / softness / 2 + 0.5f));
    }

    /// <summary>Returns the position of a bone in one frame of a clip, relative to the whole figure.</summary>
    public Matrix4x4 MatrixOf(int at, IReadOnlyList<ClipTrack> clip, int frame)
    {
        if (at < 0) return Matrix4x4.Identity;
        var bone = bones[at];
        var place = clip.FirstOrDefault(t => t.Bone == bone.Name)?.Transforms[frame] ?? bone.Rest;
        return ModelPainter.ToMatrix(place) * MatrixOf(bone.Parent, clip, frame);
    }

    static float SmoothStep(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - 2 * t);
    }
}
