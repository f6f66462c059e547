namespace Quorlane.Engine;

/// <summary>
/// Runs the frames of the game. Each frame has these steps, in this order: scenes open and close; touches reach the controls; OnStart of new components; fixed
/// steps; updates; routines; motions (tweens, animators, timelines, particles); reports of sounds; late updates; layout; drawing; removal of destroyed objects.
/// </summary>
public static class GameLoop
{
    static readonly HookList<IUpdate> updates = new();
    static readonly HookList<ILateUpdate> lateUpdates = new();
    static readonly HookList<IFixedUpdate> fixedUpdates = new();
    static readonly List<Component> newComponents = [];
    static readonly List<SceneObject> destroyedObjects = [];
    /// <summary>Seconds of game time for which no fixed step has run yet.</summary>
    static double fixedTime;

    /// <summary>Runs all steps of a frame that come before drawing.</summary>
    /// <param name="realDelta">Seconds of real time since the last frame.</param>
    public static void Update(float realDelta)
    {
        Clock.Advance(realDelta);
        Scenes.ApplyChanges();
        Input.Sample();
        Pointers.Dispatch();
        // Start new components now, and again before each later group of hooks. A component must have started before its first hook is called.
        StartNewComponents();
        for (fixedTime += Clock.Delta; fixedTime >= Clock.FixedDelta; fixedTime -= Clock.FixedDelta)
        {
            fixedUpdates.Call(static hook => hook.FixedUpdate());
            StartNewComponents();
        }
        updates.Call(static hook => hook.Update());
        Waits.Advance();
        Motions.Advance();
        Sounds.Advance();
        StartNewComponents();
        lateUpdates.Call(static hook => hook.LateUpdate());
        Canvas.ArrangeAll();
    }

    /// <summary>
    /// Removes the objects that were destroyed in this frame from their scenes, and calls the last hooks of their components. Called after drawing.
    /// </summary>
    public static void Finish()
    {
        for (int i = 0; i < destroyedObjects.Count; i++) destroyedObjects[i].End();
        destroyedObjects.Clear();
    }

    /// <summary>Removes all objects, routines and waits, and sets the clocks to 0, as when the program starts.</summary>
    public static void Reset()
    {
        Scenes.Reset();
        Finish();
        updates.Clear();
        lateUpdates.Clear();
        fixedUpdates.Clear();
        newComponents.Clear();
        Waits.Reset();
        Motions.Reset();
        Painter.Reset();
        Sounds.Reset();
        Pointers.Reset();
        Input.Reset();
        Clock.Reset();
        fixedTime = 0;
    }

    internal static void AddHooks(Component component)
    {
        if (!component.IsStarted) newComponents.Add(component);
        if (component is IUpdate update) updates.Add(update);
        if (component is ILateUpdate late) lateUpdates.Add(late);
        if (component is IFixedUpdate step) fixedUpdates.Add(step);
    }

    internal static void RemoveHooks(Component component)
    {
        if (component is IUpdate update) updates.Remove(update);
        if (component is ILateUpdate late) lateUpdates.Remove(late);
        if (component is IFixedUpdate step) fixedUpdates.Remove(step);
    }

    internal static void EndAfterFrame(SceneObject gone) => destroyedObjects.Add(gone);

    static void StartNewComponents()
    {
        for (int i = 0; i < newComponents.Count; i++) newComponents[i].Start();
        newComponents.Clear();
    }
}
