using System.Diagnostics;
using MoonSharp.Interpreter;

namespace Quorlane.Engine;

/// <summary>Carries out one function after the other. Each step of it may take only so long, and only so much memory.</summary>
sealed class LuaWorker
{
    const int StepsAtOnce = 5_000;
    const long MostMemory = 64 << 20;
    const int LongestText = 1 << 20;
    const int MostNested = 50;
    static readonly TimeSpan longestStep = TimeSpan.FromSeconds(2);

    /// <summary>Memory that the game used while a script called it.</summary>
    [ThreadStatic] static long excused;

    /// <summary>How many functions have called each other by way of the game.</summary>
    [ThreadStatic] static int nested;

    readonly Coroutine coroutine;
    DynValue[] given = [];

    public LuaWorker(Script script)
    {
        var rest = DynValue.NewCallback((_, results) => DynValue.NewYieldReq([DynValue.FromObject(null, null), .. Note(results)]));
        var serve = script.LoadString("local rest = ...\nlocal function serve(f, ...) return serve(rest(f(...))) end\nreturn serve", codeFriendlyName: "worker");
        coroutine = script.CreateCoroutine(script.Call(serve, rest)).Coroutine;
        coroutine.AutoYieldCounter = StepsAtOnce;
    }

    /// <summary>The function has ended, and the next may begin.</summary>
    public bool IsFree { get; private set; } = true;

    /// <summary>What the last function answered.</summary>
    public DynValue Result => given.Length > 0 ? given[0] : DynValue.Nil;

    /// <summary>Lets a function run up to its end or its first wait, and answers what it waits for.</summary>
    public object? Begin(DynValue function, DynValue[] arguments)
    {
        IsFree = false;
        return Step([function, .. arguments]);
    }

    public object? GoOn() => Step([]);

    object? Step(DynValue[] arguments)
    {
        if (nested >= MostNested) throw new LuaException("it calls itself without end.");
        long start = Stopwatch.GetTimestamp(), memory = Used;
        nested++;
        try
        {
            var reason = coroutine.Resume(arguments);
            while (coroutine.State == CoroutineState.ForceSuspended)
            {
                if (Stopwatch.GetElapsedTime(start) > longestStep) throw new LuaException("it goes on without end.");
                if (Used - memory > MostMemory) throw new LuaException("it takes more and more memory.");
                reason = coroutine.Resume();
            }
            return IsFree ? null : LuaClass.Plain(reason);
        }
        catch (InterpreterException error) { throw new LuaException(error.DecoratedMessage ?? error.Message); }
        catch (IndexOutOfRangeException) { throw new LuaException("it calls itself without end."); }
        catch (OutOfMemoryException) { throw new LuaException("it takes more and more memory."); }
        // Some libraries answer odd numbers with mistakes of their own.
        catch (Exception error) when (error is not LuaException) { throw new LuaException(error.Message); }
        finally { nested--; }
    }

    DynValue[] Note(CallbackArguments results)
    {
        IsFree = true;
        return given = results.GetArray();
    }

    static long Used => GC.GetAllocatedBytesForCurrentThread() - excused;

    /// <summary>What the game does for a script does not count as the script's.</summary>
    public static T Excuse<T>(Func<T> work)
    {
        long before = GC.GetAllocatedBytesForCurrentThread(), excusedBefore = excused;
        try { return work(); }
        finally { excused = excusedBefore + GC.GetAllocatedBytesForCurrentThread() - before; }
    }

    /// <summary>The one function that can take any amount in a single step.</summary>
    public static void GuardMemory(Script script)
    {
        var texts = script.Globals.Get("string").Table;
        var repeat = texts.Get("rep");
        texts["rep"] = DynValue.NewCallback((context, given) =>
            (given.AsType(0, "rep", DataType.String).String.Length + (given[2].String?.Length ?? 0)) * given.AsType(1, "rep", DataType.Number).Number > LongestText
                ? throw new ScriptRuntimeException("a text becomes too long")
                : repeat.Callback.Invoke(context, given.GetArray()));
    }
}
