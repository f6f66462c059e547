using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Light like that of the sun, along the z axis of its object. Only the two strongest lights count.</summary>
public sealed class DirectionalLight : Component
{
    static readonly List<DirectionalLight> running = [];

    public Color Color { get; set; } = Color.White;
    public float Intensity { get; set; } = 1;
    public bool CastsShadow { get; set; } = true;

    /// <summary>The only camera that sees this light; null if all cameras without lights of their own see it.</summary>
    Camera? owner;

    /// <summary>Fills a list with the lights that a camera uses. The strongest light comes first.</summary>
    internal static void Find(Camera camera, List<DirectionalLight> lights)
    {
        lights.Clear();
        // Find out whether the camera has lights of its own. If so, it uses only these. Otherwise it uses the lights without an owner.
        bool hasOwnLights = false;
        foreach (var light in running) hasOwnLights |= light.owner == camera;
        var wantedOwner = hasOwnLights ? camera : null;
        foreach (var light in running)
            if (light.owner == wantedOwner && light.Strength != Vector3.Zero) lights.Add(light);
        lights.Sort(static (a, b) => b.Strength.LengthSquared().CompareTo(a.Strength.LengthSquared()));
    }

    internal Vector3 Direction => Vector3.Transform(Vector3.UnitZ, Object.WorldRotation);
    /// <summary>The colour of the light multiplied by its intensity.</summary>
    internal Vector3 Strength => new Vector3(Color.R, Color.G, Color.B) * Intensity;

    protected override void OnEnable()
    {
        owner = Object.GetAbove<Camera>();
        running.Add(this);
    }

    protected override void OnDisable() => running.Remove(this);
}
