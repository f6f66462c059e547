namespace Quorlane.Client.Ui.Gestures;

/// <summary>Raises one event when a finger presses its object, and another one when this press ends.</summary>
public sealed class Holdable : Component, IPointerDown, IPointerUp
{
    public bool IsHeld { get; private set; }

    /// <summary>The finger that holds the object, or that held it last; null before the first press.</summary>
    public PointerEvent? Finger { get; private set; }

    /// <summary>Whether the last press ended because the player lifted the finger. False if something interrupted the press.</summary>
    public bool IsLifted { get; private set; }

    public UiEvent Pressed { get; set; } = new();
    public UiEvent Released { get; set; } = new();

    public void OnPointerDown(PointerEvent e)
    {
        if (Get<Control>() is { IsUsable: false }) return;
        IsHeld = true;
        IsLifted = false;
        Finger = e;
        Pressed.Invoke();
    }

    public void OnPointerUp(PointerEvent e)
    {
        IsLifted = !e.IsBrokenOff;
        EndPress();
    }

    /// <summary>Ends the press, because an object that is hidden gets no event when the player lifts the finger.</summary>
    protected override void OnDisable() => EndPress();

    void EndPress()
    {
        if (!IsHeld) return;
        IsHeld = false;
        Released.Invoke();
    }
}
