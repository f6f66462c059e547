using System.Numerics;
using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Takes touches of the world behind the interface, and says which cell is meant.</summary>
sealed class TouchField : Graphic, IPointerDown, IPointerUp
{
    /// <summary>Whoever keeps the finger down for so many seconds wants to go on.</summary>
    const float LongPress = 0.35f;

    PointerEvent? finger;
    double since;
    Cell? touched;

    [NotAuthored] public Camera? Eye { get; set; }

    public void OnPointerDown(PointerEvent e)
    {
        (finger, since) = (e, Clock.RealNow);
        touched = CellAt(e.Position);
    }

    public void OnPointerUp(PointerEvent e) => finger = null;

    /// <summary>The cell that was touched since somebody last asked, or that is being held.</summary>
    public Cell? Take()
    {
        var taken = finger != null && Clock.RealNow - since > LongPress ? CellAt(finger.Position) : touched;
        touched = null;
        return taken;
    }

    Cell? CellAt(Vector2 canvas)
    {
        if (Eye == null) return null;
        var ray = Eye.ScreenToRay(Screen.FromCanvas(canvas));
        var at = ray.Origin - ray.Direction * (ray.Origin.Y / ray.Direction.Y);
        return new((int)MathF.Round(at.X), (int)MathF.Round(-at.Z));
    }

    /// <summary>It cannot be seen.</summary>
    protected override void Populate(UiMesh mesh) { }
}
