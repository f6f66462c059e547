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

    InputFrame seen = new();

    /// <summary>Gives all that was seen since the last frame. Only a button of the mouse that comes and goes between two looks stays unseen.</summary>
    public void Read(InputFrame frame)
    {
        foreach (var (id, at) in seen.Held) frame.Held[id] = at;
        frame.Edits.UnionWith(seen.Edits);
        (frame.Pointer, frame.BackDown, frame.Wheel, frame.Typed, frame.Arrows) = (seen.Pointer, seen.BackDown, seen.Wheel, seen.Typed, seen.Arrows);
        seen = new();
    }

    /// <summary>To be called each time that Raylib has listened to the devices.</summary>
    public void Look()
    {
        var mouse = ToPicture(Raylib.GetMousePosition());
        seen.Pointer = mouse;
        if (Raylib.IsMouseButtonDown(MouseButton.Left)) seen.Held[0] = mouse;
        for (int i = 0; i < Raylib.GetTouchPointCount() && i < 2; i++)
            seen.Held[Raylib.GetTouchPointId(i)] = ToPicture(Raylib.GetTouchPosition(i));
        seen.BackDown |= Raylib.IsKeyDown(KeyboardKey.Escape) || Raylib.IsMouseButtonDown(MouseButton.Right);
        seen.Wheel += Raylib.GetMouseWheelMove();
        seen.Arrows = new(Held(KeyboardKey.Right) - Held(KeyboardKey.Left), Held(KeyboardKey.Up) - Held(KeyboardKey.Down));
        for (int unit = Raylib.GetCharPressed(); unit != 0; unit = Raylib.GetCharPressed()) seen.Typed += char.ConvertFromUtf32(unit);
        // The queue also knows keys that were let go at once.
        for (int key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
        {
            seen.BackDown |= (KeyboardKey)key == KeyboardKey.Escape;
            if (edits.TryGetValue((KeyboardKey)key, out var edit)) seen.Edits.Add(edit);
        }
        foreach (var (key, edit) in edits)
            if (Raylib.IsKeyPressedRepeat(key)) seen.Edits.Add(edit);
        bool command = Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.LeftSuper);
        if (command && Raylib.IsKeyPressed(KeyboardKey.C)) seen.Edits.Add(EditKey.Copy);
        if (command && Raylib.IsKeyPressed(KeyboardKey.V)) seen.Edits.Add(EditKey.Paste);
    }

    static int Held(KeyboardKey key) => Raylib.IsKeyDown(key) ? 1 : 0;

    static Vector2 ToPicture(Vector2 window) => new(window.X - Screen.Offset.X, Screen.Pixels.Y - (window.Y - Screen.Offset.Y));
}
