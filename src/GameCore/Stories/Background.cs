namespace Quorlane.GameCore.Stories;

/// <summary>Where scenes take place, and what they show large.</summary>
/// <param name="Picture">The name of the picture, and of the bundle that has nothing else.</param>
/// <param name="Scale">How much larger than drawn it fills the screen.</param>
/// <param name="Name">What pages call it, if not by its symbol.</param>
sealed record Background(string Symbol, string Picture, float Scale = 1, string Name = "")
{
    public static Background[] All { get; } = TableReader.Read<Background>("backgrounds");

    public static Background? Find(string name) => Array.Find(All, place => place.Name == name || place.Symbol.Equals(name, StringComparison.OrdinalIgnoreCase));
}
