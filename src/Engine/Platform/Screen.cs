using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A part of the window in virtual units around the middle of the game's picture.</summary>
public readonly record struct ScreenArea(Vector2 Middle, Vector2 Size)
{
    public Vector2 Min => Middle - Size / 2;
    public Vector2 Max => Middle + Size / 2;
}

/// <summary>The part of the window that the game fills: always portrait, with bars where the window has another shape.</summary>
public static class Screen
{
    /// <summary>The virtual size that interfaces are laid out in.</summary>
    public static Vector2 CanvasSize { get; set; } = new(720, 1280);

    /// <summary>Width of the room kept free at the right of the game's picture, for tools; none in the game itself.</summary>
    public static float SideWidth { get; set; }

    public static ScreenArea Picture => new(Vector2.Zero, CanvasSize);
    public static ScreenArea Side => new(new((CanvasSize.X + SideWidth) / 2, 0), new(SideWidth, CanvasSize.Y));

    /// <summary>Size of the game's picture in pixels.</summary>
    public static Vector2 Pixels { get; private set; } = new(720, 1280);

    /// <summary>Size of the whole window in pixels.</summary>
    public static Vector2 Window { get; private set; } = new(720, 1280);

    /// <summary>Pixels for one unit in which the system places windows and the mouse; two on sharp screens of some systems.</summary>
    internal static float Sharpness { get; private set; } = 1;

    /// <summary>Where the picture's upper left corner lies in the window.</summary>
    public static Vector2 Offset { get; private set; }

    /// <summary>The same for its lower left corner, from that of the window, as OpenGL counts.</summary>
    internal static Vector2 Corner => new(Offset.X, Window.Y - Offset.Y - Pixels.Y);

    /// <summary>Pixels for one virtual unit.</summary>
    public static float Density => Pixels.Y / CanvasSize.Y;

    /// <summary>There is a window to draw in. Without one the game runs all the same, unseen.</summary>
    public static bool HasDisplay { get; internal set; }

    /// <summary>From pixels (y up, from the picture's lower left corner) to virtual units around the middle.</summary>
    public static Vector2 ToCanvas(Vector2 pixels) => (pixels - Pixels / 2) / Density;
    public static Vector2 FromCanvas(Vector2 canvas) => canvas * Density + Pixels / 2;

    /// <summary>Between pixels of the picture and the system's units, which are counted from the window's upper left corner.</summary>
    internal static Vector2 FromWindow(Vector2 at) => new(at.X * Sharpness - Offset.X, Pixels.Y + Offset.Y - at.Y * Sharpness);
    internal static Vector2 ToWindow(Vector2 pixels) => new Vector2(pixels.X + Offset.X, Pixels.Y + Offset.Y - pixels.Y) / Sharpness;

    internal static void Fit(int windowWidth, int windowHeight, float sharpness = 1)
    {
        Window = new(windowWidth, windowHeight);
        Sharpness = sharpness;
        float scale = MathF.Min(windowWidth / (CanvasSize.X + SideWidth), windowHeight / CanvasSize.Y);
        Pixels = new(MathF.Max(1, MathF.Round(CanvasSize.X * scale)), MathF.Max(1, MathF.Round(CanvasSize.Y * scale)));
        Offset = new(MathF.Floor((windowWidth - Pixels.X - SideWidth * scale) / 2), MathF.Floor((windowHeight - Pixels.Y) / 2));
    }
}
