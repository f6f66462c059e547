using System.Numerics;
using System.Runtime.InteropServices;
using Quorlane.Engine;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Shapes;

/// <summary>A 3D model at a place, in the pose that it has at one moment of a clip.</summary>
sealed record Posed(ModelFile Model, Matrix4x4 Placed, ClipFile? Clip = null, float Time = 0, SKBitmap? Face = null);

/// <summary>The direction from which a picture of 3D models is drawn, without perspective. If "Turn" is 0, the picture shows their front.</summary>
/// <param name="Middle">The point in the middle of the picture.</param>
/// <param name="Height">The height of the picture, in metres.</param>
/// <param name="Turn">Two angles in degrees: how far the viewer looks down, and from which side.</param>
record struct View(Vector3 Middle, float Height, Vector2 Turn = default)
{
    public readonly Matrix4x4 Turned =>
        Matrix4x4.CreateRotationY(-float.DegreesToRadians(Turn.Y)) * Matrix4x4.CreateRotationX(float.DegreesToRadians(Turn.X));

    /// <summary>Returns a square view around the model. If the model is wider than high, its ends may be cut off.</summary>
    public static View Around(ModelFile model, Vector2 turn)
    {
        var view = new View(default, 1, turn);
        var turned = view.Turned;
        var points = model.Meshes.SelectMany(m => m.Vertices).Select(v => Vector3.Transform(v.Position, turned)).ToArray();
        var (low, high) = (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
        return view with { Middle = Vector3.Transform((low + high) / 2, Matrix4x4.Transpose(turned)),
            Height = MathF.Max(high.Y - low.Y, (high.X - low.X) * 0.85f) };
    }
}

/// <summary>Draws 3D models as the game shows them, with two steps of light and an ink line. Used for pictures of monsters, held weapons and rooms.</summary>
/// <param name="pointsPerPixel">How many points are calculated along each side of a pixel.</param>
sealed class ModelPainter(int width, int height, View view, int pointsPerPixel)
{
    static readonly Vector3 Light = Vector3.Normalize(new(0.45f, 0.75f, 0.6f));
    static readonly Vector3 Shade = new(0.70f, 0.66f, 0.82f);

    readonly int columns = width * pointsPerPixel, rows = height * pointsPerPixel;
    readonly float[] depth = EmptyDepths(width * height * pointsPerPixel * pointsPerPixel);
    readonly Vector3[] colors = new Vector3[width * height * pointsPerPixel * pointsPerPixel];
    readonly Matrix4x4 turn = Matrix4x4.CreateTranslation(-view.Middle) * view.Turned;
    readonly float scale = height * pointsPerPixel / view.Height;

    /// <param name="line">The width of the ink line, in pixels.</param>
    public static SKBitmap Paint(int width, int height, View view, float line, params IEnumerable<Posed> models)
    {
        // Calculate fewer points for large pictures, which look smooth enough with them.
        var painter = new ModelPainter(width, height, view, pointsPerPixel: width * height > 200_000 ? 2 : 3);
        foreach (var posed in models) painter.Draw(posed);
        return painter.ToBitmap(line);
    }

    void Draw(Posed posed)
    {
        var bones = BoneMatrices(posed);
        foreach (var mesh in posed.Model.Meshes)
        {
            var face = mesh.Material == Sculpture.Face ? posed.Face : null;
            var points = Array.ConvertAll(mesh.Vertices, v => Project(v, bones, posed.Placed));
            for (int i = 0; i < mesh.Indices.Length; i += 3)
                DrawTriangle(points[mesh.Indices[i]], points[mesh.Indices[i + 1]], points[mesh.Indices[i + 2]], face, mesh.Material == Sculpture.Glow);
        }
    }

