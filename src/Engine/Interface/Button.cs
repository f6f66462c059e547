namespace Quorlane.Engine;

public enum ControlState { Normal, Pressed, Disabled }

/// <summary>A part of the interface that the player can press. It shows its state with a picture or, if it has none, a tint.</summary>
public abstract class Control : Component, IPointerDown, IPointerUp
{
    static readonly Color Faded = new(1, 1, 1, 0.7f);

    bool isInteractable = true;
    bool isHeld;

    /// <summary>The graphic that shows the state of the control; null for the graphic on the same object.</summary>
    public Graphic? TargetGraphic { get; set; }
    public Sprite? PressedSprite { get; set; }
    public Sprite? DisabledSprite { get; set; }

    /// <summary>How far the content of the control moves down while the control is pressed, in virtual units.</summary>
    public float PressDepth { get; set; }
    public Color PressedTint { get; set; } = new(0.78f, 0.78f, 0.84f);
    public Color DisabledTint { get; set; } = new(0.8f, 0.79f, 0.78f, 0.6f);

    /// <summary>Whether another component, such as an animator, shows the state. The control does not change its look then.</summary>
    public bool NoTint { get; set; }

    public bool Interactable
    {
        get => isInteractable;
        set { isInteractable = value; ShowState(); }
    }

    /// <summary>Whether the player can use the control now.</summary>
    public bool IsUsable => isInteractable && IsRunning;
    public ControlState State
    {
        get
        {
            if (!isInteractable) return ControlState.Disabled;
            return isHeld ? ControlState.Pressed : ControlState.Normal;
        }
    }

    /// <summary>Called with the state of the control whenever it may have changed.</summary>
    public event Action<ControlState>? StateChanged;

    public virtual void OnPointerDown(PointerEvent e) => Hold(true);
    public virtual void OnPointerUp(PointerEvent e) => Hold(false);

    protected override void OnEnable() => ShowState();
    protected override void OnDisable() => Hold(false);

    void Hold(bool isPressed)
    {
        if (isHeld == isPressed) return;
        isHeld = isPressed;
        ShowState();
    }

    /// <summary>The picture to show while the control is neither pressed nor disabled; null for its normal picture.</summary>
    private protected virtual Sprite? IdleSprite => null;

    /// <summary>Shows the current state of the control, and tells it to listeners.</summary>
    private protected void ShowState()
    {
        if (!IsCreated) return;
        StateChanged?.Invoke(State);
        if (NoTint) return;
        float contentShift = State == ControlState.Pressed ? -PressDepth : 0;
        if (Object.Rect is { } rect) rect.ContentShift = new(0, contentShift);
        TintContent(Object);
        if ((TargetGraphic ?? Get<Graphic>()) is { } graphic) ShowStateOn(graphic);
    }

    void ShowStateOn(Graphic graphic)
    {
        var (sprite, tint) = State switch
        {
            ControlState.Pressed => (PressedSprite, PressedTint),
            ControlState.Disabled => (DisabledSprite, DisabledTint),
            _ => (IdleSprite, Color.White),
        };
        if (graphic is Image image) image.StateSprite = sprite;
        // If the state has a picture of its own, the graphic needs no tint.
        graphic.Tint = sprite == null ? tint : Color.White;
    }

    /// <summary>Fades the graphics inside the control while it is disabled, but not other controls, which show their own state.</summary>
    void TintContent(SceneObject parent)
    {
        foreach (var child in parent.Children)
        {
            if (child.Get<Control>() != null) continue;
            if (child.Rect?.Graphic is { } graphic) graphic.Tint = isInteractable ? Color.White : Faded;
            TintContent(child);
        }
    }
}

/// <summary>A control that raises an event when the player taps it.</summary>
public class Button : Control, IPointerClick
{
    public UiEvent Click { get; set; } = new();

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (IsUsable) Click.Invoke();
    }
}

/// <summary>A switch that shows a mark while it is on. Switching it on switches off the others of its group on the same parent.</summary>
public class Toggle : Control, IPointerClick
{
    bool isOn;

    public UiEvent Changed { get; set; } = new();
    /// <summary>The object that is visible while the toggle is on; null if there is none.</summary>
    public SceneObject? Mark { get; set; }
    /// <summary>The name of the toggle's group; empty if it belongs to none.</summary>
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

    /// <summary>Switches the toggle without telling listeners and without switching other toggles off.</summary>
    public void SetSilently(bool value)
    {
        isOn = value;
        if (Mark.IsAlive()) Mark.Active = value;
    }

    public void OnPointerClick(PointerEvent e)
    {
        // In a group, only another toggle can switch this one off.
        bool staysOn = isOn && Group != "";
        if (IsUsable && !staysOn) IsOn = !isOn;
    }

    protected override void OnCreate() => SetSilently(isOn);

    void SwitchOthersOff()
    {
        foreach (var sibling in Object.Parent?.Children ?? [])
            if (sibling.Get<Toggle>() is { } other && other != this && other.Group == Group) other.IsOn = false;
    }
}
