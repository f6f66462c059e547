using System.Numerics;
using System.Xml.Linq;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>
/// A clip as animators write it: a few keys, each with the bones that it moves. "Chest" turns the bone Chest by degrees, "Chest.at" shifts it, and
/// "Chest.size" stretches it. "pose" stands for all bones of a named pose. If a clip has two equal halves, only the first is written, and the second is its
/// mirror image.
/// </summary>
sealed class Movement
{
    static readonly string[] keySettings = ["at", "ease", "pose"];

    readonly Dictionary<string, Channel> channels = [];
    readonly Dictionary<string, XElement> poses;

    public Movement(XElement clip, Dictionary<string, XElement> poses)
    {
        this.poses = poses;
        Name = Rig.Text(clip, "name");
        Length = Rig.Numbers(clip, "length")[0];
        Loops = clip.Attribute("loops")?.Value == "yes";
        foreach (var key in clip.Elements("key")) ReadKey(key, isMirrored: false);
        if (clip.Attribute("halves")?.Value != "yes") return;
        foreach (var key in clip.Elements("key")) ReadKey(key, isMirrored: true);
    }

    public string Name { get; }
    public float Length { get; }
    public bool Loops { get; }
    public IEnumerable<string> Bones => channels.Keys.Select(name => name.Split('.')[0]).Distinct();

    /// <param name="extraAngles">Degrees to add to the angles of the clip.</param>
    public Transform PlaceOf(ModelBone bone, float time, Vector3 extraAngles)
    {
        var angles = ValueOf(bone.Name, time, Vector3.Zero) + extraAngles;
        return new(bone.Rest.Position + ValueOf(bone.Name + ".at", time, Vector3.Zero), Turn.Degrees(angles) * bone.Rest.Rotation,
            ValueOf(bone.Name + ".size", time, Vector3.One) * bone.Rest.Scale);
    }

    Vector3 ValueOf(string channel, float time, Vector3 rest) => channels.TryGetValue(channel, out var found) ? found.ValueAt(time) : rest;

    void ReadKey(XElement key, bool isMirrored)
    {
        float time = Rig.Numbers(key, "at")[0] + (isMirrored ? Length / 2 : 0);
        var ease = Enum.Parse<Ease>(key.Attribute("ease")?.Value ?? (Loops ? "Flow" : "Soft"), ignoreCase: true);
        var attributes = key.Attributes().Where(a => !keySettings.Contains(a.Name.LocalName));
        if (key.Attribute("pose") is { } pose) attributes = poses[pose.Value].Attributes().Where(a => a.Name != "name").Concat(attributes);
        foreach (var attribute in attributes)
        {
            string channel = attribute.Name.LocalName;
            var value = Rig.Vector(attribute.Parent!, channel);
            if (isMirrored)
            {
                value = Mirrored(channel, value);
                channel = Opposite(channel);
            }
            if (!channels.TryGetValue(channel, out var values)) channels[channel] = values = new(Length, Loops);
            values.Add(time, value, ease);
        }
    }

    static Vector3 Mirrored(string channel, Vector3 value)
    {
        if (channel.EndsWith(".size")) return value;
        return channel.EndsWith(".at") ? value with { X = -value.X } : new(value.X, -value.Y, -value.Z);
    }

    static string Opposite(string bone) => bone switch
    {
        ['R', '_', .. var rest] => "L_" + rest,
        ['L', '_', .. var rest] => "R_" + rest,
        _ => bone,
    };
}
