using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A half line in the world.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}

/// <summary>Where a ray met a collider.</summary>
public readonly record struct RayHit(Collider Collider, float Distance, Vector3 Point, Vector3 Normal);

/// <summary>Finds the colliders that a ray goes through.</summary>
public static class Rays
{
    /// <summary>Every hit up to a distance, the nearest first.</summary>
    /// <param name="layers">A bit for each layer that counts.</param>
    public static List<RayHit> Cast(Ray ray, float most = float.PositiveInfinity, uint layers = uint.MaxValue)
    {
        var hits = new List<RayHit>();
        ray = ray with { Direction = Vector3.Normalize(ray.Direction) };
        foreach (var collider in Collider.Running)
            if ((layers >> collider.Object.Layer & 1) != 0 && Hit(collider, ray) is { } hit && hit.Distance <= most) hits.Add(hit);
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        return hits;
    }

    public static RayHit? Nearest(Ray ray, float most = float.PositiveInfinity, uint layers = uint.MaxValue) =>
        Cast(ray, most, layers) is [var nearest, ..] ? nearest : null;

    /// <summary>Where a ray meets one collider.</summary>
    public static RayHit? Meet(Collider collider, Ray ray) => Hit(collider, ray with { Direction = Vector3.Normalize(ray.Direction) });

    static RayHit? Hit(Collider collider, Ray ray)
    {
        // In the collider's own space the direction may have another length, and so the distance stays the one in the world.
        var place = collider.Object.ToWorld;
        if (!Matrix4x4.Invert(place, out var inside)) return null;
        var local = new Ray(Vector3.Transform(ray.Origin, inside), Vector3.TransformNormal(ray.Direction, inside));
        if (collider.Hit(local) is not var (distance, normal)) return null;
        return new(collider, distance, ray.At(distance), Vector3.Normalize(Vector3.TransformNormal(normal, Matrix4x4.Transpose(inside))));
    }
}
