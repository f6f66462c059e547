using System.Diagnostics;
using MoonSharp.Interpreter;

namespace Quorlane.Engine;

/// <summary>Carries out one function after the other. Each step of it, with all that is called back in its course, may take only so long, and only so much memory.</summary>
sealed class LuaWorker
{
    /// <summary>So few that no text can double more than once before somebody looks.</summary>
    const int StepsAtOnce = 5;

    /// <summary>After so many looks, or when somebody has suddenly taken so much, the limits are checked.</summary>
    const int LooksAtOnce = 1000;
    const long MuchAtOnce = 4 << 20;

    /// <summary>What the interpreter itself takes for each look.</summary>
    const int BytesOfLook = 104;
    const long MaxMemory = 64 << 20;
    const int LongestText = 1 << 20;
    const int MaxNested = 50;

    /// <summary>By the clock, so that a busy machine has fewer steps. Tests can give more.</summary>
    internal static TimeSpan LongestStep { get; set; } = TimeSpan.FromSeconds(2);

    /// <summary>Memory that the game used while a script called it.</summary>
    [ThreadStatic] static long excused;

    /// <summary>How many functions have called each other by way of the game.</summary>
    [ThreadStatic] static int nested;

    /// <summary>Since the last check.</summary>
    [ThreadStatic] static int looks;

    /// <summary>What had been used at the last check.</summary>
    [ThreadStatic] static long seen;

    /// <summary>When the step began that is under way, and what had been used by then.</summary>
    [ThreadStatic] static (long Time, long Memory)? begun;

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
        if (nested >= MaxNested) throw new LuaException("it calls itself without end.");
        var outer = begun;
        var (start, memory) = begun ??= (Stopwatch.GetTimestamp(), Used);
        nested++;
        try
        {
            var reason = coroutine.Resume(arguments);
            while (coroutine.State == CoroutineState.ForceSuspended)
            {
                if (IsCheckDue())
                {
                    if (Stopwatch.GetElapsedTime(start) > LongestStep) throw new LuaException("it goes on without end.");
                    if (Used - memory > MaxMemory) throw new LuaException("it takes more and more memory.");
                }
                reason = coroutine.Resume();
            }
            return IsFree ? null : LuaClass.Plain(reason);
        }
        catch (InterpreterException error) { throw new LuaException(error.DecoratedMessage ?? error.Message); }
        catch (IndexOutOfRangeException) { throw new LuaException("it calls itself without end."); }
        catch (OutOfMemoryException) { throw new LuaException("it takes more and more memory."); }
        // Some libraries answer odd numbers with mistakes of their own.
        catch (Exception error) when (error is not LuaException) { throw new LuaException(error.Message); }
        finally { begun = outer; nested--; }
    }

    DynValue[] Note(CallbackArguments results)
    {
        IsFree = true;
        return given = results.GetArray();
    }

    static bool IsCheckDue()
    {
        excused += BytesOfLook;
        if (++looks < LooksAtOnce && Used - seen < MuchAtOnce) return false;
        looks = 0;
        seen = Used;
        return true;
    }

    static long Used => GC.GetAllocatedBytesForCurrentThread() - excused;

    /// <summary>What the game does for a script does not count as the script's.</summary>
    public static T Excuse<T>(Func<T> work)
    {
        var step = begun;
        long before = GC.GetAllocatedBytesForCurrentThread();
        long excusedBefore = excused;
        begun = null;
        try { return work(); }
        finally { begun = step; excused = excusedBefore + GC.GetAllocatedBytesForCurrentThread() - before; }
    }

    /// <summary>These functions could make a text of any length in a single step.</summary>
    public static void GuardMemory(Script script)
    {
        Guard("string", "rep", given => (Longest(given[0]) + Longest(given[2])) * (given[1].CastToNumber() ?? 0));
        Guard("string", "format", given => given.GetArray().Sum(Longest));
        Guard("string", "gsub", given => Longest(given[0]) * Longest(given[2]));
        Guard("table", "concat", given => given[0].Table?.Values.Sum(value => Longest(value) + Longest(given[1])) ?? 0);

        void Guard(string library, string function, Func<CallbackArguments, double> mostSigns)
        {
            var functions = script.Globals.Get(library).Table;
            var original = functions.Get(function).Callback;
            functions[function] = DynValue.NewCallback((context, given) =>
                mostSigns(given) > LongestText ? throw new ScriptRuntimeException("a text becomes too long") : original.Invoke(context, given.GetArray()));
        }

        static double Longest(DynValue value) => value.Type switch
        {
            DataType.String => value.String.Length,
            DataType.Table => value.Table.Values.Max(one => one.String?.Length) ?? 0,
            _ => 0,
        };
    }
}
