using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Stories;

/// <summary>A direction that authors can write in story pages, such as to play music. Directions are rows of the table "directions".</summary>
/// <param name="Form">How pages write the direction, such as "曲 SOUND、小さく". Words in capitals are placeholders, each for a kind of <see cref="Thing"/>.</param>
/// <param name="Does">
/// The Lua code that carries out the direction. $1 stands for the thing in the first placeholder, $WHO for the current speaker, and $PLACE for the present
/// place.
/// </param>
sealed partial record Direction(string Form, string Does)
{
    public static Direction[] All { get; } = TableReader.Read<Direction>("directions");

    readonly string[] kinds = [.. Kinds.Matches(Form).Select(kind => kind.Value)];
    readonly Regex form = new($"^{Kinds.Replace(Regex.Escape(Form).Replace("\\ ", " "), "(.+)")}$");

    /// <summary>Whether the direction shows a picture or film that the player passes with a tap, like a line of text.</summary>
    public bool IsEntry => Does.Contains(":TalkIllust_") || Does.Contains(":TalkMovie_");

    /// <summary>
    /// Returns the things that a written direction names, each with its kind and symbol. Returns null if the text does not have the form of this direction, or
    /// names a thing that does not exist.
    /// </summary>
    public (string Kind, string Symbol)[]? Read(string words)
    {
        var match = form.Match(words);
        if (!match.Success) return null;
        var things = new (string Kind, string Symbol)[kinds.Length];
        for (int i = 0; i < kinds.Length; i++)
        {
            string name = match.Groups[i + 1].Value;
            string? symbol = Thing.All[kinds[i]].Find(name);
            if (symbol == null) return null;
            things[i] = (kinds[i], symbol);
        }
        return things;
    }

    [GeneratedRegex("NUMBER|SOUND|JINGLE|PLACE|WHO|EFFECT|FILM|WORDS")]
    private static partial Regex Kinds { get; }
}
