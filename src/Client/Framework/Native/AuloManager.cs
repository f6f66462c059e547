namespace Quorlane.Client.Framework.Native;

/// <summary>
/// Sends commands to the audio server, each with a number of its own, and brings every answer to whoever sent the command.
/// A command is its number, then what it is (<see cref="AuloFunctionNumber"/>) and its values; an answer begins with the same number and a result.
/// </summary>
public sealed class AuloManager : Singleton<AuloManager>, IDestroyPrepareable
{
    const string ServerName = "aulo";

    // It never begins again, so that a late answer reaches nobody else.
    static int seqNumber;

    readonly Dictionary<int, (Action<BytesReader> Take, bool IsPersistent)> reporters = [];
    readonly BytesReader reader = new([]);

    public int PrepareDestroyPriority => 1;
    public bool IsIgnoredReBootDestroy => true;

    static nint MainPtr => PluginBundlerDefinition.Find(ServerName);

    /// <summary>The command leaves at the end of the frame, and its answer arrives in a later one.</summary>
    /// <param name="isPersistent">The server reports again and again under this number.</param>
    public static void PushTask(AuloFunctionNumber function, Action<BytesWriter>? values, Action<BytesReader>? answer, bool isPersistent = false)
    {
        var manager = Instance;
        int number = ++seqNumber;
        var job = PluginBundler.Instance.Job;
        lock (job.Lock)
        {
            var task = PluginBundler.StartTask(MainPtr);
            job.BytesWriter.Write(number);
            job.BytesWriter.Write((int)function);
            values?.Invoke(job.BytesWriter);
            job.EndTask(task);
        }
        if (answer != null) manager.reporters.Add(number, (answer, isPersistent));
    }

    public IWaitObject PrepareDestroy(bool isReboot) => PrepareDestroyRequest.Done();

    protected override void OnCreate()
    {
        base.OnCreate();
        PluginBundlerDefinition.Register(ServerName, new Aulo.AudioServer());
        PluginBundler.RegisterCallback(MainPtr, AuloCallback);
    }

    void AuloCallback(ArraySegment<byte> resultData)
    {
        reader.ClearWith(resultData);
        int number = reader.ReadInt32();
        if (!reporters.TryGetValue(number, out var reporter)) return;
        if (!reporter.IsPersistent) reporters.Remove(number);
        reporter.Take(reader);
    }
}
