using System.Text;
using MoonSharp.Interpreter;
using MoonSharp.Interpreter.Loaders;

namespace Quorlane.Engine;

/// <summary>
/// Runs Lua scripts that can do nothing but what they are given: there are no files, programs or types in there, and neither steps nor memory without end.
/// A script waits for the game by "Wait(routine)", and "Start(f)" lets a function run beside it.
/// </summary>
public sealed class LuaMachine
{
    const CoreModules Allowed = CoreModules.Basic | CoreModules.GlobalConsts | CoreModules.TableIterators | CoreModules.Metatables | CoreModules.ErrorHandling
        | CoreModules.String | CoreModules.Table | CoreModules.Math | CoreModules.Bit32;

    readonly Script script = new(Allowed);
    readonly Func<string, byte[]?> load;
    readonly Stack<LuaWorker> idle = [];
    readonly Dictionary<string, (string Source, DynValue Module)> known = [];

    /// <param name="load">Finds the source of a module by its name; none when there is no such module.</param>
    public LuaMachine(Func<string, byte[]?> load)
    {
        this.load = load;
        script.Options.ScriptLoader = new Loader();
        script.Options.DebugPrint = text => Log.Info($"A script says: {text}");
        script.Globals["load"] = script.Globals["loadsafe"] = script.Globals["collectgarbage"] = DynValue.Nil;
        script.Globals["require"] = DynValue.NewCallback((_, given) => DynValue.NewBoolean(Run(given.AsType(0, "require", DataType.String).String)));
        script.Globals["Start"] = DynValue.NewCallback((_, given) => LuaClass.Value(new LuaFunction(this, given.AsType(0, "Start", DataType.Function)).Start()));
        script.Globals["Wait"] = DynValue.NewCallback((_, given) => DynValue.NewYieldReq([given[0]]));
        LuaWorker.GuardMemory(script);
        WatchCalls(script.Globals.Get("table").Table, "sort");
        WatchCalls(script.Globals.Get("string").Table, "gsub");
        // Only the function for mistakes: the one that may make them can wait.
        WatchCalls(script.Globals, "xpcall", from: 1);
        WatchMetatables();
    }

    /// <summary>The first machine takes much longer than those that follow. Any thread can make it.</summary>
    public static void Prepare() => _ = new LuaMachine(_ => null);

    /// <summary>How many functions have ended early.</summary>
    public int Mistakes { get; private set; }

    /// <summary>Lets scripts make objects of these types by their names, and call all that is public in them. An enumeration becomes a table of its members.</summary>
    public void Offer(params IEnumerable<Type> types)
    {
        foreach (var type in types) script.Globals[type.Name] = LuaClass.Of(type).Door(script);
    }

    /// <summary>Runs a module, each time anew. False when there is none.</summary>
    public bool Run(string module)
    {
        if (load(module) is not { } source) return false;
        Finish(module, Read(module, Encoding.UTF8.GetString(source)));
        return true;
    }

    /// <summary>The interpreter never forgets what it has read, so it reads a module only when its source has changed.</summary>
    DynValue Read(string module, string source)
    {
        if (known.TryGetValue(module, out var before) && before.Source == source) return before.Module;
        try { return (known[module] = (source, script.LoadString(source, codeFriendlyName: module))).Module; }
        catch (SyntaxErrorException error) { throw new LuaException(error.DecoratedMessage ?? error.Message); }
    }

    /// <summary>A global function, or none.</summary>
    public LuaFunction? Find(string function) => script.Globals.Get(function) is { Type: DataType.Function } found ? new(this, found) : null;

    /// <summary>Calls a global function that does not wait, and answers its first result.</summary>
    public object? Call(string function, params object?[] arguments)
    {
        var found = Find(function) ?? throw new LuaException($"There is no function \"{function}\".");
        return LuaClass.Plain(Finish(function, found.Value, arguments));
    }

    /// <summary>Runs a function that may wait. The routine ends with it; a mistake in the script is told once and ends it too.</summary>
    internal async Routine Start(LuaFunction function)
    {
        var worker = Take();
        try
        {
            var given = worker.Begin(function.Value, []);
            while (!worker.IsFree)
            {
                if (given is Routine routine) await Ended(routine);
                else await Wait.NextFrame;
                given = worker.GoOn();
            }
            idle.Push(worker);
        }
        catch (LuaException error)
        {
            Mistakes++;
            Log.Error($"A script was stopped by an error: {error.Message}");
        }
    }

    /// <summary>A command that fails ends like any other, for the story goes on.</summary>
    static async Routine Ended(Routine routine)
    {
        try { await routine; }
        catch (Exception error) when (error is not (RoutineStoppedException or OperationCanceledException)) { Log.Error("A script's command failed", error); }
    }

    DynValue Finish(string name, DynValue function, params object?[] arguments)
    {
        var worker = Take();
        worker.Begin(function, [.. arguments.Select(value => LuaClass.Value(value))]);
        if (!worker.IsFree) throw new LuaException($"\"{name}\" takes time, but was called where scripts cannot wait.");
        idle.Push(worker);
        return worker.Result;
    }

    /// <summary>What a library calls back takes its steps like any other function. Some libraries would hide its mistake.</summary>
    /// <param name="from">The first argument that it calls back.</param>
    void WatchCalls(Table library, string function, int from = 0)
    {
        var original = library.Get(function).Callback;
        library[function] = DynValue.NewCallback((context, given) =>
        {
            LuaException? mistake = null;
            var result = original.Invoke(context, [.. given.GetArray().Select((value, i) => i < from ? value : Watched(function, value, made => mistake = made))]);
            return mistake == null ? result : throw mistake;
        });
    }

    /// <summary>Libraries also call what a table has for being compared, counted and written.</summary>
    void WatchMetatables()
    {
        var original = script.Globals.Get("setmetatable").Callback;
        script.Globals["setmetatable"] = DynValue.NewCallback((context, given) =>
        {
            if (given[1].Table is { } own)
                foreach (string name in (ReadOnlySpan<string>)["__lt", "__len", "__tostring"]) own[name] = Watched(name, own.Get(name));
            return original.Invoke(context, given.GetArray());
        });
    }

    DynValue Watched(string name, DynValue value, Action<LuaException>? hear = null) => value.Type != DataType.Function ? value : DynValue.NewCallback((_, with) =>
    {
        try { return Finish(name, value, [.. with.GetArray()]); }
        catch (LuaException mistake)
        {
            hear?.Invoke(mistake);
            throw;
        }
    });

    LuaWorker Take() => idle.TryPop(out var worker) ? worker : LuaWorker.Excuse(() => new LuaWorker(script));

    /// <summary>Nothing but <see cref="load"/> brings source into the machine.</summary>
    sealed class Loader : ScriptLoaderBase
    {
        public override bool ScriptFileExists(string name) => false;
        public override object LoadFile(string file, Table globalContext) => throw new LuaException("Scripts read no files.");
    }
}

/// <summary>A function of a script.</summary>
public sealed class LuaFunction
{
    readonly LuaMachine machine;

    internal LuaFunction(LuaMachine machine, DynValue value)
    {
        this.machine = machine;
        Value = value;
    }

    internal DynValue Value { get; }

    /// <summary>Runs it; it may wait.</summary>
    public Routine Start() => machine.Start(this);
}

/// <summary>What is wrong in a script, with its module and line.</summary>
public sealed class LuaException(string message) : Exception(message);
