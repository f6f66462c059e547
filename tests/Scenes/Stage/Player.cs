using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>A simulated player, who controls the game through the same interface as the real input devices.</summary>
sealed class Player : IInputDevice
{
    static readonly Player instance = new();
    readonly IInputDevice? real;
    int fingerOffset;
    readonly Dictionary<int, Vector2> fingers = [];
    readonly List<int> lost = [];
    bool back;
    string typed = "";
    Vector2 arrows;
    (Vector2 At, float Notches) wheel;

    // Without a display there is no real device. `Input.Device` could only be left over from another test.
    Player() => real = Screen.HasDisplay ? Input.Device : null;

    /// <summary>Makes the simulated player the input device of the game. The real devices still work too.</summary>
    public static void TakeOverInput()
    {
        // Use new numbers for the fingers. If an earlier scene has left a finger on the screen, a touch with the same number would not begin.
        instance.fingerOffset += 10;
        instance.fingers.Clear();
        instance.back = false;
        instance.arrows = Vector2.Zero;
        Input.Device = instance;
    }

    public static async Routine Tap(SceneObject target)
    {
        Press(MiddleOf(target));
        await Wait.NextFrame;
        Lift();
        await Wait.Frames(2);
    }

    public static async Routine Drag(SceneObject from, Vector2 by, int frames = 10)
    {
        var start = MiddleOf(from);
        for (int i = 0; i <= frames; i++)
        {
            Press(start + by * i / frames);
            await Wait.NextFrame;
        }
        Lift();
        await Wait.Frames(2);
    }

    public static async Routine PressBack()
    {
        instance.back = true;
        await Wait.NextFrame;
        instance.back = false;
        await Wait.NextFrame;
    }

    /// <summary>Turns the mouse wheel over a place on the canvas. Notches above 0 turn the wheel forwards.</summary>
    public static async Routine Roll(Vector2 canvas, float notches)
    {
        instance.wheel = (Screen.FromCanvas(canvas), notches);
        await Wait.NextFrame;
        instance.wheel = default;
        await Wait.Frames(2);
    }

    public static async Routine Type(string text)
    {
        instance.typed = text;
        await Wait.NextFrame;
        instance.typed = "";
        await Wait.NextFrame;
    }

    /// <summary>Holds down the arrow keys for a direction. Zero for both values releases the keys.</summary>
    public static void Steer(int x, int y) => instance.arrows = new(x, y);

    /// <summary>Describes what the last touch has hit. Error messages contain this text when a tap did not have the expected result.</summary>
    public static string LastTouch { get; private set; } = "Nothing was touched.";

    public static void Press(Vector2 canvas, int finger = 0)
    {
        if (!instance.fingers.ContainsKey(finger))
            LastTouch = Pointers.Enabled ? $"The last touch met {Canvas.Hit(canvas)?.Path ?? "nothing"}." : "The last touch came while none counted.";
        instance.fingers[finger] = Screen.FromCanvas(canvas);
    }

    public static void Lift(int finger = 0) => instance.fingers.Remove(finger);

    /// <summary>Simulates that the window loses the focus, which cancels all touches.</summary>
    public static void LoseFocus()
    {
        instance.lost.AddRange(instance.fingers.Keys);
        instance.fingers.Clear();
    }

    public static Vector2 MiddleOf(SceneObject target)
    {
        var rect = target.Rect!;
        var middle = Vector3.Transform(new Vector3(rect.Min + rect.Size / 2, 0), target.ToWorld);
        return new(middle.X, middle.Y);
    }

    void IInputDevice.Read(InputFrame frame)
    {
        real?.Read(frame);
        // Add an offset to the numbers of the fingers, because a person who watches may touch the screen too.
        foreach (var (id, at) in fingers) frame.Held[id + fingerOffset] = at;
        foreach (int id in lost) frame.Lifted[id + fingerOffset] = null;
        lost.Clear();
        if (wheel.Notches != 0)
        {
            frame.Pointer = wheel.At;
            frame.Wheel = wheel.Notches;
        }
        frame.BackDown |= back;
        if (typed != "") frame.Strokes.Enqueue(typed);
        frame.Arrows += arrows;
    }
}
