using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A control with which the player sets a number, by dragging from left to right or from bottom to top.</summary>
public class Slider : Control, IDrag
{
    float value;

    public UiEvent Changed { get; set; } = new();
    public float Least { get; set; }
    public float Most { get; set; } = 1;
    public bool WholeNumbers { get; set; }
    public bool Vertical { get; set; }

    /// <summary>The object that moves along the slider with the value; null if there is none.</summary>
    public SceneObject? Handle { get; set; }

    /// <summary>The image that is filled according to the value; null if there is none.</summary>
    public Image? Bar { get; set; }

    /// <summary>The current number. Listeners are only called when it really changes.</summary>
    public float Value
    {
        get => value;
        set
        {
            float wanted = Math.Clamp(WholeNumbers ? MathF.Round(value) : value, Least, Math.Max(Least, Most));
            if (wanted == this.value) return;
            this.value = wanted;
            Show();
            if (IsCreated) Changed.Invoke(wanted);
        }
    }

    /// <summary>How far the value is between the least and the most, from 0 to 1.</summary>
    float Part => Most > Least ? (value - Least) / (Most - Least) : 0;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        Follow(e);
    }

    public void OnDrag(PointerEvent e) => Follow(e);
    protected override void OnCreate() => Show();

    /// <summary>Sets the value according to the position of the finger.</summary>
    void Follow(PointerEvent e)
    {
        if (!IsUsable) return;
        var position = Object.FromWorld(new(e.Position, 0)) - new Vector3(Object.Rect!.Min, 0);
        var size = Object.Rect.Size;
        float part = Math.Clamp(Vertical ? position.Y / size.Y : position.X / size.X, 0, 1);
        Value = Least + (Most - Least) * part;
    }

    void Show()
    {
        if (Bar.IsAlive()) Bar.Fill = Part;
        if (Handle.IsAlive()) Handle.Rect?.AnchorTo(Vertical ? new(0.5f, Part) : new(Part, 0.5f));
    }
}
