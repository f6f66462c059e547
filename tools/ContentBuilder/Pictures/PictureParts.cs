using System.Xml.Linq;
using Quorlane.ContentBuilder.Core;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>Finds the shapes, the glyphs and the colours of the theme for lists of pictures.</summary>
sealed class PictureParts(ContentFolder content)
{
    public const string Shapes = "pictures/shapes", Glyphs = "pictures/glyphs";

    readonly Lazy<Dictionary<string, string>> colors = new(() => XDocument.Load(ThemeOf(content)).Root!.Elements("color")
        .ToDictionary(c => c.Attribute("name")!.Value, c => c.Attribute("value")!.Value));

    /// <summary>All files that pictures of a single shape may depend on, except the file of that shape.</summary>
    public IReadOnlyList<string> Common { get; } = [ThemeOf(content), .. content.Files(Glyphs, "*.svg")];

    /// <summary>All files that a list of pictures may depend on.</summary>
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
