using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet.graphics;

// The colliders that detect touches on a model.
public partial class NormalModel
{
    public void SetupBoxCllider() => SetupBoxCllider(float.PositiveInfinity);

    /// <summary>Adds a box collider with a limited width, so that it does not react to touches on the ground beside a big monster.</summary>
    /// <param name="fSideLength">How far the box may extend from the middle of the model to each side, in metres.</param>
    public void SetupBigMonsterBoxCllider(float fSideLength) => SetupBoxCllider(fSideLength);

    /// <summary>Adds a capsule that moves with a bone. It stands upright while the bone does.</summary>
    public void SetupCapsuleCllider(string boneSymbol, Vector3 centerOffset, float height, float radius)
    {
        if (ModelObject.Find(boneSymbol) is { } bone)
            AddCollider(bone, new CapsuleCollider { Center = centerOffset, Height = height, Radius = radius });
    }

    public void SetupMeshCllider()
    {
        foreach (var renderer in renderers) AddCollider(renderer.Object, new MeshCollider());
    }

    /// <summary>Adds a box around the whole model. Only call this while the model still stands at the origin, where it was created.</summary>
    void SetupBoxCllider(float maxReach)
    {
        if (renderers.Count == 0) return;
        // Begin at the origin, where the model stands, so that the box always contains this point.
        Vector3 min = default, max = default;
        foreach (var renderer in renderers)
        {
            var box = renderer.Bounds;
            min = Vector3.Min(min, box.Min);
            max = Vector3.Max(max, box.Max);
        }
        // Cut the box off where it extends farther than maxReach to a side. Its height has no limit.
        var limit = new Vector3(maxReach, float.PositiveInfinity, maxReach);
        min = Vector3.Max(min, -limit);
        max = Vector3.Min(max, limit);
        AddCollider(ModelObject, new BoxCollider { Center = (min + max) / 2, Size = max - min });
    }

    void AddCollider(SceneObject to, Collider collider)
    {
        to.Add(collider);
        to.GetOrAdd<ColliderReferenceObject>().SetModelObject(this);
    }
}
