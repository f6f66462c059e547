namespace Quorlane.GameCore.Stories;

/// <summary>A picture that fills the screen in a story scene, such as a place.</summary>
/// <param name="Picture">The name of the picture, which is also the name of its bundle.</param>
/// <param name="Scale">The factor by which the picture is enlarged to fill the screen.</param>
/// <param name="Name">The name by which the authors of stories refer to the picture; empty if they use its symbol.</param>
sealed record Background(string Symbol, string Picture, float Scale = 1, string Name = "")
{
    public static Background[] All { get; } = TableReader.Read<Background>("backgrounds");

    public static Background? Find(string name) => Array.Find(All, place => place.Name == name || place.Symbol.Equals(name, StringComparison.OrdinalIgnoreCase));
}
