using System.Xml.Linq;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Motions;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>A piece of clothing. Its picture and its 3D form use the same attributes of the outfit file, so that both match.</summary>
abstract class Garment
{
    public abstract void Draw(Doll doll, Worn worn);
    public abstract void Build(Mannequin body, Worn worn);

    /// <summary>All garments by their names in outfit files. The name is that of the class, in lower case.</summary>
    static readonly Dictionary<string, Garment> all = typeof(Garment).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Garment)) && !t.IsAbstract)
        .ToDictionary(t => t.Name.ToLowerInvariant(), t => (Garment)Activator.CreateInstance(t)!);

    public static Garment Of(XElement element) =>
        all.TryGetValue(element.Name.LocalName, out var garment) ? garment
            : throw new FormatException($"There is no garment <{element.Name}>. Known are {string.Join(", ", all.Keys.Order())}.");
}

/// <summary>How one character wears a garment: the attributes in the outfit file, and the colours of the character.</summary>
sealed record Worn(XElement Words, Func<string, Tone> ColorOf)
{
    public Tone Color => ColorOf(Text("color", "main"));
    public Tone Trim => ColorOf(Text("trim", "second"));
    public bool Has(string name) => Words.Attribute(name) != null;
    public string Text(string name, string otherwise = "") => Words.Attribute(name)?.Value ?? otherwise;
    public float Number(string name, float otherwise) => Has(name) ? Rig.Numbers(Words, name)[0] : otherwise;
}
