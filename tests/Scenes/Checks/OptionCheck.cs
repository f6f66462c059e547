using System.Text.RegularExpressions;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Finds options that the settings offer but the game core never reads. Choosing them would have no effect.</summary>
static partial class OptionCheck
{
    const string Settings = "src/Client/Shell/Options/GameConfig.Rows.cs", Core = "src/GameCore";

    public static IEnumerable<string> Find()
    {
        if (Repository.Folder is not { } folder) return [];
        var asked = Directory.EnumerateFiles(Path.Combine(folder, Core), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => Asked().Matches(Lists().Replace(File.ReadAllText(file), ""))).Select(match => match.Groups[1].Value).ToHashSet();
        return from line in File.ReadLines(Path.Combine(folder, Settings)).Index()
               from option in Offered().Matches(line.Item)
               where !asked.Contains(option.Groups[1].Value)
               select $"{Settings}({line.Index + 1}): the game core never reads {option.Groups[1].Value}, so this option has no effect.";
    }

    [GeneratedRegex(@"\bOption\.(\w+)")]
    private static partial Regex Offered();

    [GeneratedRegex(@"(?<!Write\()\b(?:Option|GameOptionIndex)\.(\w+)")]
    private static partial Regex Asked();

    /// <summary>Matches lists of options in the code, such as those that are on by default. A list names an option without reading its value.</summary>
    [GeneratedRegex(@"Option\[\] \w+ =\s*\[.*?\];", RegexOptions.Singleline)]
    private static partial Regex Lists();
}
