using System.Diagnostics;
using MoonSharp.Interpreter;

namespace Quorlane.Engine;

/// <summary>Runs functions of scripts one after the other. A function may only use limited time and memory before it waits for the game or ends.</summary>
sealed class LuaWorker
{
    /// <summary>How many instructions the interpreter executes before it pauses. Few, because the memory is only checked during pauses.</summary>
    const int InstructionsPerPause = 5;

    /// <summary>The limits for time and memory are checked after this many pauses. The interpreter pauses after every few instructions.</summary>
    const int PausesPerCheck = 1000;
    /// <summary>If a script allocates this many bytes since the last check of its limits, the next check comes at once.</summary>
    const long BytesBeforeEarlyCheck = 4 << 20;

    /// <summary>Bytes that the interpreter itself allocates in each pause. They are subtracted from the memory use of the script.</summary>
    const int BytesPerPause = 104;
    /// <summary>The most memory that a script may use from one wait to the next, in bytes.</summary>
    const long MaxMemory = 64 << 20;
    /// <summary>The most characters in a text that a library function may create.</summary>
    const int LongestText = 1 << 20;
    /// <summary>The maximum depth of nested script calls, in which a script calls the game, and the game calls a script again.</summary>
    const int MaxNested = 50;

    /// <summary>The longest real time that a script may run without waiting for the game.</summary>
    internal static TimeSpan LongestStep { get; set; } = TimeSpan.FromSeconds(2);

    /// <summary>Bytes that the game or the interpreter has allocated while a script was running. They do not count for the script.</summary>
    [ThreadStatic] static long uncountedBytes;

    /// <summary>The present depth of nested script calls, see <see cref="MaxNested"/>.</summary>
    [ThreadStatic] static int nestedSteps;

    /// <summary>How often the interpreter has paused since the limits for time and memory were last checked.</summary>
    [ThreadStatic] static int pausesSinceCheck;

    /// <summary>How many bytes scripts had used when the limits were last checked.</summary>
    [ThreadStatic] static long bytesAtCheck;

    /// <summary>When the running script was last resumed, and how many bytes had been used by then; null while no script is measured.</summary>
    [ThreadStatic] static (long Time, long Memory)? stepStart;

    readonly Coroutine coroutine;
    DynValue[] lastResults = [];

    /// <summary>Calls a function f with its arguments, hands over the results, and waits for the next function, in an endless loop.</summary>
    const string LoopSource = """
        local waitForNextFunction = ...
        local function run(f, ...)
          return run(waitForNextFunction(f(...)))
        end
        return run
        """;

    public LuaWorker(Script script)
    {
        var nothingToWaitFor = DynValue.FromObject(null, null);
        // The Lua loop below calls waitForNextFunction after each function, and passes the results of that function.
        var waitForNextFunction = DynValue.NewCallback((_, results) =>
        {
            var savedResults = SaveResults(results);
            // The function has ended. Return its results to the game, and pause until the game passes in the next function.
            return DynValue.NewYieldReq([nothingToWaitFor, .. savedResults]);
        });
        // This Lua code returns an endless loop: it calls a function, then waitForNextFunction, then the next function, and so on.
        var endlessLoop = script.Call(script.LoadString(LoopSource, codeFriendlyName: "worker"), waitForNextFunction);
        coroutine = script.CreateCoroutine(endlessLoop).Coroutine;
        // Also let the interpreter pause after every few instructions, so that a script without end can be stopped.
        coroutine.AutoYieldCounter = InstructionsPerPause;
    }

    /// <summary>Whether the last function has ended, so that the next one can begin.</summary>
    public bool IsFree { get; private set; } = true;

    /// <summary>The first result of the function that has ended last; nil if it had none.</summary>
    public DynValue Result => lastResults.Length > 0 ? lastResults[0] : DynValue.Nil;

    /// <summary>Runs a function until it ends or waits for the first time. Returns what it waits for.</summary>
    public object? Begin(DynValue function, DynValue[] arguments)
    {
        IsFree = false;
        return Step([function, .. arguments]);
    }

    /// <summary>Continues the function after a wait, until it ends or waits again. Returns what it waits for.</summary>
    public object? Continue() => Step([]);

    object? Step(DynValue[] arguments)
    {
        if (nestedSteps >= MaxNested) throw new LuaException("it calls itself without end.");
        var outerStart = stepStart;
        // If a script is already running on this thread, the function shares its limits.
        stepStart ??= (Stopwatch.GetTimestamp(), BytesUsedByScripts);
        nestedSteps++;
        try
        {
            var yielded = ResumeUntilWait(arguments, stepStart.Value.Time, stepStart.Value.Memory);
            bool hasEnded = IsFree;
            return hasEnded ? null : LuaClass.ToPlainValue(yielded);
        }
        catch (Exception error) when (error is not LuaException) { throw new LuaException(DescriptionOf(error)); }
        finally
        {
            stepStart = outerStart;
            nestedSteps--;
        }
    }

