namespace Quorlane.Rules;

/// <summary>The eight directions, clockwise in steps of 45 degrees. South is the direction in which y grows.</summary>
public enum Direction : byte { North, NorthEast, East, SouthEast, South, SouthWest, West, NorthWest }

public static class Directions
{
    public static readonly Direction[] All = Enum.GetValues<Direction>();

    public static Direction Turn(this Direction direction, int steps) => (Direction)(((int)direction + steps) & 7);
    /// <summary>Returns the number of steps of 45 degrees between two directions.</summary>
    public static int TurnsTo(this Direction direction, Direction other)
    {
        // "& 7" gives the remainder of a division by 8, also for negative differences.
        int clockwise = ((int)other - (int)direction) & 7;
        int counterclockwise = ((int)direction - (int)other) & 7;
        return Math.Min(clockwise, counterclockwise);
    }

    public static bool IsDiagonal(this Direction direction) => ((int)direction & 1) == 1;
}

/// <summary>A cell of the floor's grid.</summary>
public readonly record struct Cell(int X, int Y)
{
    /// <summary>The changes of x and y for one step in each direction.</summary>
    static readonly (int X, int Y)[] Steps = [(0, -1), (1, -1), (1, 0), (1, 1), (0, 1), (-1, 1), (-1, 0), (-1, -1)];

    public Cell Step(Direction direction, int count = 1)
    {
        var (x, y) = Steps[(int)direction];
        return new(X + x * count, Y + y * count);
    }

    /// <summary>Returns the number of steps to another cell if no obstacle is in the way.</summary>
    public int StepsTo(Cell other) => Math.Max(Math.Abs(other.X - X), Math.Abs(other.Y - Y));

    /// <summary>Returns the square of the straight distance. Use it to choose between cells that are the same number of steps away.</summary>
    public int SquaredDistanceTo(Cell other) => (other.X - X) * (other.X - X) + (other.Y - Y) * (other.Y - Y);

    /// <summary>Returns the direction that is closest to the straight line to another cell.</summary>
    public Direction DirectionTo(Cell other)
    {
        int x = other.X - X, y = other.Y - Y;
        // If one distance is more than twice the other, the direction counts as straight.
        if (Math.Abs(x) > 2 * Math.Abs(y)) y = 0;
        else if (Math.Abs(y) > 2 * Math.Abs(x)) x = 0;
        return (Math.Sign(x), Math.Sign(y)) switch
        {
            (0, -1) => Direction.North, (1, -1) => Direction.NorthEast, (1, 0) => Direction.East, (1, 1) => Direction.SouthEast,
            (-1, 1) => Direction.SouthWest, (-1, 0) => Direction.West, (-1, -1) => Direction.NorthWest, _ => Direction.South,
        };
    }

    /// <summary>Returns whether the other cell lies exactly in one of the eight directions.</summary>
    public bool IsInLineWith(Cell other) => X == other.X || Y == other.Y || Math.Abs(other.X - X) == Math.Abs(other.Y - Y);

    public override string ToString() => $"{X},{Y}";
}
