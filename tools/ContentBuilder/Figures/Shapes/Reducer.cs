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
    /// For each position, the planes of its original triangles, and those of all positions that have moved there. An edge where the surface or its colour ends
    /// also has an upright plane, which keeps the edge in place.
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

    int[] PositionsIn((int A, int B, int C) t) => [firstAtPosition[t.A], firstAtPosition[t.B], firstAtPosition[t.C]];
    bool HasCornerAt(int position, (int A, int B, int C) t) =>
        firstAtPosition[t.A] == position || firstAtPosition[t.B] == position || firstAtPosition[t.C] == position;

    int CornerAt(int position, (int A, int B, int C) t)
    {
        if (firstAtPosition[t.A] == position) return t.A;
        return firstAtPosition[t.B] == position ? t.B : t.C;
    }

    /// <summary>Returns false for a triangle with two corners at the same position.</summary>
    bool HasSurface((int A, int B, int C) t)
    {
        int a = firstAtPosition[t.A], b = firstAtPosition[t.B], c = firstAtPosition[t.C];
        return a != b && b != c && c != a;
    }

    static (int From, int To)[] Sides((int A, int B, int C) t) => [(t.A, t.B), (t.B, t.C), (t.C, t.A)];

    /// <summary>
    /// Returns the side of a triangle with its colours, for comparison. The neighbouring triangle has the same side in the opposite direction, unless the
    /// surface or its colour ends there.
    /// </summary>
    (int, uint, int, uint) SideWithColors(int from, int to) => (firstAtPosition[from], corners[from].Color, firstAtPosition[to], corners[to].Color);

    void AddPlane(Vector3 normal, params ReadOnlySpan<int> cornersOnPlane)
    {
        normal = Vector3.Normalize(normal);
        var plane = new Plane(normal, -Vector3.Dot(normal, PositionOf(cornersOnPlane[0])));
        foreach (int corner in cornersOnPlane) planes[firstAtPosition[corner]].Add(plane);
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
        var trianglesAt = triangles.SelectMany(PositionsIn, (triangle, position) => (triangle, position)).ToLookup(p => p.position, p => p.triangle);
        var moves = trianglesAt.Select(position => CheapestMove(position.Key, [.. position], distance)).Where(m => m.Cost < distance).OrderBy(m => m.Cost).ToArray();
        var affected = new HashSet<int>();
        var replacements = new Dictionary<int, int>();
        foreach (var move in moves)
        {
            var neighbors = trianglesAt[move.From].SelectMany(PositionsIn).ToHashSet();
            if (neighbors.Overlaps(affected)) continue;
            affected.UnionWith(neighbors);
            planes[move.To].UnionWith(planes[move.From]);
            foreach (var (oldCorner, newCorner) in move.Replacements!) replacements[oldCorner] = newCorner;
        }
        if (replacements.Count == 0) return false;
        int Replaced(int corner) => replacements.GetValueOrDefault(corner, corner);
        triangles = [.. triangles.Select(t => (A: Replaced(t.A), B: Replaced(t.B), C: Replaced(t.C))).Where(HasSurface)];
        return true;
    }

    (int From, int To, float Cost, Dictionary<int, int>? Replacements) CheapestMove(int from, (int A, int B, int C)[] around, float distance)
    {
        (int From, int To, float Cost, Dictionary<int, int>? Replacements) best = (from, -1, float.PositiveInfinity, null);
        foreach (int to in around.SelectMany(PositionsIn).Distinct())
        {
            if (to == from) continue;
            float cost = CostOfMove(from, to, MathF.Min(distance, best.Cost));
            if (cost < best.Cost && ReplacementsFor(from, to, around) is { } replacements) best = (from, to, cost, replacements);
        }
        return best;
    }

    /// <summary>Returns how far the surface changes when one position moves onto another; infinity if that is as far as "limit" or further.</summary>
    float CostOfMove(int from, int to, float limit)
    {
        float change = 0;
        foreach (var plane in planes[from])
        {
            change = MathF.Max(change, MathF.Abs(Plane.DotCoordinate(plane, PositionOf(to))));
            if (change >= limit) return float.PositiveInfinity;
        }
        return change;
    }

    /// <summary>
    /// Returns which corner replaces each corner of a position that moves onto a neighbour; null if the move would fold the surface or break an edge between
    /// colours.
    /// </summary>
    Dictionary<int, int>? ReplacementsFor(int from, int to, (int A, int B, int C)[] around)
    {
        var replacements = new Dictionary<int, int>();
        int trianglesAtEdge = 0;
        foreach (var t in around)
        {
            int[] corner = [t.A, t.B, t.C];
            int target = Array.FindIndex(corner, c => firstAtPosition[c] == to);
            if (target < 0) continue;
            int moved = Array.Find(corner, c => firstAtPosition[c] == from);
            if (corners[moved].Color != corners[corner[target]].Color) return null;
            replacements[moved] = corner[target];
            trianglesAtEdge++;
        }
        // Corners do not move along the open edge of a surface, which belongs to one triangle only.
        if (trianglesAtEdge < 2) return null;
        foreach (var t in around)
        {
            if (!replacements.ContainsKey(CornerAt(from, t))) return null;
            bool disappears = HasCornerAt(to, t);
            if (!disappears && IsFolded(t, from, to)) return null;
        }
        return replacements;
    }

    /// <summary>Returns whether a triangle would turn too far if one of its corners moved to another position.</summary>
    bool IsFolded((int A, int B, int C) t, int from, int to)
    {
        Vector3 Moved(int corner) => PositionOf(firstAtPosition[corner] == from ? to : corner);
        var before = Vector3.Cross(PositionOf(t.B) - PositionOf(t.A), PositionOf(t.C) - PositionOf(t.A));
        var after = Vector3.Cross(Moved(t.B) - Moved(t.A), Moved(t.C) - Moved(t.A));
        return Vector3.Dot(before, after) < 0.3f * before.Length() * after.Length();
    }

    Vector3 PositionOf(int corner) => corners[corner].Position;
}
