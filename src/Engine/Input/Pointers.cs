using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Sends touches to the objects of the interface: to the one under the finger, or the nearest parent that handles them.</summary>
public static class Pointers
{
    /// <summary>How far a finger must move before it drags an object, in virtual units.</summary>
    const float DragThreshold = 12;

    static readonly Dictionary<int, PointerEvent> fingers = [];
    static bool enabled = true;

    /// <summary>Whether the interface reacts to touches. Switching this off ends all touches without a click.</summary>
    public static bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            if (value) return;
            // Copy and clear the list first: a handler may switch input off again, which must not cancel the same touches twice.
            PointerEvent[] held = [.. fingers.Values];
            fingers.Clear();
            foreach (var finger in held) Cancel(finger);
        }
    }

    /// <summary>Returns the object, or its nearest parent, that has a running component of type T; null if there is none.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? from) where T : class
    {
        for (var current = from; current != null; current = current.Parent)
            if (current.Get<T>() is Component { IsRunning: true }) return current;
        return null;
    }

    /// <summary>Calls the given function with each running component of type T on an object. Returns false if the object has none.</summary>
    public static bool Send<T>(SceneObject? to, Action<T> call) where T : class
    {
        if (!to.IsAlive()) return false;
        bool isHandled = false;
        foreach (var component in to.Components.ToArray())
        {
            if (component is not T handler || !component.IsRunning) continue;
            isHandled = true;
            try { call(handler); }
            catch (Exception error) { Log.Error($"{component.GetType().Name} on \"{to.Path}\" failed to handle a touch", error); }
        }
        return isHandled;
    }

    /// <summary>Sends the touches of this frame to the objects under them.</summary>
    internal static void Dispatch()
    {
        foreach (var touch in Input.Touches.ToArray())
        {
            // Stop if a handler of an earlier touch has switched input off.
            if (!enabled) return;
            Dispatch(touch);
        }
        if (enabled && Input.Now.Wheel != 0 && Input.PointerPosition is { } position) TurnWheel(position);
    }

    static void Dispatch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Began)
        {
            Press(touch);
            return;
        }
        if (!fingers.TryGetValue(touch.Id, out var finger)) return;
        if (touch.Phase == TouchPhase.Cancelled)
        {
            fingers.Remove(touch.Id);
            Cancel(finger);
            return;
        }
        Move(finger, touch);
        if (touch.Phase != TouchPhase.Ended) return;
        // Release the finger only if its touch still exists. When a handler switches input off, all touches are cancelled.
        bool wasDown = fingers.Remove(touch.Id);
        if (wasDown) Release(finger);
    }

    internal static void Reset()
    {
        fingers.Clear();
        enabled = true;
    }

    static void Press(Touch touch)
    {
        var position = Screen.ToCanvas(touch.Position);
        var objectUnderFinger = FindObjectToPress(position);
        var finger = new PointerEvent { Id = touch.Id, Position = position, PressPosition = position, ObjectUnderFinger = objectUnderFinger };
        fingers[touch.Id] = finger;
        // Presses, clicks and drags can go to different objects, because each goes to the nearest parent that handles it.
        finger.ClickTargetAtPress = FindHandler<IPointerClick>(objectUnderFinger);
        finger.DragTarget = FindHandler<IDrag>(objectUnderFinger);
        finger.PressedObject = FindHandler<IPointerDown>(objectUnderFinger) ?? finger.ClickTargetAtPress;
        Send<IDragReady>(finger.DragTarget, h => h.OnDragReady(finger));
        Send<IPointerDown>(finger.PressedObject, h => h.OnPointerDown(finger));
    }

    /// <summary>Returns the topmost object at a point of the canvas. If this object closes at any touch, closes it and returns the object below it.</summary>
    static SceneObject? FindObjectToPress(Vector2 position)
    {
        var top = Canvas.Hit(position);
        bool wasCover = Send<IGivesWay>(top, cover => cover.GiveWay());
        return wasCover ? Canvas.Hit(position) : top;
    }

    static void Move(PointerEvent finger, Touch touch)
    {
        var position = Screen.ToCanvas(touch.Position);
        finger.Delta = position - finger.Position;
        finger.Position = position;
        finger.ObjectUnderFinger = Canvas.Hit(position);
        bool hasMovedFar = Vector2.Distance(position, finger.PressPosition) >= DragThreshold;
        if (hasMovedFar && !finger.IsDragging && finger.DragTarget != null) BeginDrag(finger);
        if (finger.IsDragging && finger.Delta != Vector2.Zero) Send<IDrag>(finger.DragTarget, h => h.OnDrag(finger));
    }

    static void BeginDrag(PointerEvent finger)
    {
        finger.IsDragging = true;
        // When a list begins to scroll, the button under the finger is released without a click.
        if (finger.PressedObject != finger.DragTarget)
        {
            Send<IPointerUp>(finger.PressedObject, h => h.OnPointerUp(finger));
            finger.PressedObject = null;
            finger.ClickTargetAtPress = null;
        }
        Send<IDragBegin>(finger.DragTarget, h => h.OnDragBegin(finger));
    }

    static void Release(PointerEvent finger)
    {
        var target = finger.ClickTargetAtPress;
        finger.IsClick = IsClick(finger);
        Send<IPointerUp>(finger.PressedObject, h => h.OnPointerUp(finger));
        if (finger.IsClick && enabled) Send<IPointerClick>(target, h => h.OnPointerClick(finger));
        if (finger.IsDragging) Send<IDragEnd>(finger.DragTarget, h => h.OnDragEnd(finger));
    }

    /// <summary>Returns whether lifting the finger now would click the object that it has pressed.</summary>
    static bool IsClick(PointerEvent finger)
    {
        var target = finger.ClickTargetAtPress;
        if (!target.IsAlive()) return false;
        if (target == finger.ClickTarget) return true;
        // A finger that has slipped a little over the edge still clicks, unless another object covers the pressed point by now.
        bool hasOnlySlipped = Vector2.Distance(finger.Position, finger.PressPosition) < DragThreshold;
        return hasOnlySlipped && target == FindHandler<IPointerClick>(Canvas.Hit(finger.PressPosition));
    }

    /// <summary>Ends a touch without a click.</summary>
    static void Cancel(PointerEvent finger)
    {
        finger.ObjectUnderFinger = null;
        finger.IsBrokenOff = true;
        Send<IPointerUp>(finger.PressedObject, h => h.OnPointerUp(finger));
        if (finger.IsDragging) Send<IDragEnd>(finger.DragTarget, h => h.OnDragEnd(finger));
    }

    static void TurnWheel(Vector2 pixels)
    {
        var position = Screen.ToCanvas(pixels);
        var roll = new PointerEvent { Id = -1, Position = position, ObjectUnderFinger = Canvas.Hit(position), Wheel = Input.Now.Wheel };
        Send<IWheel>(FindHandler<IWheel>(roll.ObjectUnderFinger), h => h.OnWheel(roll));
    }
}
