using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>A flat grid of cells around the origin of the world, with the positions of the cells, and their images in an atlas.</summary>
/// <param name="cellUvSize">The width of a cell's image in the atlas, in pixels.</param>
public sealed class SquareTransform(float cellSize, float cellUvSize, int cellWidth, int cellHeight)
{
    public enum VertexType { TOP_LEFT, TOP_RIGHT, BOTTOM_RIGHT, BOTTOM_LEFT }
    public enum EdgeType { TOP, RIGHT, BOTTOM, LEFT }

    public readonly record struct Point2(int X, int Y);

    const float AtlasSide = 1024;

    static readonly Vector2[] corners = [new(-0.5f, 0.5f), new(0.5f, 0.5f), new(0.5f, -0.5f), new(-0.5f, -0.5f)];

    readonly float cellUv = cellUvSize / AtlasSide;
    readonly Vector3 origin = new(-cellWidth * cellSize / 2, 0, cellHeight * cellSize / 2);

    public float CellSize => cellSize;

    /// <summary>Returns the middle of a cell. The greater y is, the farther down the cell lies on the map.</summary>
    public Vector3 GetPosition(int x, int y) => origin + new Vector3(x, 0, -y) * cellSize;

    public Point2 CellFromPosition(Vector3 pos)
    {
        var cells = (pos - origin) / cellSize;
        return new((int)MathF.Round(cells.X), -(int)MathF.Round(cells.Z));
    }

    /// <summary>Returns a corner of a cell, measured from the middle of the cell.</summary>
    public Vector3 GetVertex(int idx) => new Vector3(corners[idx % 4].X, 0, corners[idx % 4].Y) * cellSize;
    public Vector2 GetUv(int idx) => corners[idx % 4] * cellUv;

    /// <summary>Returns the texture coordinates of the centre of a cell's image in the atlas. Rows are counted from the top.</summary>
    public Vector2 GetCellUv(int x, int y) => new((x + 0.5f) * cellUv, 1 - (y + 0.5f) * cellUv);
    public Vector2 GetCellUv(int x, int y, int idx) => GetCellUv(x, y) + GetUv(idx);

    /// <summary>Returns a neighbour of a cell on a map whose odd columns are shifted down by half a cell.</summary>
    /// <param name="idx">Which neighbour: 0 is above, 1 to the upper right, 2 to the lower right, and 3 below.</param>
    public Point2 Neighbor(int x, int y, int idx) => (idx % 4) switch
    {
        0 => new(x, y - 1),
        1 => new(x + 1, y - 1 + (x & 1)),
        2 => new(x + 1, y + (x & 1)),
        3 => new(x, y + 1),
        _ => throw new ArgumentOutOfRangeException(nameof(idx), "Must not reach"),
    };
}
