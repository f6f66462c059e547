using System.Xml.Linq;
using Quorlane.ContentBuilder.Core;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>What families of pictures are put together from: shapes, glyphs and the theme's colours.</summary>
sealed class PictureParts(ContentFolder content)
{
    public const string Shapes = "pictures/shapes", Glyphs = "pictures/glyphs";

    readonly Lazy<Dictionary<string, string>> colors = new(() => XDocument.Load(ThemeOf(content)).Root!.Elements("color")
        .ToDictionary(c => c.Attribute("name")!.Value, c => c.Attribute("value")!.Value));

    /// <summary>Every file that a family of a single shape may rest on, but for that shape.</summary>
    public IReadOnlyList<string> Common { get; } = [ThemeOf(content), .. content.Files(Glyphs, "*.svg")];

    /// <summary>Every file that a family may rest on.</summary>
    public IReadOnlyList<string> Files => [.. Common, .. content.Files(Shapes, "*.svg")];

    public IEnumerable<string> GlyphNames => content.Files(Glyphs, "*.svg").Select(f => Path.GetFileNameWithoutExtension(f));
    public SvgPicture Shape(string name) => SvgPicture.Read(Find(Shapes, name));
    public string Glyph(string name) => Find(Glyphs, name);
    public string Color(string name) => colors.Value.TryGetValue(name, out var value) ? value : throw new InvalidDataException($"The theme has no colour \"{name}\".");

    static string ThemeOf(ContentFolder content) => Path.Combine(content.Path, "theme.xml");

    string Find(string folder, string name)
    {
        string file = Path.Combine(content.Path, folder, name + ".svg");
        return File.Exists(file) ? file : throw new InvalidDataException($"There is no {folder}/{name}.svg.");
    }
}
