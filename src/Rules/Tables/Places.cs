namespace Quorlane.Rules;

/// <summary>A number that chance picks between two, written "3-5" or "4".</summary>
public readonly record struct Spread(int Low, int High)
{
    public static Spread Read(string text)
    {
        string[] ends = text.Split('-');
        return new(int.Parse(ends[0]), int.Parse(ends[^1]));
    }

    public int Roll(Dice dice) => dice.Between(Low, High);
    public bool Has(int number) => number >= Low && number <= High;
}

/// <summary>How the floors of a landscape are laid out.</summary>
public sealed class Terrain : Row
{
    /// <summary>How many of a hundred places hold a mere crossing instead of a room.</summary>
    public int Crossings { get; init; }
    /// <summary>How many of a hundred neighbours are connected although there is another way already.</summary>
    public int Loops { get; init; }
    /// <summary>How many of a hundred passages are two steps wide.</summary>
    public int Roads { get; init; }
}

/// <summary>A sort of room: either a drawing, or a size with edges that may be rough.</summary>
public sealed class RoomPart : Row
{
    public Terrain[] Terrains { get; init; } = [];
    public int Weight { get; init; } = 10;
    public Spread Width { get; init; }
    public Spread Height { get; init; }
    /// <summary>How far the edges may draw back.</summary>
    public int Rough { get; init; }
    /// <summary>Its lines from north to south: "." floor, "~" water, "#" wall.</summary>
    public string[] Plan { get; init; } = [];
}
