using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Calculates where lines meet a plane that goes through the origin of the world, such as the ground.</summary>
public static class SimplePlane
{
    /// <summary>A ray is this many times as long as its direction vector.</summary>
    const float RayLength = 1000;

    /// <summary>Points that are this close to the plane, in metres, count as lying on it.</summary>
    const float Tolerance = 1e-6f;

    /// <summary>Returns whether the line between two points meets the plane. A line that lies in the plane does not count.</summary>
    public static bool CalcLineHit(out Vector3 vOut, Vector3 vS, Vector3 vE, Vector3 vPlaneN)
    {
        vOut = default;
        float startHeight = HeightOf(vS), endHeight = HeightOf(vE);
        bool liesInPlane = startHeight == 0 && endHeight == 0;
        bool isOnOneSide = startHeight * endHeight > 0;
        if (liesInPlane || isOnOneSide) return false;
        vOut = Vector3.Lerp(vS, vE, MathF.Abs(startHeight) / (MathF.Abs(startHeight) + MathF.Abs(endHeight)));
        return true;

        float HeightOf(Vector3 point)
        {
            float height = Vector3.Dot(vPlaneN, point);
            return MathF.Abs(height) < Tolerance ? 0 : height;
        }
    }

    public static bool CalcRayHit(out Vector3 vOut, Ray ray, Vector3 vPlaneN) =>
        CalcRayHit(out vOut, ray.Origin, Vector3.Normalize(ray.Direction), vPlaneN);

    /// <param name="vDir">The direction of the ray, which is 1000 times as long as this vector.</param>
    public static bool CalcRayHit(out Vector3 vOut, Vector3 vS, Vector3 vDir, Vector3 vPlaneN) => CalcLineHit(out vOut, vS, vS + vDir * RayLength, vPlaneN);
}
