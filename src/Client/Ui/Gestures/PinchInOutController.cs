using System.Numerics;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>A value that two fingers change: it grows while they come together. A mouse has its wheel for that.</summary>
public sealed class PinchInOutController : Component, IUpdate, IWheel
{
    /// <summary>How far apart the fingers were at first.</summary>
    float backDist;

    public UiEvent PinchInOutActon { get; set; } = new();
    public float vMin { get; set; }
    public float vMax { get; set; } = 1;

    /// <summary>What each frame of movement adds.</summary>
    public float PinchSpeed { get; set; } = 0.05f;

    [NotAuthored] public float PinchResult { get; private set; }
    public float PinchResultMax => vMax;
    public float PinchResultMin => vMin;

    /// <summary>The fingers have left the value somewhere between its ends.</summary>
    public bool IsPinchResultMidstream { get; private set; }

    public void SetPinchInOutMax() => PinchResult = vMax;
    public void SetPinchInOutMin() => PinchResult = vMin;

    public void Update()
    {
        if (InputSystem.Current is not { TouchCount: > 1 } input) return;
        var one = input.GetTouchParameter(0);
        var two = input.GetTouchParameter(1);
        float distance = Vector2.Distance(one.position, two.position);
        if (two.phase == (int)TouchPhase.Began) backDist = distance;
        else if (one.phase == (int)TouchPhase.Moved && two.phase == (int)TouchPhase.Moved) Change(backDist.CompareTo(distance));
    }

    public void OnWheel(PointerEvent e) => Change(-e.Wheel);

    void Change(float steps)
    {
        PinchResult = Math.Clamp(PinchResult + PinchSpeed * steps, vMin, vMax);
        IsPinchResultMidstream = PinchResult > vMin && PinchResult < vMax;
        PinchInOutActon.Invoke();
    }
}
