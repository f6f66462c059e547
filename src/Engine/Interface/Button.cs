namespace Quorlane.Engine;

public enum ControlState { Normal, Pressed, Disabled }

/// <summary>A control that looks pressed while a finger is on it, and dull while it cannot be used: by pictures of its own for these states, else by tints.</summary>
public abstract class Control : Component, IPointerDown, IPointerUp
{
    static readonly Color Faded = new(1, 1, 1, 0.7f);

    bool interactable = true;
    bool held;

    /// <summary>The graphic that shows the state; the object's own when not set.</summary>
    public Graphic? TargetGraphic { get; set; }
    public Sprite? PressedSprite { get; set; }
    public Sprite? DisabledSprite { get; set; }

    /// <summary>How far the content goes down with the press.</summary>
    public float PressDepth { get; set; }
    public Color PressedTint { get; set; } = new(0.78f, 0.78f, 0.84f);
    public Color DisabledTint { get; set; } = new(0.8f, 0.79f, 0.78f, 0.6f);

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

    /// <summary>Stands in for the picture while nothing else is to be shown.</summary>
    private protected virtual Sprite? IdleSprite => null;

    private protected void ShowState()
    {
        if (!IsCreated) return;
        StateChanged?.Invoke(State);
        if (NoTint) return;
        if (Object.Rect is { } rect) rect.ContentShift = new(0, State == ControlState.Pressed ? -PressDepth : 0);
        TintContent(Object);
        if ((TargetGraphic ?? Get<Graphic>()) is not { } graphic) return;
        var (sprite, tint) = State switch
        {
            ControlState.Pressed => (PressedSprite, PressedTint),
            ControlState.Disabled => (DisabledSprite, DisabledTint),
            _ => (IdleSprite, Color.White),
        };
        if (graphic is Image image) image.StateSprite = sprite;
        graphic.Tint = sprite == null ? tint : Color.White;
    }

    /// <summary>Other controls inside show their own state.</summary>
    void TintContent(SceneObject at)
    {
        foreach (var child in at.Children)
        {
            if (child.Get<Control>() != null) continue;
            if (child.Rect?.Graphic is { } graphic) graphic.Tint = interactable ? Color.White : Faded;
            TintContent(child);
        }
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
