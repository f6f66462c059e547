/*
 * Checks pure geometry that needs no running game: where a line or ray meets a plane through the
 * origin, and how a grid turns cells into positions, corners, texture coordinates and neighbours,
 * and positions back into cells.
 */
using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Engine;
using Point = Quorlane.Client.Graphics.SquareTransform.Point2;

namespace Quorlane.Tests;

/// <summary>Tests where lines meet the ground, and grids on the ground.</summary>
public sealed class SpaceTests
{
    [Theory]
    [InlineData(1, -1, true, 0)]
    [InlineData(3, -1, true, -0.5f)]
    [InlineData(2, 0, true, -1)]
    [InlineData(2, 1, false, 0)]
    [InlineData(0, 0, false, 0)]
    public void A_line_meets_the_ground_between_its_ends(float from, float to, bool isHit, float z)
    {
        // From height 3 to -1 the ground is met after 3/4 of the way. As z runs from 1 to -1, that
        // gives 1 - 2 * 0.75 = -0.5. An end that touches the ground counts as a hit, but a line
        // that lies in it does not.
        Vector3 start = new(1, from, 1), end = new(1, to, -1);
        Assert.Equal(isHit, SimplePlane.CalcLineHit(out var at, start, end, Vector3.UnitY));
        if (isHit) Assert.Equal(new Vector3(1, 0, z), at);
    }

    [Fact]
    public void A_ray_has_an_end()
    {
        // The short direction does not shorten the reach: 900 is met, while 1001 is too far.
        Assert.True(SimplePlane.CalcRayHit(out var at, new Ray(new(0, 900, 0), new(0, -0.1f, 0)), Vector3.UnitY));
        Assert.True(at.Length() < 0.01f);
        Assert.False(SimplePlane.CalcRayHit(out _, new Ray(new(0, 1001, 0), -Vector3.UnitY), Vector3.UnitY));
        Assert.False(SimplePlane.CalcRayHit(out _, new Ray(Vector3.UnitY, Vector3.UnitY), Vector3.UnitY));
    }

    [Fact]
    public void Cells_lie_around_the_middle_of_the_world()
    {
        var grid = new SquareTransform(2, 256, 4, 4);
        Assert.Equal(new Vector3(-4, 0, 4), grid.GetPosition(0, 0));
        Assert.Equal(new Point(1, 1), grid.CellFromPosition(new(-2.9f, 0, 2.1f)));
        // The nearest cell wins, and halves go to the even one: (1 + 4) / 2 = 2.5 gives 2, and (3
        // + 4) / 2 = 3.5 gives 4.
        Assert.Equal((new Point(2, 0), new Point(4, 0)), (grid.CellFromPosition(new(1, 0, 4)), grid.CellFromPosition(new(3, 0, 4))));
        Assert.Equal((new Vector3(-1, 0, 1), new Vector3(1, 0, -1)), (grid.GetVertex(0), grid.GetVertex(6)));
        Assert.Equal((new Vector2(0.125f, 0.875f), new Vector2(0, 1)), (grid.GetCellUv(0, 0), grid.GetCellUv(0, 0, 0)));
    }

    /// <summary>
    /// Side 1 of an even column leads one row up, but from an odd column it stays in the same row.
    /// Side 7 leads straight down and does not wrap round to side 1.
    /// </summary>
    [Theory]
    [InlineData(2, 5, 0, 2, 4)]
    [InlineData(2, 5, 1, 3, 4)]
    [InlineData(3, 5, 1, 4, 5)]
    [InlineData(3, 5, 2, 4, 6)]
    [InlineData(3, 5, 7, 3, 6)]
    public void Odd_columns_lie_half_a_cell_lower(int x, int y, int side, int toX, int toY) =>
        Assert.Equal(new Point(toX, toY), new SquareTransform(1, 1, 1, 1).Neighbor(x, y, side));
}
