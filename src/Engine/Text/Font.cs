namespace Quorlane.Engine;

/// <summary>A named typeface of the game. What its first file cannot draw comes from the next one that can.</summary>
public sealed class Font
{
    const int WideSpace = 0x3000;

    static readonly Dictionary<string, Font> known = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The game brings its fonts along, so that it looks alike on every machine.</summary>
    static readonly string folder = Path.Combine(Repository.Folder ?? AppContext.BaseDirectory, "content", "fonts");

    readonly List<FontFile> files = [];
    readonly IEnumerator<FontFile> more;
    readonly Dictionary<int, FontFile?> fileOf = [];

    public string Name { get; }

    Font(string name, IEnumerable<FontFile> files)
    {
        Name = name;
        more = files.GetEnumerator();
    }

    public static Font Default { get; set; } = new("none", []);

    /// <summary>Makes a font known under a name, from files of the game. Later files are opened only when a character needs them.</summary>
    public static Font Define(string name, IEnumerable<string> fileNames)
    {
        var font = new Font(name, fileNames.ToArray().Select(Open).OfType<FontFile>());
        if (!font.OpenNext()) Log.Error($"There is no file for the font \"{name}\"; its texts stay invisible.");
        if (known.Count == 0) Default = font;
        return known[name] = font;
    }

    public static Font? Find(string name) => known.GetValueOrDefault(name);

    /// <summary>Width of a character, as a part of the font size. One that no file can draw keeps its room.</summary>
    public float Advance(int character) => FileFor(character)?.Advance(character) ?? 1;

    /// <summary>The file that draws a character, or none.</summary>
    internal FontFile? FileFor(int character)
    {
        if (fileOf.TryGetValue(character, out var found)) return found;
        // There is nothing to draw of the wide space, and files say no width for it.
        if (character == WideSpace) return null;
        found = files.Find(f => f.Has(character));
        while (found == null && OpenNext())
            if (files[^1].Has(character)) found = files[^1];
        if (found == null) Log.WarnOnce($"No file of the font \"{Name}\" can draw U+{character:X4}.");
        return fileOf[character] = found;
    }

    bool OpenNext()
    {
        if (!more.MoveNext()) return false;
        files.Add(more.Current);
        return true;
    }

    static FontFile? Open(string name)
    {
        try { return new FontFile(Path.Combine(folder, name)); }
        catch (Exception error) when (error is IOException or ArgumentException)
        {
            Log.Error($"The font {name} cannot be read", error);
            return null;
        }
    }
}
