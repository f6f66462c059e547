/*
 * Creates the air, a strong warm sun, a weak blue light from another side that keeps shadows from
 * going black, and a camera. The camera stands at the given eye, tilted down, and is returned so
 * that callers can change it further.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Scenes;

/// <summary>A warmly lit place to stand things on, seen from above.</summary>
static class Stage
{
    public static Camera Light(Vector3 eye, float down, float fieldOfView = 40)
    {
        new SceneObject("Air").Add<Atmosphere>();
        var sun = new SceneObject("Sun") { Angles = new(52, 38, 0) }.Add<DirectionalLight>();
        (sun.Color, sun.Intensity) = (new(1, 0.92f, 0.76f), 0.55f);
        var sky = new SceneObject("Sky") { Angles = new(30, -120, 0) }.Add<DirectionalLight>();
        (sky.Color, sky.Intensity) = (new(0.5f, 0.75f, 1), 0.12f);
        var camera = new SceneObject("Camera") { Position = eye, Angles = new(down, 0, 0) }.Add<Camera>();
        (camera.FieldOfView, camera.Background) = (fieldOfView, Theme.Color("night"));
        return camera;
    }
}
