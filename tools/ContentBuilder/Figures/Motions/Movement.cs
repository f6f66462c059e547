using System.Numerics;
using System.Xml.Linq;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>
/// A clip as an animator writes it: a few keys, each with the bones that have a say at that time.
/// "Chest" turns in degrees, "Chest.at" shifts, "Chest.size" stretches. In a clip with two equal halves only the first is written, the second is its mirror image.
/// </summary>
sealed class Movement
{
    readonly Dictionary<string, Channel> channels = [];

    public Movement(XElement clip)
    {
        Name = Rig.Text(clip, "name");
        Length = Rig.Numbers(clip, "length")[0];
        Loops = clip.Attribute("loops")?.Value == "yes";
        foreach (var key in clip.Elements("key")) Read(key, mirrored: false);
        if (clip.Attribute("halves")?.Value != "yes") return;
        foreach (var key in clip.Elements("key")) Read(key, mirrored: true);
    }

    public string Name { get; }
    public float Length { get; }
    public bool Loops { get; }

    public Place At(ModelBone bone, float time)
    {
        var angles = Sample(bone.Name, time, Vector3.Zero);
        return new(bone.Rest.Position + Sample(bone.Name + ".at", time, Vector3.Zero), Turn.Degrees(angles) * bone.Rest.Rotation,
            Sample(bone.Name + ".size", time, Vector3.One) * bone.Rest.Scale);
    }

    public IEnumerable<string> Bones => channels.Keys.Select(name => name.Split('.')[0]).Distinct();

    Vector3 Sample(string channel, float time, Vector3 rest) => channels.TryGetValue(channel, out var found) ? found.Sample(time) : rest;

    void Read(XElement key, bool mirrored)
    {
        float at = Rig.Numbers(key, "at")[0] + (mirrored ? Length / 2 : 0);
        var ease = Enum.Parse<Ease>(key.Attribute("ease")?.Value ?? (Loops ? "Flow" : "Soft"), ignoreCase: true);
        foreach (string name in key.Attributes().Select(a => a.Name.LocalName).Where(name => name is not ("at" or "ease")))
        {
            var value = Rig.Vector(key, name);
            string channel = name;
            if (mirrored) (channel, value) = (Opposite(name), name.EndsWith(".size") ? value : name.EndsWith(".at") ? value with { X = -value.X } : new(value.X, -value.Y, -value.Z));
            if (!channels.TryGetValue(channel, out var found)) channels[channel] = found = new(Length, Loops);
            found.Add(at, value, ease);
        }
    }

    static string Opposite(string bone) => bone switch
    {
        ['R', '_', .. var rest] => "L_" + rest,
        ['L', '_', .. var rest] => "R_" + rest,
        _ => bone,
    };
}
