using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// Sends touches to the objects of the interface. An event goes to the object under the finger, or to the nearest object above that one in the tree
/// that handles such events.
/// </summary>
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
            // Clear the list first, because a handler that is called here may switch input off again.
            PointerEvent[] held = [.. fingers.Values];
            fingers.Clear();
            foreach (var finger in held) LetGo(finger);
        }
    }

    /// <summary>
    /// Returns the nearest object with a running component that is a T: the given object, or one above it. Returns null if there is none.
    /// </summary>
    public static SceneObject? HandlerAt<T>(SceneObject? from) where T : class
    {
        for (var at = from; at != null; at = at.Parent)
            if (at.Get<T>() is Component { IsRunning: true }) return at;
        return null;
    }

    /// <summary>Calls all running components of the object that are a T. Returns whether there was one.</summary>
    public static bool Send<T>(SceneObject? to, Action<T> call) where T : class
    {
        if (!to.IsAlive()) return false;
        bool any = false;
        foreach (var component in to.Components.ToArray())
        {
            if (component is not T handler || !component.IsRunning) continue;
            any = true;
            try { call(handler); }
            catch (Exception error) { Log.Error($"{component.GetType().Name} on \"{to.Path}\" failed to handle a touch", error); }
        }
        return any;
    }

    /// <summary>Sends the touches of this frame to the objects under them.</summary>
    internal static void Dispatch()
    {
        foreach (var touch in Input.Touches.ToArray())
        {
            // Stop if a handler of an earlier touch has switched input off.
            if (!enabled) return;
            if (touch.Phase == TouchPhase.Began) Press(touch);
            else if (touch.Phase == TouchPhase.Cancelled)
            {
                if (fingers.Remove(touch.Id, out var gone)) LetGo(gone);
            }
            else if (fingers.TryGetValue(touch.Id, out var finger))
            {
                Move(finger, touch);
                if (touch.Phase == TouchPhase.Ended && fingers.Remove(touch.Id)) Release(finger);
            }
        }
        if (enabled && Input.Now.Wheel != 0 && Input.PointerPosition is { } at) Roll(at);
    }

    internal static void Reset()
    {
        fingers.Clear();
        enabled = true;
    }

    static void Press(Touch touch)
    {
        var at = Screen.ToCanvas(touch.Position);
        var finger = new PointerEvent { Id = touch.Id, Position = at, PressPosition = at, Over = Uncover(at) };
        fingers[touch.Id] = finger;
        finger.Pressed = HandlerAt<IPointerDown>(finger.Over) ?? finger.ClickTarget;
        finger.PressClickTarget = finger.ClickTarget;
        finger.DragTarget = HandlerAt<IDrag>(finger.Over);
        Send<IDragReady>(finger.DragTarget, h => h.OnDragReady(finger));
        Send<IPointerDown>(finger.Pressed, h => h.OnPointerDown(finger));
    }

    /// <returns>The object at a point of the canvas. If it gives way to touches, it disappears, and the object below it is returned.</returns>
    static SceneObject? Uncover(Vector2 at)
    {
        var over = Canvas.Hit(at);
        return Send<IGivesWay>(over, cover => cover.GiveWay()) ? Canvas.Hit(at) : over;
    }

    static void Move(PointerEvent finger, Touch touch)
    {
        var at = Screen.ToCanvas(touch.Position);
        finger.Delta = at - finger.Position;
        finger.Position = at;
        finger.Over = Canvas.Hit(at);
        if (!finger.IsDragging && finger.DragTarget != null && Vector2.Distance(at, finger.PressPosition) >= DragThreshold)
        {
            finger.IsDragging = true;
            // When a list begins to scroll, the button under the finger is released without a click.
            if (finger.Pressed != finger.DragTarget)
            {
                Send<IPointerUp>(finger.Pressed, h => h.OnPointerUp(finger));
                finger.Pressed = finger.PressClickTarget = null;
            }
            Send<IDragBegin>(finger.DragTarget, h => h.OnDragBegin(finger));
        }
        if (finger.IsDragging && finger.Delta != Vector2.Zero) Send<IDrag>(finger.DragTarget, h => h.OnDrag(finger));
    }

    static void Release(PointerEvent finger)
    {
        var target = finger.PressClickTarget;
        // A finger that has slipped a little over the edge still clicks, unless another object covers the pressed point by now.
        finger.IsClick = target.IsAlive() && (target == finger.ClickTarget
            || Vector2.Distance(finger.Position, finger.PressPosition) < DragThreshold && target == HandlerAt<IPointerClick>(Canvas.Hit(finger.PressPosition)));
        Send<IPointerUp>(finger.Pressed, h => h.OnPointerUp(finger));
        if (finger.IsClick && enabled) Send<IPointerClick>(target, h => h.OnPointerClick(finger));
        if (finger.IsDragging) Send<IDragEnd>(finger.DragTarget, h => h.OnDragEnd(finger));
    }

    /// <summary>Ends a touch without a click.</summary>
    static void LetGo(PointerEvent finger)
    {
        finger.Over = null;
        finger.IsBrokenOff = true;
        Send<IPointerUp>(finger.Pressed, h => h.OnPointerUp(finger));
        if (finger.IsDragging) Send<IDragEnd>(finger.DragTarget, h => h.OnDragEnd(finger));
    }

    static void Roll(Vector2 pixels)
    {
        var at = Screen.ToCanvas(pixels);
        var roll = new PointerEvent { Id = -1, Position = at, Over = Canvas.Hit(at), Wheel = Input.Now.Wheel };
        Send<IWheel>(HandlerAt<IWheel>(roll.Over), h => h.OnWheel(roll));
    }
}
