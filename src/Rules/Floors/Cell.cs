namespace Quorlane.Rules;

/// <summary>The eight ways to go, clockwise in steps of 45 degrees. South is where y grows.</summary>
public enum Direction : byte { North, NorthEast, East, SouthEast, South, SouthWest, West, NorthWest }

public static class Directions
{
    public static readonly Direction[] All = Enum.GetValues<Direction>();

    public static Direction Turn(this Direction direction, int steps) => (Direction)(((int)direction + steps) & 7);
    /// <summary>How many steps of 45 degrees lie between two directions.</summary>
    public static int TurnsTo(this Direction direction, Direction other) => Math.Min((int)direction - (int)other & 7, (int)other - (int)direction & 7);
    public static bool IsDiagonal(this Direction direction) => ((int)direction & 1) == 1;
}

/// <summary>A place on a floor.</summary>
public readonly record struct Cell(int X, int Y)
{
    static readonly (int X, int Y)[] Steps = [(0, -1), (1, -1), (1, 0), (1, 1), (0, 1), (-1, 1), (-1, 0), (-1, -1)];

    public Cell Step(Direction direction, int count = 1)
    {
        var (x, y) = Steps[(int)direction];
        return new(X + x * count, Y + y * count);
    }

    /// <summary>How many steps it takes to get there if nothing is in the way.</summary>
    public int StepsTo(Cell other) => Math.Max(Math.Abs(other.X - X), Math.Abs(other.Y - Y));

    /// <summary>The square of the distance in a straight line, which tells apart what is equally many steps away.</summary>
    public int SquaredDistanceTo(Cell other) => (other.X - X) * (other.X - X) + (other.Y - Y) * (other.Y - Y);

    /// <summary>The direction that comes nearest to another cell's.</summary>
    public Direction DirectionTo(Cell other)
    {
        int x = other.X - X, y = other.Y - Y;
        // Beyond twice the other side a direction counts as straight.
        if (Math.Abs(x) > 2 * Math.Abs(y)) y = 0;
        else if (Math.Abs(y) > 2 * Math.Abs(x)) x = 0;
        return (Math.Sign(x), Math.Sign(y)) switch
        {
            (0, -1) => Direction.North, (1, -1) => Direction.NorthEast, (1, 0) => Direction.East, (1, 1) => Direction.SouthEast,
            (-1, 1) => Direction.SouthWest, (-1, 0) => Direction.West, (-1, -1) => Direction.NorthWest, _ => Direction.South,
        };
    }

    /// <summary>Whether the other cell lies straight in one of the eight directions.</summary>
    public bool IsInLineWith(Cell other) => X == other.X || Y == other.Y || Math.Abs(other.X - X) == Math.Abs(other.Y - Y);

    public override string ToString() => $"{X},{Y}";
}
