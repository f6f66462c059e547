using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>A skeleton with all its movements, from one file. Figures on the same rig share the clips.</summary>
sealed class Rig
{
    const float FrameTime = 1 / 30f;

    readonly List<(string Bone, float Length)> dangling = [];
    readonly XElement root;

    public Rig(string file)
    {
        root = XDocument.Load(file).Root!;
        foreach (var bone in root.Elements("bone"))
        {
            var (name, at) = (Text(bone, "name"), Vector(bone, "at"));
            Skeleton.Add(name, bone.Attribute("in")?.Value ?? "", at.X, at.Y, at.Z, bone.Attribute("turn") == null ? null : Turn.Degrees(Vector(bone, "turn")));
            if (bone.Attribute("dangles") != null) dangling.Add((name, Numbers(bone, "dangles")[0]));
        }
    }

    public Skeleton Skeleton { get; } = new();

    public IEnumerable<ClipFile> Clips => root.Elements("clip").Select(clip => Record(new Movement(clip)));

    ClipFile Record(Movement movement)
    {
        int frames = Math.Max(1, (int)MathF.Round(movement.Length / FrameTime));
        float[] times = [.. Enumerable.Range(0, frames + 1).Select(i => i * movement.Length / frames)];
        var tracks = Skeleton.Bones.Where(b => movement.Bones.Contains(b.Name))
            .Select(bone => new ClipTrack(bone.Name, times, [.. times.Select(time => movement.At(bone, time))])).ToList();
        tracks.AddRange(dangling.Select(d => Dangle.Follow(Skeleton, tracks, d.Bone, d.Length, times, movement.Loops)));
        return new("bd_" + movement.Name, movement.Length, movement.Loops, [.. tracks]);
    }

    public static string Text(XElement element, string name) =>
        element.Attribute(name)?.Value ?? throw new FormatException($"A <{element.Name}> lacks \"{name}\".");

    public static float[] Numbers(XElement element, string name) =>
        [.. Text(element, name).Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part => float.Parse(part, CultureInfo.InvariantCulture))];

    public static Vector3 Vector(XElement element, string name) => Numbers(element, name) switch
    {
        [var x, var y, var z] => new(x, y, z),
        _ => throw new FormatException($"\"{name}\" of a <{element.Name}> needs three numbers."),
    };
}
