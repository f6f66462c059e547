namespace Quorlane.Engine;

/// <summary>A font of the game. A character that its first file does not contain is drawn with the next one that does.</summary>
public sealed class Font
{
    /// <summary>The Japanese space character, which is as wide as the font size.</summary>
    const int WideSpace = 0x3000;

    static readonly Dictionary<string, Font> fonts = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The folder with the font files. The game brings its own fonts, so that it looks the same on every computer.</summary>
    static readonly string folder = Path.Combine(Repository.Folder ?? AppContext.BaseDirectory, "content", "fonts");

    readonly List<FontFile> files = [];
    /// <summary>The files that have not been opened yet.</summary>
    readonly IEnumerator<FontFile> unopenedFiles;
    readonly Dictionary<int, FontFile?> fileOf = [];

    public string Name { get; }

    Font(string name, IEnumerable<FontFile> files)
    {
        Name = name;
        unopenedFiles = files.GetEnumerator();
    }

    public static Font Default { get; set; } = new("none", []);

    /// <summary>Creates a font from files and makes it known under a name. The first font becomes the default one.</summary>
    public static Font Define(string name, IEnumerable<string> fileNames)
    {
        var font = new Font(name, fileNames.ToArray().Select(Open).OfType<FontFile>());
        if (!font.OpenNext()) Log.Error($"There is no file for the font \"{name}\"; its texts stay invisible.");
        if (fonts.Count == 0) Default = font;
        return fonts[name] = font;
    }

    public static Font? Find(string name) => fonts.GetValueOrDefault(name);

    /// <summary>Returns the width of a character, relative to the font size. An unknown character has the width 1.</summary>
    public float Advance(int character) => FileFor(character)?.Advance(character) ?? 1;

    /// <summary>Returns the file that contains a character; null if there is none.</summary>
    internal FontFile? FileFor(int character)
    {
        if (fileOf.TryGetValue(character, out var found)) return found;
        // Do not look for the wide space. Font files give no width for it, and there is nothing to draw.
        if (character == WideSpace) return null;
        found = files.Find(f => f.Has(character));
        // Open further files until one contains the character.
        while (found == null && OpenNext())
            if (files[^1].Has(character)) found = files[^1];
        if (found == null) Log.WarnOnce($"No file of the font \"{Name}\" can draw U+{character:X4}.");
        fileOf[character] = found;
        return found;
    }

    bool OpenNext()
    {
        if (!unopenedFiles.MoveNext()) return false;
        files.Add(unopenedFiles.Current);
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
