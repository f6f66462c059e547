using System.Numerics;
using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>Where the cells of a floor lie in the client's world: its x grows to the west, and its z to the south.</summary>
static class Grid
{
    public static Vector3 Of(Cell cell) => new(-(cell.X + 1), 0, cell.Y + 1);

    public static Cell CellAt(float x, float z) => new((int)MathF.Floor(-x - 0.5f), (int)MathF.Floor(z - 0.5f));

    /// <summary>How a figure is turned that looks there, in degrees.</summary>
    public static Vector3 Facing(Direction direction) => new(0, (180 + 45 * (int)direction) % 360, 0);
}
