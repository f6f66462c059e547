using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// Light that falls everywhere along its object's own z axis. The strongest one is the main light: it parts surfaces into a lit and
/// a shaded side and throws shadows. The next one softly fills the shaded side.
/// </summary>
public sealed class DirectionalLight : Component
{
    static readonly List<DirectionalLight> running = [];

    public Color Color { get; set; } = Color.White;
    public float Intensity { get; set; } = 1;
    public bool CastsShadow { get; set; } = true;

    internal static DirectionalLight? Main => running.MaxBy(l => l.Intensity);
    internal static DirectionalLight? Fill => running.Where(l => l != Main).MaxBy(l => l.Intensity);

    internal Vector3 Direction => Vector3.Transform(Vector3.UnitZ, Object.WorldRotation);
    internal Vector3 Strength => new Vector3(Color.R, Color.G, Color.B) * Intensity;

    protected override void OnEnable() => running.Add(this);
    protected override void OnDisable() => running.Remove(this);
}
