namespace Quorlane.Rules;

/// <summary>A range from which dice pick a number. Tables write "3-5" or "4".</summary>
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

/// <summary>The landscape of a dungeon, and how its floors are built.</summary>
public sealed class Terrain : Row
{
    /// <summary>The chance in percent that a section contains only a crossing instead of a room.</summary>
    public int Crossings { get; init; }
    /// <summary>The chance in percent that two neighbouring sections get a passage although they are connected already.</summary>
    public int Loops { get; init; }
    /// <summary>The chance in percent that a passage is two cells wide.</summary>
    public int Roads { get; init; }
}

/// <summary>A kind of room. Its shape is either a fixed plan of its cells, or a rectangle of random size with uneven edges.</summary>
public sealed class RoomPart : Row
{
    public Terrain[] Terrains { get; init; } = [];
    public int Weight { get; init; } = 10;
    public Spread Width { get; init; }
    public Spread Height { get; init; }
    /// <summary>The highest number of cells by which the left and the right edge of the room can be indented.</summary>
    public int Rough { get; init; }
    /// <summary>The drawing of the room, from north to south. "." is floor, "~" is water and "#" is wall.</summary>
    public string[] Plan { get; init; } = [];
}
