namespace Quorlane.Engine;

/// <summary>
/// One frame, in this order: scene changes, input and its events, start hooks, fixed steps, updates, routines, motions
/// (tweens, animators, timelines, particles), reports of sounds, late updates, layout and drawing, the end of destroyed objects.
/// </summary>
public static class GameLoop
{
    static readonly HookList<IUpdate> updates = new();
    static readonly HookList<ILateUpdate> lateUpdates = new();
    static readonly HookList<IFixedUpdate> fixedUpdates = new();
    static readonly List<Component> toStart = [];
    static readonly List<SceneObject> toBury = [];
    static double fixedTime;

    /// <summary>Runs what happens in a frame before drawing.</summary>
    public static void Update(float realDelta)
    {
        Clock.Advance(realDelta);
        Scenes.ApplyChanges();
        Input.Sample();
        Pointers.Dispatch();
        StartNewcomers();
        for (fixedTime += Clock.Delta; fixedTime >= Clock.FixedDelta; fixedTime -= Clock.FixedDelta)
        {
            fixedUpdates.Call(static hook => hook.FixedUpdate());
            StartNewcomers();
        }
        updates.Call(static hook => hook.Update());
        Waits.Advance();
        Motions.Advance();
        Sounds.Advance();
        StartNewcomers();
        lateUpdates.Call(static hook => hook.LateUpdate());
        Canvas.ArrangeAll();
    }

    /// <summary>Ends what was destroyed in the frame; comes after drawing.</summary>
    public static void Finish()
    {
        for (int i = 0; i < toBury.Count; i++) toBury[i].Bury();
        toBury.Clear();
    }

    /// <summary>Drops every object, routine and wait, as if the process had just begun.</summary>
    public static void Reset()
    {
        Scenes.Reset();
        Finish();
        updates.Clear();
        lateUpdates.Clear();
        fixedUpdates.Clear();
        toStart.Clear();
        Waits.Reset();
        Motions.Reset();
        Painter.Reset();
        Sounds.Reset();
        Pointers.Reset();
        Input.Reset();
        Clock.Reset();
        fixedTime = 0;
    }

    internal static void Enlist(Component component)
    {
        if (!component.IsStarted) toStart.Add(component);
        if (component is IUpdate update) updates.Add(update);
        if (component is ILateUpdate late) lateUpdates.Add(late);
        if (component is IFixedUpdate step) fixedUpdates.Add(step);
    }

    internal static void Dismiss(Component component)
    {
        if (component is IUpdate update) updates.Remove(update);
        if (component is ILateUpdate late) lateUpdates.Remove(late);
        if (component is IFixedUpdate step) fixedUpdates.Remove(step);
    }

    internal static void Bury(SceneObject gone) => toBury.Add(gone);

    static void StartNewcomers()
    {
        for (int i = 0; i < toStart.Count; i++) toStart[i].Start();
        toStart.Clear();
    }
}
