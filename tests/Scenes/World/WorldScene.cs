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
        string[] colors = ["#E8665A", "#3FA7A0", "#F2B84B", "#6D7BD6", "#E58FB0", "#7FB55B", "#A57BD0", "#D98B4A", "#5AA9E0", "#C9C3B4"];
        for (int i = 0; i < 10; i++)
        {
            var cloth = Color.Parse(colors[i]);
            var skin = Color.Parse("#F6D2B4");
            Shapes.Show("Figure" + i, Shapes.Join("body", Shapes.Ball(cloth, new(0, 0.45f, 0), new(0.55f, 0.7f, 0.4f)), Shapes.Ball(skin, new(0, 1.05f, 0), new(0.6f, 0.6f, 0.55f)),
                Shapes.Ball(cloth, new(0, 1.15f, 0.05f), new(0.68f, 0.6f, 0.6f)), Shapes.Ball(skin, new(-0.33f, 0.5f, 0), new(0.16f, 0.4f, 0.16f), rings: 6), Shapes.Ball(skin, new(0.33f, 0.5f, 0), new(0.16f, 0.4f, 0.16f), rings: 6)),
                new(i % 4 * 1.7f - 2.6f, 0, i / 4 * 2.2f - 2));
        }
    }
}
