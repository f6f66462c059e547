namespace Quorlane.Engine;

/// <summary>The ambient light, the fog, and the colours of shadows and outlines, for the world or for one camera.</summary>
public sealed class Atmosphere : Component
{
    static readonly List<Atmosphere> running = [];
    /// <summary>The atmosphere of a world in which no component sets one.</summary>
    static readonly Atmosphere plain = new();

    public Color Ambient { get; set; } = new(0.46f, 0.43f, 0.56f);
    public Color FogColor { get; set; } = Color.Black;

    /// <summary>Metres in front of the camera at which the fog begins.</summary>
    public float FogStart { get; set; }
    /// <summary>Metres in front of the camera at which the fog hides everything; 0 for no fog.</summary>
    public float FogEnd { get; set; }

    /// <summary>Metres in front of the camera up to which objects cast shadows.</summary>
    public float ShadowDistance { get; set; } = 40;

    /// <summary>The height of the floor on which shadows fall.</summary>
    public float Ground { get; set; }

    /// <summary>The colour with which a shadow covers the floor.</summary>
    public Color ShadowColor { get; set; } = new(0.08f, 0.1f, 0.25f, 0.45f);
    /// <summary>The colour of the outlines around objects.</summary>
    public Color InkColor { get; set; } = new(0.106f, 0.129f, 0.251f);

    /// <summary>The nearest camera on this object or above it in the tree; null if the atmosphere applies to the whole world.</summary>
    Camera? owner;

    /// <summary>The atmosphere of the world.</summary>
    public static Atmosphere Current => FindNewest(null) ?? plain;

    /// <summary>Returns the atmosphere for the image of a camera: the camera's own one, or that of the world if the camera has none.</summary>
    internal static Atmosphere Of(Camera camera) => FindNewest(camera) ?? Current;

    protected override void OnEnable()
    {
        owner = Object.GetAbove<Camera>();
        running.Add(this);
    }

    protected override void OnDisable() => running.Remove(this);

    /// <summary>Returns the newest atmosphere of a camera, or of the world if the camera is null. Null if there is none.</summary>
    static Atmosphere? FindNewest(Camera? owner)
    {
        for (int i = running.Count - 1; i >= 0; i--)
            if (running[i].owner == owner) return running[i];
        return null;
    }
}
