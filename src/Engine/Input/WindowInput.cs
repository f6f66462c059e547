using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>
/// Reads the mouse, the touch screen and the keyboard of the window. The right mouse button is the back key.
/// Events wait in a queue, because a finger or key can only change once in a frame. So no touch is too short to be noticed.
/// </summary>
sealed unsafe class WindowInput : IInputDevice
{
    // The mouse has the id 0, fingers on the touch screen have ids from 1 on, and keys have negative ids.
    const int Mouse = 0, Back = -1, Right = -2, Left = -3, Up = -4, Down = -5;

    enum InputKind { Press, Move, Lift, Cancel, Write }

    readonly record struct InputEvent(InputKind Kind, int Source = 0, Vector2 Position = default, Stroke Stroke = default);

    static readonly Dictionary<SDL_Keycode, EditKey> edits = new()
    {
        [SDL_Keycode.SDLK_BACKSPACE] = EditKey.Erase, [SDL_Keycode.SDLK_DELETE] = EditKey.Delete,
        [SDL_Keycode.SDLK_RETURN] = EditKey.Enter, [SDL_Keycode.SDLK_KP_ENTER] = EditKey.Enter,
        [SDL_Keycode.SDLK_LEFT] = EditKey.Left, [SDL_Keycode.SDLK_RIGHT] = EditKey.Right,
        [SDL_Keycode.SDLK_UP] = EditKey.Up, [SDL_Keycode.SDLK_DOWN] = EditKey.Down,
        [SDL_Keycode.SDLK_HOME] = EditKey.Home, [SDL_Keycode.SDLK_END] = EditKey.End,
    };

