using System.Text;
using MoonSharp.Interpreter;
using MoonSharp.Interpreter.Loaders;

namespace Quorlane.Engine;

/// <summary>Runs Lua scripts, which can only use what the game gives them.</summary>
public sealed class LuaMachine
{
    const CoreModules Allowed = CoreModules.Basic | CoreModules.GlobalConsts | CoreModules.TableIterators | CoreModules.Metatables | CoreModules.ErrorHandling
        | CoreModules.String | CoreModules.Table | CoreModules.Math | CoreModules.Bit32;

    readonly Script script = new(Allowed);
    readonly Func<string, byte[]?> load;
    readonly Stack<LuaWorker> idleWorkers = [];
    readonly Dictionary<string, (string Source, DynValue Module)> modules = [];

    /// <param name="load">Returns the source code of a module by its name; null if there is no such module.</param>
    public LuaMachine(Func<string, byte[]?> load)
    {
        this.load = load;
        script.Options.ScriptLoader = new Loader();
        script.Options.DebugPrint = text => Log.Info($"A script says: {text}");
        RemoveUnsafeFunctions();
        AddFunctionsOfGame();
        LimitResources();
    }

    /// <summary>Keeps scripts from running texts as code, and from controlling the memory.</summary>
    void RemoveUnsafeFunctions()
    {
        script.Globals["load"] = DynValue.Nil;
        script.Globals["loadsafe"] = DynValue.Nil;
        script.Globals["collectgarbage"] = DynValue.Nil;
    }

    void AddFunctionsOfGame()
    {
        script.Globals["require"] = DynValue.NewCallback((_, given) =>
        {
            string module = given.AsType(0, "require", DataType.String).String;
            return DynValue.NewBoolean(Run(module));
        });
        script.Globals["Start"] = DynValue.NewCallback((_, given) =>
        {
            var function = new LuaFunction(this, given.AsType(0, "Start", DataType.Function));
            return LuaClass.ToScriptValue(function.Start());
        });
        // "Wait" pauses the script and hands the routine in its argument to the game.
        script.Globals["Wait"] = DynValue.NewCallback((_, given) => DynValue.NewYieldReq([given[0]]));
    }

    void LimitResources()
    {
        LuaWorker.LimitTextLengths(script);
        LimitResourcesOfCallbacks(script.Globals.Get("table").Table, "sort");
        LimitResourcesOfCallbacks(script.Globals.Get("string").Table, "gsub");
        // Limit only the error handler (the second argument). The first argument may wait for the game, which functions with limits cannot do.
        LimitResourcesOfCallbacks(script.Globals, "xpcall", firstCallback: 1);
        LimitResourcesOfMetatables();
    }

    /// <summary>Creates a machine and drops it, because the first one takes much longer than later ones. Any thread can call this.</summary>
    public static void Prepare() => _ = new LuaMachine(_ => null);

    /// <summary>How many functions that ran with <see cref="Start"/> have ended with an error.</summary>
    public int ErrorCount { get; private set; }

    /// <summary>Makes C# types usable in scripts, under their names. An enum becomes a table of its members.</summary>
    public void Offer(params IEnumerable<Type> types)
    {
        foreach (var type in types) script.Globals[type.Name] = LuaClass.Of(type).GlobalValue(script);
    }

    /// <summary>Runs a module, also if it has run before. Returns false if there is no such module.</summary>
    public bool Run(string module)
    {
        if (load(module) is not { } source) return false;
        RunWithoutWait(module, Read(module, Encoding.UTF8.GetString(source)));
        return true;
    }

    /// <summary>Returns a module that is ready to run. Only compiles it again if it has changed, because the interpreter never frees code.</summary>
    DynValue Read(string module, string source)
    {
        if (modules.TryGetValue(module, out var known) && known.Source == source) return known.Module;
        try
        {
            var code = script.LoadString(source, codeFriendlyName: module);
            modules[module] = (source, code);
            return code;
        }
        catch (SyntaxErrorException error) { throw new LuaException(error.DecoratedMessage ?? error.Message); }
    }

    /// <summary>Returns a global function of the scripts by its name; null if there is none.</summary>
    public LuaFunction? Find(string function) => script.Globals.Get(function) is { Type: DataType.Function } found ? new(this, found) : null;

    /// <summary>Calls a global function that does not wait, and returns its first result.</summary>
    public object? Call(string function, params object?[] arguments)
    {
        var found = Find(function) ?? throw new LuaException($"There is no function \"{function}\".");
        return LuaClass.ToPlainValue(RunWithoutWait(function, found.Value, arguments));
    }

