using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Creates the light, the camera and the figures for scenes that show 3D objects.</summary>
static class Stage
{
    /// <summary>Creates the light, the air and a camera that looks down.</summary>
    /// <param name="turn">The direction of the camera in degrees. In dungeons it is 180.</param>
    public static Camera Light(Vector3 eye, float down, float fieldOfView = 40, float turn = 0)
    {
        new SceneObject("Air").Add<Atmosphere>();
        Sun(turn);
        var camera = new SceneObject("Camera") { Position = eye, Angles = new(down, turn, 0) }.Add<Camera>();
        camera.FieldOfView = fieldOfView;
        camera.Background = Theme.Color("night");
        return camera;
    }

    /// <summary>Creates warm sunlight that comes from behind the camera, and a weak blue light from the sky.</summary>
    public static void Sun(float turn)
    {
        var sun = new SceneObject("Sun") { Angles = new(52, turn + 38, 0) }.Add<DirectionalLight>();
        sun.Color = new(1, 0.88f, 0.66f);
        sun.Intensity = 0.62f;
        var sky = new SceneObject("Sky") { Angles = new(30, turn - 120, 0) }.Add<DirectionalLight>();
        sky.Color = new(0.5f, 0.75f, 1);
        sky.Intensity = 0.1f;
    }

    /// <summary>Creates a figure that stands and breathes.</summary>
    /// <param name="clips">Other motions that the figure can play, from the given bundle; null for none.</param>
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
