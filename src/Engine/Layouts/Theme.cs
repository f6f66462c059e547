using System.Xml.Linq;

namespace Quorlane.Engine;

/// <summary>The look of the game: colours, fonts and styles. A style is a set of attributes that layouts use with one word.</summary>
public sealed class Theme
{
    readonly Dictionary<string, Color> colors = [];
    readonly Dictionary<string, Dictionary<string, string>> styles = [];

    public static Theme Current { get; set; } = new();

    public Color? FindColor(string name) => colors.TryGetValue(name, out var color) ? color : null;

    /// <summary>Returns a colour by its name, for code that colours something itself. An unknown name is reported and gives white.</summary>
    public static Color Color(string name)
    {
        if (Current.FindColor(name) is { } color) return color;
        Log.WarnOnce($"The theme has no colour \"{name}\".");
        return Engine.Color.White;
    }

    public IReadOnlyDictionary<string, string>? FindStyle(string name) => styles.GetValueOrDefault(name);

    /// <summary>Reads the theme file. Mistakes are reported, and the rest of the file is still used.</summary>
    public static Theme Read(string text, string file, Action<LayoutProblem> report)
    {
        var theme = new Theme();
        if (LayoutXml.Parse(text, file, report) is not { } root) return theme;
        foreach (var entry in root.Elements())
        {
            string name = entry.Attribute("name")?.Value ?? "";
            var problem = theme.Add(entry.Name.LocalName, name, entry);
            if (problem != null) report(LayoutXml.Problem(file, entry, problem));
        }
        return theme;
    }

    /// <summary>Adds an entry of the theme file. Returns what is wrong with it; null if it is correct.</summary>
    string? Add(string kind, string name, XElement entry)
    {
        switch (kind)
        {
            case "color":
                if (!Engine.Color.TryParse(entry.Attribute("value")?.Value, out var color)) return $"\"{name}\" is no colour; write #rrggbb.";
                colors[name] = color;
                return null;
            case "font":
                Font.Define(name, entry.Elements("file").Select(f => f.Attribute("name")?.Value ?? ""));
                return null;
            case "style":
                return AddStyle(name, entry);
            default:
                return $"A theme holds color, font and style, not {kind}.";
        }
    }

    string? AddStyle(string name, XElement entry)
    {
        var values = new Dictionary<string, string>();
        if (entry.Attribute("like")?.Value is { } like)
        {
            if (!styles.TryGetValue(like, out var other)) return $"There is no style \"{like}\" before this one.";
            foreach (var (key, value) in other) values[key] = value;
        }
        foreach (var attribute in entry.Attributes())
            if (attribute.Name != "name" && attribute.Name != "like") values[attribute.Name.LocalName] = attribute.Value;
        styles[name] = values;
        return null;
    }
}
