using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Brings touches to the controls under them. Each event goes to the nearest object at or above the touched graphic that handles it.</summary>
public static class Pointers
{
    const float DragThreshold = 12;

    static readonly Dictionary<int, PointerEvent> fingers = [];
    static bool enabled = true;

    /// <summary>The one switch for all interface input. Switching it off lets go of whatever is held, without a click.</summary>
    public static bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            if (value) return;
            // Whoever is let go of may switch it off once more.
            PointerEvent[] held = [.. fingers.Values];
            fingers.Clear();
            foreach (var finger in held) LetGo(finger);
        }
    }

    /// <summary>The nearest object at or above another that has a T.</summary>
    public static SceneObject? HandlerAt<T>(SceneObject? from) where T : class
    {
        for (var at = from; at != null; at = at.Parent)
            if (at.Get<T>() is Component { IsRunning: true }) return at;
        return null;
    }

    /// <summary>Calls every T on the object; true when there was one.</summary>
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

    internal static void Dispatch()
    {
        foreach (var touch in Input.Touches.ToArray())
        {
            // A handler of an earlier one may have switched input off.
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

    /// <returns>What is meant at a point: what gives way at a touch is gone then.</returns>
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
            // A list that starts to scroll takes the press away from the button under the finger.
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
        // One that has slipped off its edge still means it, unless something lies over it by now.
        finger.IsClick = target.IsAlive() && (target == finger.ClickTarget
            || Vector2.Distance(finger.Position, finger.PressPosition) < DragThreshold && target == HandlerAt<IPointerClick>(Canvas.Hit(finger.PressPosition)));
        Send<IPointerUp>(finger.Pressed, h => h.OnPointerUp(finger));
        if (finger.IsClick && enabled) Send<IPointerClick>(target, h => h.OnPointerClick(finger));
        if (finger.IsDragging) Send<IDragEnd>(finger.DragTarget, h => h.OnDragEnd(finger));
    }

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
