using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>
/// A skeleton with all its movements, from one file. Figures on the same rig share the clips. One that is "like" another has the bones, poses and variants of that.
/// </summary>
sealed class Rig
{
    const float FrameTime = 1 / 24f;

    readonly List<(string Bone, float Length)> dangling = [];
    readonly List<string> hands = [];
    readonly XElement root;

    public Rig(string file)
    {
        root = XDocument.Load(file).Root!;
        foreach (string other in FilesOf(file)[1..])
            root.Add(XDocument.Load(other).Root!.Elements().Where(part => part.Name.LocalName is "bone" or "pose" or "variants"));
        foreach (var bone in root.Elements("bone"))
        {
            string name = Text(bone, "name");
            var at = Vector(bone, "at");
            Skeleton.Add(name, bone.Attribute("in")?.Value ?? "", at.X, at.Y, at.Z, bone.Attribute("turn") == null ? null
                : Turn.Degrees(Vector(bone, "turn")));
            if (bone.Attribute("dangles") != null) dangling.Add((name, Numbers(bone, "dangles")[0]));
            if (bone.Attribute("holds")?.Value == "yes") hands.Add(name);
        }
    }

    /// <summary>The file itself, and the one that it is like.</summary>
    public static string[] FilesOf(string file) =>
        XDocument.Load(file).Root!.Attribute("like") is { } other ? [file, Path.Combine(Path.GetDirectoryName(file)!, other.Value + ".xml")] : [file];

    public Skeleton Skeleton { get; } = new();

    /// <summary>Every clip as it was written.</summary>
    public IEnumerable<ClipFile> Clips => Movements.Select(m => Record(m, []));

    /// <summary>Every clip, and each of its variants. Of each group of variants one at a time applies.</summary>
    public IEnumerable<ClipFile> ClipsAndVariants
    {
        get
        {
            foreach (var movement in Movements)
            {
                List<Variant[]> combined = [[]];
                foreach (var group in root.Elements("variants").Where(g => Text(g, "of").Split(' ').Contains(movement.Name)))
                    combined.AddRange([.. combined.SelectMany(before => group.Elements("variant").Select(v => (Variant[])[.. before, new(v)]))]);
                foreach (var variants in combined) yield return Record(movement, variants);
            }
        }
    }

    IEnumerable<Movement> Movements
    {
        get
        {
            var poses = root.Elements("pose").ToDictionary(p => Text(p, "name"));
            return root.Elements("clip").Select(clip => new Movement(clip, poses));
        }
    }

    ClipFile Record(Movement movement, Variant[] variants)
    {
        int frames = Math.Max(1, (int)MathF.Round(movement.Length / FrameTime));
        float[] times = [.. Enumerable.Range(0, frames + 1).Select(i => i * movement.Length / frames)];
        Vector3 More(string bone, float time) => variants.Aggregate(Vector3.Zero, (sum, v) => sum + v.At(bone, time / movement.Length));

        float reach = variants.Select(v => v.Reach).Append(0).Max(), lean = variants.Select(v => v.Lean).Append(180).Min();
        var moved = movement.Bones.Concat(variants.SelectMany(v => v.Bones)).Concat(reach > 0 ? hands : []).ToHashSet();
        var tracks = Skeleton.Bones.Where(b => moved.Contains(b.Name))
            .Select(bone => new ClipTrack(bone.Name, times, [.. times.Select(time => movement.At(bone, time, More(bone.Name, time)))])).ToList();
        if (reach > 0) foreach (string hand in hands) tracks[tracks.FindIndex(t => t.Bone == hand)] = Grip.Hold(Skeleton, tracks, hand, reach, lean);
        // Hair and capes hang by themselves, unless a clip lays them out.
        tracks.AddRange(dangling.Where(d => !moved.Contains(d.Bone))
            .Select(d => Dangle.Follow(Skeleton, tracks, d.Bone, d.Length, times, movement.Loops)).ToArray());
        return new(string.Join('_', [root.Attribute("part")?.Value ?? "bd", movement.Name,
            .. variants.Select(v => v.Name)]), movement.Length, movement.Loops, [.. tracks.Select(Shorten)]);
    }

    /// <summary>A bone that keeps still needs one key only.</summary>
    static ClipTrack Shorten(ClipTrack track) => track.Transforms.All(p => p == track.Transforms[0]) ? new(track.Bone, [0], [track.Transforms[0]]) : track;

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
