using System.Numerics;

namespace Quorlane.Engine;

/// <summary>The part of the world that a camera sees. It tells which objects have to be drawn.</summary>
readonly struct Frustum
{
    /// <summary>The position of the camera.</summary>
    readonly Vector3 eye;
    /// <summary>The direction in which the camera looks.</summary>
    readonly Vector3 ahead;
    /// <summary>The normals of the four side planes. They point out of the visible part.</summary>
    readonly Vector3 rightNormal, leftNormal, topNormal, bottomNormal;
    readonly float near, far;

    public Frustum(Camera camera)
    {
        eye = camera.Object.WorldPosition;
        near = camera.Near;
        far = camera.Far;
        HalfHeight = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        var turn = camera.Object.WorldRotation;
        ahead = Vector3.Transform(Vector3.UnitZ, turn);
        Vector3 sideways = Vector3.Transform(Vector3.UnitX, turn), upwards = Vector3.Transform(Vector3.UnitY, turn);
        // At a distance of one metre, the camera sees this many metres to each side.
        float halfWidth = HalfHeight * camera.Pixels.X / camera.Pixels.Y;
        // Set the normals of the four side planes. They point out of the part of the world that the camera sees.
        rightNormal = sideways - ahead * halfWidth;
        leftNormal = -sideways - ahead * halfWidth;
        topNormal = upwards - ahead * HalfHeight;
        bottomNormal = -upwards - ahead * HalfHeight;
    }

    /// <summary>Half of the height that the camera sees at a distance of one metre.</summary>
    public float HalfHeight { get; }

    /// <summary>Returns whether a part of the box may be visible.</summary>
    public bool Meets(Box box)
    {
        Vector3 toCenter = box.Center - eye, halfSize = box.Size / 2;
        float depth = Vector3.Dot(toCenter, ahead);
        float halfDepth = HalfLengthAlong(halfSize, ahead);
        bool isInDepth = depth + halfDepth >= near && depth - halfDepth <= far;
        return isInDepth && !IsBeyond(rightNormal) && !IsBeyond(leftNormal) && !IsBeyond(topNormal) && !IsBeyond(bottomNormal);

        // Returns whether the whole box is outside of the side plane with this normal.
        bool IsBeyond(Vector3 normal) => Vector3.Dot(toCenter, normal) > HalfLengthAlong(halfSize, normal);
    }

    /// <summary>Returns how far a box reaches from its centre in a direction.</summary>
    /// <param name="half">Half of the size of the box.</param>
    static float HalfLengthAlong(Vector3 half, Vector3 direction) => Vector3.Dot(half, Vector3.Abs(direction));
}
