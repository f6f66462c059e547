using System.Xml.Linq;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>Something to wear. It is drawn and modelled from the same few words of an outfit.</summary>
abstract class Garment
{
    public abstract void Draw(Doll doll, Worn worn);
    public virtual void Build(Sculpture figure, Worn worn) { }

    static readonly Dictionary<string, Garment> all = new()
    {
        ["trousers"] = new Trousers(), ["top"] = new Top(), ["sleeves"] = new Sleeves(), ["skirt"] = new Skirt(), ["boots"] = new Boots(), ["gloves"] = new Gloves(),
        ["belt"] = new Belt(),
    };

    public static Garment Of(XElement element) =>
        all.TryGetValue(element.Name.LocalName, out var garment) ? garment : throw new FormatException($"There is no garment <{element.Name}>.");
}

/// <summary>How one character wears a garment: what the outfit says about it, in the character's colours.</summary>
sealed record Worn(XElement Words, Func<string, Tone> ColorOf)
{
    public Tone Color => ColorOf(Text("color", "main"));
    public Tone Trim => ColorOf(Text("trim", "second"));
    public bool Has(string name) => Words.Attribute(name) != null;
    public string Text(string name, string otherwise = "") => Words.Attribute(name)?.Value ?? otherwise;
    public float Number(string name, float otherwise) => Has(name) ? Rig.Numbers(Words, name)[0] : otherwise;
}
