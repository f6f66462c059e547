using System.Xml.Linq;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Characters.Garments;
using Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;
using Quorlane.ContentBuilder.Figures.Drawing;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>How a character looks: its row in characters.tsv, with the files that the row names.</summary>
sealed class Look
{
    readonly TableRow row;

    /// <param name="held">The row of the weapon that the character holds in its picture; null for empty hands.</param>
    public Look(TableRow row, IEnumerable<string> hairs, string outfit, TableRow? held)
    {
        this.row = row;
        Held = held;
        var accessories = row["accessory"].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Accessory);
        Garments = [.. XDocument.Load(outfit).Root!.Elements(), .. accessories];
        var hair = Hair.Read(hairs);
        Hats = [.. Garments.Select(Garment.Of).OfType<Hat>()];
        Hair = Hats.Any(hat => hat.CoversHair) ? hair.Covered : hair;
    }

    public Measures Measures => Measures.Of(row["build"]);
    public Stance Stance => Stance.Of(row["stance"]);
    public EyeCut Eyes => EyeCut.Of(row["eyes"]);
    public Hair Hair { get; }
    public IReadOnlyList<Hat> Hats { get; }
    public TableRow? Held { get; }
    public Tone HairColor => row["hair color"];
    public Tone EyeColor => row["eye color"];
    public Tone Skin => row["skin"];
    public Tone Main => row["main"];

    IReadOnlyList<XElement> Garments { get; }

    public void ForEachGarment(Action<Garment, Worn> wear)
    {
        foreach (var element in Garments) wear(Garment.Of(element), new(element, ColorOf));
    }

    /// <summary>Returns the colour for a name in an outfit file: one of the character's own colours, a common material, or "#rrggbb".</summary>
    public Tone ColorOf(string name) => name switch
    {
        "main" or "second" or "skin" => row[name],
        "hair" => HairColor,
        "pale" => Tone.Mix(Main.Base, SkiaSharp.SKColors.White, 0.5f),
        "white" => "#F7F3EA",
        "leather" => "#8A5638",
        "dark" => "#474B68",
        "steel" => "#A9B4C8",
        "brass" => "#E0A542",
        _ => name,
    };

    /// <summary>Reads an accessory, such as "glasses" or "ribbon:#ff0000", as an element of an outfit file.</summary>
    static XElement Accessory(string words)
    {
        string[] parts = words.Split(':');
        return new(parts[0], new XAttribute("color", parts.Length > 1 ? parts[1] : "second"));
    }
}
