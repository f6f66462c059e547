using Quorlane.Client.Framework.Aulo;

namespace Quorlane.Client.Framework.Native;

/// <summary>Sends commands to the audio server, and passes each answer to the callback of its command.</summary>
public sealed class AuloManager : Singleton<AuloManager>, IDestroyPrepareable
{
    interface IAuloReporter
    {
        void Call(BytesReader reader);

        /// <summary>Whether the callback stays registered after the first answer, as for reports that come each time a sound starts.</summary>
        bool IsPersistent { get; }
    }

    sealed class Reporter<TResult>(Action<TResult> callback, bool isPersistent) : IAuloReporter where TResult : IAuloResult, new()
    {
        // A persistent callback also gets all further answers to the command.
        public bool IsPersistent => isPersistent;

        public void Call(BytesReader reader)
        {
            // The audio server has answered a command. Read its answer, and pass it to the callback of this command.
            var answer = new TResult();
            answer.Read(reader);
            callback(answer);
        }
    }

    static readonly BytesReader auloCallbackReader = new([]);

    // The number of the last command. It never restarts at 0, so that a late answer cannot reach the callback of another command.
    static int seqNumber;

    readonly Dictionary<int, IAuloReporter> reporterDictionary = [];

    /// <summary>Commands without an answer so far, by their numbers. The audio server may read their memory until it has answered.</summary>
    readonly Dictionary<int, IAuloParameter> parameterDictionary = [];

    /// <summary>The sequence number for the next command. Each read returns a new one.</summary>
    public static int SeqNumber => ++seqNumber;

    public int PrepareDestroyPriority => 1;
    public bool IsIgnoredReBootDestroy => true;

    /// <summary>Sends a command at the end of the frame. The callback gets the answer in a later frame.</summary>
    public static void PushTask<TResult>(IAuloParameter parameter, Action<TResult>? callback, bool isPersistent) where TResult : IAuloResult, new()
    {
        var manager = Instance;
        int number = PushTask(parameter);
        manager.parameterDictionary.Add(number, parameter);
        if (callback != null) manager.reporterDictionary.Add(number, new Reporter<TResult>(callback, isPersistent));
    }

    /// <summary>Sends a command at the end of the frame and ignores the answer. Not for commands that must be disposed after the answer.</summary>
    public static int PushTask(IAuloParameter parameter)
    {
        // Create the manager if it does not exist yet. It registers the audio server.
        _ = Instance;
        var job = PluginBundler.Instance.Job;
        lock (job.Lock) return WriteCommand(job, parameter);
    }

    /// <summary>Sends a command at once, before all commands that wait for the end of the frame.</summary>
    public static void ImmediateTask(IAuloParameter parameter)
    {
        // Create the manager if it does not exist yet. It registers the audio server.
        _ = Instance;
        // A job is a buffer that collects commands. The commands in this one do not wait for the end of the frame.
        var immediateCommands = PluginBundler.Instance.ImmidiateJob;
        lock (immediateCommands.Lock)
        {
            WriteCommand(immediateCommands, command: parameter);
            SendToAudioServer(immediateCommands);
        }
    }

    static void SendToAudioServer(Job commands)
    {
        AuloBundlerDefinition.Dispatch(commands.Finish());
        commands.Clear();
    }

    public IWaitObject PrepareDestroy(bool isReboot)
    {
        AuloLogger.Log("AuloManager PrepareDestroy Called");
        // Terminated shuts down the audio server and all other plug-ins.
        if (!isReboot) AuloBundlerDefinition.Terminated();
        return PrepareDestroyRequest.CreateFinished();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        AuloDefinition.Initialize();
        PluginBundler.RegisterCallback(AuloDefinition.MainPtr, AuloCallback);
        AuloLogger.Log("AuloBundler Awaked !!");
    }

    static int WriteCommand(Job job, IAuloParameter command)
    {
        // SeqNumber returns a new number each time.
        int number = SeqNumber;
        try
        {
            var task = job.StartTask(AuloDefinition.MainPtr);
            job.BytesWriter.Write(number);
            command.Write(job.BytesWriter);
            job.EndTask(task);
            return number;
        }
        catch
        {
            // Dispose the command now, because it was not sent. Other commands are disposed when their answer arrives.
            command.Dispose();
            throw;
        }
    }

    void AuloCallback(ArraySegment<byte> resultData)
    {
        auloCallbackReader.ClearWith(resultData);
        int number = auloCallbackReader.ReadInt32();
        if (reporterDictionary.TryGetValue(number, out var reporter) && !reporter.IsPersistent) reporterDictionary.Remove(number);
        // The audio server has answered, so it no longer reads the memory of the command.
        if (parameterDictionary.Remove(number, out var command)) command.Dispose();
        reporter?.Call(auloCallbackReader);
    }
}
