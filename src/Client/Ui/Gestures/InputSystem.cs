using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>Reads all touches once per frame. If the game core does several steps in a frame, each step gets the same touches.</summary>
public sealed class InputSystem : Singleton<InputSystem>
{
    const int MAX_TOUCH = 2;

    /// <summary>The first two touches of this frame, no matter what they touch. The menus use this list.</summary>
    readonly List<TouchParameter> touches = [];
    /// <summary>The first two touches for the game core. During a run, these are only touches on the floor of the dungeon.</summary>
    readonly List<TouchParameter> coreTouches = [];
    /// <summary>How many steps the game core has run in this frame.</summary>
    int coreStepsInFrame;
    /// <summary>How far the mouse wheel was turned in this frame; 0 if the mouse does not point at the 3D world.</summary>
    float wheelOverWorld;
    bool isBackKeyPressed;

    /// <param name="phase">0 for a new touch, 1 if the finger moves, 2 if it rests, 3 if it was lifted, 4 if the touch was cancelled.</param>
    /// <param name="position">The position in pixels from the lower left corner.</param>
    public readonly record struct TouchParameter(int fingerId, int phase, float deltaTime, Vector2 position);

    /// <summary>The ids of the fingers on the floor of the dungeon. During a run, the game core gets no touches of other fingers.</summary>
    public HashSet<int> FloorFingers { get; } = [];

    public int TouchCount => touches.Count;
    public TouchParameter GetTouchParameter(int id) => touches[id];

    /// <summary>Whether the first finger has touched the screen in this frame.</summary>
    public bool IsEdge { get; private set; }
    /// <summary>Whether the first finger was lifted in this frame.</summary>
    public bool IsRelease { get; private set; }
    public bool IsMessageThrough => IsEdge;

    /// <summary>The position of the first finger for the game core; zero if there is none, or if the touch was cancelled.</summary>
    public Vector3 LastTouchPosition { get; private set; }
    public bool LastTouchPositionEnable => LastTouchPosition != Vector3.Zero;

    public static new void Startup() => CreateInstance();

    /// <summary>Reads the touches of a new frame.</summary>
    /// <param name="bEnable">Whether the game core gets touches.</param>
    public void UpdateTouchInfoForManaged(bool bEnable)
    {
        ReadTouches(isCoreTouchable: bEnable);
        // IsEdge tells that the first finger has just touched the screen, and IsRelease that it was just lifted.
        int? phaseOfFirstFinger = touches.Count > 0 ? touches[0].phase : null;
        IsEdge = phaseOfFirstFinger == (int)TouchPhase.Began;
        IsRelease = phaseOfFirstFinger == (int)TouchPhase.Ended;
        // LastTouchPosition is the position of the first finger in the list for the game core. Zero means that there is none.
        bool hasPosition = coreTouches.Count > 0 && coreTouches[0].phase != (int)TouchPhase.Cancelled;
        LastTouchPosition = hasPosition ? new(coreTouches[0].position, 0) : Vector3.Zero;
        // The back key and the mouse wheel are sent to the game core together with the touches.
        isBackKeyPressed = Input.BackPressed;
        float wheel = Input.Now.Wheel;
        wheelOverWorld = wheel != 0 && IsMouseOverWorld ? wheel : 0;
        // The game core can run several steps in a frame. Count them from 0 again, because a new frame begins.
        coreStepsInFrame = 0;
    }

    /// <summary>Collects the touches of this frame: up to two for the menus, and separately up to two for the game core.</summary>
    void ReadTouches(bool isCoreTouchable)
    {
        touches.Clear();
        coreTouches.Clear();
        if (!isCoreTouchable) FloorFingers.Clear();
        // During a run, the game core only gets the touches on the floor of the dungeon.
        bool isRun = GameData.Current?.dungeon != null;
        foreach (var (id, position, phase) in Input.Touches)
        {
            var touch = new TouchParameter(id, (int)phase, Clock.RealDelta, position);
            if (touches.Count < MAX_TOUCH) touches.Add(touch);
            bool isForCore = isCoreTouchable && (!isRun || FloorFingers.Contains(id));
            if (isForCore && coreTouches.Count < MAX_TOUCH) coreTouches.Add(touch);
            if (phase is TouchPhase.Ended or TouchPhase.Cancelled) FloorFingers.Remove(id);
        }
    }

    /// <summary>Whether the mouse wheel acts on the 3D world: the screen is not blocked, and the mouse is not over a control that uses the wheel itself.</summary>
    static bool IsMouseOverWorld
    {
        get
        {
            if (Input.PointerPosition is not { } pointer) return false;
            if (!ScreenLocker.IsValid || ScreenLocker.IsModaled) return false;
            var control = Canvas.Hit(Screen.ToCanvas(pointer));
            return Pointers.FindHandler<IWheel>(control) == null;
        }
    }

    public void UpdateTouchInfoToNative()
    {
        bool isFirstStep = coreStepsInFrame == 0;
        coreStepsInFrame++;
        Bind.Input_BackKeyToNative(isBackKeyPressed);
        // Send the movement of the mouse wheel, which zooms. With a mouse, the player cannot zoom with two fingers.
        if (isFirstStep && wheelOverWorld != 0)
            Bind.Input_MouseInfoToNative(bButton: false, bUpEdge: false, bDownEdge: false, fPosX: 0, fPosY: 0, fWheel: wheelOverWorld);
        Bind.Input_TouchCountToNative(coreTouches.Count);
        for (int i = 0; i < coreTouches.Count; i++)
        {
            var touch = coreTouches[i];
            // Report a new touch as such only in the first step of the frame. Otherwise, each step would count it as another press.
            bool isKnownFinger = !isFirstStep && touch.phase == (int)TouchPhase.Began;
            int phase = isKnownFinger ? (int)TouchPhase.Moved : touch.phase;
            Bind.Input_TouchInfoToNative(i, touch.fingerId, phase, touch.deltaTime, touch.position.X, touch.position.Y);
        }
    }
}
