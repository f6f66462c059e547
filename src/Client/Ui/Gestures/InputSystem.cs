using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>
/// Reads all touches once per frame, for the game core and for screens. If the game core does several steps in a frame, each step gets the same
/// touches.
/// </summary>
public sealed class InputSystem : Singleton<InputSystem>
{
    const int MAX_TOUCH = 2;

    /// <summary>The touches of this frame, and those of them that the game core gets.</summary>
    readonly List<TouchParameter> touches = [], told = [];
    int nFixedUpdateCount_;
    float fWheel_;
    bool bEscapeDown_;

    /// <param name="phase">0 for a new touch, 1 if the finger moves, 2 if it rests, 3 if it was lifted, 4 if the touch was cancelled.</param>
    /// <param name="position">The position in pixels from the lower left corner.</param>
    public readonly record struct TouchParameter(int fingerId, int phase, float deltaTime, Vector2 position);

    /// <summary>
    /// The numbers of the fingers that have pressed the floor of a dungeon. During a run, the game core gets only their touches. At other times, it
    /// gets all touches.
    /// </summary>
    public HashSet<int> FloorFingers { get; } = [];

    public int TouchCount => touches.Count;
    public TouchParameter GetTouchParameter(int id) => touches[id];

    /// <summary>Whether the first finger has touched the screen in this frame.</summary>
    public bool IsEdge { get; private set; }
    /// <summary>Whether the first finger was lifted in this frame.</summary>
    public bool IsRelease { get; private set; }
    public bool IsMessageThrough => IsEdge;

    /// <summary>The position of the first finger that the game core gets; 0 if there is none.</summary>
    public Vector3 LastTouchPosition { get; private set; }
    public bool LastTouchPositionEnable => LastTouchPosition != Vector3.Zero;

    public static new void Startup() => CreateInstance();

    /// <param name="bEnable">Whether the game core gets touches.</param>
    public void UpdateTouchInfoForManaged(bool bEnable)
    {
        bEscapeDown_ = Input.BackPressed;
        touches.Clear();
        told.Clear();
        if (!bEnable) FloorFingers.Clear();
        bool isRun = GameData.Current?.dungeon != null;
        foreach (var (id, position, phase) in Input.Touches)
        {
            var touch = new TouchParameter(id, (int)phase, Clock.RealDelta, position);
            if (touches.Count < MAX_TOUCH) touches.Add(touch);
            if (bEnable && told.Count < MAX_TOUCH && (!isRun || FloorFingers.Contains(id))) told.Add(touch);
            if (phase >= TouchPhase.Ended) FloorFingers.Remove(id);
        }
        IsEdge = touches is [{ phase: (int)TouchPhase.Began }, ..];
        IsRelease = touches is [{ phase: (int)TouchPhase.Ended }, ..];
        LastTouchPosition = told is [{ phase: not (int)TouchPhase.Cancelled } first, ..] ? new(first.position, 0) : Vector3.Zero;
        fWheel_ = Input.Now.Wheel != 0 && IsOverWorld ? Input.Now.Wheel : 0;
        nFixedUpdateCount_ = 0;
    }

    /// <summary>Whether the mouse points at the 3D world, and not at a control that scrolls.</summary>
    static bool IsOverWorld => Input.PointerPosition is { } at && ScreenLocker.IsValid && !ScreenLocker.IsModaled
        && Pointers.HandlerAt<IWheel>(Canvas.Hit(Screen.ToCanvas(at))) == null;

    public void UpdateTouchInfoToNative()
    {
        bool isFirst = nFixedUpdateCount_++ == 0;
        Bind.Input_BackKeyToNative(bEscapeDown_);
        // Send the mouse wheel for zooming. Zooming needs two fingers, and a mouse counts as only one.
        if (isFirst && fWheel_ != 0) Bind.Input_MouseInfoToNative(false, false, false, 0, 0, fWheel_);
        Bind.Input_TouchCountToNative(told.Count);
        for (int i = 0; i < told.Count; i++)
        {
            var touch = told[i];
            // Report a new finger only in the first step of the frame. Otherwise, each step would count as another press.
            int phase = isFirst || touch.phase != (int)TouchPhase.Began ? touch.phase : (int)TouchPhase.Moved;
            Bind.Input_TouchInfoToNative(i, touch.fingerId, phase, touch.deltaTime, touch.position.X, touch.position.Y);
        }
    }
}
