using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Stories;

/// <summary>
/// A stage direction that authors can write in story pages, for example to play music. All stage directions are rows of the table "directions".
/// </summary>
/// <param name="Form">
/// How pages write the stage direction, such as "曲 SOUND、小さく". Words in capitals are placeholders for arguments. Each is the name of an
/// <see cref="ArgumentKind"/>.
/// </param>
/// <param name="Does">
/// The Lua code that carries out the stage direction. $1 stands for the first argument, $WHO for the current speaker, and $PLACE for the present place.
/// </param>
sealed partial record StageDirection(string Form, string Does)
{
    public static StageDirection[] All { get; } = TableReader.Read<StageDirection>("directions");

    readonly string[] kinds = [.. Kinds.Matches(Form).Select(kind => kind.Value)];
    readonly Regex form = new($"^{Kinds.Replace(Regex.Escape(Form).Replace("\\ ", " "), "(.+)")}$");

    /// <summary>Whether the stage direction shows a picture or film that stays until the player taps, like a line of text.</summary>
    public bool NeedsTap => Does.Contains(":TalkIllust_") || Does.Contains(":TalkMovie_");

    /// <summary>
    /// Tries to read a text from a page as this stage direction. Returns the arguments in the text, such as a sound or a place, each with its kind and its
    /// symbol. Returns null if the text does not have the form of this stage direction, or names something that does not exist.
    /// </summary>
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
