using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>The audio project: the running audio server, with its channels and its sound banks.</summary>
public sealed class AudioProject(string basePath, string projectFileName) : AudioPart
{
    /// <summary>The name of the mark in a sound file at which its loop starts.</summary>
    public const string MarkerTagLoopStart = "XIPH_CUE_LOOPSTART";
    /// <summary>The name of the mark in a sound file at which its loop ends.</summary>
    public const string MarkerTagLoopEnd = "XIPH_CUE_LOOPEND";

    readonly Dictionary<string, AudioChannel> channelDictionary = [];
    readonly Dictionary<string, AudioBank> bankDictionary = [];
    readonly Dictionary<int, PlayStartCallbackDictionaryValue> playStartCallbackDictionary = [];
    readonly Dictionary<int, PlayCompletedCallbackDictionaryValue> playCompletedCallbackDictionary = [];

    /// <summary>The folder of the sounds. The current audio server ignores it, because it reads from bundles.</summary>
    public string BasePath { get; set; } = basePath;
    public string ProjectFileName { get; set; } = projectFileName;

    /// <summary>The folder for files that the game can create again if they are lost.</summary>
    public static string InternalCachePath => Storage.CacheFolder;

    /// <summary>Returns the channel with this name. The first call creates it.</summary>
    public AudioChannel GetChannel(string channelName)
    {
        if (channelDictionary.TryGetValue(channelName, out var existing)) return existing;
        var channel = new AudioChannel(channelName);
        channelDictionary[channelName] = channel;
        channel.Initialized();
        return channel;
    }

    /// <summary>Returns the sound bank with this name. Loads the bank if it is not loaded, or if loading has failed before.</summary>
    public AudioBank GetBank(string bankName)
    {
        if (bankDictionary.TryGetValue(bankName, out var existing) && !existing.IsEternalStatus) return existing;
        var bank = new AudioBank(bankName, () => bankDictionary.Remove(bankName));
        bankDictionary[bankName] = bank;
        bank.Initialized();
        return bank;
    }

    /// <summary>Opens another project file. The banks and effects of earlier project files stay available.</summary>
    public IWaitObject UpdateProject(string projectFileName) =>
        AsyncAuloJob.Run<Aulo_EmptyResult>("UpdateProject", answer => AuloFunction.UpdateProject(projectFileName, answer));

    public void PauseAll()
    {
        if (IsAvailable) AsyncAuloJob.Run<Aulo_EmptyResult>("PauseAll", AuloFunction.PauseAll);
    }

    public void ResumeAll()
    {
        if (IsAvailable) AsyncAuloJob.Run<Aulo_EmptyResult>("ResumeAll", AuloFunction.ResumeAll);
    }

    /// <summary>Pauses all sounds at once. This does not wait for the end of the frame, because a frame can take long.</summary>
    public void PauseAllImmediate()
    {
        if (IsAvailable) AuloFunction.ImmediatePauseAll();
    }

    public void ResumeAllImmediate()
    {
        if (IsAvailable) AuloFunction.ImmediateResumeAll();
    }

    public IJob? TearDown() => Finalized();

    public void RegisterEventPlayStartCallback(PlayStartCallbackDictionaryValue value) => playStartCallbackDictionary.Add(value.EventId, value);
    public void RegisterEventPlayCompletedCallback(PlayCompletedCallbackDictionaryValue value) => playCompletedCallbackDictionary.Add(value.EventId, value);

