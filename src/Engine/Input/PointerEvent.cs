using System.Numerics;

namespace Quorlane.Engine;

/// <summary>One finger's doings on the interface, from press to release.</summary>
public sealed class PointerEvent
{
    public required int Id { get; init; }

    /// <summary>In virtual units around the middle of the canvas.</summary>
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }
    public Vector2 PressPosition { get; internal set; }

    /// <summary>The top graphic under the finger now.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that takes the drag, if any.</summary>
    public SceneObject? DragTarget { get; internal set; }
    public bool IsDragging { get; internal set; }

    /// <summary>It ends because input was switched off or another window came forward, not by the player's will: a gesture that has begun is none.</summary>
    public bool IsBrokenOff { get; internal set; }
    public float Wheel { get; internal set; }

    /// <summary>The object that would be clicked if the finger were lifted here.</summary>
    public SceneObject? ClickTarget => Pointers.HandlerAt<IPointerClick>(Over);
    internal SceneObject? PressClickTarget { get; set; }

    /// <summary>It is lifted now, and clicks what it pressed.</summary>
    public bool IsClick { get; internal set; }
}

public interface IPointerDown { void OnPointerDown(PointerEvent e); }
public interface IPointerUp { void OnPointerUp(PointerEvent e); }
public interface IPointerClick { void OnPointerClick(PointerEvent e); }

/// <summary>Lies over others only until the next press, which is then for what lay below.</summary>
public interface IGivesWay { void GiveWay(); }

/// <summary>Hears of a press that may become a drag.</summary>
public interface IDragReady { void OnDragReady(PointerEvent e); }
public interface IDragBegin { void OnDragBegin(PointerEvent e); }
public interface IDrag { void OnDrag(PointerEvent e); }
public interface IDragEnd { void OnDragEnd(PointerEvent e); }
public interface IWheel { void OnWheel(PointerEvent e); }
