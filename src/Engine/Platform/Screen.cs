using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A part of the window, in virtual units from the centre of the game's picture.</summary>
public readonly record struct ScreenArea(Vector2 Middle, Vector2 Size)
{
    public Vector2 Min => Middle - Size / 2;
    public Vector2 Max => Middle + Size / 2;
}

/// <summary>The part of the window that shows the game, always in a portrait format.</summary>
public static class Screen
{
    /// <summary>The size of the game's picture in virtual units. All interfaces are designed for this size.</summary>
    public static Vector2 CanvasSize { get; set; } = new(720, 1280);

    /// <summary>The width of the area for developer tools, beside the game's picture, in virtual units; 0 in the published game.</summary>
    public static float SideWidth { get; set; }

    public static ScreenArea Picture => new(Vector2.Zero, CanvasSize);
    public static ScreenArea Side => new(new((CanvasSize.X + SideWidth) / 2, 0), new(SideWidth, CanvasSize.Y));

    /// <summary>The size of the game's picture in pixels.</summary>
    public static Vector2 Pixels { get; private set; } = new(720, 1280);

    /// <summary>The size of the whole window in pixels.</summary>
    public static Vector2 Window { get; private set; } = new(720, 1280);

    /// <summary>Pixels for each unit in which the system measures windows, such as 2 for high-resolution screens.</summary>
    internal static float Sharpness { get; private set; } = 1;

    /// <summary>The distance in pixels from the upper left corner of the window to that of the game's picture.</summary>
    public static Vector2 Offset { get; private set; }

    /// <summary>The lower left corner of the game's picture, in pixels from the lower left corner of the window, as OpenGL needs it.</summary>
    internal static Vector2 Corner => new(Offset.X, Window.Y - Offset.Y - Pixels.Y);

    /// <summary>Pixels for each virtual unit.</summary>
    public static float Density => Pixels.Y / CanvasSize.Y;

    /// <summary>Whether there is a window to draw in. Without one, the game runs in the same way but shows nothing.</summary>
    public static bool HasDisplay { get; internal set; }

    /// <summary>Converts pixels, from the lower left corner of the game's picture, into virtual units from its centre.</summary>
    public static Vector2 ToCanvas(Vector2 pixels) => (pixels - Pixels / 2) / Density;
    public static Vector2 FromCanvas(Vector2 canvas) => canvas * Density + Pixels / 2;

    /// <summary>Converts a position in the window, from its upper left corner, into pixels from the lower left corner of the picture.</summary>
    internal static Vector2 FromWindow(Vector2 position) => new(position.X * Sharpness - Offset.X, Pixels.Y + Offset.Y - position.Y * Sharpness);
    internal static Vector2 ToWindow(Vector2 pixels) => new Vector2(pixels.X + Offset.X, Pixels.Y + Offset.Y - pixels.Y) / Sharpness;

    /// <summary>Calculates the size and the position of the game's picture for a window of the given size in pixels.</summary>
    internal static void Fit(int windowWidth, int windowHeight, float sharpness = 1)
    {
        Window = new(windowWidth, windowHeight);
        Sharpness = sharpness;
        float scale = MathF.Min(windowWidth / (CanvasSize.X + SideWidth), windowHeight / CanvasSize.Y);
        Pixels = new(MathF.Max(1, MathF.Round(CanvasSize.X * scale)), MathF.Max(1, MathF.Round(CanvasSize.Y * scale)));
        Offset = new(MathF.Floor((windowWidth - Pixels.X - SideWidth * scale) / 2), MathF.Floor((windowHeight - Pixels.Y) / 2));
    }
}
