using System.Numerics;
using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>Converts between the cells of a floor and positions in the client's world, where x grows to the west and z to the south.</summary>
static class Grid
{
    public static Vector3 PositionOf(Cell cell) => new(-(cell.X + 1), 0, cell.Y + 1);

    public static Cell CellAt(float x, float z) => new((int)MathF.Floor(-x - 0.5f), (int)MathF.Floor(z - 0.5f));

    /// <summary>Returns the rotation in degrees of a figure that looks in this direction.</summary>
    public static Vector3 Facing(Direction direction) => new(0, (180 + 45 * (int)direction) % 360, 0);
}
