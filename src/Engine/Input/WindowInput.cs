using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>Mouse, touch screen and keyboard of the window. The left button is the first finger, the right one the back key.</summary>
sealed class WindowInput : IInputDevice
{
    static readonly Dictionary<KeyboardKey, EditKey> edits = new()
    {
        [KeyboardKey.Backspace] = EditKey.Erase, [KeyboardKey.Delete] = EditKey.Delete, [KeyboardKey.Enter] = EditKey.Enter,
        [KeyboardKey.Left] = EditKey.Left, [KeyboardKey.Right] = EditKey.Right, [KeyboardKey.Up] = EditKey.Up, [KeyboardKey.Down] = EditKey.Down,
        [KeyboardKey.Home] = EditKey.Home, [KeyboardKey.End] = EditKey.End,
    };

    public void Read(InputFrame frame)
    {
        var mouse = ToPicture(Raylib.GetMousePosition());
        frame.Pointer = mouse;
        if (Raylib.IsMouseButtonDown(MouseButton.Left)) frame.Held[0] = mouse;
        for (int i = 0; i < Raylib.GetTouchPointCount() && i < 2; i++)
            frame.Held[Raylib.GetTouchPointId(i)] = ToPicture(Raylib.GetTouchPosition(i));
        frame.BackDown = Raylib.IsKeyDown(KeyboardKey.Escape) || Raylib.IsMouseButtonDown(MouseButton.Right);
        frame.Wheel = Raylib.GetMouseWheelMove();
        frame.Arrows += new Vector2(Held(KeyboardKey.Right) - Held(KeyboardKey.Left), Held(KeyboardKey.Up) - Held(KeyboardKey.Down));
        for (int unit = Raylib.GetCharPressed(); unit != 0; unit = Raylib.GetCharPressed()) frame.Typed += char.ConvertFromUtf32(unit);
        // The queue also knows keys that were pressed and let go within one frame.
        for (int key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
            if (edits.TryGetValue((KeyboardKey)key, out var edit)) frame.Edits.Add(edit);
        foreach (var (key, edit) in edits)
            if (Raylib.IsKeyPressedRepeat(key)) frame.Edits.Add(edit);
        bool command = Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.LeftSuper);
        if (command && Raylib.IsKeyPressed(KeyboardKey.C)) frame.Edits.Add(EditKey.Copy);
        if (command && Raylib.IsKeyPressed(KeyboardKey.V)) frame.Edits.Add(EditKey.Paste);
    }

    static int Held(KeyboardKey key) => Raylib.IsKeyDown(key) ? 1 : 0;

    static Vector2 ToPicture(Vector2 window) => new(window.X - Screen.Offset.X, Screen.Pixels.Y - (window.Y - Screen.Offset.Y));
}
