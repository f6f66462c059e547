namespace Quorlane.Engine;

/// <summary>
/// Runs the frames of the game. Each frame has these steps, in this order: scenes open and close; touches reach the controls; OnStart of new
/// components; fixed steps; updates; routines; motions (tweens, animators, timelines, particles); reports of sounds; late updates; layout; drawing;
/// the end of destroyed objects.
/// </summary>
public static class GameLoop
{
    static readonly HookList<IUpdate> updates = new();
    static readonly HookList<ILateUpdate> lateUpdates = new();
    static readonly HookList<IFixedUpdate> fixedUpdates = new();
    static readonly List<Component> toStart = [];
    static readonly List<SceneObject> toBury = [];
    /// <summary>Seconds of game time that no fixed step has covered yet.</summary>
    static double fixedTime;

    /// <summary>Runs all steps of a frame that come before drawing.</summary>
    /// <param name="realDelta">Seconds of real time since the last frame.</param>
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

    /// <summary>Ends the objects that were destroyed in this frame. Called after drawing.</summary>
    public static void Finish()
    {
        for (int i = 0; i < toBury.Count; i++) toBury[i].Bury();
        toBury.Clear();
    }

    /// <summary>Removes all objects, routines and waits, and sets the clocks to 0, as when the program starts.</summary>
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