    /// <summary>Returns for each bone the matrix that moves its points from the resting pose to the pose of the clip.</summary>
    static Matrix4x4[] BoneMatrices(Posed posed)
    {
        var bones = posed.Model.Bones;
        var rest = new Matrix4x4[bones.Length];
        var now = new Matrix4x4[bones.Length];
        var moves = new Matrix4x4[bones.Length];
        for (int i = 0; i < bones.Length; i++)
        {
            var track = posed.Clip?.Tracks.FirstOrDefault(t => t.Bone == bones[i].Name);
            rest[i] = ToMatrix(bones[i].Rest);
            now[i] = track == null ? rest[i] : ToMatrix(PlaceAt(track, posed.Time));
            if (bones[i].Parent is >= 0 and var parent)
            {
                rest[i] *= rest[parent];
                now[i] *= now[parent];
            }
            Matrix4x4.Invert(rest[i], out var toRest);
            moves[i] = toRest * now[i];
        }
        return moves;
    }

    static Transform PlaceAt(ClipTrack track, float time)
    {
        int next = Array.FindIndex(track.Times, t => t > time);
        if (next <= 0) return next == 0 ? track.Transforms[0] : track.Transforms[^1];
        var a = track.Transforms[next - 1];
        var b = track.Transforms[next];
        float t = (time - track.Times[next - 1]) / (track.Times[next] - track.Times[next - 1]);
        return new(Vector3.Lerp(a.Position, b.Position, t), Quaternion.Slerp(a.Rotation, b.Rotation, t), Vector3.Lerp(a.Scale, b.Scale, t));
    }

    public static Matrix4x4 ToMatrix(Transform place) =>
        Matrix4x4.CreateScale(place.Scale) * Matrix4x4.CreateFromQuaternion(place.Rotation) * Matrix4x4.CreateTranslation(place.Position);

    record struct Point(Vector3 At, Vector3 Normal, Vector3 Color, Vector2 Uv);

