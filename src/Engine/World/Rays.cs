using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A line that begins at a point and goes on in one direction.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}

/// <summary>The point at which a ray hits a collider.</summary>
public readonly record struct RayHit(Collider Collider, float Distance, Vector3 Point, Vector3 Normal);

/// <summary>Finds the colliders that a ray hits.</summary>
public static class Rays
{
    /// <summary>Returns all hits of a ray, the nearest one first.</summary>
    /// <param name="layers">The layers that the ray can hit, as bit flags: bit 0 is layer 0.</param>
    public static List<RayHit> Cast(Ray ray, float maxDistance = float.PositiveInfinity, uint layers = uint.MaxValue)
    {
        var hits = new List<RayHit>();
        ray = ray with { Direction = Vector3.Normalize(ray.Direction) };
        foreach (var collider in Collider.Running)
        {
            bool isInLayers = (layers >> collider.Object.Layer & 1) != 0;
            if (isInLayers && Hit(collider, ray) is { } hit && hit.Distance <= maxDistance) hits.Add(hit);
        }
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        return hits;
    }

    public static RayHit? Nearest(Ray ray, float maxDistance = float.PositiveInfinity, uint layers = uint.MaxValue) =>
        Cast(ray, maxDistance, layers) is [var nearest, ..] ? nearest : null;

    /// <summary>Returns where a ray hits one collider; null if it does not.</summary>
    public static RayHit? CastAt(Collider collider, Ray ray) => Hit(collider, ray with { Direction = Vector3.Normalize(ray.Direction) });

    static RayHit? Hit(Collider collider, Ray ray)
    {
        // Do not normalise the direction again, so that the distance along the ray is the same as in the world.
        var toWorld = collider.Object.ToWorld;
        if (!Matrix4x4.Invert(toWorld, out var toLocal)) return null;
        var local = new Ray(Vector3.Transform(ray.Origin, toLocal), Vector3.TransformNormal(ray.Direction, toLocal));
        if (collider.Hit(local) is not var (distance, normal)) return null;
        // With the transposed inverse matrix, the normal stays at right angles to the surface even if the object is stretched.
        var worldNormal = Vector3.Normalize(Vector3.TransformNormal(normal, Matrix4x4.Transpose(toLocal)));
        return new(collider, distance, ray.At(distance), worldNormal);
    }
}
