using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>
/// A skeleton with all its movements, read from one file. Figures with the same rig share its clips. A rig that is "like" another also has the bones, poses
/// and variants of that rig.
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

    /// <summary>Returns the path of the rig's file, and that of the rig that it is "like", if there is one.</summary>
    public static string[] FilesOf(string file) =>
        XDocument.Load(file).Root!.Attribute("like") is { } other ? [file, Path.Combine(Path.GetDirectoryName(file)!, other.Value + ".xml")] : [file];

    public Skeleton Skeleton { get; } = new();

    /// <summary>All clips, without their variants.</summary>
    public IEnumerable<ClipFile> Clips => Movements.Select(m => MakeClip(m, []));

    /// <summary>All clips, each also with every combination of its variants. A combination has at most one variant of each group.</summary>
    public IEnumerable<ClipFile> ClipsAndVariants
    {
        get
        {
            foreach (var movement in Movements)
            {
                List<Variant[]> combinations = [[]];
                foreach (var group in root.Elements("variants").Where(g => Text(g, "of").Split(' ').Contains(movement.Name)))
                {
                    Variant[][] withThisGroup = [.. combinations.SelectMany(others => group.Elements("variant").Select(v => (Variant[])[.. others, new(v)]))];
                    combinations.AddRange(withThisGroup);
                }
                foreach (var variants in combinations) yield return MakeClip(movement, variants);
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

    ClipFile MakeClip(Movement movement, Variant[] variants)
    {
        int frames = Math.Max(1, (int)MathF.Round(movement.Length / FrameTime));
        float[] times = [.. Enumerable.Range(0, frames + 1).Select(i => i * movement.Length / frames)];
        Vector3 ExtraAngles(string bone, float time) => variants.Aggregate(Vector3.Zero, (sum, v) => sum + v.AnglesOf(bone, time / movement.Length));

        float reach = variants.Select(v => v.Reach).Append(0).Max(), lean = variants.Select(v => v.Lean).Append(180).Min();
        var movedBones = movement.Bones.Concat(variants.SelectMany(v => v.Bones)).Concat(reach > 0 ? hands : []).ToHashSet();
        var tracks = Skeleton.Bones.Where(b => movedBones.Contains(b.Name))
            .Select(bone => new ClipTrack(bone.Name, times, [.. times.Select(time => movement.PlaceOf(bone, time, ExtraAngles(bone.Name, time)))])).ToList();
        bool holdsThings = reach > 0;
        if (holdsThings) foreach (string hand in hands) tracks[tracks.FindIndex(t => t.Bone == hand)] = Grip.KeepOffHead(Skeleton, tracks, hand, reach, lean);
        // Calculate how hair and capes hang, unless the clip itself moves them.
        tracks.AddRange(dangling.Where(d => !movedBones.Contains(d.Bone))
            .Select(d => Dangle.CalculateSwing(Skeleton, tracks, d.Bone, d.Length, times, movement.Loops)).ToArray());
        string name = string.Join('_', [root.Attribute("part")?.Value ?? "bd", movement.Name, .. variants.Select(v => v.Name)]);
        return new(name, movement.Length, movement.Loops, [.. tracks.Select(Shorten)]);
    }

    /// <summary>Returns a track with a single key if the bone does not move; otherwise the same track.</summary>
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
