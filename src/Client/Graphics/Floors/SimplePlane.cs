using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Calculates where lines meet a plane that goes through the origin of the world, such as the ground.</summary>
public static class SimplePlane
{
    const float Reach = 1000, Nothing = 1e-6f;

    /// <summary>Returns whether the line between two points meets the plane. It does so if one end lies on the plane, but not if both do.</summary>
    public static bool CalcLineHit(out Vector3 vOut, Vector3 vS, Vector3 vE, Vector3 vPlaneN)
    {
        vOut = default;
        var (from, to) = (Height(vS), Height(vE));
        if ((from == 0 && to == 0) || from * to > 0) return false;
        vOut = Vector3.Lerp(vS, vE, MathF.Abs(from) / (MathF.Abs(from) + MathF.Abs(to)));
        return true;

        float Height(Vector3 at) => Vector3.Dot(vPlaneN, at) is var height && MathF.Abs(height) < Nothing ? 0 : height;
    }

    public static bool CalcRayHit(out Vector3 vOut, Ray ray, Vector3 vPlaneN) =>
        CalcRayHit(out vOut, ray.Origin, Vector3.Normalize(ray.Direction), vPlaneN);

    /// <param name="vDir">The direction of the ray, which is 1000 times as long as this vector.</param>
    public static bool CalcRayHit(out Vector3 vOut, Vector3 vS, Vector3 vDir, Vector3 vPlaneN) => CalcLineHit(out vOut, vS, vS + vDir * Reach, vPlaneN);
}
