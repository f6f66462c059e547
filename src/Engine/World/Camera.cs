using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Draws what it sees of the world. It looks along the z axis of its object, with x to the right and y up.</summary>
public sealed class Camera : Component, IPainted
{
    /// <summary>The drawing order: components with lower numbers are drawn first. Canvases usually have higher numbers than cameras.</summary>
    public int Order { get; set; }

    /// <summary>The render target into which the camera draws; null for the screen.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>The angle between the lower and the upper edge of the image, in degrees.</summary>
    public float FieldOfView { get; set; } = 40;
    /// <summary>Metres in front of the camera at which objects become visible.</summary>
    public float Near { get; set; } = 0.3f;
    /// <summary>Metres in front of the camera from which objects are no longer visible.</summary>
    public float Far { get; set; } = 100;

    /// <summary>The layers that the camera sees, as bit flags: bit 0 is layer 0.</summary>
    public uint Layers { get; set; } = uint.MaxValue;

    /// <summary>The resolution relative to the screen. With a <see cref="Target"/>, it only changes the width of outlines.</summary>
    public float Resolution { get; set; } = 1;

    /// <summary>Whether edges are smoothed. This needs an opaque background, and only works on the screen.</summary>
    public bool SoftEdges { get; set; }

    /// <summary>The colour behind the world. If null, the world is drawn over what is already there, and has no shadows.</summary>
    public Color? Background { get; set; } = Color.Black;

    /// <summary>Called before the camera decides what it sees. This is the last chance to move or hide objects.</summary>
    public event Action? BeforeCull;
    /// <summary>Called before the world is drawn.</summary>
    public event Action? BeforeRender;

    /// <summary>Called when the world has been drawn on the screen. <see cref="MotionBlur"/> also blurs what the handlers draw.</summary>
    public event Action? BeforeBlur;

    /// <summary>Called when the camera has drawn everything. The handler can draw over it.</summary>
    public event Action? AfterRender;

    /// <summary>The size of the camera's render target in pixels, or of the game's part of the window if the camera draws on the screen.</summary>
    public Vector2 Pixels => Target == null ? Screen.Pixels : new(Target.Width, Target.Height);

    /// <summary>The matrix that converts points of the world into the camera's own space. It ignores the scale of the camera's object.</summary>
    public Matrix4x4 View => Matrix4x4.CreateTranslation(-Object.WorldPosition) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Object.WorldRotation));

    /// <summary>The projection matrix. It converts points of the camera's own space into clip space.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            float height = 1 / MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
            return new(height * Pixels.Y / Pixels.X, 0, 0, 0, 0, height, 0, 0,
                0, 0, (Far + Near) / (Far - Near), 1, 0, 0, -2 * Far * Near / (Far - Near), 0);
        }
    }

    /// <summary>Returns a point of the world in pixels from the lower left corner. Z is the depth in front of the camera.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var projected = Vector4.Transform(point, View * Projection);
        return new(PixelOf(projected, projected.W), projected.W);
    }

    /// <summary>Returns where a point of the world is on the canvas; far outside of it for a point behind the camera.</summary>
    public Vector2 OnCanvas(Vector3 point)
    {
        var projected = Vector4.Transform(point, View * Projection);
        return Screen.ToCanvas(PixelOf(projected, MathF.Max(projected.W, Near)));
    }

    /// <summary>Converts a projected point into pixels. The depth is its distance in front of the camera.</summary>
    Vector2 PixelOf(Vector4 projected, float depth) => (new Vector2(projected.X, projected.Y) / depth + Vector2.One) / 2 * Pixels;

    /// <summary>Returns the ray from the camera through a pixel. Pixels are counted from the lower left corner of the camera's image.</summary>
    public Ray ScreenToRay(Vector2 pixel)
    {
        var offset = pixel / Pixels * 2 - Vector2.One;
        float height = MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
        var direction = new Vector3(offset.X * height * Pixels.X / Pixels.Y, offset.Y * height, 1);
        return new(Object.WorldPosition, Vector3.Normalize(Vector3.Transform(direction, Object.WorldRotation)));
    }

    public void Paint()
    {
        BeforeCull?.Invoke();
        // If nothing may be drawn, for example because the camera is hidden, still call the handlers of BeforeRender and BeforeBlur.
        if (!Painter.Draws)
        {
            BeforeRender?.Invoke();
            BeforeBlur?.Invoke();
        }
        else if (Target == null)
        {
            // Draw the world on the screen, with shadows and with effects such as blur.
            pictureForScreen ??= new(this);
            pictureForScreen.Paint(BeforeRender, BeforeBlur);
        }
        else PaintIntoTarget(BeforeRender);
        AfterRender?.Invoke();
    }
    CameraPicture? pictureForScreen;

    /// <summary>Draws the world into the render target, without shadows and without effects on the whole image.</summary>
    void PaintIntoTarget(Action? beforeRender)
    {
        if (Background is { } color) Painter.Fill(color);
        beforeRender?.Invoke();
        var world = WorldPainter.Shared;
        world.Prepare(this);
        world.DrawOpaque(shadows: false);
        world.DrawTransparent();
    }

    protected override void OnEnable() => Painter.Add(this);
    protected override void OnDisable()
    {
        Painter.Remove(this);
        pictureForScreen?.Dispose();
    }
}
