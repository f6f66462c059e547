using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Quorlane.Client.Boot;

/// <summary>A settings file with sections, and a line "key=value" for each setting. Repeated keys join their values.</summary>
public sealed partial class IniFile
{
    /// <summary>The settings of a section in their original order. Upper and lower case of the keys do not matter.</summary>
    public sealed class DefinitionList() : OrderedDictionary<string, List<string>>(StringComparer.InvariantCultureIgnoreCase)
    {
        public string? Find(string key) => TryGetValue(key, out var values) ? string.Join(',', values) : null;
    }

    public sealed class SectionList : OrderedDictionary<string, DefinitionList>;

    public SectionList Sections { get; } = [];

    public DefinitionList? this[string section] => Sections.GetValueOrDefault(section);
    public string[]? this[string section, string key] => Sections[section].GetValueOrDefault(key)?.ToArray();

    public void LoadFromFile(string inputFileName) => Load(File.ReadAllLines(inputFileName, Encoding.ASCII));

    /// <summary>Loads a file from the bundle with text files. Does nothing if the file does not exist.</summary>
    public void LoadFromResource(string resourceName)
    {
        if (Bundles.Find<TextAsset>(Bootstrap.TextResources + resourceName) is { } resource) Load(resource.Text.Replace("\r", "").Split('\n'));
    }

    /// <summary>Adds the settings in these lines to the existing settings.</summary>
    public void Load(IEnumerable<string> lines)
    {
        string section = "";
        foreach (string line in lines.Select(line => line.Replace(" ", "")))
        {
            bool isComment = line is ['#' or ';', ..] or ['/', '/', ..];
            if (line == "" || isComment) continue;
            if (SectionHeader().Match(line) is { Success: true } header)
            {
                section = header.Groups[1].Value;
                if (section != "") AddSection(section);
                continue;
            }
            // If there are several "=", the value begins after the last one.
            int separator = line.LastIndexOf('=');
            if (section != "" && separator >= 0) AddValue(section, line[..separator], line[(separator + 1)..]);
        }
    }

    public void AddSection(string section) => Sections.Add(section, []);

    /// <param name="value">The value. Environment variables between percent signs are replaced.</param>
    public void AddValue(string section, string key, string value)
    {
        if (key == "") throw new FormatException($"A value in [{section}] has no name.");
        var keys = Sections[section];
        if (!keys.TryGetValue(key, out var values))
        {
            values = [];
            keys[key] = values;
        }
        values.Add(Environment.ExpandEnvironmentVariables(value));
    }

    public string GetString(string section, string key, string defaultValue) => this[section]?.Find(key) ?? defaultValue;
    public bool GetBool(string section, string key, bool defaultValue) =>
        this[section]?.Find(key) is { } value ? value.ToLowerInvariant() == "true" : defaultValue;
    public int GetInt(string section, string key, int defaultValue) =>
        this[section]?.Find(key) is { } value ? int.Parse(value, CultureInfo.InvariantCulture) : defaultValue;
    public T GetEnum<T>(string section, string key, T defaultValue) where T : struct, Enum =>
        this[section]?.Find(key) is { } value ? Enum.Parse<T>(value, ignoreCase: true) : defaultValue;

    public void Save(string fileName)
    {
        var text = new StringBuilder();
        foreach (var (section, keys) in Sections)
        {
            text.Append($"[{section}]\r\n");
            foreach (string key in keys.Keys) text.Append($"{key}={keys.Find(key)}\r\n");
        }
        Storage.Write(fileName, text.ToString());
    }

    [GeneratedRegex(@"\[(.*)\]")]
    private static partial Regex SectionHeader();
}
