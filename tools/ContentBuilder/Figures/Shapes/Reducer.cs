using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Shapes;

/// <summary>
/// Simplifies a surface for views from further away. Corners move onto their neighbours, the least visible moves first, as long as the new surface stays
/// close to the old one. The corners themselves do not change, so all versions of a surface share them. Edges between colours stay where they are.
/// </summary>
sealed class Reducer
{
    /// <summary>Surfaces with fewer triangles are not simplified.</summary>
    const int MinTriangles = 150;

    readonly ModelVertex[] corners;

    /// <summary>For each corner, the index of the first corner at the same position. Corners at the same position differ in colour or normal.</summary>
    readonly int[] firstAtPosition;

    /// <summary>
    /// For each position, the planes of all triangles that have moved there. An edge where the surface or its colour ends also has an upright plane, which
    /// keeps the edge in place.
    /// </summary>
    readonly HashSet<Plane>[] planes;
    List<(int A, int B, int C)> triangles;

    Reducer(ModelVertex[] corners, ushort[] indices)
    {
        this.corners = corners;
        var first = new Dictionary<Vector3, int>();
        firstAtPosition = [.. corners.Select((c, i) => first.TryGetValue(c.Position, out int known) ? known : first[c.Position] = i)];
        planes = [.. corners.Select(_ => new HashSet<Plane>())];
        triangles = [.. indices.Chunk(3).Select(t => ((int)t[0], (int)t[1], (int)t[2]))];
        var sides = triangles.SelectMany(t => Sides(t).Select(side => SideWithColors(side.From, side.To))).ToHashSet();
        foreach (var t in triangles)
        {
            var normal = Vector3.Cross(PositionOf(t.B) - PositionOf(t.A), PositionOf(t.C) - PositionOf(t.A));
            if (normal == Vector3.Zero) continue;
            AddPlane(normal, t.A, t.B, t.C);
            foreach (var (from, to) in Sides(t))
                if (!sides.Contains(SideWithColors(to, from))) AddPlane(Vector3.Cross(normal, PositionOf(to) - PositionOf(from)), from, to);
        }
    }

    static (int From, int To)[] Sides((int A, int B, int C) t) => [(t.A, t.B), (t.B, t.C), (t.C, t.A)];

    /// <summary>
    /// Returns the side of a triangle with its colours, for comparison. The neighbouring triangle has the same side in the opposite direction, unless the
    /// surface or its colour ends there.
    /// </summary>
    (int, uint, int, uint) SideWithColors(int from, int to) => (firstAtPosition[from], corners[from].Color, firstAtPosition[to], corners[to].Color);

    void AddPlane(Vector3 normal, params ReadOnlySpan<int> on)
    {
        normal = Vector3.Normalize(normal);
        var plane = new Plane(normal, -Vector3.Dot(normal, PositionOf(on[0])));
        foreach (int corner in on) planes[firstAtPosition[corner]].Add(plane);
    }

    /// <summary>Returns simpler and simpler versions of a surface. Each differs from the original by at most one of the distances, in metres.</summary>
    public static ModelLevel[] Levels(ModelVertex[] corners, ushort[] indices, params float[] distances)
    {
        if (indices.Length < MinTriangles * 3) return [];
        var reducer = new Reducer(corners, indices);
        return [.. distances.Select(distance => new ModelLevel(distance, reducer.Reduce(distance)))];
    }

    ushort[] Reduce(float distance)
    {
        while (MoveCorners(distance)) { }
        return [.. triangles.SelectMany(t => (ushort[])[(ushort)t.A, (ushort)t.B, (ushort)t.C])];
    }

