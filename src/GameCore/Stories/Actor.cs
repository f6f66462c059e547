namespace Quorlane.GameCore.Stories;

enum ActorKind { Unknown, Male, Female, Boss }

/// <summary>Somebody who speaks in scenes.</summary>
/// <param name="Look">The row of looks that draws the pictures.</param>
/// <param name="Character">The character whose voice it is, if it is not the one of that look.</param>
sealed record Actor(string Symbol, string Name, string Kana, string Look = "", string Character = "", ActorKind Kind = ActorKind.Unknown)
{
    const string Lamp = "divu";

    static readonly string[] faces = ["FINE", "ANGRY", "SAD", "SURPRISE"], facesOfTheLamp = ["Calm", "Glad", "Sad", "Worried", "Amazed", "Dizzy", "Grim"];

    public static Actor[] All { get; } = TableReader.Read<Actor>("actors");

    /// <summary>What there are pictures of, besides the plain one.</summary>
    public string[] Faces => Look switch { "" => [], Lamp => facesOfTheLamp, _ => faces };

    /// <summary>Friends leave the family's name out.</summary>
    public bool IsCalled(string name) => Name == name || Name.EndsWith(" " + name, StringComparison.Ordinal);
}
