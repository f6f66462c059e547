using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A finger or the mouse on the interface, from its press to its release. All handlers of this touch get the same object.</summary>
public sealed class PointerEvent
{
    public required int Id { get; init; }

    /// <summary>The position on the canvas, in virtual units from its centre.</summary>
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }
    public Vector2 PressPosition { get; internal set; }

    /// <summary>The topmost object under the finger that takes touches; null if there is none.</summary>
    public SceneObject? ObjectUnderFinger { get; internal set; }

    /// <summary>The object that handles the press; null if there is none, or if another object is being dragged.</summary>
    public SceneObject? PressedObject { get; internal set; }

    /// <summary>The object that the finger drags, or will drag when it moves far enough; null if there is none.</summary>
    public SceneObject? DragTarget { get; internal set; }
    public bool IsDragging { get; internal set; }

    /// <summary>Whether the touch ended although the player did not lift the finger. A gesture must then have no effect.</summary>
    public bool IsBrokenOff { get; internal set; }
    /// <summary>How many steps the mouse wheel was turned; positive numbers scroll up.</summary>
    public float Wheel { get; internal set; }

    /// <summary>The object under the finger that handles clicks; null if there is none.</summary>
    public SceneObject? ClickTarget => Pointers.FindHandler<IPointerClick>(ObjectUnderFinger);
    internal SceneObject? ClickTargetAtPress { get; set; }

    /// <summary>Whether the finger was just lifted on the object that it had pressed, so that this object is clicked.</summary>
    public bool IsClick { get; internal set; }
}

public interface IPointerDown { void OnPointerDown(PointerEvent e); }
public interface IPointerUp { void OnPointerUp(PointerEvent e); }
public interface IPointerClick { void OnPointerClick(PointerEvent e); }

/// <summary>A component whose object disappears at the next touch. That touch then goes to what was below it.</summary>
public interface IGivesWay { void GiveWay(); }

/// <summary>A component that is called when a finger touches its object and may begin to drag it.</summary>
public interface IDragReady { void OnDragReady(PointerEvent e); }
public interface IDragBegin { void OnDragBegin(PointerEvent e); }
public interface IDrag { void OnDrag(PointerEvent e); }
public interface IDragEnd { void OnDragEnd(PointerEvent e); }
public interface IWheel { void OnWheel(PointerEvent e); }
