using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows six students who meet four monsters in a room below the city, as dungeons look in the game.</summary>
sealed class WorldScene : TestScene
{
    /// <summary>The plan of the room with the far side first: walls, low walls that hide nothing, the floor, and the objects on the floor.</summary>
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

    /// <summary>The figures in the room: name, position, direction in degrees, and the bundle with their motions.</summary>
    static readonly (string Name, float X, float Z, float Turn, string Clips)[] all =
    [
        ("akari", -1.1f, -1.2f, 25, "body"), ("gantetsu", 0.5f, -1.5f, -10, "body"), ("ririka", -0.2f, -3.1f, 5, "body"),
        ("haruka", 1.4f, -2.7f, -25, "body"), ("minato", -1.7f, -2.7f, 50, "body"), ("nagi", 2.1f, 2.4f, 215, "body"),
        ("slime", -0.6f, 0.2f, 190, "body_blob"), ("lampling", 0.9f, 0.4f, 170, "body_blob"), ("bat", -2.2f, 1.6f, 160, "body_flyer"), ("wolf", 0.2f, 2.5f, 185, "body_beast"),
    ];

    static readonly string[] clips = ["bd_wait00", "bd_walk", "bd_attack", "bd_damage"];

    readonly List<ClipPlayer> players = [];

    protected override void Open()
    {
        Stage.Light(new(0, 8.6f, -8.2f), down: 46, fieldOfView: 44);
        LayRoom(Bundles.Find<SceneObject>("terrain_city1/terrain_city1")!);
        players.Clear();
        foreach (var (name, x, z, turn, bundle) in all) players.Add(Stage.Figure(name, new(x, 0, z), turn, clips, bundle));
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
        var chance = new Random(5);
        int wall = 0, prop = 0;
        for (int row = 0; row < plan.Length; row++)
            for (int column = 0; column < plan[row].Length; column++)
            {
                char cell = plan[row][column];
                void Put(string part) => parts.Find(part)!.Copy().Position = new(column - plan[row].Length / 2f + 0.5f, 0, plan.Length / 2f - row);
                if (cell is not ('#' or 'W' or '-' or '~' or '>')) Put("floor" + chance.Next(1, 5));
                switch (cell)
                {
                    case '#': Put("wall1"); break;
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
