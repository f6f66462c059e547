using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>Lays out a small room from the parts of a terrain. The first line of its plan is the far side.</summary>
static class SampleRoom
{
    static readonly string[] plan =
    [
        "##############",
        "####W#WW#W####",
        "##..........##",
        "##.p......p.##",
        "#W..P....P..D.",
        "##......~~..##",
        "##.<....~~..##",
        "##..P....P..##",
        "##.p..o...>.##",
        "##..........##",
        "######..######",
        "######..######",
    ];

    public static IEnumerable<Posed> Lay(TerrainSet place)
    {
        var parts = place.ToModel(hasWater: true).Meshes.GroupBy(m => m.Name.Split('/')[0]).ToDictionary(p => p.Key, p => new ModelFile([], [.. p]));
        var chance = new Random(5);
        int props = parts.Keys.Count(k => k.StartsWith("prop")), walls = parts.Keys.Count(k => k.StartsWith("wall")), prop = 0, wall = 0;
        for (int row = 0; row < plan.Length; row++)
            for (int column = 0; column < plan[row].Length; column++)
            {
                // The room is seen along the direction in which figures look, so x runs from the viewer's left to his right.
                var at = Matrix4x4.CreateTranslation(column - plan[row].Length / 2f, 0, plan.Length / 2f - row);
                Posed Part(string name) => new(parts[name], at);
                char cell = plan[row][column];
                bool floorBehind = row > 0 && plan[row - 1][column] is not ('#' or 'W');
                if (cell is '#' or 'W')
                {
                    yield return Part(floorBehind ? $"low{1 + chance.Next(2)}" : cell == 'W' ? $"wall{2 + wall++ % (walls - 1)}" : "wall1");
                    continue;
                }
                if (cell is not ('~' or '>')) yield return Part($"floor{1 + chance.Next(4)}");
                if (cell == 'p') yield return Part("pillar");
                if (cell == 'P') yield return Part($"prop{1 + prop++ % props}");
                if (cell == 'D') yield return new(parts["door"], Matrix4x4.CreateRotationY(MathF.PI / 2) * at);
                if (cell == '~') yield return Part("water");
                if (cell == '>') yield return Part("stairsdown");
                if (cell == '<') yield return Part("stairsup");
                if (cell == 'o') yield return Part("portal");
            }
    }
}