    protected override void AddInitializeJob(SerializeJob chain)
    {
        string temporaryPath = FindTemporaryPath();
        // Add the jobs that start the audio server. Each job is skipped if an earlier job has failed.
        AddCommand(chain, "SetReadFilePath", answer => AuloFunction.SetReadFilePath(BasePath, answer));
        AddCommand(chain, "SetTemporaryFilePath", answer => AuloFunction.SetTemporaryFilePath(temporaryPath, answer));
        AddCommand(chain, "StartEngine", AuloFunction.StartEngine);
        AddJob(chain, new Job(() => AuloFunction.SetPlayStartCallback(EventPlayStartCallback), "AsyncSetEventPlayStartCallback"));
        AddJob(chain, new Job(() => AuloFunction.SetPlayCompletedCallback(EventPlayCompletedCallback), "AsyncSetEventPlayCompletedCallback"));
        AddJob(chain, new Job(() => AuloFunction.SetMarkerFoundCallback(EventMarkerFoundCallback), "AsyncSetMarkerFoundCallback"));
        if (AuloSetting.IsUseOggEncryption)
        {
            byte[] aesKey = AuloSetting.OggEncryptionAesKey;
            AddJob(chain, AsyncAuloJob.Of<Aulo_SetExternalAudioDataCallbacksResult>("SetExternalAudioDataCallback",
                answer => AuloFunction.SetExternalAudioDataCallback(aesKey, answer)));
        }
        AddCommand(chain, "InitProject", answer => AuloFunction.InitProject(ProjectFileName, answer));
        AddCommand(chain, "CreateMixer", AuloFunction.CreateMixer);
    }

    protected override void AddFinalizeJob(SerializeJob chain)
    {
        AddJob(chain, new Job(FinalizeAllChannels, "FinalizeAllChannels"));
        AddJob(chain, new Job(UnloadAllBank, "UnloadAllBank"));
        AddCommand(chain, "DestroyMixer", AuloFunction.DestroyMixer);
        AddCommand(chain, "TearDownProject", AuloFunction.TearDownProject);
        AddCommand(chain, "StopEngine", AuloFunction.StopEngine);
    }

    /// <summary>Adds a command to the audio server. It is skipped if an earlier job has failed.</summary>
    static void AddCommand(SerializeJob chain, string name, Action<Action<Aulo_EmptyResult>> command) => AddJob(chain, AsyncAuloJob.Of(name, command));

    /// <summary>Adds a job that is skipped if an earlier job has failed.</summary>
    static void AddJob(SerializeJob chain, IJob job) => chain.AddJob(job, isForcedJob: false);

    string FindTemporaryPath()
    {
        if (!AuloSetting.UseInternalStoragePathAsTempoaryInAndroid) return BasePath;
        string path = Path.Combine(InternalCachePath, AuloSetting.TemporaryRelativePath);
        if (AuloSetting.TemporaryRelativePath != "") Directory.CreateDirectory(path);
        return path;
    }

    async Routine FinalizeAllChannels()
    {
        foreach (var channel in channelDictionary.Values) channel.Finalized();
        await Wait.NextFrame;
        channelDictionary.Clear();
    }

    async Routine UnloadAllBank()
    {
        // Copy the list first, because each bank removes itself from the dictionary when it unloads.
        AudioBank[] banks = [.. bankDictionary.Values];
        var unloadingJobs = new List<IJob>();
        foreach (var bank in banks)
        {
            await Wait.NextFrame;
            // Despite its name, Finalized only starts to unload the bank. It returns null if there is nothing to unload.
            var unloadingJob = bank.Finalized();
            if (unloadingJob != null) unloadingJobs.Add(unloadingJob);
        }
        while (unloadingJobs.Exists(job => !job.IsDone)) await Wait.NextFrame;
    }

    void EventPlayStartCallback(Aulo_SetPlayStartCallbackResult result)
    {
        LogFailure(result);
        if (playStartCallbackDictionary.Remove(result.EventId, out var value))
            value.Callback(new(value.BankName, value.EventName, value.EventId, result.Result));
    }

    void EventPlayCompletedCallback(Aulo_SetPlayCompletedCallbackResult result)
    {
        LogFailure(result);
        if (playCompletedCallbackDictionary.Remove(result.EventId, out var value))
            value.Callback(new(value.BankName, value.EventName, value.EventId, result.Result));
    }

    void EventMarkerFoundCallback(Aulo_SetMarkerFoundCallbackResult result)
    {
        if (result.markerTag != MarkerTagLoopEnd) return;
        AuloFunction.EventJumpOnMarker(result.EventId, MarkerTagLoopEnd, MarkerTagLoopStart, answer =>
        {
            if (answer.Result != 0) AuloLogger.Log($"{result.EventId},{answer.Result}");
        });
    }

    static void LogFailure(AuloEventResult result)
    {
        if (result.Result != 0) AuloLogger.Log($"{result.EventId},{result.Result}");
    }
}
