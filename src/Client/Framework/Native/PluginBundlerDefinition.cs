using System.Buffers.Binary;

namespace Quorlane.Client.Framework.Native;

/// <summary>Receives an answer of a plug-in, on any thread.</summary>
public delegate void NativeReporterDelegate(nint pluginMain, ReadOnlySpan<byte> result);

/// <summary>The list of plug-ins, such as the audio server. Passes each task on to the plug-in that has to carry it out.</summary>
public static class PluginBundlerDefinition
{
    static readonly List<(string Name, Plugin Plugin)> plugins = [];
    static readonly List<Action> startedCallbacks = [];
    static NativeReporterDelegate? reporter;
    static bool isTerminated;

    public static bool IsStarted => reporter != null;

    /// <summary>Adds a plug-in. It replaces an earlier one with the same name.</summary>
    public static void Register(string name, Plugin plugin)
    {
        int index = plugins.FindIndex(known => known.Name == name);
        if (index < 0) plugins.Add((name, plugin));
        else plugins[index] = (name, plugin);
    }

    /// <summary>Returns the number that identifies a plug-in in place of a pointer; 0 if there is none.</summary>
    public static nint Find(string name) => plugins.FindIndex(known => known.Name == name) + 1;

    /// <summary>Calls the callback once, as soon as plug-ins can send answers. If they already can, it is called immediately.</summary>
    public static void RegisterStartedCallback(Action callback)
    {
        if (IsStarted) callback();
        else startedCallbacks.Add(callback);
    }

    public static void Started(NativeReporterDelegate func)
    {
        if (IsStarted) return;
        reporter = func;
        foreach (var callback in startedCallbacks) callback();
        startedCallbacks.Clear();
    }

    public static void Terminated()
    {
        if (isTerminated) Log.Warning("BundleDispatcher has already terminated");
        else ForEach(plugin => plugin.Terminate());
        isTerminated = true;
    }

    public static void PullResults() => ForEach(plugin => plugin.PullResults());
    public static void ChangeApplicationRunning(bool inSuspend) => ForEach(plugin => plugin.ChangeApplicationRunning(inSuspend));

    /// <summary>Lets the plug-ins execute the tasks that were collected in a <see cref="Job"/>, in their order.</summary>
    public static void Dispatch(ReadOnlySpan<byte> job)
    {
        var tasks = job[Job.HeaderSize..];
        while (tasks.Length > 0)
        {
            // Each task begins with its size. The pointer of its plug-in follows at byte 8.
            int size = BinaryPrimitives.ReadInt32LittleEndian(tasks);
            long address = BinaryPrimitives.ReadInt64LittleEndian(tasks[8..]);
            Execute(address, tasks[Job.TaskHeaderSize..size]);
            tasks = tasks[size..];
        }
    }

    internal static void Report(Plugin plugin, ReadOnlySpan<byte> result) =>
        reporter?.Invoke(plugins.FindIndex(known => known.Plugin == plugin) + 1, result);

    static void Execute(long address, ReadOnlySpan<byte> arguments)
    {
        if (address < 1 || address > plugins.Count)
        {
            Log.WarnOnce($"There is no plug-in {address}, so its tasks are skipped.");
            return;
        }
        var (name, plugin) = plugins[(int)address - 1];
        try { plugin.Execute(arguments); }
        catch (Exception error) { Log.Error($"The plug-in \"{name}\" failed in a task", error); }
    }

    static void ForEach(Action<Plugin> call)
    {
        foreach (var (name, plugin) in plugins)
        {
            try { call(plugin); }
            catch (Exception error) { Log.Error($"The plug-in \"{name}\" failed", error); }
        }
    }
}
