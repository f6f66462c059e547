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

    /// <summary>The lights for a camera's picture, the strongest first.</summary>
    internal static DirectionalLight[] For(Camera camera)
    {
        var own = running.Any(l => l.owner == camera) ? camera : null;
        return [.. running.Where(l => l.owner == own && l.Strength != Vector3.Zero).OrderByDescending(l => l.Strength.Length())];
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
