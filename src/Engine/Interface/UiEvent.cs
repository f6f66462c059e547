using System.Reflection;

namespace Quorlane.Engine;

/// <summary>
/// An event of a control, such as a tap. The call that the layout has bound is made first. Listeners that code has added are called after it.
/// <see cref="ClearListeners"/> removes only the listeners.
/// </summary>
public sealed class UiEvent : ICopiedValue
{
    readonly List<Action<object?>> listeners = [];

    /// <summary>The call that the layout has bound to this event; null if there is none.</summary>
    public BoundCall? Bound { get; private set; }
    public bool HasListeners => Bound != null || listeners.Count > 0;

    public void Add(Action listener) => listeners.Add(_ => listener());
    public void Add<T>(Action<T> listener) => listeners.Add(value => listener((T)value!));
    public void ClearListeners() => listeners.Clear();

    /// <summary>
    /// Sets the method that the layout calls at this event. It is called before all listeners. A second Bind replaces the first, so that a layout can change
    /// the events of another layout that it includes.
    /// </summary>
    public void Bind(BoundCall call) => Bound = call;

    /// <summary>Calls the method that the layout has set for this event, and then all listeners.</summary>
    /// <param name="value">The new value of the control, for listeners that need it.</param>
    public void Invoke(object? value = null)
    {
        Bound?.Run(value);
        foreach (var listener in listeners.ToArray()) listener(value);
    }

    object ICopiedValue.Copy(Func<object?, object?> copyReference)
    {
        var copy = new UiEvent();
        if (Bound is { } call) copy.Bind(call with { Target = (Component)copyReference(call.Target)!, Argument = copyReference(call.Argument) });
        return copy;
    }
}

/// <summary>
/// A method of a component that a layout calls at an event. It gets the argument that is written in the layout, or else the value of the event.
/// </summary>
public sealed record BoundCall(Component Target, MethodInfo Method, object? Argument)
{
    public void Run(object? value)
    {
        if (!Target.IsAlive) return;
        object?[] arguments = Method.GetParameters().Length == 0 ? [] : [Argument ?? value];
        try { Method.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, arguments, null); }
        catch (Exception error) { Log.Error($"{Target.GetType().Name}.{Method.Name} failed", error); }
    }
}
