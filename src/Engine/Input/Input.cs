using System.Numerics;

namespace Quorlane.Engine;

/// <summary>What a touch does in the current frame. "Cancelled" means that it has ended although no finger was lifted.</summary>
public enum TouchPhase { Began, Moved, Resting, Ended, Cancelled }

/// <summary>A finger on the touch screen, or the pressed mouse. The position is in pixels from the lower left corner.</summary>
public record struct Touch(int Id, Vector2 Position, TouchPhase Phase);

/// <summary>The input that a device reports for one frame.</summary>
public sealed class InputFrame
{
    /// <summary>The positions of all touches, by their ids. <see cref="Input"/> later removes all touches that are not new.</summary>
    public Dictionary<int, Vector2> Held { get; } = [];

    /// <summary>Where the touches that ended in this frame were lifted, by their ids; null for a cancelled touch.</summary>
    public Dictionary<int, Vector2?> Lifted { get; } = [];
    public bool BackDown { get; set; }
    /// <summary>How many steps the mouse wheel was turned; positive numbers scroll up.</summary>
    public float Wheel { get; set; }

    /// <summary>The direction of the arrow keys that are down: x points to the right, y up.</summary>
    public Vector2 Arrows { get; set; }

    /// <summary>The position of the mouse, even while no button is pressed; null until it is known.</summary>
    public Vector2? Pointer { get; set; }

    /// <summary>What the player has typed, the oldest first. Code that uses an entry removes it from the queue.</summary>
    public Queue<Stroke> Strokes { get; } = new();
}

/// <summary>The keys that text fields react to.</summary>
public enum EditKey { None, Erase, Delete, Left, Right, Up, Down, Home, End, Enter, Copy, Paste }

/// <summary>A piece of text that the player has typed, or a key that edits the text.</summary>
public readonly record struct Stroke(string Text, EditKey Key = EditKey.None)
{
    public static implicit operator Stroke(string text) => new(text);
    public static implicit operator Stroke(EditKey key) => new("", key);
}

public interface IInputDevice { void Read(InputFrame frame); }

/// <summary>The player's input in the current frame.</summary>
public static class Input
{
    static readonly List<Touch> touches = [];

    /// <summary>Where the input comes from: the devices of the window, or a test that acts as the player.</summary>
    public static IInputDevice? Device { get; set; }
    public static InputFrame Now { get; private set; } = new();
    public static IReadOnlyList<Touch> Touches => touches;

    public static Vector2? PointerPosition => Now.Pointer;

    /// <summary>Whether the back key (Escape or the right mouse button) was pressed in this frame.</summary>
    public static bool BackPressed { get; private set; }

    internal static void Sample()
    {
        bool wasDown = Now.BackDown;
        Now = new();
        Device?.Read(Now);
        BackPressed = Now.BackDown && !wasDown;
        UpdateTouches();
    }

    internal static void Reset()
    {
        touches.Clear();
        Now = new();
        BackPressed = false;
    }

    static void UpdateTouches()
    {
        // Remove the touches that have ended or were cancelled in the last frame.
        touches.RemoveAll(t => t.Phase >= TouchPhase.Ended);
        for (int i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            bool isDown = Now.Held.Remove(touch.Id, out var position);
            var phase = position == touch.Position ? TouchPhase.Resting : TouchPhase.Moved;
            if (isDown) touches[i] = touch with { Position = position, Phase = phase };
            else touches[i] = End(touch);
        }
        // The loop above has removed all known touches from Held. So the touches that are left have begun in this frame.
        foreach (var (id, position) in Now.Held) touches.Add(new(id, position, TouchPhase.Began));
    }

    static Touch End(Touch touch)
    {
        var liftedAt = Now.Lifted.GetValueOrDefault(touch.Id, touch.Position);
        if (liftedAt == null) return touch with { Phase = TouchPhase.Cancelled };
        return touch with { Position = liftedAt.Value, Phase = TouchPhase.Ended };
    }
}
