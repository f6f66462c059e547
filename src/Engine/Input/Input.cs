using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Cancelled: it is gone, and nobody has lifted it, as when another window comes forward.</summary>
public enum TouchPhase { Began, Moved, Resting, Ended, Cancelled }

/// <summary>A finger or the mouse. Its position is in pixels, y up, from the lower left corner of the game's picture.</summary>
public record struct Touch(int Id, Vector2 Position, TouchPhase Phase);

/// <summary>What a device reports for one frame.</summary>
public sealed class InputFrame
{
    /// <summary>Everything that is down now, by id.</summary>
    public Dictionary<int, Vector2> Held { get; } = [];

    /// <summary>Where fingers were lifted, and nothing for those that are gone without. Of others it is the place where they were in the frame before.</summary>
    public Dictionary<int, Vector2?> Lifted { get; } = [];
    public bool BackDown { get; set; }
    public float Wheel { get; set; }

    /// <summary>Where the arrow keys point that are down: x to the right, y up.</summary>
    public Vector2 Arrows { get; set; }

    /// <summary>Where the mouse is, pressed or not.</summary>
    public Vector2? Pointer { get; set; }

    /// <summary>What was written, in its order. Whoever uses a part takes it out.</summary>
    public Queue<Stroke> Strokes { get; } = new();
}

/// <summary>Keys that text fields know.</summary>
public enum EditKey { None, Erase, Delete, Left, Right, Up, Down, Home, End, Enter, Copy, Paste }

/// <summary>A piece of text that was written, or a key that does something with it.</summary>
public readonly record struct Stroke(string Text, EditKey Key = EditKey.None)
{
    public static implicit operator Stroke(string text) => new(text);
    public static implicit operator Stroke(EditKey key) => new("", key);
}

public interface IInputDevice { void Read(InputFrame frame); }

/// <summary>What the player did in this frame.</summary>
public static class Input
{
    static readonly List<Touch> touches = [];

    /// <summary>The window's devices, or a script that plays the part of a player.</summary>
    public static IInputDevice? Device { get; set; }
    public static InputFrame Now { get; private set; } = new();
    public static IReadOnlyList<Touch> Touches => touches;

    public static Vector2? PointerPosition => Now.Pointer;

    /// <summary>The back key (Escape or the right mouse button) went down in this frame.</summary>
    public static bool BackPressed { get; private set; }

    internal static void Sample()
    {
        bool wasDown = Now.BackDown;
        Now = new();
        Device?.Read(Now);
        BackPressed = Now.BackDown && !wasDown;
        FollowTouches();
    }

    internal static void Reset()
    {
        touches.Clear();
        Now = new();
        BackPressed = false;
    }

    static void FollowTouches()
    {
        touches.RemoveAll(t => t.Phase >= TouchPhase.Ended);
        for (int i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            touches[i] = !Now.Held.Remove(touch.Id, out var at) ? End(touch)
                : touch with { Position = at, Phase = at == touch.Position ? TouchPhase.Resting : TouchPhase.Moved };
        }
        foreach (var (id, at) in Now.Held) touches.Add(new(id, at, TouchPhase.Began));
    }

    static Touch End(Touch touch) => Now.Lifted.GetValueOrDefault(touch.Id, touch.Position) is { } at
        ? touch with { Position = at, Phase = TouchPhase.Ended } : touch with { Phase = TouchPhase.Cancelled };
}
