namespace Quorlane.Engine;

/// <summary>A part of a scene object that gives the object one ability. Its hooks, such as OnStart, are declared in the order of their calls.</summary>
public abstract class Component
{
    SceneObject? host;
    bool isEnabled = true;
    bool isRunning;
    List<RoutineBase>? routines;

    public SceneObject Object => host ?? throw new InvalidOperationException($"{GetType().Name} is not attached to an object yet.");

    public bool IsAlive => host is { IsAlive: true } && !hasEnded;
    bool hasEnded;

    /// <summary>Whether <see cref="OnCreate"/> has been called.</summary>
    [NotAuthored] public bool IsCreated { get; private set; }
    internal bool IsStarted { get; set; }

    public bool Enabled
    {
        get => isEnabled;
        set { isEnabled = value; CallDueHooks(); }
    }

    /// <summary>Whether the component is enabled and its object is active.</summary>
    public bool IsRunning => isRunning;

    /// <summary>Called when the object is active for the first time.</summary>
    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }

    /// <summary>Called once, before the first call of Update or any other method that is called in every frame.</summary>
    protected virtual void OnStart() { }
    protected virtual void OnDisable() { }

    /// <summary>Called when the component ends, even if it was never active.</summary>
    protected virtual void OnDestroy() { }

    public T? Get<T>() where T : class => Object.Get<T>();
    public T Add<T>() where T : Component, new() => Object.Add<T>();

    /// <summary>Makes this component the owner of a routine. The routine is stopped when the component is destroyed.</summary>
    public T Run<T>(T routine) where T : RoutineBase
    {
        if (routine.IsDone) return routine;
        if (hasEnded) { routine.Stop(); return routine; }
        routines ??= [];
        routines.RemoveAll(r => r.IsDone);
        routines.Add(routine);
        // This component owns the routine now. So the routine goes on even if another routine that waits for it is stopped.
        routine.IsOwned = true;
        return routine;
    }

    public void StopRoutines()
    {
        if (routines == null) return;
        foreach (var routine in routines.ToArray()) routine.Stop();
        routines.Clear();
    }

    /// <summary>Removes the component from its object and ends it.</summary>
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

    /// <summary>Prepares the object to which the component is added. Unlike the other hooks, this one is also called in templates.</summary>
    private protected virtual void OnAttach() { }

    /// <summary>Calls the hooks that are due because the component or its object was switched on or off.</summary>
    internal void CallDueHooks()
    {
        if (host == null || hasEnded) return;
        if (host.ActiveInTree && !IsCreated)
        {
            IsCreated = true;
            CallSafely(OnCreate);
        }
        bool shouldRun = isEnabled && IsCreated && host.ActiveInTree && !hasEnded;
        if (shouldRun != isRunning) SetRunning(shouldRun);
    }

    void SetRunning(bool shouldRun)
    {
        isRunning = shouldRun;
        if (shouldRun)
        {
            GameLoop.AddHooks(this);
            CallSafely(OnEnable);
        }
        else
        {
            GameLoop.RemoveHooks(this);
            CallSafely(OnDisable);
        }
    }

    internal void Start()
    {
        if (IsStarted || !isRunning) return;
        IsStarted = true;
        CallSafely(OnStart);
    }

    internal void End()
    {
        if (hasEnded) return;
        if (isRunning)
        {
            isRunning = false;
            GameLoop.RemoveHooks(this);
            CallSafely(OnDisable);
        }
        hasEnded = true;
        StopRoutines();
        CallSafely(OnDestroy);
    }

    /// <summary>Calls a hook. An error in the hook is logged, so that the frame and the creation of other objects go on.</summary>
    void CallSafely(Action hook)
    {
        try { hook(); }
        catch (Exception error) { Log.Error($"{GetType().Name}.{hook.Method.Name} failed on \"{Object.Path}\"", error); }
    }
}
