using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.Tests;

public class ReducerTests
{
    /// <summary>All points of a flat disc lie in one plane. So the distance from this plane cannot tell which points the outline needs.</summary>
    [Fact]
    public void A_disc_stays_round_from_afar()
    {
        const int Sides = 200;
        var disc = new Sculpture(new Skeleton()).Add(Solids.Stack(Sides, new Level(-0.001f, 1), new(0, 1)), _ => default).ToModel().Meshes[0];
        Assert.NotEmpty(disc.Levels);
        Assert.All(disc.Levels, level =>
        {
            var top = level.Indices.Chunk(3).Select(t => Array.ConvertAll(t, i => disc.Vertices[i].Position)).Where(t => t.All(at => at.Y == 0));
            float area = top.Sum(t => Vector3.Cross(t[1] - t[0], t[2] - t[0]).Length() / 2);
            Assert.InRange(area, MathF.PI * MathF.Pow(1 - level.Difference, 2) * 0.999f, MathF.PI);
            Assert.True(level.Indices.Length < disc.Indices.Length);
        });
    }
}
