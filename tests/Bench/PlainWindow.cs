using Raylib_cs;

namespace Quorlane.Bench;

/// <summary>Shows an empty window with Raylib alone for one frame. The start of the game is compared with this window.</summary>
static class PlainWindow
{
    public const string Option = "--plain-window";

    public static void ShowOnce()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitWindow(720, 1280, "plain");
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        Raylib.EndDrawing();
        Raylib.CloseWindow();
    }
}
