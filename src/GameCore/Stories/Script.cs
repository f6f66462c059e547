using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Stories;

/// <summary>What covers the screen until a scene opens it.</summary>
enum Curtain { None, Black, White }

/// <summary>How much of the screen a curtain covers.</summary>
enum Covered { Screen = 0, ScreenAndWorld = 2 }

/// <summary>Something that a script plays, by its functions "SYMBOL_init", "SYMBOL_start" and "SYMBOL_end", of which it needs only one.</summary>
sealed record Scene(string Symbol, Curtain Curtain = Curtain.None, Covered Covers = Covered.Screen)
{
    /// <summary>Scenes of events and of members keep their words apart, as the client looks for them by the scene's name.</summary>
    public int TextTable => Symbol switch
    {
        _ when Symbol.StartsWith("event", StringComparison.Ordinal) => KorvoConst.MessageChannel.DramaScriptEvent,
        ['c', >= '0' and <= '9', ..] => KorvoConst.MessageChannel.DramaScriptEpisode,
        _ => KorvoConst.MessageChannel.DramaScript,
    };
}

/// <summary>A script with the scenes that it plays, and their words by their names.</summary>
sealed partial record Script(string Name, string Source, Scene[] Scenes, params (string Name, string Text)[] Texts)
{
    /// <summary>By this number the client asks for it.</summary>
    public ulong File { get; } = FILES.CommonScripts.TryGetValue(Name, out ulong known) ? known : Crc32.Of(Name);

    /// <summary>A script as it was written. Each function called "..._start" begins a scene.</summary>
    public static Script Read(string name, string source) =>
        new(name, source, [.. Beginnings.Matches(source).Select(found => new Scene(found.Groups[1].Value))]);

    [GeneratedRegex(@"^function (\w+)_start\b", RegexOptions.Multiline)]
    private static partial Regex Beginnings { get; }
}
