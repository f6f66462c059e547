using Quorlane.Client.Framework.Aulo;

namespace Quorlane.Client.Framework.Native;

/// <summary>
/// Sends commands to the audio server, each with a number of its own, and brings every answer to whoever sent the command.
/// A task is that number and the command; an answer begins with the same number and a result.
/// </summary>
public sealed class AuloManager : Singleton<AuloManager>, IDestroyPrepareable
{
    interface IAuloReporter
    {
        void Call(BytesReader reader);

        /// <summary>The server reports again and again under this number.</summary>
        bool IsPersistent { get; }
    }

    sealed class Reporter<TResult>(Action<TResult> callback, bool isPersistent) : IAuloReporter where TResult : IAuloResult, new()
    {
        public bool IsPersistent => isPersistent;

        public void Call(BytesReader reader)
        {
            var result = new TResult();
            result.Read(reader);
            callback(result);
        }
    }

    static readonly BytesReader auloCallbackReader = new([]);

    // It never begins again, so that a late answer reaches nobody else.
    static int seqNumber;

    readonly Dictionary<int, IAuloReporter> reporterDictionary = [];

    /// <summary>Some commands hand over memory, which must stay until the server has answered.</summary>
    readonly Dictionary<int, IAuloParameter> parameterDictionary = [];

    public static int SeqNumber => ++seqNumber;

    public int PrepareDestroyPriority => 1;
    public bool IsIgnoredReBootDestroy => true;

    /// <summary>The command leaves at the end of the frame, and its answer arrives in a later one.</summary>
    public static void PushTask<TResult>(IAuloParameter parameter, Action<TResult>? callback, bool isPersistent) where TResult : IAuloResult, new()
    {
        var manager = Instance;
        int number = PushTask(parameter);
        manager.parameterDictionary.Add(number, parameter);
        if (callback != null) manager.reporterDictionary.Add(number, new Reporter<TResult>(callback, isPersistent));
    }

    /// <summary>For a command that hands over no memory, and whose answer nobody wants.</summary>
    public static int PushTask(IAuloParameter parameter)
    {
        _ = Instance;
        var job = PluginBundler.Instance.Job;
        lock (job.Lock) return Write(job, parameter);
    }

    /// <summary>The command leaves now, before all that waits for the end of the frame.</summary>
    public static void ImmediateTask(IAuloParameter parameter)
    {
        _ = Instance;
        var job = PluginBundler.Instance.ImmidiateJob;
        lock (job.Lock)
        {
            Write(job, parameter);
            AuloBundlerDefinition.Dispatch(job.Finish());
            job.Clear();
        }
    }

    public IWaitObject PrepareDestroy(bool isReboot)
    {
        AuloLogger.Log("AuloManager PrepareDestroy Called");
        if (!isReboot) AuloBundlerDefinition.Terminated();
        return PrepareDestroyRequest.Done();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        AuloDefinition.Initialize();
        PluginBundler.RegisterCallback(AuloDefinition.MainPtr, AuloCallback);
        AuloLogger.Log("AuloBundler Awaked !!");
    }

    static int Write(Job job, IAuloParameter parameter)
    {
        int number = SeqNumber;
        try
        {
            var task = job.StartTask(AuloDefinition.MainPtr);
            job.BytesWriter.Write(number);
            parameter.Write(job.BytesWriter);
            job.EndTask(task);
            return number;
        }
        catch
        {
            parameter.Dispose();
            throw;
        }
    }

    void AuloCallback(ArraySegment<byte> resultData)
    {
        auloCallbackReader.ClearWith(resultData);
        int number = auloCallbackReader.ReadInt32();
        if (reporterDictionary.TryGetValue(number, out var reporter) && !reporter.IsPersistent) reporterDictionary.Remove(number);
        if (parameterDictionary.Remove(number, out var parameter)) parameter.Dispose();
        reporter?.Call(auloCallbackReader);
    }
}
