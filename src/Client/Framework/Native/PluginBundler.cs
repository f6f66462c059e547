namespace Quorlane.Client.Framework.Native;

/// <summary>Collects tasks for plug-ins, sends them once per frame, and delivers the answers on the game's thread.</summary>
public sealed class PluginBundler : Singleton<PluginBundler>, IUpdate, ILateUpdate, IDestroyPrepareable
{
    static readonly Lock resultLock = new();
    static readonly List<(nint Plugin, ArraySegment<byte> Data)> taskResults = [];
    static readonly BytesPool bytesPool = new();

    readonly Dictionary<nint, Action<ArraySegment<byte>>> callbackDictionary = [];

    /// <summary>The buffer that collects tasks for plug-ins during a frame. All of them are sent together at the end of the frame.</summary>
    public Job Job { get; } = new();

    /// <summary>The buffer for tasks that are sent immediately, without waiting for the end of the frame.</summary>
    public Job ImmidiateJob { get; } = new();

    public int PrepareDestroyPriority => 100;
    public bool IsIgnoredReBootDestroy => true;

    /// <summary>Sets the callback for the answers of a plug-in, unless it has one already. The callback must not keep the bytes, because they are reused.</summary>
    public static void RegisterCallback(nint pluginMain, Action<ArraySegment<byte>> callback) => Instance.callbackDictionary.TryAdd(pluginMain, callback);

    public static void PushTask(nint pluginMain, byte[] pluginArgData)
    {
        var job = Instance.Job;
        lock (job.Lock) job.WriteTask(pluginMain, pluginArgData);
    }

    /// <summary>Begins a task. The caller must hold the lock of the job until it has written the whole task.</summary>
    public static Job.TaskPosition StartTask(nint pluginMain) => Instance.Job.StartTask(pluginMain);

    public static void ImmediateDispatch(nint pluginMain, byte[] pluginArgData)
    {
        // A job is a buffer that collects tasks for plug-ins. The tasks in this one do not wait for the end of the frame.
        var immediateTasks = Instance.ImmidiateJob;
        lock (immediateTasks.Lock)
        {
            // pluginMain is the pointer that identifies the plug-in.
            immediateTasks.WriteTask(pluginMain, pluginArgData);
            SendToPlugins(immediateTasks);
        }
    }

    public void Update()
    {
        // Let the plug-ins report their results. Each report calls QueueResult, which adds the result to taskResults.
        PluginBundlerDefinition.PullResults();
        (nint, ArraySegment<byte>)[] results;
        lock (resultLock)
        {
            results = [.. taskResults];
            taskResults.Clear();
        }
        foreach (var (plugin, data) in results) Deliver(plugin, data);
    }

    public void LateUpdate()
    {
        lock (Job.Lock)
            if (Job.TaskCount > 0) SendToPlugins(Job);
    }

    public IWaitObject PrepareDestroy(bool isReboot)
    {
        Log.Info("PluginBundler PrepareDestroy Called");
        if (!isReboot)
        {
            // Terminated shuts down all plug-ins.
            PluginBundlerDefinition.Terminated();
            lock (resultLock) taskResults.Clear();
        }
        return PrepareDestroyRequest.CreateFinished();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        PluginBundlerDefinition.Started(QueueResult);
        Log.Info("PluginDispatcher Awaked !!");
    }

    protected override void OnEnable() => Window.MinimisedChanged += PluginBundlerDefinition.ChangeApplicationRunning;
    protected override void OnDisable() => Window.MinimisedChanged -= PluginBundlerDefinition.ChangeApplicationRunning;

    static void SendToPlugins(Job job)
    {
        PluginBundlerDefinition.Dispatch(job.Finish());
        job.Clear();
    }

    static void QueueResult(nint plugin, ReadOnlySpan<byte> result)
    {
        lock (resultLock)
        {
            var data = bytesPool.Alloc(result.Length);
            result.CopyTo(data);
            taskResults.Add((plugin, data));
        }
    }

    void Deliver(nint plugin, ArraySegment<byte> data)
    {
        try { callbackDictionary.GetValueOrDefault(plugin)?.Invoke(data); }
        catch (Exception error) { Log.Error("The callback for a plug-in's result failed", error); }
        lock (resultLock) bytesPool.Free(data);
    }
}
