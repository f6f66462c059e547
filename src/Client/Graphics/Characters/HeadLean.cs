using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Seen from above, people would show nothing but hair. Their heads lean back from the camera, so that one sees their faces.</summary>
sealed class HeadLean
{
    /// <summary>Of the angle from which the camera looks down.</summary>
    const float Share = 0.45f;

    readonly SceneObject joint;
    readonly Vector3 neck;

    HeadLean(SceneObject bone)
    {
        // Movements turn the neck itself.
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
