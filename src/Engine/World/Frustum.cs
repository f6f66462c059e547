using System.Numerics;

namespace Quorlane.Engine;

/// <summary>The part of the world that a camera sees. It tells which objects have to be drawn.</summary>
readonly struct Frustum
{
    /// <summary>The place and the direction of the camera, and a direction for each edge of the picture, which points out of the visible part.</summary>
    readonly Vector3 eye, ahead, right, left, top, bottom;
    readonly float near, far;

    public Frustum(Camera camera)
    {
        eye = camera.Object.WorldPosition;
        near = camera.Near;
        far = camera.Far;
        Height = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        var turn = camera.Object.WorldRotation;
        ahead = Vector3.Transform(Vector3.UnitZ, turn);
        Vector3 sideways = Vector3.Transform(Vector3.UnitX, turn), upwards = Vector3.Transform(Vector3.UnitY, turn);
        Vector3 width = ahead * Height * camera.Pixels.X / camera.Pixels.Y, height = ahead * Height;
        right = sideways - width;
        left = -sideways - width;
        top = upwards - height;
        bottom = -upwards - height;
    }

    /// <summary>Half of the height that the camera sees at a distance of one metre.</summary>
    public float Height { get; }

    /// <summary>Returns whether a part of the box may be visible.</summary>
    public bool Meets(Box box)
    {
        Vector3 toCenter = box.Center - eye, half = box.Size / 2;
        float depth = Vector3.Dot(toCenter, ahead);
        float radius = Reach(half, ahead);
        bool isInDepth = depth + radius >= near && depth - radius <= far;
        return isInDepth && !IsBeyond(right) && !IsBeyond(left) && !IsBeyond(top) && !IsBeyond(bottom);

        bool IsBeyond(Vector3 edge) => Vector3.Dot(toCenter, edge) > Reach(half, edge);
    }

    /// <summary>Returns how far a box reaches from its centre in a direction.</summary>
    /// <param name="half">Half of the size of the box.</param>
    static float Reach(Vector3 half, Vector3 direction) => Vector3.Dot(half, Vector3.Abs(direction));
}
