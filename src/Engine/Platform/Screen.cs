using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>The part of the window that the game fills: always portrait, with bars where the window has another shape.</summary>
public static class Screen
{
    /// <summary>The virtual size that interfaces are laid out in.</summary>
    public static Vector2 CanvasSize { get; set; } = new(720, 1280);

    /// <summary>Size of the game's picture in pixels.</summary>
    public static Vector2 Pixels { get; private set; } = new(720, 1280);

    /// <summary>Where the picture's upper left corner lies in the window.</summary>
    public static Vector2 Offset { get; private set; }

    /// <summary>Pixels for one virtual unit.</summary>
    public static float Density => Pixels.Y / CanvasSize.Y;

    /// <summary>There is a window to draw in. Without one the game runs all the same, unseen.</summary>
    public static bool HasDisplay { get; internal set; }

    /// <summary>From pixels (y up, from the picture's lower left corner) to virtual units around the middle.</summary>
    public static Vector2 ToCanvas(Vector2 pixels) => (pixels - Pixels / 2) / Density;
    public static Vector2 FromCanvas(Vector2 canvas) => canvas * Density + Pixels / 2;

    internal static void Fit(int windowWidth, int windowHeight)
    {
        float scale = MathF.Min(windowWidth / CanvasSize.X, windowHeight / CanvasSize.Y);
        Pixels = new(MathF.Max(1, MathF.Round(CanvasSize.X * scale)), MathF.Max(1, MathF.Round(CanvasSize.Y * scale)));
        Offset = new(MathF.Floor((windowWidth - Pixels.X) / 2), MathF.Floor((windowHeight - Pixels.Y) / 2));
    }

    internal static void FollowWindow()
    {
        if (HasDisplay) Fit(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
    }
}
