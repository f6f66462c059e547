using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// Light that falls everywhere along its object's own z axis. The strongest one is the main light: it parts surfaces into a lit and
/// a shaded side and throws shadows. The next one softly fills the shaded side. Lights below a camera's object light its picture alone,
/// in place of the others.
/// </summary>
public sealed class DirectionalLight : Component
{
    static readonly List<DirectionalLight> running = [];

    public Color Color { get; set; } = Color.White;
    public float Intensity { get; set; } = 1;
    public bool CastsShadow { get; set; } = true;

    Camera? owner;

    /// <summary>Fills a list with the lights for a camera's picture, the strongest first.</summary>
    internal static void Find(Camera camera, List<DirectionalLight> lights)
    {
        lights.Clear();
        bool hasOwn = false;
        foreach (var light in running) hasOwn |= light.owner == camera;
        foreach (var light in running)
            if (light.owner == (hasOwn ? camera : null) && light.Strength != Vector3.Zero) lights.Add(light);
        lights.Sort(static (a, b) => b.Strength.LengthSquared().CompareTo(a.Strength.LengthSquared()));
    }

    internal Vector3 Direction => Vector3.Transform(Vector3.UnitZ, Object.WorldRotation);
    internal Vector3 Strength => new Vector3(Color.R, Color.G, Color.B) * Intensity;

    protected override void OnEnable()
    {
        owner = Object.GetAbove<Camera>();
        running.Add(this);
    }

    protected override void OnDisable() => running.Remove(this);
}
