namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>The expressions that characters have in pictures.</summary>
static class Moods
{
    public static readonly Mood Normal = new("", Eyes.Open, Mouth.Smile);

    public static readonly Mood Determined = new("", Eyes.Open, Mouth.Smile, BrowsUp: -5, BrowsTurn: 16);

    /// <summary>The expressions of standing pictures. Their names become part of the pictures' names, and the normal one has no name.</summary>
    public static readonly Mood[] Standing =
    [
        Normal,
        new("FINE", Eyes.Smiling, Mouth.Laugh, BrowsUp: 4, BrowsTurn: -4, Blush: true),
        new("ANGRY", Eyes.Open, Mouth.Shout, BrowsUp: -6, BrowsTurn: 20),
        new("SAD", Eyes.Open, Mouth.Frown, BrowsUp: 3, BrowsTurn: -18, Tear: true),
        new("SURPRISE", Eyes.Wide, Mouth.Gasp, BrowsUp: 10, BrowsTurn: -5),
    ];

    /// <summary>An expression that only posters can show.</summary>
    public static readonly Mood Asleep = new("ASLEEP", Eyes.Shut, Mouth.Smile);
}
