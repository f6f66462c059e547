using System.Reflection;

namespace Quorlane.Engine;

/// <summary>An event of a control, such as a tap. It calls the method that the layout has set, and then all listeners.</summary>
public sealed class UiEvent : ICopiedValue
{
    readonly List<Action<object?>> listeners = [];

    /// <summary>The call that the layout has bound to this event; null if there is none.</summary>
    public BoundCall? Bound { get; private set; }
    public bool HasListeners => Bound != null || listeners.Count > 0;

    public void Add(Action listener) => listeners.Add(_ => listener());
    public void Add<T>(Action<T> listener) => listeners.Add(value => listener((T)value!));
    public void ClearListeners() => listeners.Clear();

    /// <summary>Sets the method that the layout calls, and replaces the earlier one. So a layout can override the call of a layout that it includes.</summary>
    public void Bind(BoundCall call) => Bound = call;

    /// <summary>Calls the method that the layout has set, and then all listeners, with the new value of the control.</summary>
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

/// <summary>A method that a layout calls at an event. If the layout gives no argument, the method gets the value of the event.</summary>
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
