using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Leans the heads of people back. The camera looks down from above and would see only their hair instead of their faces.</summary>
sealed class HeadLean
{
    /// <summary>The angle by which heads lean back, divided by the angle at which the camera looks down.</summary>
    const float LeanPerCameraAngle = 0.45f;

    readonly SceneObject joint;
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
        // Convert the lean from the world's coordinates to those of the joint's parent.
        var parentRotation = joint.Parent!.WorldRotation;
        var lean = Quaternion.Inverse(parentRotation) * worldLean * parentRotation;
        // The rotation also moves the neck. Move the joint back by the same distance, so that the neck stays in its place.
        var movedNeck = Vector3.Transform(neckPosition, lean);
        joint.LocalTransform = new(neckPosition - movedNeck, lean, Vector3.One);
    }
}
