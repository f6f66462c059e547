using System.Reflection;

namespace Quorlane.Engine;

/// <summary>Something that happened on a control. What the layout binds comes first and stays; listeners added by code can be cleared.</summary>
public sealed class UiEvent : ICarried
{
    readonly List<Action<object?>> listeners = [];

    public BoundCall? Bound { get; private set; }
    public bool HasListeners => Bound != null || listeners.Count > 0;

    public void Add(Action listener) => listeners.Add(_ => listener());
    public void Add<T>(Action<T> listener) => listeners.Add(value => listener((T)value!));
    public void ClearListeners() => listeners.Clear();

    /// <summary>Takes the place of what was bound before, as where a layout changes a copy of another.</summary>
    public void Bind(BoundCall call) => Bound = call;

    /// <param name="value">What the control now holds, for listeners that want it.</param>
    public void Invoke(object? value = null)
    {
        Bound?.Run(value);
        foreach (var listener in listeners.ToArray()) listener(value);
    }

    object ICarried.Copy(Func<object?, object?> carry)
    {
        var copy = new UiEvent();
        if (Bound is { } call) copy.Bind(call with { Target = (Component)carry(call.Target)!, Argument = carry(call.Argument) });
        return copy;
    }
}

/// <summary>A method of a component that a layout calls, with an argument written there or else the event's own value.</summary>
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
