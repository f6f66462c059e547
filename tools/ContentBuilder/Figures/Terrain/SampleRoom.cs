using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>Lays out a small room from the parts of a terrain.</summary>
static class SampleRoom
{
    // The cells of the room, with its far side first: # is a wall, W a wall with decorations, p a pillar, P a prop, D a door, ~ water, < stairs up,
    // > stairs down, and o a portal.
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
        int props = parts.Keys.Count(k => k.StartsWith("prop"));
        int decoratedWalls = parts.Keys.Count(k => k.StartsWith("wall")) - 1;
        int propsSoFar = 0, decoratedWallsSoFar = 0;
        for (int row = 0; row < plan.Length; row++)
            for (int column = 0; column < plan[row].Length; column++)
            {
                // The room is seen along the direction in which figures look, so x runs from the viewer's left to his right.
                var at = Matrix4x4.CreateTranslation(column - plan[row].Length / 2f, 0, plan.Length / 2f - row);
                Posed Part(string name) => new(parts[name], at);
                char cell = plan[row][column];
                if (IsWall(cell))
                {
                    // A high wall would hide the floor behind it.
                    bool hidesFloor = row > 0 && !IsWall(plan[row - 1][column]);
                    if (hidesFloor) yield return Part($"low{1 + chance.Next(2)}");
                    else if (cell == '#') yield return Part("wall1");
                    else
                    {
                        yield return Part($"wall{2 + decoratedWallsSoFar % decoratedWalls}");
                        decoratedWallsSoFar++;
                    }
                    continue;
                }
                if (cell is not ('~' or '>')) yield return Part($"floor{1 + chance.Next(4)}");
                if (cell == 'p') yield return Part("pillar");
                if (cell == 'P')
                {
                    yield return Part($"prop{1 + propsSoFar % props}");
                    propsSoFar++;
                }
                if (cell == 'D') yield return new(parts["door"], Matrix4x4.CreateRotationY(MathF.PI / 2) * at);
                if (cell == '~') yield return Part("water");
                if (cell == '>') yield return Part("stairsdown");
                if (cell == '<') yield return Part("stairsup");
                if (cell == 'o') yield return Part("portal");
            }
    }

    static bool IsWall(char cell) => cell is '#' or 'W';
}
