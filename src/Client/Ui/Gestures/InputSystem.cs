using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>
/// What the fingers do on the screen itself, for the game core and whoever else asks. It is sampled once a frame, and each step of the game core
/// hears the last sample.
/// </summary>
public sealed class InputSystem : Singleton<InputSystem>
{
    const int MAX_TOUCH = 2;

    /// <summary>All touches, and those for the game core.</summary>
    readonly List<TouchParameter> touches = [], told = [];
    int nFixedUpdateCount_;
    float fWheel_;
    bool bEscapeDown_;

    /// <param name="phase">0 began, 1 moved, 2 resting, 3 lifted, 4 gone without that.</param>
    /// <param name="position">Pixels from the lower left corner.</param>
    public readonly record struct TouchParameter(int fingerId, int phase, float deltaTime, Vector2 position);

    /// <summary>The fingers that came down on the floor of a run. The game core hears only of them then, and of all when there is no run.</summary>
    public HashSet<int> FloorFingers { get; } = [];

    public int TouchCount => touches.Count;
    public TouchParameter GetTouchParameter(int id) => touches[id];

    /// <summary>The first finger came down, or was lifted, in this frame.</summary>
    public bool IsEdge { get; private set; }
    public bool IsRelease { get; private set; }
    public bool IsMessageThrough => IsEdge;

    /// <summary>Where the first finger is that the game core hears of; all 0 when there is none.</summary>
    public Vector3 LastTouchPosition { get; private set; }
    public bool LastTouchPositionEnable => LastTouchPosition != Vector3.Zero;

    public static new void Startup() => CreateInstance();

    /// <param name="bEnable">The game core hears of touches.</param>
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

    /// <summary>The mouse points at nothing that scrolls.</summary>
    static bool IsOverWorld => Input.PointerPosition is { } at && ScreenLocker.IsValid && !ScreenLocker.IsModaled
        && Pointers.HandlerAt<IWheel>(Canvas.Hit(Screen.ToCanvas(at))) == null;

    public void UpdateTouchInfoToNative()
    {
        bool isFirst = nFixedUpdateCount_++ == 0;
        Bind.Input_BackKeyToNative(bEscapeDown_);
        // A mouse is a finger, but has no second one to zoom with.
        if (isFirst && fWheel_ != 0) Bind.Input_MouseInfoToNative(false, false, false, 0, 0, fWheel_);
        Bind.Input_TouchCountToNative(told.Count);
        for (int i = 0; i < told.Count; i++)
        {
            var touch = told[i];
            // However many steps follow, a finger comes down only once.
            int phase = isFirst || touch.phase != (int)TouchPhase.Began ? touch.phase : (int)TouchPhase.Moved;
            Bind.Input_TouchInfoToNative(i, touch.fingerId, phase, touch.deltaTime, touch.position.X, touch.position.Y);
        }
    }
}
