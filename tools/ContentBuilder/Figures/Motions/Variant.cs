using System.Numerics;
using System.Xml.Linq;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>Angles that are added to a clip, for example to look to the side, or to hold something.</summary>
sealed class Variant(XElement element)
{
    readonly bool growsAndFades = element.Parent!.Attribute("swells")?.Value == "yes";
    readonly Dictionary<string, Vector3> angles = element.Attributes().Where(a => a.Name.LocalName is not ("name" or "reach" or "lean"))
        .ToDictionary(a => a.Name.LocalName, a => Rig.Vector(element, a.Name.LocalName));

    public string Name { get; } = Rig.Text(element, "name");

    /// <summary>How far held things stand out from the hands, in metres; 0 for empty hands.</summary>
    public float Reach { get; } = element.Attribute("reach") == null ? 0 : Rig.Numbers(element, "reach")[0];

    /// <summary>How far held things may lean from the vertical, in degrees.</summary>
    public float Lean { get; } = element.Attribute("lean") == null ? 180 : Rig.Numbers(element, "lean")[0];

    public IEnumerable<string> Bones => angles.Keys;

    /// <param name="part">How much of the clip has passed, from 0 to 1.</param>
    public Vector3 AnglesOf(string bone, float part) => angles.GetValueOrDefault(bone) * (growsAndFades ? MathF.Pow(MathF.Sin(MathF.PI * Math.Clamp(part, 0, 1)), 2)
        : 1);
}
