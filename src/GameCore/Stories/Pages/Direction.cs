using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Stories;

/// <summary>What a page can direct, as a row of "directions" tells.</summary>
/// <param name="Form">As pages write it, such as "曲 SOUND、小さく". Words in capitals stand for a <see cref="Thing"/>.</param>
/// <param name="Does">What the script does then. $1 is the first of these things, $WHO whoever speaks, and $PLACE where the scene is.</param>
sealed partial record Direction(string Form, string Does)
{
    public static Direction[] All { get; } = TableReader.Read<Direction>("directions");

    readonly string[] kinds = [.. Kinds.Matches(Form).Select(kind => kind.Value)];
    readonly Regex form = new($"^{Kinds.Replace(Regex.Escape(Form).Replace("\\ ", " "), "(.+)")}$");

    /// <summary>The player passes what it shows like a window.</summary>
    public bool IsEntry => Does.Contains(":TalkIllust_") || Does.Contains(":TalkMovie_");

    /// <summary>What a page speaks of, by kinds and symbols; none when it directs something else.</summary>
    public (string Kind, string Symbol)[]? Read(string words)
    {
        if (form.Match(words) is not { Success: true } match) return null;
        var things = kinds.Select((kind, i) => (kind, Thing.All[kind].Find(match.Groups[i + 1].Value)));
        return things.All(thing => thing.Item2 != null) ? [.. things.Select(thing => (thing.kind, thing.Item2!))] : null;
    }

    [GeneratedRegex("NUMBER|SOUND|JINGLE|PLACE|WHO|EFFECT|FILM|WORDS")]
    private static partial Regex Kinds { get; }
}
