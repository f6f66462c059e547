namespace Quorlane.Engine;

/// <summary>The air of a place: the light that is everywhere, fog, shadow and ink. The one that came last counts. One below a camera's object is for its picture alone.</summary>
public sealed class Atmosphere : Component
{
    static readonly List<Atmosphere> running = [];
    static readonly Atmosphere plain = new();

    public Color Ambient { get; set; } = new(0.46f, 0.43f, 0.56f);
    public Color FogColor { get; set; } = Color.Black;

    /// <summary>Metres in front of the camera where the fog begins, and where it hides everything. There is none while the end is 0.</summary>
    public float FogStart { get; set; }
    public float FogEnd { get; set; }

    /// <summary>Metres in front of the camera up to which things throw shadows.</summary>
    public float ShadowDistance { get; set; } = 40;

    /// <summary>The height of the floor that shadows fall on.</summary>
    public float Ground { get; set; }

    /// <summary>What a shadow lays over the floor.</summary>
    public Color ShadowColor { get; set; } = new(0.08f, 0.1f, 0.25f, 0.45f);
    public Color InkColor { get; set; } = new(0.106f, 0.129f, 0.251f);

    Camera? owner;

    public static Atmosphere Current => Last(null) ?? plain;

    internal static Atmosphere Of(Camera camera) => Last(camera) ?? Current;

    protected override void OnEnable()
    {
        owner = Object.GetAbove<Camera>();
        running.Add(this);
    }

    protected override void OnDisable() => running.Remove(this);

    static Atmosphere? Last(Camera? owner)
    {
        for (int i = running.Count - 1; i >= 0; i--)
            if (running[i].owner == owner) return running[i];
        return null;
    }
}
