namespace Quorlane.Engine;

public enum ControlState { Normal, Pressed, Disabled }

/// <summary>A control that looks pressed while a finger is on it, and dull while it cannot be used.</summary>
public abstract class Control : Component, IPointerDown, IPointerUp
{
    bool interactable = true;
    bool held;

    /// <summary>The graphic that shows the state; the object's own when not set.</summary>
    public Graphic? TargetGraphic { get; set; }
    public Color PressedTint { get; set; } = new(0.78f, 0.78f, 0.84f);
    public Color DisabledTint { get; set; } = new(0.55f, 0.57f, 0.65f, 0.8f);

    /// <summary>Something else, such as an animator, shows the state.</summary>
    public bool NoTint { get; set; }

    public bool Interactable
    {
        get => interactable;
        set { interactable = value; ShowState(); }
    }

    public bool IsUsable => interactable && IsRunning;
    public ControlState State => !interactable ? ControlState.Disabled : held ? ControlState.Pressed : ControlState.Normal;

    /// <summary>Told each time the state has changed.</summary>
    public event Action<ControlState>? StateChanged;

    public virtual void OnPointerDown(PointerEvent e) => Hold(true);
    public virtual void OnPointerUp(PointerEvent e) => Hold(false);

    protected override void OnEnable() => ShowState();
    protected override void OnDisable() => Hold(false);

    void Hold(bool now)
    {
        if (held == now) return;
        held = now;
        ShowState();
    }

    void ShowState()
    {
        if (!IsCreated) return;
        StateChanged?.Invoke(State);
        if (NoTint || (TargetGraphic ?? Get<Graphic>()) is not { } graphic) return;
        graphic.Tint = State switch { ControlState.Pressed => PressedTint, ControlState.Disabled => DisabledTint, _ => Color.White };
    }
}

/// <summary>Raises an event when it is tapped.</summary>
public class Button : Control, IPointerClick
{
    public UiEvent Click { get; set; } = new();

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (IsUsable) Click.Invoke();
    }
}

/// <summary>A switch that shows a mark while it is on. Toggles with one parent and the same group name switch each other off.</summary>
public class Toggle : Control, IPointerClick
{
    bool isOn;

    public UiEvent Changed { get; set; } = new();
    public SceneObject? Mark { get; set; }
    public string Group { get; set; } = "";

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            SetSilently(value);
            if (!IsCreated) return;
            if (value && Group != "") SwitchOthersOff();
            Changed.Invoke(value);
        }
    }

    public void SetSilently(bool value)
    {
        isOn = value;
        if (Mark.IsAlive()) Mark.Active = value;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (IsUsable && !(isOn && Group != "")) IsOn = !isOn;
    }

    protected override void OnCreate() => SetSilently(isOn);

    void SwitchOthersOff()
    {
        foreach (var sibling in Object.Parent?.Children ?? [])
            if (sibling.Get<Toggle>() is { } other && other != this && other.Group == Group) other.IsOn = false;
    }
}
