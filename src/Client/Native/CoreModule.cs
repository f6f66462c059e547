namespace Quorlane.Client.Native;

/// <summary>Finds the game core's entry points by their names. Nothing else of the core can be seen from the client.</summary>
static class CoreModule
{
    public static T Find<T>(string entry) where T : Delegate =>
        Type.GetType($"{Bind.DllName}.EntryPoints, {Bind.DllName}")?.GetMethod(entry) is { } method
        && Delegate.CreateDelegate(typeof(T), method, throwOnBindFailure: false) is T call
            ? call : throw new NotSupportedException($"The game core has no entry point \"{entry}\" of this form.");
}

/// <summary>The static partial methods of this class call the game core's entry points of the same names.</summary>
[AttributeUsage(AttributeTargets.Class)]
sealed class CoreCallsAttribute : Attribute;