    Point Project(ModelVertex vertex, Matrix4x4[] bones, Matrix4x4 placed)
    {
        var bent = bones.Length == 0 ? Matrix4x4.Identity : bones[vertex.BoneA] * vertex.WeightA + bones[vertex.BoneB] * (1 - vertex.WeightA);
        var matrix = bent * placed * turn;
        var at = Vector3.Transform(vertex.Position, matrix);
        // Calculate the light relative to the viewer, so that all pictures are lit from the same side.
        var normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, matrix));
        uint c = vertex.Color;
        var color = new Vector3(c & 255, (c >> 8) & 255, (c >> 16) & 255) / 255;
        return new(new(columns / 2f - at.X * scale, rows / 2f - at.Y * scale, at.Z), normal, color, vertex.Uv);
    }

    void DrawTriangle(Point a, Point b, Point c, SKBitmap? face, bool glows)
    {
        float area = Cross(a.At, b.At, c.At);
        if (area <= 0) return;
        int left = Math.Max(0, (int)Min(a.At.X, b.At.X, c.At.X)), right = Math.Min(columns - 1, (int)Max(a.At.X, b.At.X, c.At.X) + 1);
        int top = Math.Max(0, (int)Min(a.At.Y, b.At.Y, c.At.Y)), bottom = Math.Min(rows - 1, (int)Max(a.At.Y, b.At.Y, c.At.Y) + 1);
        for (int y = top; y <= bottom; y++)
            for (int x = left; x <= right; x++)
            {
                var at = new Vector3(x + 0.5f, y + 0.5f, 0);
                float weightA = Cross(at, b.At, c.At) / area, weightB = Cross(a.At, at, c.At) / area, weightC = 1 - weightA - weightB;
                if (weightA < 0 || weightB < 0 || weightC < 0) continue;
                float z = a.At.Z * weightA + b.At.Z * weightB + c.At.Z * weightC;
                if (z <= depth[y * columns + x]) continue;
                depth[y * columns + x] = z;
                var color = a.Color * weightA + b.Color * weightB + c.Color * weightC;
                if (face != null) color = WithFaceTexture(color, face, a.Uv * weightA + b.Uv * weightB + c.Uv * weightC);
                bool lit = glows || Vector3.Dot(a.Normal * weightA + b.Normal * weightB + c.Normal * weightC, Light) > 0.12f;
                colors[y * columns + x] = lit ? color : color * Shade;
            }
    }

    static Vector3 WithFaceTexture(Vector3 under, SKBitmap face, Vector2 uv)
    {
        var color = face.GetPixel(Math.Clamp((int)(uv.X * face.Width), 0, face.Width - 1), Math.Clamp((int)(uv.Y * face.Height), 0, face.Height - 1));
        return Vector3.Lerp(under, new Vector3(color.Red, color.Green, color.Blue) / 255, color.Alpha / 255f);
    }

    /// <summary>Adds the ink lines, and reduces the picture to its final size.</summary>
    SKBitmap ToBitmap(float line)
    {
        var inked = FindInkLines(line * pointsPerPixel);
        var bitmap = new SKBitmap(columns / pointsPerPixel, rows / pointsPerPixel, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        for (int y = 0; y < bitmap.Height; y++)
            for (int x = 0; x < bitmap.Width; x++)
            {
                var sum = Vector4.Zero;
                for (int at = 0; at < pointsPerPixel * pointsPerPixel; at++)
                {
                    int pixel = (y * pointsPerPixel + at / pointsPerPixel) * columns + x * pointsPerPixel + at % pointsPerPixel;
                    bool solid = !float.IsNegativeInfinity(depth[pixel]);
                    if (inked[pixel]) sum += new Vector4(Ink(solid ? colors[pixel] : Vector3.Zero), 1);
                    else if (solid) sum += new Vector4(colors[pixel], 1);
                }
                sum *= 255f / (pointsPerPixel * pointsPerPixel);
                pixels[y * bitmap.Width + x] = (uint)sum.X | (uint)sum.Y << 8 | (uint)sum.Z << 16 | (uint)sum.W << 24;
            }
        return bitmap;
    }

    static Vector3 Ink(Vector3 under) => new Vector3(0.106f, 0.125f, 0.251f) * 0.8f + under * 0.2f;

    /// <summary>
    /// Returns for each point of the picture whether it belongs to an ink line. There are ink lines where a surface ends in front of another one or of the
    /// background.
    /// </summary>
    bool[] FindInkLines(float line)
    {
        const float Jump = 0.045f;
        var marked = new bool[columns * rows];
        int reach = Math.Max(1, (int)MathF.Round(line / 2));
        for (int y = 1; y < rows - 1; y++)
            for (int x = 1; x < columns - 1; x++)
            {
                float nearness = depth[y * columns + x];
                if (float.IsNegativeInfinity(nearness)) continue;
                float besides = MathF.Min(depth[y * columns + x - 1], depth[y * columns + x + 1]);
                float aboveAndBelow = Math.Min(depth[(y - 1) * columns + x], depth[(y + 1) * columns + x]);
                if (nearness - MathF.Min(besides, aboveAndBelow) >= Jump) MarkAround(marked, x, y, reach);
            }
        return marked;
    }

    void MarkAround(bool[] marked, int x, int y, int reach)
    {
        for (int dy = Math.Max(-reach, -y); dy <= Math.Min(reach, rows - 1 - y); dy++)
            for (int dx = Math.Max(-reach, -x); dx <= Math.Min(reach, columns - 1 - x); dx++)
                if (dx * dx + dy * dy <= reach * reach) marked[(y + dy) * columns + x + dx] = true;
    }

    static float Cross(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
    static float Min(float a, float b, float c) => MathF.Min(a, MathF.Min(b, c));
    static float Max(float a, float b, float c) => MathF.Max(a, MathF.Max(b, c));

    static float[] EmptyDepths(int size)
    {
        var values = new float[size];
        Array.Fill(values, float.NegativeInfinity);
        return values;
    }
}