    DynValue ResumeUntilWait(DynValue[] arguments, long startTime, long bytesAtStart)
    {
        var yielded = coroutine.Resume(arguments);
        // ForceSuspended means that the interpreter has paused by itself, and not because the script waits for the game.
        while (coroutine.State == CoroutineState.ForceSuspended)
        {
            CountPause();
            if (IsCheckDue) CheckLimits(startTime, bytesAtStart);
            yielded = coroutine.Resume();
        }
        return yielded;
    }

    static string DescriptionOf(Exception error) => error switch
    {
        InterpreterException { DecoratedMessage: { } message } => message,
        // The interpreter throws this exception when its stack is full.
        IndexOutOfRangeException => "it calls itself without end.",
        OutOfMemoryException => "it takes more and more memory.",
        _ => error.Message,
    };

    /// <summary>Called when a function has ended, with its results.</summary>
    DynValue[] SaveResults(CallbackArguments results)
    {
        IsFree = true;
        lastResults = results.GetArray();
        return lastResults;
    }

    /// <summary>Counts one pause of the interpreter. The limits for time and memory are checked after <see cref="PausesPerCheck"/> pauses.</summary>
    static void CountPause()
    {
        pausesSinceCheck++;
        // The interpreter itself allocates some memory in each pause. Do not count it for the script.
        uncountedBytes += BytesPerPause;
    }

    /// <summary>Whether to check the limits for time and memory now: after many pauses of the interpreter, or after large allocations.</summary>
    static bool IsCheckDue => pausesSinceCheck >= PausesPerCheck || BytesUsedByScripts - bytesAtCheck >= BytesBeforeEarlyCheck;

    /// <summary>Throws an error if the script has run for too long without waiting, or has used too much memory.</summary>
    static void CheckLimits(long startTime, long bytesAtStart)
    {
        pausesSinceCheck = 0;
        bytesAtCheck = BytesUsedByScripts;
        if (Stopwatch.GetElapsedTime(startTime) > LongestStep) throw new LuaException("it goes on without end.");
        if (BytesUsedByScripts - bytesAtStart > MaxMemory) throw new LuaException("it takes more and more memory.");
    }

    /// <summary>The bytes that scripts have allocated on this thread, without those that the game or the interpreter has allocated.</summary>
    static long BytesUsedByScripts => GC.GetAllocatedBytesForCurrentThread() - uncountedBytes;

    /// <summary>Runs code of the game that a script has called. Its memory does not count for the script, but its time does.</summary>
    public static T RunUnlimited<T>(Func<T> work)
    {
        var outerStep = stepStart;
        long bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        long uncountedBefore = uncountedBytes;
        // If the game now runs another script, measure that script from its own start.
        stepStart = null;
        try { return work(); }
        finally
        {
            // Go on measuring the first script from its old start. So the time of this work counts for the script, but its memory does not.
            stepStart = outerStep;
            long bytesAllocatedByGame = GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
            // Start from the value before the call, because bytesAllocatedByGame already includes the bytes that nested calls have added.
            uncountedBytes = uncountedBefore + bytesAllocatedByGame;
        }
    }

    /// <summary>Limits the library functions that could create a text of any length in a single instruction.</summary>
    public static void LimitTextLengths(Script script)
    {
        // Calculate for each function how long its result can be at most. "string.rep(text, count, separator)" repeats a text.
        LimitResultLength(script, "string", "rep", given => (MaxLengthOf(given[0]) + MaxLengthOf(given[2])) * (given[1].CastToNumber() ?? 0));
        LimitResultLength(script, "string", "format", given => given.GetArray().Sum(MaxLengthOf));
        // "string.gsub(text, pattern, replacement)" replaces every character of the text in the worst case.
        LimitResultLength(script, "string", "gsub", given => MaxLengthOf(given[0]) * MaxLengthOf(given[2]));
        // "table.concat(texts, separator)" joins the texts of a table.
        LimitResultLength(script, "table", "concat", given => given[0].Table?.Values.Sum(value => MaxLengthOf(value) + MaxLengthOf(given[1])) ?? 0);
    }

    static void LimitResultLength(Script script, string library, string function, Func<CallbackArguments, double> maxLength)
    {
        var functions = script.Globals.Get(library).Table;
        var original = functions.Get(function).Callback;
        functions[function] = DynValue.NewCallback((context, given) =>
        {
            if (maxLength(given) > LongestText) throw new ScriptRuntimeException("a text becomes too long");
            return original.Invoke(context, given.GetArray());
        });
    }

    /// <summary>Returns the length of a text, or of the longest text in a table.</summary>
    static double MaxLengthOf(DynValue value) => value.Type switch
    {
        DataType.String => value.String.Length,
        DataType.Table => value.Table.Values.Max(one => one.String?.Length) ?? 0,
        _ => 0,
    };
}
