/*
 * Lays a room from a text plan, puts ten people in it and lets them play each clip in turn. Open
 * builds the room and fills players; the steps then start a clip on everybody, wait and take a
 * picture. Nothing depends on real chance, so the pictures stay comparable between runs.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Scenes;

/// <summary>A room below the city with people in it, seen as the game sees its dungeons.</summary>
sealed class WorldScene : TestScene
{
    /// <summary>Far side first: walls, low walls that hide nothing, floor and what stands on it.</summary>
    static readonly string[] plan =
    [
        "###W#WW#W###",
        "#..........#",
        "#.p......p.#",
        "W..........W",
        "#.......~~.#",
        "#.<.....~~.#",
        "#..........#",
        "#.p......p.#",
        "#..P....P..#",
        "#....o..>..#",
        "-----..-----",
    ];

    static readonly string[] people = ["akari", "minato", "gantetsu", "ririka", "haruka", "igni", "kuroe", "margo", "nagi", "polka"];
    static readonly string[] clips = ["bd_walk", "bd_attack", "bd_damage", "bd_victory"];

    readonly List<ClipPlayer> players = [];

    protected override void Open()
    {
        Stage.Light(new(0, 8.6f, -8.2f), down: 46, fieldOfView: 44);
        LayRoom(Bundles.Find<SceneObject>("terrain_city1/terrain_city1")!);
        // The list outlives a single opening, so players of an earlier one must go first.
        players.Clear();
        for (int i = 0; i < people.Length; i++)
        {
            // Rows of four: person 5 stands at x = 1.45 - 2.2 = -0.75 and z = 2.2 - 2.6 = -0.4,
            // turned by 180 + 25 - 40 = 165.
            var player = Stage.Person(people[i], new(i % 4 * 1.45f - 2.2f, 0, i / 4 * 2.2f - 2.6f), 180 + i * 37 % 80 - 40, clips);
            // Shifts each person's waiting clip, so that they do not move in step.
            player.Find("bd_wait00")!.NormalizedTime = i * 0.37f;
            players.Add(player);
        }
    }

    public WorldScene()
    {
        foreach (string clip in clips)
        {
            Do(clip, () => players.ForEach(p => p.Play(clip, fade: 0.15f)));
            Wait(0.4f);
            Look(clip);
        }
        Check("everybody plays it", () => players.All(p => p.IsPlaying(clips[^1])));
    }

    static void LayRoom(SceneObject parts)
    {
        // The fixed seed gives the same floor tiles at each opening.
        var chance = new Random(5);
        int wall = 0, prop = 0;
        for (int row = 0; row < plan.Length; row++)
            for (int column = 0; column < plan[row].Length; column++)
            {
                char cell = plan[row][column];
                // Centres the plan: column 0 of 12 lies at x = -5.5, and row 0 of 11 at z = 5.5,
                // farthest from the camera.
                void Put(string part) => parts.Find(part)!.Copy().Position = new(column - plan[row].Length / 2f + 0.5f, 0, plan.Length / 2f - row);
                // Water and the stairs down take the place of a floor tile, while the stairs up
                // stand on one.
                if (cell is not ('#' or 'W' or '-' or '~' or '>')) Put("floor" + chance.Next(1, 5));
                switch (cell)
                {
                    case '#': Put("wall1"); break;
                    // Goes through wall2 to wall6 in turn, then starts again at wall2.
                    case 'W': Put($"wall{2 + wall++ % 5}"); break;
                    case '-': Put("low1"); break;
                    case 'p': Put("pillar"); break;
                    case 'P': Put($"prop{1 + prop++ % 5}"); break;
                    case '~': Put("water"); break;
                    case '<': Put("stairsup"); break;
                    case '>': Put("stairsdown"); break;
                    case 'o': Put("portal"); break;
                }
            }
    }
}
