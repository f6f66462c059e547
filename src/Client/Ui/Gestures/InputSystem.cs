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

    readonly List<TouchParameter> touches = [];
    int nToNativeTouchCount_, nFixedUpdateCount_;
    float fWheel_;
    bool bEscapeDown_;

    /// <param name="phase">0 began, 1 moved, 2 resting, 3 ended.</param>
    /// <param name="position">Pixels from the lower left corner.</param>
    public readonly record struct TouchParameter(int fingerId, int phase, float deltaTime, Vector2 position);

    public int TouchCount => touches.Count;
    public TouchParameter GetTouchParameter(int id) => touches[id];

    /// <summary>The first finger came down, or was lifted, in this frame.</summary>
    public bool IsEdge { get; private set; }
    public bool IsRelease { get; private set; }
    public bool IsMessageThrough => IsEdge;

    /// <summary>Where the first finger is; all 0 when there is none, or when touches are not for the game core.</summary>
    public Vector3 LastTouchPosition { get; private set; }
    public bool LastTouchPositionEnable => LastTouchPosition != Vector3.Zero;

    public static new void Startup() => CreateInstance();

    /// <param name="bEnable">The game core hears of touches.</param>
    public void UpdateTouchInfoForManaged(bool bEnable)
    {
        bEscapeDown_ = Input.BackPressed;
        touches.Clear();
        for (int i = 0; i < Math.Min(Input.Touches.Count, MAX_TOUCH); i++)
        {
            var (id, position, phase) = Input.Touches[i];
            touches.Add(new(id, (int)phase, Clock.RealDelta, position));
        }
        (IsEdge, IsRelease) = (touches is [{ phase: (int)TouchPhase.Began }, ..], touches is [{ phase: (int)TouchPhase.Ended }, ..]);
        nToNativeTouchCount_ = bEnable ? touches.Count : 0;
        LastTouchPosition = nToNativeTouchCount_ > 0 ? new(touches[0].position, 0) : Vector3.Zero;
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
        Bind.Input_TouchCountToNative(nToNativeTouchCount_);
        for (int i = 0; i < nToNativeTouchCount_; i++)
        {
            var touch = touches[i];
            // However many steps follow, a finger comes down only once.
            int phase = isFirst || touch.phase != (int)TouchPhase.Began ? touch.phase : (int)TouchPhase.Moved;
            Bind.Input_TouchInfoToNative(i, touch.fingerId, phase, touch.deltaTime, touch.position.X, touch.position.Y);
        }
    }
}
