namespace Quorlane.Engine;

/// <summary>Runs the frames of the game: first everything that moves, then the layout and, after drawing, the removal of destroyed objects.</summary>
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
        // A component must have started before its first hook is called.
        StartNewComponents();
        RunFixedSteps();
        updates.Call(static hook => hook.Update());
        Waits.Advance();
        Motions.Advance();
        Sounds.Advance();
        StartNewComponents();
        lateUpdates.Call(static hook => hook.LateUpdate());
        Canvas.ArrangeAll();
    }

    static void RunFixedSteps()
    {
        for (fixedTime += Clock.Delta; fixedTime >= Clock.FixedDelta; fixedTime -= Clock.FixedDelta)
        {
            fixedUpdates.Call(static hook => hook.FixedUpdate());
            StartNewComponents();
        }
    }

    /// <summary>Removes the objects that were destroyed in this frame, and calls the last hooks of their components.</summary>
    public static void RemoveDestroyedObjects()
    {
        for (int i = 0; i < destroyedObjects.Count; i++) destroyedObjects[i].End();
        destroyedObjects.Clear();
    }

    /// <summary>Removes all objects, routines and waits, and sets the clocks to 0, as when the program starts.</summary>
    public static void Reset()
    {
        Scenes.Reset();
        RemoveDestroyedObjects();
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
