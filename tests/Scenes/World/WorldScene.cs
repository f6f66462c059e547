using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Scenes;

/// <summary>A lit room with figures.</summary>
sealed class WorldScene : TestScene
{
    protected override void Open()
    {
        var air = new SceneObject("Air").Add<Atmosphere>();
        air.Ambient = new(0.50f, 0.50f, 0.62f);
        var sun = new SceneObject("Sun") { Angles = new(52, 35, 0) }.Add<DirectionalLight>();
        sun.Color = new(1, 0.93f, 0.78f);
        sun.Intensity = 0.55f;
        var camera = new SceneObject("Camera") { Position = new(0, 9.5f, -8.5f), Angles = new(47, 0, 0) }.Add<Camera>();
        camera.FieldOfView = 45;
        camera.Background = Theme.Color("night");

        var floor = new List<ModelMesh>();
        for (int x = -4; x < 4; x++)
            for (int z = -6; z < 6; z++)
                floor.Add(Shapes.Box(Color.Parse((x + z) % 2 == 0 ? "#8C7A6B" : "#7D6D62"), new(x + 0.5f, -0.1f, z + 0.5f), new(0.97f, 0.2f, 0.97f)));
        for (int z = -6; z < 6; z++)
            foreach (int x in (int[])[-5, 4]) floor.Add(Shapes.Box(Color.Parse("#5E5A73"), new(x + 0.5f, 0.5f, z + 0.5f), new(1, 1.4f, 1)));
        for (int x = -5; x < 5; x++) floor.Add(Shapes.Box(Color.Parse("#5E5A73"), new(x + 0.5f, 0.5f, 6.5f), new(1, 1.4f, 1)));
        Show("Room", Shapes.Join("room", [.. floor]), new(0, 0, 0), isFloor: true);
        string[] colors = ["#E8665A", "#3FA7A0", "#F2B84B", "#6D7BD6", "#E58FB0", "#7FB55B", "#A57BD0", "#D98B4A", "#5AA9E0", "#C9C3B4"];
        for (int i = 0; i < 10; i++)
        {
            var cloth = Color.Parse(colors[i]);
            var skin = Color.Parse("#F6D2B4");
            Show("Figure" + i, Shapes.Join("body", Shapes.Ball(cloth, new(0, 0.45f, 0), new(0.55f, 0.7f, 0.4f)), Shapes.Ball(skin, new(0, 1.05f, 0), new(0.6f, 0.6f, 0.55f)),
                Shapes.Ball(cloth, new(0, 1.15f, -0.05f), new(0.68f, 0.6f, 0.6f)), Shapes.Ball(skin, new(-0.33f, 0.5f, 0), new(0.16f, 0.4f, 0.16f), rings: 6), Shapes.Ball(skin, new(0.33f, 0.5f, 0), new(0.16f, 0.4f, 0.16f), rings: 6)),
                new(i % 4 * 1.7f - 2.6f, 0, i / 4 * 2.2f - 2));
        }
    }

    static void Show(string name, ModelMesh mesh, Vector3 at, bool isFloor = false)
    {
        var file = new ModelFile([new("root", -1, Place.Identity)], [mesh]);
        var template = Models.Build(name, file, m => new Material(m));
        var shown = template.Copy();
        shown.Position = at;
        shown.Angles = new(0, 180, 0);
        if (isFloor) shown.GetBelow<MeshRenderer>().First().CastsShadow = false;
    }
}
