using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Shapes;

/// <summary>
/// Finds triangles for a surface seen from farther away. Corners move onto neighbours, the least visible moves first, as long as the new surface
/// stays near the old one. No corner changes itself, so all versions of a surface share them; edges between colours stay where they are.
/// </summary>
sealed class Reducer
{
    /// <summary>Surfaces with fewer triangles are drawn as they are.</summary>
    const int Worthwhile = 150;

    /// <summary>The sum of squared distances to planes, as a function of a point.</summary>
    record struct Planes(float Xx, float Xy, float Xz, float Yy, float Yz, float Zz, Vector3 Linear, float Constant, float Weight)
    {
        public static Planes Of(Vector3 normal, Vector3 point, float weight)
        {
            float d = -Vector3.Dot(normal, point);
            return new(normal.X * normal.X * weight, normal.X * normal.Y * weight, normal.X * normal.Z * weight, normal.Y * normal.Y * weight,
                normal.Y * normal.Z * weight, normal.Z * normal.Z * weight, normal * d * weight, d * d * weight, weight);
        }

        public static Planes operator +(Planes a, Planes b) => new(a.Xx + b.Xx, a.Xy + b.Xy, a.Xz + b.Xz, a.Yy + b.Yy,
            a.Yz + b.Yz, a.Zz + b.Zz, a.Linear + b.Linear, a.Constant + b.Constant, a.Weight + b.Weight);

        /// <summary>How far a point lies from the planes on the whole.</summary>
        public readonly float Distance(Vector3 p)
        {
            float square = Xx * p.X * p.X + Yy * p.Y * p.Y + Zz * p.Z * p.Z + 2 * (Xy * p.X * p.Y + Xz * p.X * p.Z + Yz * p.Y * p.Z)
                + 2 * Vector3.Dot(Linear, p) + Constant;
            return MathF.Sqrt(MathF.Max(square, 0) / MathF.Max(Weight, 1e-12f));
        }
    }

    readonly ModelVertex[] corners;

    /// <summary>The first corner at the place of each one. Corners at one place differ in colour or normal.</summary>
    readonly int[] places;
    readonly Planes[] planes;
    List<(int A, int B, int C)> triangles;

    Reducer(ModelVertex[] corners, ushort[] indices)
    {
        this.corners = corners;
        var first = new Dictionary<Vector3, int>();
        places = [.. corners.Select((c, i) => first.TryGetValue(c.Position, out int known) ? known : first[c.Position] = i)];
        planes = new Planes[corners.Length];
        triangles = [.. indices.Chunk(3).Select(t => ((int)t[0], (int)t[1], (int)t[2]))];
        foreach (var (a, b, c) in triangles)
        {
            var normal = Vector3.Cross(At(b) - At(a), At(c) - At(a));
            float area = normal.Length();
            if (area <= 0) continue;
            var plane = Planes.Of(normal / area, At(a), area);
            foreach (int corner in (ReadOnlySpan<int>)[a, b, c]) planes[places[corner]] += plane;
        }
    }

    /// <summary>Ever simpler versions, each straying from the surface by at most a distance.</summary>
    public static ModelLevel[] Levels(ModelVertex[] corners, ushort[] indices, params float[] distances)
    {
        if (indices.Length < Worthwhile * 3) return [];
        var reducer = new Reducer(corners, indices);
        return [.. distances.Select(distance => new ModelLevel(distance, reducer.Reduce(distance)))];
    }

    ushort[] Reduce(float distance)
    {
        while (Pass(distance)) { }
        return [.. triangles.SelectMany(t => (ushort[])[(ushort)t.A, (ushort)t.B, (ushort)t.C])];
    }

    /// <summary>Moves as many corners as can move without touching each other. False when none can.</summary>
    bool Pass(float distance)
    {
        var around = triangles.SelectMany(t => (int[])[places[t.A], places[t.B], places[t.C]], (t, place) => (t, place)).ToLookup(p => p.place, p => p.t);
        var moves = around.Select(place => Cheapest(place.Key, [.. place], distance)).Where(m => m.Cost < distance).OrderBy(m => m.Cost).ToArray();
        var touched = new HashSet<int>();
        var changed = new Dictionary<int, int>();
        foreach (var (from, to, _, turns) in moves)
        {
            var near = around[from].SelectMany(t => (int[])[places[t.A], places[t.B], places[t.C]]).ToHashSet();
            if (near.Overlaps(touched)) continue;
            touched.UnionWith(near);
            planes[to] += planes[from];
            foreach (var (old, now) in turns!) changed[old] = now;
        }
        if (changed.Count == 0) return false;
        int Now(int corner) => changed.GetValueOrDefault(corner, corner);
        triangles = [.. triangles.Select(t => (Now(t.A), Now(t.B), Now(t.C)))
            .Where(t => places[t.Item1] != places[t.Item2] && places[t.Item2] != places[t.Item3] && places[t.Item3] != places[t.Item1])];
        return true;
    }

    (int From, int To, float Cost, Dictionary<int, int>? Turns) Cheapest(int from, (int A, int B, int C)[] around, float distance)
    {
        var best = (from, -1, float.PositiveInfinity, (Dictionary<int, int>?)null);
        foreach (int to in around.SelectMany(t => (int[])[places[t.A], places[t.B], places[t.C]]).Distinct())
        {
            if (to == from) continue;
            float cost = (planes[from] + planes[to]).Distance(At(to));
            if (cost < distance && cost < best.Item3 && Turns(from, to, around) is { } turns) best = (from, to, cost, turns);
        }
        return best;
    }

    /// <summary>Which corner each one at a place becomes when the place moves to a neighbour; none when the move would tear a colour or fold the surface.</summary>
    Dictionary<int, int>? Turns(int from, int to, (int A, int B, int C)[] around)
    {
        var turns = new Dictionary<int, int>();
        int sides = 0;
        foreach (var t in around)
        {
            int[] corner = [t.A, t.B, t.C];
            int target = Array.FindIndex(corner, c => places[c] == to);
            if (target < 0) continue;
            turns[Array.Find(corner, c => places[c] == from)] = corner[target];
            sides++;
        }
        // An open edge only moves along itself.
        if (sides < 2) return null;
        foreach (var (a, b, c) in around)
        {
            if (!turns.ContainsKey(places[a] == from ? a : places[b] == from ? b : c)) return null;
            if (places[a] == to || places[b] == to || places[c] == to) continue;
            Vector3 Moved(int corner) => At(places[corner] == from ? to : corner);
            var before = Vector3.Cross(At(b) - At(a), At(c) - At(a));
            var after = Vector3.Cross(Moved(b) - Moved(a), Moved(c) - Moved(a));
            if (Vector3.Dot(before, after) < 0.3f * before.Length() * after.Length()) return null;
        }
        return turns;
    }

    Vector3 At(int corner) => corners[corner].Position;
}
