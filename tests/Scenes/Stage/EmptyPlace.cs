using System.Numerics;
using Quorlane.Client.Hub;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Replaces the home room by a lit floor with a wall and no figures. For scenes that need the running game but not its hub.</summary>
static class EmptyPlace
{
    public static void Open()
    {
        GroundMain.Instance!.Object.Active = false;
        SchoolTop3DController.DeleteInstance(destroy: true);
        var place = new SceneObject("EmptyPlace");
        place.Add<Atmosphere>();
        Light(place, new(50, 215, 0), new(1, 0.88f, 0.7f), 0.55f);
        Light(place, new(30, 60, 0), new(0.5f, 0.75f, 1), 0.12f);
        var parts = Bundles.Find<SceneObject>("terrain_city1/terrain_city1")!;
        for (int x = -4; x <= 4; x++)
            for (int z = -4; z <= 5; z++) parts.Find(z > -4 ? $"floor{1 + (x * 3 + z * 5 + 40) % 4}" : $"wall{1 + (x + 8) % 5}")!.Copy(place).Position = new(x, 0, z);
    }

    static void Light(SceneObject place, Vector3 angles, Color color, float intensity)
    {
        var light = new SceneObject("Light", place) { Angles = angles }.Add<DirectionalLight>();
        light.Color = color;
        light.Intensity = intensity;
    }
}
