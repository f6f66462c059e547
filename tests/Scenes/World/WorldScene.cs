using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Scenes;

/// <summary>A lit room with figures.</summary>
sealed class WorldScene : TestScene
{
    protected override void Open()
    {
        Stage.Light(new(0, 9.5f, -8.5f), down: 47, fieldOfView: 45);
        var room = new List<ModelMesh> { Shapes.Floor(8, 12, Color.Parse("#8C7A6B"), Color.Parse("#7D6D62")) };
        var wall = Color.Parse("#5E5A73");
        Shapes.Show("Floor", room[0], castsShadow: false);
        for (int z = -6; z <= 6; z++)
            foreach (int x in (int[])[-5, 4]) Shapes.Show("Wall", Shapes.Box(wall, new(0.5f, 0.6f, 0.5f), new(1, 1.2f, 1)), new(x, 0, z));
        for (int x = -4; x < 4; x++) Shapes.Show("Wall", Shapes.Box(wall, new(0.5f, 0.6f, 0.5f), new(1, 1.2f, 1)), new(x, 0, 6));
        string[] who = ["akari", "minato", "gantetsu", "ririka", "haruka", "igni", "kuroe", "margo", "nagi", "polka"];
        for (int i = 0; i < who.Length; i++)
        {
            var figure = Bundles.Find<SceneObject>($"{who[i]}/{who[i]}")!.Copy();
            figure.Position = new(i % 4 * 1.5f - 2.3f, 0, i / 4 * 2.2f - 2);
            figure.Angles = new(0, 180 + i * 37 % 90 - 45, 0);
            var player = figure.Add<ClipPlayer>();
            foreach (string clip in (string[])["bd_wait00", "bd_walk"]) player.AddClip(Bundles.Find<ClipFile>("body/" + clip)!);
            player.Play(i % 2 == 0 ? "bd_wait00" : "bd_walk");
        }
    }
}
