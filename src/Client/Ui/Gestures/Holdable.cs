namespace Quorlane.Client.Ui.Gestures;

/// <summary>Tells when a finger comes down on it and when that finger is gone, for whatever counts as long as it is held.</summary>
public sealed class Holdable : Component, IPointerDown, IPointerUp
{
    public bool IsHeld { get; private set; }

    /// <summary>The one that holds it, or was the last to. Others may rest elsewhere on the screen.</summary>
    public PointerEvent? Finger { get; private set; }

    /// <summary>The player has lifted that finger. Otherwise something has come between.</summary>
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
        LetGo();
    }

    /// <summary>What vanishes under the finger hears nothing of its lifting.</summary>
    protected override void OnDisable() => LetGo();

    void LetGo()
    {
        if (!IsHeld) return;
        IsHeld = false;
        Released.Invoke();
    }
}
