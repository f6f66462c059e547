using Quorlane.Engine;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>Tells when a finger comes down on it and when that finger is gone, for whatever counts as long as it is held.</summary>
public sealed class Holdable : Component, IPointerDown, IPointerUp
{
    bool isHeld;

    public UiEvent Pressed { get; set; } = new();
    public UiEvent Released { get; set; } = new();

    public void OnPointerDown(PointerEvent e)
    {
        if (Get<Control>() is { IsUsable: false }) return;
        isHeld = true;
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
