using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Looks into the world along its object's z axis, with x to the right and y up.</summary>
public sealed class Camera : Component, IPainted
{
    /// <summary>Cameras come before canvases, lower ones first.</summary>
    public int Order { get; set; }

    /// <summary>Where it draws; none for the screen.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>Degrees from the lower to the upper edge of the picture.</summary>
    public float FieldOfView { get; set; } = 40;
    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 100;

    /// <summary>A bit for each layer that it sees.</summary>
    public uint Layers { get; set; } = uint.MaxValue;

    /// <summary>Pixels of the picture for each one that is shown, along an edge. Fewer are faster, more are smoother.</summary>
    public float Resolution { get; set; } = 1;

    /// <summary>Nobody sees the steps that edges have in the picture. For cameras with a background that draw on the screen.</summary>
    public bool SoftEdges { get; set; }

    /// <summary>Fills the picture first. With none the world is drawn over what is there, without its shadows.</summary>
    public Color? Background { get; set; } = Color.Black;

    /// <summary>Before the camera looks for what it sees: the last chance to move or switch objects.</summary>
    public event Action? BeforeCull;
    public event Action? BeforeRender;

    /// <summary>The world is drawn. What is drawn now takes part in the blur of quick moves.</summary>
    public event Action? BeforeBlur;

    /// <summary>The picture is there, and more can be drawn over it.</summary>
    public event Action? AfterRender;

    /// <summary>The picture's size in pixels.</summary>
    public Vector2 Pixels => Target == null ? Screen.Pixels : new(Target.Width, Target.Height);

    /// <summary>From the world into the camera's own space. The object's scale does not matter.</summary>
    public Matrix4x4 View => Matrix4x4.CreateTranslation(-Object.WorldPosition) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Object.WorldRotation));

    public Matrix4x4 Projection
    {
        get
        {
            float height = 1 / MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
            return new(height * Pixels.Y / Pixels.X, 0, 0, 0, 0, height, 0, 0,
                0, 0, (Far + Near) / (Far - Near), 1, 0, 0, -2 * Far * Near / (Far - Near), 0);
        }
    }

    /// <summary>Pixels from the picture's lower left corner, and metres in front of the camera (negative behind it).</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var at = Vector4.Transform(point, View * Projection);
        return new(PixelOf(at, at.W), at.W);
    }

    /// <summary>Where the canvas shows it, for a camera that draws onto the screen. What is behind the camera lies far beyond the canvas, on its own side.</summary>
    public Vector2 OnCanvas(Vector3 point)
    {
        var at = Vector4.Transform(point, View * Projection);
        return Screen.ToCanvas(PixelOf(at, MathF.Max(at.W, Near)));
    }

    Vector2 PixelOf(Vector4 at, float depth) => (new Vector2(at.X, at.Y) / depth + Vector2.One) / 2 * Pixels;

    /// <summary>From the camera through a pixel, counted from the picture's lower left corner.</summary>
    public Ray ScreenToRay(Vector2 pixel)
    {
        var at = pixel / Pixels * 2 - Vector2.One;
        float height = MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
        var direction = new Vector3(at.X * height * Pixels.X / Pixels.Y, at.Y * height, 1);
        return new(Object.WorldPosition, Vector3.Normalize(Vector3.Transform(direction, Object.WorldRotation)));
    }

    public void Paint()
    {
        BeforeCull?.Invoke();
        if (!Painter.Draws)
        {
            BeforeRender?.Invoke();
            BeforeBlur?.Invoke();
        }
        else if (Target == null) (picture ??= new(this)).Paint(BeforeRender, BeforeBlur);
        else PaintPlain();
        AfterRender?.Invoke();
    }
    CameraPicture? picture;

    void PaintPlain()
    {
        if (Background is { } color) Painter.Fill(color);
        BeforeRender?.Invoke();
        var world = WorldPainter.Shared;
        world.Look(this);
        world.DrawSolid(shadows: false);
        world.DrawSeeThrough();
    }

    protected override void OnEnable() => Painter.Add(this);
    protected override void OnDisable()
    {
        Painter.Remove(this);
        picture?.Dispose();
    }
}