    static readonly Dictionary<SDL_Keycode, int> keys = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Back, [SDL_Keycode.SDLK_RIGHT] = Right, [SDL_Keycode.SDLK_LEFT] = Left, [SDL_Keycode.SDLK_UP] = Up, [SDL_Keycode.SDLK_DOWN] = Down,
    };

    readonly Queue<InputEvent> queue = new();

    /// <summary>The fingers and keys that are down as far as the game knows. Newer events may still wait in the queue.</summary>
    readonly Dictionary<int, Vector2> heldInGame = [];

    /// <summary>The fingers and keys that are really down now. Some of their events may still wait in the queue.</summary>
    readonly HashSet<int> heldOnDevice = [];

    /// <summary>The fingers on the touch screen: the ids that the system gives them, and their ids in the game.</summary>
    readonly Dictionary<SDL_FingerID, int> fingers = [];

    /// <summary>The fingers and keys that changed in the current frame. Their next change has to wait for the next frame.</summary>
    readonly HashSet<int> changedInFrame = [];

    Vector2? pointer;
    float wheel;

    public void Read(InputFrame frame)
    {
        changedInFrame.Clear();
        // Leave events in the queue that must wait for the next frame, such as the second press of a key.
        while (queue.TryPeek(out var next) && Fits(next, frame)) AddToFrame(queue.Dequeue(), frame);
        foreach (var (source, position) in heldInGame)
        {
            // The mouse has the lowest id of all touches. The ids of keys are below it.
            bool isTouch = source >= Mouse;
            if (isTouch) frame.Held[source] = position;
        }
        frame.Pointer = pointer;
        frame.Wheel = wheel;
        frame.BackDown = heldInGame.ContainsKey(Back);
        frame.Arrows = new(DownAsNumber(Right) - DownAsNumber(Left), DownAsNumber(Up) - DownAsNumber(Down));
        wheel = 0;
    }

    /// <summary>
    /// Returns whether the frame can still take the next event. A press waits for the next frame if this frame contains typed text,
    /// because the press could select another text field before the text arrives.
    /// </summary>
    bool Fits(InputEvent next, InputFrame frame) => next.Kind switch
    {
        InputKind.Write => true,
        InputKind.Press => !changedInFrame.Contains(next.Source) && frame.Strokes.Count == 0,
        _ => !heldInGame.ContainsKey(next.Source) || !changedInFrame.Contains(next.Source),
    };

    /// <summary>Applies an event to the input of a frame.</summary>
    void AddToFrame(InputEvent inputEvent, InputFrame frame)
    {
        bool isHeld = heldInGame.ContainsKey(inputEvent.Source);
        switch (inputEvent.Kind)
        {
            case InputKind.Write:
                frame.Strokes.Enqueue(inputEvent.Stroke);
                break;
            case InputKind.Press when !isHeld:
                heldInGame[inputEvent.Source] = inputEvent.Position;
                changedInFrame.Add(inputEvent.Source);
                break;
            case InputKind.Move when isHeld:
                heldInGame[inputEvent.Source] = inputEvent.Position;
                break;
            case InputKind.Lift or InputKind.Cancel when isHeld:
                heldInGame.Remove(inputEvent.Source);
                changedInFrame.Add(inputEvent.Source);
                frame.Lifted[inputEvent.Source] = inputEvent.Kind == InputKind.Lift ? inputEvent.Position : null;
                break;
        }
    }

    /// <summary>Called for each event of the window. Events that concern input are added to the queue.</summary>
    public void HandleEvent(in SDL_Event sdlEvent)
    {
        switch (sdlEvent.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: HandleMouse(InputKind.Move, sdlEvent.motion.x, sdlEvent.motion.y); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: HandleMouseButton(sdlEvent.button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: wheel += sdlEvent.wheel.y; break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: HandleFinger(InputKind.Press, sdlEvent.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: HandleFinger(InputKind.Move, sdlEvent.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP: HandleFinger(InputKind.Lift, sdlEvent.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: HandleFinger(InputKind.Cancel, sdlEvent.tfinger); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP: HandleKey(sdlEvent.key); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: Write(Marshal.PtrToStringUTF8((nint)sdlEvent.text.text)!); break;
            // The class X11 sends this event for each text that the player has written.
            case SDL_EventType.SDL_EVENT_USER: Write(X11.WrittenTexts.Dequeue()); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: CancelAll(); break;
        }
    }

    void HandleMouse(InputKind kind, float x, float y)
    {
        pointer = Screen.FromWindow(new(x, y));
        Enqueue(kind, Mouse, pointer.Value);
    }

    void HandleMouseButton(SDL_MouseButtonEvent button)
    {
        var kind = button.down ? InputKind.Press : InputKind.Lift;
        if (button.Button == SDLButton.SDL_BUTTON_LEFT) HandleMouse(kind, button.x, button.y);
        if (button.Button == SDLButton.SDL_BUTTON_RIGHT) Enqueue(kind, Back);
    }

    void HandleFinger(InputKind kind, SDL_TouchFingerEvent finger)
    {
        if (!fingers.TryGetValue(finger.fingerID, out int source))
        {
            source = FindFreeFinger();
            fingers[finger.fingerID] = source;
        }
        if (kind is InputKind.Lift or InputKind.Cancel) fingers.Remove(finger.fingerID);
        // SDL gives the position of a finger as a share of the window's size, from 0 to 1.
        var share = new Vector2(finger.x, finger.y);
        var positionInPixels = share * Screen.Window;
        // FromWindow expects the units in which the system measures windows. On a high-resolution screen, a unit is more than one pixel.
        var positionInWindowUnits = positionInPixels / Screen.Sharpness;
        Enqueue(kind, source, Screen.FromWindow(positionInWindowUnits));
    }

    /// <summary>Returns the lowest id that no finger on the touch screen has. The id of the mouse is never used.</summary>
    int FindFreeFinger() => Enumerable.Range(Mouse + 1, fingers.Count + 1).First(number => !fingers.ContainsValue(number));

    void HandleKey(SDL_KeyboardEvent key)
    {
        HandleGameKey(key);
        if (key.down) HandleEditKey(key);
    }

    /// <summary>Handles the keys that control the game, such as the arrow keys and Escape.</summary>
    void HandleGameKey(SDL_KeyboardEvent key)
    {
        var kind = key.down ? InputKind.Press : InputKind.Lift;
        if (!key.repeat && keys.TryGetValue(key.key, out int source)) Enqueue(kind, source);
    }

    /// <summary>Handles the keys that edit a text, such as Backspace. Some keys, such as the arrow keys, also control the game.</summary>
    void HandleEditKey(SDL_KeyboardEvent key)
    {
        bool isControlHeld = (key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        if (edits.TryGetValue(key.key, out var edit)) Write(edit);
        else if (isControlHeld && key.key == SDL_Keycode.SDLK_C) Write(EditKey.Copy);
        else if (isControlHeld && key.key == SDL_Keycode.SDLK_V) Write(EditKey.Paste);
    }

    void Write(Stroke stroke) => queue.Enqueue(new(InputKind.Write, Stroke: stroke));

    /// <summary>Adds a press, movement or release to the queue. Movements and releases of something that is not held down are ignored.</summary>
    void Enqueue(InputKind kind, int source, Vector2 position = default)
    {
        if (kind != InputKind.Press && !heldOnDevice.Contains(source)) return;
        if (kind is InputKind.Lift or InputKind.Cancel) heldOnDevice.Remove(source);
        else heldOnDevice.Add(source);
        queue.Enqueue(new(kind, source, position));
    }

    /// <summary>Cancels all touches and keys when another window gets the focus, because the game does not learn of their release.</summary>
    void CancelAll()
    {
        X11.StopSendingKeysToInputMethod();
        fingers.Clear();
        foreach (int source in heldOnDevice.ToArray()) Enqueue(InputKind.Cancel, source);
    }

    /// <summary>Returns 1 while the key is down, otherwise 0.</summary>
    int DownAsNumber(int key) => heldInGame.ContainsKey(key) ? 1 : 0;
}
