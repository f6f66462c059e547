namespace Quorlane.Client.Native;

/// <summary>Finds the entry points of the game core by their names. The client has no other access to the core.</summary>
static class CoreModule
{
    public static T Find<T>(string entry) where T : Delegate
    {
        var method = Type.GetType($"{Bind.DllName}.EntryPoints, {Bind.DllName}")?.GetMethod(entry);
        if (method != null && Delegate.CreateDelegate(typeof(T), method, throwOnBindFailure: false) is T call) return call;
        throw new NotSupportedException($"The game core has no entry point \"{entry}\" of this form.");
    }
}

/// <summary>Marks a class whose static partial methods call the entry points of the game core that have the same names.</summary>
[AttributeUsage(AttributeTargets.Class)]
sealed class CoreCallsAttribute : Attribute;
