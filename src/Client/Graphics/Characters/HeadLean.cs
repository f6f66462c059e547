using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Leans the heads of people back. The camera looks down from above and would see only their hair instead of their faces.</summary>
sealed class HeadLean
{
    /// <summary>By how much heads lean back, as a share of the angle at which the camera looks down.</summary>
    const float Share = 0.45f;

    readonly SceneObject joint;
    readonly Vector3 neck;

    HeadLean(SceneObject bone)
    {
        // Lean the head with an extra object above the neck bone, because movements already turn the bone itself.
        neck = bone.Position;
        joint = new SceneObject("HeadLean", bone.Parent);
        bone.SetParent(joint, keepWorld: false);
    }

    public static HeadLean? Of(SceneObject figure) => figure.Find("PG_Neck") is { } bone ? new(bone) : null;

    public void Follow(SceneObject camera)
    {
        float down = -Vector3.Transform(Vector3.UnitZ, camera.WorldRotation).Y;
        var around = Quaternion.CreateFromAxisAngle(Vector3.Transform(Vector3.UnitX, camera.WorldRotation), MathF.Asin(down) * Share);
        var above = joint.Parent!.WorldRotation;
        var turn = Quaternion.Inverse(above) * around * above;
        joint.Place = new(neck - Vector3.Transform(neck, turn), turn, Vector3.One);
    }
}
