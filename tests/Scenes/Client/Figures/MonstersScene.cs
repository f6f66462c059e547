using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows monsters of many families, all with the same movement.</summary>
sealed class MonstersScene : TestScene
{
    /// <summary>The monsters, each with the bundle that contains the motions of its family.</summary>
    static readonly (string Name, string Clips)[] monsters =
    [
        ("slime", "blob"), ("shroom", "blob"), ("snapper", "blob"), ("lampling", "blob"),
        ("bat", "flyer"), ("owl", "flyer"), ("puffer", "fish"), ("wisp", "blob"),
        ("wolf", "beast"), ("lizard", "beast"), ("beetle", "beast"), ("rat", "beast"),
        ("book", "jaw"), ("golem", "giant"), ("mimic", "jaw"), ("kingslime", "blob"),
    ];

    static readonly string[] clips = ["bd_wait00", "bd_walk", "bd_attack", "bd_damage"];

    readonly List<ClipPlayer> players = [];

    protected override void Open()
    {
        Stage.Light(new(0, 8.2f, -8.4f), down: 44, fieldOfView: 44);
        var parts = Bundles.Find<SceneObject>("terrain_forest1/terrain_forest1")!;
        for (int x = -5; x <= 5; x++)
            for (int z = -6; z <= 5; z++)
                parts.Find(z == 5 || Math.Abs(x) == 5 ? "wall1" : $"floor{1 + (x * 7 + z * 3 & 3)}")!.Copy().Position = new(x, 0, z);
        players.Clear();
        for (int i = 0; i < monsters.Length; i++)
            players.Add(Stage.Figure(monsters[i].Name, new(i % 4 * 1.25f - 1.9f, 0, 3 - i / 4 * 2f), 180 + (1.5f - i % 4) * 14, clips, "body_" + monsters[i].Clips));
    }

    public MonstersScene()
    {
        foreach (string clip in clips)
        {
            Do(clip, () => players.ForEach(p => p.Play(clip, fade: 0.1f)));
            Wait(0.36f);
            Look(clip);
        }
        Check("all play it", () => players.All(p => p.IsPlaying(clips[^1])));
    }
}