    /// <summary>Moves as many corners as possible that do not affect each other. Returns false if no corner can move.</summary>
    bool MoveCorners(float distance)
    {
        var around = triangles.SelectMany(t => (int[])[firstAtPosition[t.A], firstAtPosition[t.B], firstAtPosition[t.C]], (t, place) => (t, place)).ToLookup(p => p.place, p => p.t);
        var moves = around.Select(place => CheapestMove(place.Key, [.. place], distance)).Where(m => m.Cost < distance).OrderBy(m => m.Cost).ToArray();
        var touched = new HashSet<int>();
        var changed = new Dictionary<int, int>();
        foreach (var (from, to, _, turns) in moves)
        {
            var near = around[from].SelectMany(t => (int[])[firstAtPosition[t.A], firstAtPosition[t.B], firstAtPosition[t.C]]).ToHashSet();
            if (near.Overlaps(touched)) continue;
            touched.UnionWith(near);
            planes[to].UnionWith(planes[from]);
            foreach (var (old, now) in turns!) changed[old] = now;
        }
        if (changed.Count == 0) return false;
        int Now(int corner) => changed.GetValueOrDefault(corner, corner);
        triangles = [.. triangles.Select(t => (Now(t.A), Now(t.B), Now(t.C)))
            .Where(t => firstAtPosition[t.Item1] != firstAtPosition[t.Item2] && firstAtPosition[t.Item2] != firstAtPosition[t.Item3] && firstAtPosition[t.Item3] != firstAtPosition[t.Item1])];
        return true;
    }

    (int From, int To, float Cost, Dictionary<int, int>? Turns) CheapestMove(int from, (int A, int B, int C)[] around, float distance)
    {
        var best = (from, -1, float.PositiveInfinity, (Dictionary<int, int>?)null);
        foreach (int to in around.SelectMany(t => (int[])[firstAtPosition[t.A], firstAtPosition[t.B], firstAtPosition[t.C]]).Distinct())
        {
            if (to == from) continue;
            float cost = CostOfMove(from, to, MathF.Min(distance, best.Item3));
            if (cost < best.Item3 && ReplacementsFor(from, to, around) is { } turns) best = (from, to, cost, turns);
        }
        return best;
    }

    /// <summary>Returns how far the surface changes when one position moves onto another; infinity if that is as far as "most" or further.</summary>
    float CostOfMove(int from, int to, float most)
    {
        float far = 0;
        foreach (var plane in planes[from])
        {
            far = MathF.Max(far, MathF.Abs(Plane.DotCoordinate(plane, PositionOf(to))));
            if (far >= most) return float.PositiveInfinity;
        }
        return far;
    }

    /// <summary>
    /// Returns which corner replaces each corner of a position that moves onto a neighbour; null if the move would fold the surface or break an edge between
    /// colours.
    /// </summary>
    Dictionary<int, int>? ReplacementsFor(int from, int to, (int A, int B, int C)[] around)
    {
        var turns = new Dictionary<int, int>();
        int sides = 0;
        foreach (var t in around)
        {
            int[] corner = [t.A, t.B, t.C];
            int target = Array.FindIndex(corner, c => firstAtPosition[c] == to);
            if (target < 0) continue;
            int own = Array.Find(corner, c => firstAtPosition[c] == from);
            if (corners[own].Color != corners[corner[target]].Color) return null;
            turns[own] = corner[target];
            sides++;
        }
        // Two triangles must have this edge. So corners do not move along the open edge of a surface.
        if (sides < 2) return null;
        foreach (var (a, b, c) in around)
        {
            if (!turns.ContainsKey(firstAtPosition[a] == from ? a : firstAtPosition[b] == from ? b : c)) return null;
            if (firstAtPosition[a] == to || firstAtPosition[b] == to || firstAtPosition[c] == to) continue;
            Vector3 Moved(int corner) => PositionOf(firstAtPosition[corner] == from ? to : corner);
            var before = Vector3.Cross(PositionOf(b) - PositionOf(a), PositionOf(c) - PositionOf(a));
            var after = Vector3.Cross(Moved(b) - Moved(a), Moved(c) - Moved(a));
            if (Vector3.Dot(before, after) < 0.3f * before.Length() * after.Length()) return null;
        }
        return turns;
    }

    Vector3 PositionOf(int corner) => corners[corner].Position;
}
