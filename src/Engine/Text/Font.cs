namespace Quorlane.Engine;

/// <summary>A named typeface of the game.</summary>
public sealed class Font
{
    static readonly Dictionary<string, Font> known = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Where fonts are looked for, first hit first. A name stands for a file that begins with it.</summary>
    static readonly string[] folders =
    [
        "/usr/share/fonts", "/usr/local/share/fonts", "/System/Library/Fonts", "/Library/Fonts",
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Microsoft", "Windows", "Fonts"),
    ];

    internal FontFile? File { get; }
    public string Name { get; }

    Font(string name, FontFile? file) => (Name, File) = (name, file);

    public static Font Default { get; set; } = new("none", null);

    /// <summary>Makes a font known under a name, from the first of several file names that this machine has.</summary>
    public static Font Define(string name, IEnumerable<string> fileNames)
    {
        var font = new Font(name, fileNames.Select(FindFile).OfType<string>().Select(Open).FirstOrDefault(f => f != null));
        if (font.File == null) Log.Error($"No font file for \"{name}\" is installed; its texts stay invisible.");
        if (known.Count == 0) Default = font;
        return known[name] = font;
    }

    public static Font? Find(string name) => known.GetValueOrDefault(name);

    /// <summary>Width of a character, as a part of the font size.</summary>
    public float Advance(int character) => File?.Advance(character) ?? 1;

    static string? FindFile(string name)
    {
        foreach (string folder in folders)
        {
            if (!Directory.Exists(folder)) continue;
            var options = new EnumerationOptions { RecurseSubdirectories = true, MatchCasing = MatchCasing.CaseInsensitive, IgnoreInaccessible = true };
            if (Directory.EnumerateFiles(folder, name, options).FirstOrDefault() is { } path) return path;
        }
        return null;
    }

    static FontFile? Open(string path)
    {
        try { return new FontFile(path); }
        catch (Exception error) when (error is IOException or ArgumentException)
        {
            Log.Error($"The font {path} cannot be read", error);
            return null;
        }
    }
}
