using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>A player made of code: it touches the screen through the same way as a real one.</summary>
sealed class Player : IInputDevice
{
    static readonly Player instance = new();
    readonly IInputDevice? real;
    int hand;
    readonly Dictionary<int, Vector2> fingers = [];
    readonly List<int> lost = [];
    bool back;
    string typed = "";
    Vector2 arrows;
    (Vector2 At, float Notches) wheel;

    // Without a window there is nobody beside this one, only what a test may have left.
    Player() => real = Screen.HasDisplay ? Input.Device : null;

    /// <summary>Takes over the input; what the real devices report still counts.</summary>
    public static void Join()
    {
        // A finger that somebody has left on the screen is none of the new hand's, or its first touch would not begin.
        instance.hand += 10;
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

    /// <summary>Turns the mouse's wheel over a place; forwards is above 0.</summary>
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

    /// <summary>Holds the arrow keys that point there; zero lets them go.</summary>
    public static void Steer(int x, int y) => instance.arrows = new(x, y);

    /// <summary>What the last touch came to. It is told when something that should follow does not.</summary>
    public static string LastTouch { get; private set; } = "Nothing was touched.";

    public static void Press(Vector2 canvas, int finger = 0)
    {
        if (!instance.fingers.ContainsKey(finger))
            LastTouch = Pointers.Enabled ? $"The last touch met {Canvas.Hit(canvas)?.Path ?? "nothing"}." : "The last touch came while none counted.";
        instance.fingers[finger] = Screen.FromCanvas(canvas);
    }

    public static void Lift(int finger = 0) => instance.fingers.Remove(finger);

    /// <summary>Another window comes forward, and whatever was held is gone.</summary>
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
        // A person who watches has fingers of their own.
        foreach (var (id, at) in fingers) frame.Held[id + hand] = at;
        foreach (int id in lost) frame.Lifted[id + hand] = null;
        lost.Clear();
        if (wheel.Notches != 0) (frame.Pointer, frame.Wheel) = wheel;
        frame.BackDown |= back;
        if (typed != "") frame.Strokes.Enqueue(typed);
        frame.Arrows += arrows;
    }
}
