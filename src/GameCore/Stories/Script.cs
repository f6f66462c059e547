using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Stories;

/// <summary>The colour that covers the screen until the scene opens the curtain.</summary>
enum Curtain { None, Black, White }

/// <summary>Which parts of the screen are covered with a colour until the scene fades in.</summary>
enum Covered
{
    /// <summary>One coloured layer covers the whole screen, including the user interface.</summary>
    Screen = 0,
    /// <summary>Two coloured layers are shown: one covers the whole screen, and one behind the user interface only covers the 3D world.</summary>
    ScreenAndWorld = 2,
}

/// <summary>A scene of a script. It consists of the Lua functions "SYMBOL_init", "SYMBOL_start" and "SYMBOL_end", or some of them.</summary>
sealed record Scene(string Symbol, Curtain Curtain = Curtain.None, Covered Covers = Covered.Screen)
{
    /// <summary>The id of the table with the texts of the scene. Scenes of events and of single characters have their own.</summary>
    public int TextTable => Symbol switch
    {
        _ when Symbol.StartsWith("event", StringComparison.Ordinal) => KorvoConst.MessageChannel.DramaScriptEvent,
        ['c', >= '0' and <= '9', ..] => KorvoConst.MessageChannel.DramaScriptEpisode,
        _ => KorvoConst.MessageChannel.DramaScript,
    };
}

/// <summary>A Lua script with its scenes, and the texts of these scenes with their names.</summary>
sealed partial record Script(string Name, string Source, Scene[] Scenes, params (string Name, string Text)[] Texts)
{
    /// <summary>The id by which the client asks for the script.</summary>
    public ulong File { get; } = FILES.CommonScripts.TryGetValue(Name, out ulong known) ? known : Crc32.Of(Name);

    /// <summary>The id of the table with the texts of the script. The first scene determines it.</summary>
    internal int TextTable => Scenes[0].TextTable;

    /// <summary>Returns a script from a Lua file. Each function whose name ends in "_start" is a scene.</summary>
    public static Script Read(string name, string source) =>
        new(name, source, [.. Beginnings.Matches(source).Select(found => new Scene(found.Groups[1].Value))]);

    [GeneratedRegex(@"^function (\w+)_start\b", RegexOptions.Multiline)]
    private static partial Regex Beginnings { get; }
}
