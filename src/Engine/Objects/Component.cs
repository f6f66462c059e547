namespace Quorlane.Engine;

/// <summary>
/// One ability of a scene object. Its public fields and properties can be filled by a layout and are carried into copies.
/// Hooks run in this order: <see cref="OnCreate"/> when the object is first active (at once on attaching to an active one),
/// <see cref="OnEnable"/>, <see cref="OnStart"/> before the first frame step, <see cref="OnDisable"/>, <see cref="OnDestroy"/>.
/// </summary>
public abstract class Component
{
    SceneObject? host;
    bool enabled = true;
    bool running;
    List<RoutineBase>? routines;

    public SceneObject Object => host ?? throw new InvalidOperationException($"{GetType().Name} is not attached to an object yet.");

    public bool IsAlive => host is { IsAlive: true } && !removed;
    bool removed;

    /// <summary>The creation hook has run.</summary>
    [NotAuthored] public bool IsCreated { get; private set; }
    internal bool IsStarted { get; set; }

    public bool Enabled
    {
        get => enabled;
        set { enabled = value; Refresh(); }
    }

    /// <summary>Enabled, on an active object.</summary>
    public bool IsRunning => running;

    protected virtual void OnCreate() { }
    protected virtual void OnStart() { }
    protected virtual void OnEnable() { }
    protected virtual void OnDisable() { }

    /// <summary>Runs for every component when it ends, also for one that was never active.</summary>
    protected virtual void OnDestroy() { }

    public T? Get<T>() where T : class => Object.Get<T>();
    public T Add<T>() where T : Component, new() => Object.Add<T>();

    /// <summary>Makes this component the routine's owner: it is stopped when the component is destroyed.</summary>
    public T Run<T>(T routine) where T : RoutineBase
    {
        if (routine.IsDone) return routine;
        if (removed) { routine.Stop(); return routine; }
        routines ??= [];
        routines.RemoveAll(r => r.IsDone);
        routines.Add(routine);
        routine.IsOwned = true;
        return routine;
    }

    public void StopRoutines()
    {
        if (routines == null) return;
        foreach (var routine in routines.ToArray()) routine.Stop();
        routines.Clear();
    }

    /// <summary>Takes the component off its object.</summary>
    public void Remove()
    {
        if (!IsAlive) return;
        Object.Detach(this);
        End();
    }

    internal void Attach(SceneObject to)
    {
        host = to;
        OnAttach();
    }

    /// <summary>For what the object must have before anybody uses the component, also on templates that never run.</summary>
    private protected virtual void OnAttach() { }

    internal void Refresh()
    {
        if (host == null || removed) return;
        if (host.ActiveInTree && !IsCreated)
        {
            IsCreated = true;
            Guard(OnCreate);
        }
        bool run = enabled && IsCreated && host.ActiveInTree && !removed;
        if (run == running) return;
        running = run;
        if (run)
        {
            GameLoop.Enlist(this);
            Guard(OnEnable);
        }
        else
        {
            GameLoop.Dismiss(this);
            Guard(OnDisable);
        }
    }

    internal void Start()
    {
        if (IsStarted || !running) return;
        IsStarted = true;
        Guard(OnStart);
    }

    internal void End()
    {
        if (removed) return;
        if (running)
        {
            running = false;
            GameLoop.Dismiss(this);
            Guard(OnDisable);
        }
        removed = true;
        StopRoutines();
        Guard(OnDestroy);
    }

    /// <summary>A failing hook ends that hook, never the frame or the creation of the objects around it.</summary>
    void Guard(Action hook)
    {
        try { hook(); }
        catch (Exception error) { Log.Error($"{GetType().Name}.{hook.Method.Name} failed on \"{Object.Path}\"", error); }
    }
}
