using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Stories;

/// <summary>A stage direction that authors can write in story pages, for example to play music.</summary>
/// <param name="Form">How pages write it, such as "曲 SOUND、小さく". Each word in capitals names the <see cref="ArgumentKind"/> of an argument.</param>
/// <param name="Does">Lua code, in which $1 stands for the first argument, $WHO for the current speaker, and $PLACE for the present place.</param>
sealed partial record StageDirection(string Form, string Does)
{
    public static StageDirection[] All { get; } = TableReader.Read<StageDirection>("directions");

    readonly string[] kinds = [.. Kinds.Matches(Form).Select(kind => kind.Value)];
    readonly Regex form = new($"^{Kinds.Replace(Regex.Escape(Form).Replace("\\ ", " "), "(.+)")}$");

    /// <summary>Whether the stage direction shows a picture or film that stays until the player taps, like a line of text.</summary>
    public bool NeedsTap => Does.Contains(":TalkIllust_") || Does.Contains(":TalkMovie_");

    /// <summary>Reads this stage direction from a page. Returns its arguments, such as a sound; null if the words are something else.</summary>
    public (string Kind, string Symbol)[]? Read(string words)
    {
        var match = form.Match(words);
        if (!match.Success) return null;
        var arguments = new (string Kind, string Symbol)[kinds.Length];
        for (int i = 0; i < kinds.Length; i++)
        {
            string name = match.Groups[i + 1].Value;
            string? symbol = ArgumentKind.All[kinds[i]].Find(name);
            if (symbol == null) return null;
            arguments[i] = (kinds[i], symbol);
        }
        return arguments;
    }

    [GeneratedRegex("NUMBER|SOUND|JINGLE|PLACE|WHO|EFFECT|FILM|WORDS")]
    private static partial Regex Kinds { get; }
}
