using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Leans the heads of people back. The camera looks down from above and would see only their hair instead of their faces.</summary>
sealed class HeadLean
{
    /// <summary>The angle by which heads lean back, divided by the angle at which the camera looks down.</summary>
    const float LeanPerCameraAngle = 0.45f;

    /// <summary>The object that leans the head. It is the new parent of the neck bone.</summary>
    readonly SceneObject joint;
    /// <summary>The position that the neck bone had relative to its original parent, before <see cref="joint"/> became its parent.</summary>
    readonly Vector3 neckPosition;

    HeadLean(SceneObject bone)
    {
        neckPosition = bone.Position;
        // Create a parent object for the neck bone, and lean the head with it, because animations already rotate the bone itself.
        joint = new SceneObject("HeadLean", bone.Parent);
        bone.SetParent(joint, keepWorld: false);
    }

    public static HeadLean? Of(SceneObject figure) => figure.Find("PG_Neck") is { } bone ? new(bone) : null;

    public void Follow(SceneObject camera)
    {
        var viewDirection = Vector3.Transform(Vector3.UnitZ, camera.WorldRotation);
        float downwardAngle = MathF.Asin(-viewDirection.Y);
        var rightOfCamera = Vector3.Transform(Vector3.UnitX, camera.WorldRotation);
        var worldLean = Quaternion.CreateFromAxisAngle(rightOfCamera, downwardAngle * LeanPerCameraAngle);
        joint.LocalTransform = RotateAround(neckPosition, ToLocal(worldLean, joint.Parent!));
    }

    /// <summary>Converts a rotation from the coordinates of the world to those of an object.</summary>
    static Quaternion ToLocal(Quaternion worldRotation, SceneObject parent)
    {
        var parentRotation = parent.WorldRotation;
        return Quaternion.Inverse(parentRotation) * worldRotation * parentRotation;
    }

    /// <summary>Returns the transform that rotates an object around a point, so that this point stays in its place.</summary>
    static Transform RotateAround(Vector3 point, Quaternion rotation)
    {
        var movedPoint = Vector3.Transform(point, rotation);
        return new(point - movedPoint, rotation, Vector3.One);
    }
}
