using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>A warmly lit place to stand things on, seen from above.</summary>
static class Stage
{
    /// <param name="turn">Where the camera looks: 180 for the way that it does in dungeons.</param>
    public static Camera Light(Vector3 eye, float down, float fieldOfView = 40, float turn = 0)
    {
        new SceneObject("Air").Add<Atmosphere>();
        Sun(turn);
        var camera = new SceneObject("Camera") { Position = eye, Angles = new(down, turn, 0) }.Add<Camera>();
        camera.FieldOfView = fieldOfView;
        camera.Background = Theme.Color("night");
        return camera;
    }

    /// <summary>Warm light from behind the camera.</summary>
    public static void Sun(float turn)
    {
        var sun = new SceneObject("Sun") { Angles = new(52, turn + 38, 0) }.Add<DirectionalLight>();
        sun.Color = new(1, 0.88f, 0.66f);
        sun.Intensity = 0.62f;
        var sky = new SceneObject("Sky") { Angles = new(30, turn - 120, 0) }.Add<DirectionalLight>();
        sky.Color = new(0.5f, 0.75f, 1);
        sky.Intensity = 0.1f;
    }

    /// <summary>A figure that stands and breathes.</summary>
    /// <param name="clips">What it can do besides, and the bundle that this comes from.</param>
    public static ClipPlayer Figure(string name, Vector3 at, float turn, string[]? clips = null, string bundle = "body")
    {
        var figure = Models.Create($"{name}/{name}");
        figure.Position = at;
        figure.Angles = new(0, turn, 0);
        var player = figure.Add<ClipPlayer>();
        foreach (string clip in clips ?? []) player.AddClip(Bundles.Find<ClipFile>($"{bundle}/{clip}")!);
        if (!player.Has("bd_wait00")) player.AddClip(Bundles.Find<ClipFile>($"{bundle}/bd_wait00")!);
        player.Play("bd_wait00");
        return player;
    }
}
