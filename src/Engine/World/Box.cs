using System.Numerics;

namespace Quorlane.Engine;

/// <summary>An axis-aligned bounding box, given by its lowest and its highest corner.</summary>
public readonly record struct Box(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    public bool Contains(Vector3 point) => Vector3.Clamp(point, Min, Max) == point;

    /// <summary>Returns the smallest box that contains both boxes.</summary>
    public static Box operator +(Box a, Box b) => new(Vector3.Min(a.Min, b.Min), Vector3.Max(a.Max, b.Max));

    /// <summary>Returns the smallest box that contains all points.</summary>
    public static Box Around(IReadOnlyCollection<Vector3> points) =>
        points.Count == 0 ? default : new(points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));

    /// <summary>Returns the axis-aligned bounding box of this box after the matrix has moved, turned or scaled it.</summary>
    public Box In(in Matrix4x4 place)
    {
        var center = Vector3.Transform(Center, place);
        var half = Size / 2;
        var reach = Vector3.Abs(new(place.M11, place.M12, place.M13)) * half.X
            + Vector3.Abs(new(place.M21, place.M22, place.M23)) * half.Y + Vector3.Abs(new(place.M31, place.M32, place.M33)) * half.Z;
        return new(center - reach, center + reach);
    }
}
