using System.Numerics;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>A value that the player changes with two fingers or the mouse wheel. It grows while the fingers are closer than at first.</summary>
public sealed class PinchInOutController : Component, IUpdate, IWheel
{
    /// <summary>The distance in pixels between the two fingers when the second finger touched the screen.</summary>
    float startDistance;

    public UiEvent PinchInOutActon { get; set; } = new();
    public float vMin { get; set; }
    public float vMax { get; set; } = 1;

    /// <summary>How much the value changes in each frame in which both fingers move, or for one step of the mouse wheel.</summary>
    public float PinchSpeed { get; set; } = 0.05f;

    [NotAuthored] public float PinchResult { get; private set; }
    public float PinchResultMax => vMax;
    public float PinchResultMin => vMin;

    /// <summary>Whether the last gesture has left <see cref="PinchResult"/> between its minimum and its maximum.</summary>
    public bool IsPinchResultMidstream { get; private set; }

    public void SetPinchInOutMax() => PinchResult = vMax;
    public void SetPinchInOutMin() => PinchResult = vMin;

    public void Update()
    {
        var input = InputSystem.Current;
        if (input == null || input.TouchCount < 2) return;
        var first = input.GetTouchParameter(0);
        var second = input.GetTouchParameter(1);
        float distance = Vector2.Distance(first.position, second.position);
        if (second.phase == (int)TouchPhase.Began)
        {
            startDistance = distance;
            return;
        }
        bool areBothMoving = first.phase == (int)TouchPhase.Moved && second.phase == (int)TouchPhase.Moved;
        // CompareTo returns 1 if the fingers have come closer together, and -1 if they have moved apart.
        if (areBothMoving) ChangeBySteps(startDistance.CompareTo(distance));
    }

    public void OnWheel(PointerEvent e) => ChangeBySteps(-e.Wheel);

    void ChangeBySteps(float steps)
    {
        PinchResult = Math.Clamp(PinchResult + PinchSpeed * steps, vMin, vMax);
        IsPinchResultMidstream = PinchResult > vMin && PinchResult < vMax;
        PinchInOutActon.Invoke();
    }
}
