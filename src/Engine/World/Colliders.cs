using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A shape that rays can hit. It moves, turns and grows with its object.</summary>
public abstract class Collider : Component
{
    static readonly List<Collider> running = [];
    internal static IReadOnlyList<Collider> Running => running;

    /// <summary>The centre of the shape in the object's own space.</summary>
    public Vector3 Center { get; set; }

    /// <summary>Returns where a ray hits the shape, or null. The unit of the distance is the length of the ray's direction.</summary>
    /// <param name="local">The ray in the object's own space.</param>
    internal abstract (float Distance, Vector3 Normal)? Hit(Ray local);

    protected override void OnEnable() => running.Add(this);
    protected override void OnDisable() => running.Remove(this);
}

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set; } = Vector3.One;

    internal override (float, Vector3)? Hit(Ray ray)
    {
        // Find the part of the ray that is inside the box: the part between "entry" and "exit", as distances from the origin of the ray.
        // Inside the box, the ray is between the two opposite sides on each of the three axes.
        var origin = ray.Origin - Center;
        float entry = float.NegativeInfinity;
        float exit = float.PositiveInfinity;
        var normal = Vector3.Zero;
        for (int axis = 0; axis < 3; axis++)
        {
            float half = Size[axis] / 2;
            float direction = ray.Direction[axis];
            bool isParallelToSides = direction == 0;
            if (isParallelToSides)
            {
                if (MathF.Abs(origin[axis]) > half) return null;
                continue;
            }
            // The ray reaches the near side of the box first. If it flies to the right, this is the left side.
            float nearSide = -MathF.Sign(direction) * half;
            float farSide = MathF.Sign(direction) * half;
            float distanceToNearSide = (nearSide - origin[axis]) / direction;
            float distanceToFarSide = (farSide - origin[axis]) / direction;
            if (distanceToNearSide > entry)
            {
                entry = distanceToNearSide;
                normal = Vector3.Zero;
                normal[axis] = -MathF.Sign(direction);
            }
            exit = MathF.Min(exit, distanceToFarSide);
        }
        // A ray that begins inside the box does not hit it.
        return entry >= 0 && entry <= exit ? (entry, normal) : null;
    }
}

public sealed class SphereCollider : Collider
{
    public float Radius { get; set; } = 0.5f;

    internal override (float, Vector3)? Hit(Ray ray) => Hit(ray, Center, Radius);

    internal static (float Distance, Vector3 Normal)? Hit(Ray ray, Vector3 center, float radius)
    {
        // Solve the quadratic equation a * x² + 2 * b * x + c = 0, in which x is the distance.
        var origin = ray.Origin - center;
        float a = ray.Direction.LengthSquared();
        float b = Vector3.Dot(origin, ray.Direction);
        float c = origin.LengthSquared() - radius * radius;
        float discriminant = b * b - a * c;
        if (discriminant < 0) return null;
        // The smaller solution is the point where the ray enters the sphere. A ray that begins inside does not hit it.
        float distance = (-b - MathF.Sqrt(discriminant)) / a;
        return distance >= 0 ? (distance, Vector3.Normalize(origin + ray.Direction * distance)) : null;
    }
}

/// <summary>A cylinder with half a sphere at each end.</summary>
public sealed class CapsuleCollider : Collider
{
    /// <summary>The length from end to end, with the half spheres.</summary>
    public float Height { get; set; } = 2;
    public float Radius { get; set; } = 0.5f;

    /// <summary>The direction of the cylinder in the object's own space.</summary>
    public Vector3 Axis { get; set; } = Vector3.UnitY;

    internal override (float, Vector3)? Hit(Ray ray)
    {
        var axis = Vector3.Normalize(Axis);
        float halfLength = MathF.Max(Height / 2 - Radius, 0);
        var nearest = HitCylinder(ray, axis, halfLength);
        // Find out whether the ray hits one of the half spheres at the ends of the cylinder.
        foreach (var sphereCenter in (ReadOnlySpan<Vector3>)[Center + axis * halfLength, Center - axis * halfLength])
        {
            if (SphereCollider.Hit(ray, sphereCenter, Radius) is not { } hit) continue;
            if (nearest == null || hit.Distance < nearest.Value.Distance) nearest = hit;
        }
        return nearest;
    }

    /// <summary>Returns where a ray hits the cylinder between the two half spheres; null if it does not.</summary>
    (float Distance, Vector3 Normal)? HitCylinder(Ray ray, Vector3 axis, float halfLength)
    {
        var origin = ray.Origin - Center;
        // Ignore the direction of the axis. Then the cylinder is only a circle, and the test for a sphere finds where the ray hits it.
        var rayAcrossAxis = new Ray(WithoutAxis(origin), WithoutAxis(ray.Direction));
        bool isParallelToAxis = rayAcrossAxis.Direction.LengthSquared() < 1e-12f;
        if (isParallelToAxis || SphereCollider.Hit(rayAcrossAxis, Vector3.Zero, Radius) is not { } hit) return null;
        // Calculate the hit point on the original ray. rayAcrossAxis only lacks the movement along the axis, so hit.Distance is valid for both rays.
        var hitPoint = origin + ray.Direction * hit.Distance;
        float positionOnAxis = Vector3.Dot(hitPoint, axis);
        bool isBetweenEnds = MathF.Abs(positionOnAxis) <= halfLength;
        return isBetweenEnds ? hit : null;

        Vector3 WithoutAxis(Vector3 vector) => vector - axis * Vector3.Dot(vector, axis);
    }
}

/// <summary>The surface of a mesh, which rays only hit from outside.</summary>
public sealed class MeshCollider : Collider
{
    public Mesh? Mesh { get; set; }

    internal override (float, Vector3)? Hit(Ray ray)
    {
        if ((Mesh ?? Get<MeshRenderer>()?.Mesh) is not { } mesh) return null;
        ray = ray with { Origin = ray.Origin - Center };
        (float Distance, Vector3 Normal)? nearest = null;
        var corners = mesh.Vertices;
        var indices = mesh.Indices;
        for (int i = 0; i < indices.Length; i += 3)
        {
            var a = corners[indices[i]].Position;
            var b = corners[indices[i + 1]].Position;
            var c = corners[indices[i + 2]].Position;
            if (HitTriangle(ray, a, b - a, c - a) is not { } distance) continue;
            if (nearest == null || distance < nearest.Value.Distance) nearest = (distance, Vector3.Normalize(Vector3.Cross(b - a, c - a)));
        }
        return nearest;
    }

    /// <summary>Returns the distance at which a ray hits the front of a triangle; null if it does not.</summary>
    static float? HitTriangle(Ray ray, Vector3 corner, Vector3 sideB, Vector3 sideC)
    {
        // Solve ray.Origin + distance * ray.Direction = corner + u * sideB + v * sideC. A hit needs u, v >= 0 and u + v <= 1.
        var directionCrossC = Vector3.Cross(ray.Direction, sideC);
        float determinant = Vector3.Dot(sideB, directionCrossC);
        bool comesFromFront = determinant > 1e-12f;
        if (!comesFromFront) return null;
        var origin = ray.Origin - corner;
        float u = Vector3.Dot(origin, directionCrossC) / determinant;
        if (u is < 0 or > 1) return null;
        var originCrossB = Vector3.Cross(origin, sideB);
        float v = Vector3.Dot(ray.Direction, originCrossB) / determinant;
        if (v < 0 || u + v > 1) return null;
        float distance = Vector3.Dot(sideC, originCrossB) / determinant;
        return distance >= 0 ? distance : null;
    }
}
