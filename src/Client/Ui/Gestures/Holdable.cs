using System.Numerics;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>Tells when a finger comes down on it and when that finger is gone, for whatever counts as long as it is held.</summary>
public sealed class Holdable : Component, IPointerDown, IPointerUp
{
    bool isHeld;
    PointerEvent? finger;

    /// <summary>Where the finger is that holds it, or was last. Others may rest elsewhere on the screen.</summary>
    public Vector2 Finger => finger?.Position ?? Vector2.Zero;

    public UiEvent Pressed { get; set; } = new();
    public UiEvent Released { get; set; } = new();

    public void OnPointerDown(PointerEvent e)
    {
        if (Get<Control>() is { IsUsable: false }) return;
        (isHeld, finger) = (true, e);
        Pressed.Invoke();
    }

    public void OnPointerUp(PointerEvent e) => LetGo();

    /// <summary>What vanishes under the finger hears nothing of its lifting.</summary>
    protected override void OnDisable() => LetGo();

    void LetGo()
    {
        if (!isHeld) return;
        isHeld = false;
        Released.Invoke();
    }
}
