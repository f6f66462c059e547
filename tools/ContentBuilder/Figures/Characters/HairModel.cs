using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Builds the hair of a 3D figure from the locks of the drawn hair style.</summary>
static class HairModel
{
    const float Unit = Mannequin.Unit;

    public static void Build(Mannequin body, Look look)
    {
        body.AddToHead(Cap.In(look.HairColor.Base), "PG_Neck");
        foreach (var strand in look.Hair.Locks)
        {
            var solid = LitAsOneSurface(strand.IsRound ? BuildTuft(look, strand) : BuildLock(look, strand));
            body.AddToHead(solid.In(look.ColorOf(strand.Color == "" ? "hair" : strand.Color).Base), BoneOf(strand));
        }
    }

    /// <summary>Returns the bone that a lock follows. Long hair has bones at the back and at both sides, so that it can swing.</summary>
    static string BoneOf(Lock strand)
    {
        var root = strand.Spine[0];
        var tip = strand.Spine[^1];
        if (tip.Y < 130 || strand.IsRound) return "PG_Neck";
        if (MathF.Abs(root.X) < 55) return "Hair_B";
        return tip.X < 0 ? "Hair_R" : "Hair_L";
    }

    /// <summary>The layer of hair that covers the skull and leaves the face free.</summary>
    static Solid Cap { get; } = Solids.Stack(16,
        [.. new[] { 84f, 50, 10, -20, -40, -45, -70, -100, -122, -132 }.Select(y => new Level(HeadModel.HeightOf(y), WidthAt(y), WidthAt(y) * 0.98f, -0.012f))])
        .Shaped(LeaveFaceFree);

    static Vector3 LeaveFaceFree(Vector3 at)
    {
        bool isAboveFace = at.Y > HeadModel.HeightOf(-50);
        if (at.Z <= 0 || isAboveFace) return at;
        bool isBesideFace = at.Y < HeadModel.HeightOf(-44);
        return isBesideFace ? at with { Z = at.Z * 0.12f } : at with { Y = at.Y + Hairline(MathF.Atan2(at.X, at.Z)) };
    }

    /// <summary>
    /// Returns how far the hairline above the face is raised at an angle, in metres. The hairline is highest near the middle, and has small tips.
    /// </summary>
    /// <param name="turn">The angle from the middle of the face to the side, in radians.</param>
    static float Hairline(float turn) => (10 * MathF.Cos(turn) + 8 * MathF.Sin(8 * turn)) * Unit;

    static float WidthAt(float y) => y < -118 ? MathF.Sqrt(MathF.Max(0, 132 + y)) * 16 * Unit : (HeadModel.HalfWidth(y) + 13) * Unit;

    /// <summary>
    /// Makes the light fall on all locks as on a single round surface. Otherwise there would be dark specks where one lock comes out of another.
    /// </summary>
    static Solid LitAsOneSurface(Solid locks) => new(Array.ConvertAll(locks.Corners, c =>
    {
        var outwards = Vector3.Normalize(c.At - new Vector3(0, MathF.Min(c.At.Y, HeadModel.HeightOf(0)), 0));
        return c with { Normal = Vector3.Normalize(c.Normal + outwards * 4) };
    }));

    static Solid BuildTuft(Look look, Lock tuft) => Solids.Ball(tuft.Width / 2 * Unit, 9, 6).At(PlaceOnHead(look, tuft, tuft.Spine[0]));

    static Solid BuildLock(Look look, Lock strand)
    {
        var spine = Outline.SmoothCurve(strand.Spine, 2);
        // A lock that hangs away from the head must be nearly round, because it is visible from all sides.
        float flat = strand.Spine.Any(p => MathF.Abs(p.X) > 160) ? 0.9f : 0.38f;
        return Solids.Tube(5, flat, at => at with { Y = MathF.Max(0, at.Y - 0.9f) },
            [.. spine.Select((p, i) => (PlaceOnHead(look, strand, p), strand.Width / 2 * Lock.Thickness((float)i / (spine.Count - 1)) * Unit))]);
    }

    /// <summary>Returns where a point of the drawn hair lies on the 3D head. Below the ears, hair hangs straight down.</summary>
    static Vector3 PlaceOnHead(Look look, Lock strand, Vector2 at)
    {
        const float Ears = 10, Loose = 11, Pressed = 1;
        float lift = look.Hats.Any(hat => hat.Presses(at.Y)) ? Pressed : Loose;
        var position = HeadModel.PointOnHead(at.X, MathF.Min(at.Y, Ears), lift) with { Y = HeadModel.HeightOf(at.Y) };
        float hanging = Math.Clamp((at.Y - Ears) / 110, 0, 1);
        if (strand.On == "back") position.Z = float.Lerp(-position.Z, -0.14f, hanging) - 0.01f;
        else if (at.Y > Ears) position.Z = float.Lerp(position.Z, 0.1f, hanging);
        return position;
    }
}