    /// <summary>Runs a function that may wait for the game. The routine ends when the function ends or fails. An error is logged.</summary>
    internal async Routine Start(LuaFunction function)
    {
        var worker = TakeWorker();
        try
        {
            var awaited = worker.Begin(function.Value, []);
            while (!worker.IsFree)
            {
                // Wait until the routine that the script has passed to "Wait" has ended. For any other value, wait for one frame.
                if (awaited is Routine routine) await WaitForCommand(routine);
                else await Wait.NextFrame;
                awaited = worker.Continue();
            }
            idleWorkers.Push(worker);
        }
        catch (LuaException error)
        {
            ErrorCount++;
            Log.Error($"A script was stopped by an error: {error.Message}");
        }
    }

    /// <summary>Waits for the end of a command that the script has started. After an error, the script continues.</summary>
    static async Routine WaitForCommand(Routine routine)
    {
        try { await routine; }
        catch (Exception error) when (error is not (RoutineStoppedException or OperationCanceledException)) { Log.Error("A script's command failed", error); }
    }

    /// <summary>Runs a function that does not wait, and returns its first result.</summary>
    DynValue RunWithoutWait(string name, DynValue function, params object?[] arguments)
    {
        var worker = TakeWorker();
        worker.Begin(function, [.. arguments.Select(value => LuaClass.ToScriptValue(value))]);
        if (!worker.IsFree) throw new LuaException($"\"{name}\" takes time, but was called where scripts cannot wait.");
        idleWorkers.Push(worker);
        return worker.Result;
    }

    /// <summary>Limits the time and memory of functions that a library function calls, as table.sort calls a comparison.</summary>
    /// <param name="firstCallback">The index of the first argument that the library function calls.</param>
    void LimitResourcesOfCallbacks(Table library, string function, int firstCallback = 0)
    {
        var original = library.Get(function).Callback;
        library[function] = DynValue.NewCallback((context, given) =>
        {
            LuaException? errorInCallback = null;
            var arguments = given.GetArray();
            // Replace each function among the arguments by one with limits. WithResourceLimits returns all other values as they are.
            for (int i = firstCallback; i < arguments.Length; i++)
                arguments[i] = WithResourceLimits(function, arguments[i], onError: error => errorInCallback = error);
            var result = original.Invoke(context, arguments);
            // Throw the error of a callback again, because the library function may have caught it.
            return errorInCallback == null ? result : throw errorInCallback;
        });
    }

    /// <summary>Limits the time and memory of those functions in metatables that library functions call, as table.sort calls "__lt".</summary>
    void LimitResourcesOfMetatables()
    {
        var original = script.Globals.Get("setmetatable").Callback;
        script.Globals["setmetatable"] = DynValue.NewCallback((context, given) =>
        {
            // Library functions call "__lt" to compare two values, "__len" to get a length and "__tostring" to get a text.
            string[] calledByLibraries = ["__lt", "__len", "__tostring"];
            var metatable = given[1].Table;
            if (metatable != null)
                foreach (string name in calledByLibraries) metatable[name] = WithResourceLimits(name, metatable.Get(name));
            return original.Invoke(context, given.GetArray());
        });
    }

    /// <summary>Returns a function that runs the given one with limited time and memory. Returns other values as they are.</summary>
    /// <param name="onError">Called with an error in the function, before the error is thrown.</param>
    DynValue WithResourceLimits(string name, DynValue value, Action<LuaException>? onError = null)
    {
        if (value.Type != DataType.Function) return value;
        return DynValue.NewCallback((_, given) =>
        {
            // RunWithoutWait limits the time and the memory. It fails if the function tries to wait for the game.
            try { return RunWithoutWait(name, value, [.. given.GetArray()]); }
            catch (LuaException mistake)
            {
                onError?.Invoke(mistake);
                throw;
            }
        });
    }

    LuaWorker TakeWorker() => idleWorkers.TryPop(out var worker) ? worker : LuaWorker.RunUnlimited(() => new LuaWorker(script));

    /// <summary>Keeps the interpreter from reading files. Source code only comes from the function that the machine was created with.</summary>
    sealed class Loader : ScriptLoaderBase
    {
        public override bool ScriptFileExists(string name) => false;
        public override object LoadFile(string file, Table globalContext) => throw new LuaException("Scripts read no files.");
    }
}

/// <summary>A function of a script, which C# code can run.</summary>
public sealed class LuaFunction
{
    readonly LuaMachine machine;

    internal LuaFunction(LuaMachine machine, DynValue value)
    {
        this.machine = machine;
        Value = value;
    }

    internal DynValue Value { get; }

    /// <summary>Runs the function, which may wait for the game. The routine ends when the function ends.</summary>
    public Routine Start() => machine.Start(this);
}

/// <summary>Tells what is wrong in a script. For most errors the message contains the module and the line.</summary>
public sealed class LuaException(string message) : Exception(message);
