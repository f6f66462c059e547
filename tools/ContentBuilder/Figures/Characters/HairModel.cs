using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Lays the locks of a drawn hair style on the 3D head.</summary>
static class HairModel
{
    const float Unit = Mannequin.Unit;

    public static IEnumerable<(Solid Solid, string Bone)> Build(Hair hair)
    {
        yield return (Cap, "PG_Neck");
        foreach (var strand in hair.Locks) yield return (Strand(strand), BoneOf(strand));
    }

    static string BoneOf(Lock strand) => strand.Spine[^1].Y < 130 ? "PG_Neck" : strand.On == "back" ? "Hair_B" : strand.Spine[^1].X < 0 ? "Hair_R" : "Hair_L";

    /// <summary>A shell around the skull that leaves the face free.</summary>
    static Solid Cap { get; } = Solids.Stack(16, [.. new[] { 84f, 50, 10, -30, -70, -100, -122, -132 }.Select(y => new Level(0.895f - y * Unit, Width(y), Width(y) * 0.98f, -0.012f))])
        .Shaped(at => at.Z > 0 && at.Y < 0.895f + 62 * Unit ? at with { Z = at.Z * 0.12f } : at);

    static float Width(float y) => y < -118 ? MathF.Sqrt(MathF.Max(0, 132 + y)) * 16 * Unit : (HeadModel.HalfWidth(y) + 13) * Unit;

    static Solid Strand(Lock strand)
    {
        bool behind = strand.On == "back";
        var spine = Outline.Dense(strand.Spine, 2);
        var middle = new Vector3(0, 0.9f, 0);
        return Solids.Tube(6, 0.38f, at => at - middle, [.. spine.Select((p, i) =>
        {
            float t = (float)i / (spine.Count - 1);
            var at = HeadModel.Surface(p.X, p.Y, 11);
            return (behind ? at with { Z = -at.Z - 0.01f } : at, strand.Width / 2 * Lock.Thickness(t) * Unit);
        })]);
    }
}
