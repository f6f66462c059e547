/*
 * Turns calls from the game into command records and hands them to AuloManager, which writes them
 * to a buffer for the audio server. Push and Listen both go through PushTask, which numbers the
 * command, keeps it until the server answers, and registers the callback under that number. Push
 * gives up its callback after the first answer, while Listen keeps it for later reports. The
 * immediate methods use another buffer that is dispatched during the call, so they overtake
 * commands still waiting for the end of the frame. No method returns an answer, so queries need
 * the callback.
 */
using Quorlane.Client.Framework.Aulo;
using Done = System.Action<Quorlane.Client.Framework.Native.Aulo_EmptyResult>;

namespace Quorlane.Client.Framework.Native;

/// <summary>Sends commands to the audio server at the end of the frame. Methods without a callback parameter send their command immediately.</summary>
public static class AuloFunction
{
    public static void SetSampleRate(int sampleRate, Done? callback) => Push(new Aulo_SetSampleRateParameter(sampleRate), callback);
    /// <summary>
    /// The command ends the path with one slash, so "a/b" and "a/b/" reach the server as the same
    /// folder. A null path throws while the command is being created, before anything is queued.
    /// </summary>
    public static void SetReadFilePath(string pathName, Done? callback) => Push(new Aulo_SetReadFilePathParameter(pathName), callback);
    public static void SetTemporaryFilePath(string pathName, Done? callback) => Push(new Aulo_SetTemporaryFilePathParameter(pathName), callback);
    public static void StartEngine(Done? callback) => Push(new Aulo_StartParameter(), callback);
    public static void StopEngine(Done? callback) => Push(new Aulo_StopParameter(), callback);
    public static void InitProject(string projectName, Done? callback) => Push(new Aulo_InitProjectParameter(projectName), callback);
    public static void UpdateProject(string projectName, Done? callback) => Push(new Aulo_UpdateProjectParameter(projectName), callback);
    public static void TearDownProject(Done? callback) => Push(new Aulo_TearDownProjectParameter(), callback);
    public static void CreateMixer(Done? callback) => Push(new Aulo_CreateMixerParameter(), callback);
    public static void DestroyMixer(Done? callback) => Push(new Aulo_DestroyMixerParameter(), callback);

    /// <param name="aesKey">The key for encrypted sounds. The game's own sounds are not encrypted.</param>
    public static void SetExternalAudioDataCallback(byte[] aesKey, Action<Aulo_SetExternalAudioDataCallbacksResult>? callback) =>
        Push(new Aulo_SetExternalAudioDataCallbacksParameter(aesKey), callback);

    /// <summary>Sets the callback that is called whenever a sound begins to play.</summary>
    public static void SetPlayStartCallback(Action<Aulo_SetPlayStartCallbackResult> callback) =>
        Listen(new Aulo_SetPlayStartCallbackParameter(), callback);

    /// <summary>Sets the callback that is called whenever a sound has ended, by itself or because it was stopped.</summary>
    public static void SetPlayCompletedCallback(Action<Aulo_SetPlayCompletedCallbackResult> callback) =>
        Listen(new Aulo_SetPlayCompletedCallbackParameter(), callback);

    /// <summary>Sets the callback that is called whenever a sound passes a loop mark.</summary>
    public static void SetMarkerFoundCallback(Action<Aulo_SetMarkerFoundCallbackResult> callback) =>
        Listen(new Aulo_SetMarkerFoundCallbackParameter(), callback);

    /// <summary>
    /// Returning from here means that the command is queued, not that the server has handled it.
    /// Pass a callback if the next step must wait for the answer.
    /// </summary>
    public static void LoadBank(string bankName, Done? callback) => Push(new Aulo_LoadBankParameter(bankName), callback);
    public static void UnloadBank(string bankName, Done? callback) => Push(new Aulo_UnloadBankParameter(bankName), callback);
    /// <summary>
    /// Selects the events by their bank, so the caller needs no event ids. EventStop addresses a
    /// single event by its id, and StopAll sends no selection.
    /// </summary>
    public static void StopBankEvents(string bankName, Done? callback) => Push(new Aulo_StopBankEventsParameter(bankName), callback);
    /// <summary>
    /// The callback may not be null here, as in the other queries, because the answer is the
    /// purpose of the command.
    /// </summary>
    public static void GetEventNames(string bankName, Action<Aulo_GetEventNamesResult> callback) =>
        Push(new Aulo_GetEventNamesParameter(bankName), callback);

    /// <param name="fadeTime">Seconds for fading in; 0 or less for no fade.</param>
    public static void EventPlay(string bankName, string eventName, float fadeTime, Action<Aulo_EventPlayResult>? callback) =>
        Push(new Aulo_EventPlayParameter(bankName, eventName, fadeTime), callback);

    /// <summary>Plays a sound at a position relative to the listener, who looks along the z axis.</summary>
    public static void EventPlayAt(string bankName, string eventName, float x, float y, float z, Action<Aulo_EventPlayAtResult>? callback) =>
        Push(new Aulo_EventPlayAtParameter(bankName, eventName, x, y, z), callback);

    /// <summary>Plays several sounds together as tracks of one event.</summary>
    public static void PlayMultitrackFromEvents(string bankName, string[] eventNames, float[] inStartVolumes, Action<Aulo_EventPlayResult>? callback) =>
        Push(new Aulo_PlayMultitrackFromEventsParameter(bankName, eventNames, inStartVolumes), callback);

    /// <summary>
    /// The callback gets the one answer to this command. It is separate from the callback of
    /// SetPlayCompletedCallback, which is registered under the number of its own command and stays
    /// there.
    /// </summary>
    public static void EventStop(int eventId, float fadeTime, Action<Aulo_EventStopResult>? callback) =>
        Push(new Aulo_EventStopParameter(eventId, fadeTime), callback);
    public static void EventPause(int eventId, Done? callback) => Push(new Aulo_EventPauseParameter(eventId), callback);
    public static void EventResume(int eventId, Done? callback) => Push(new Aulo_EventResumeParameter(eventId), callback);
    public static void EventDestroy(int eventId, Done? callback) => Push(new Aulo_EventDestroyParameter(eventId), callback);
    /// <summary>
    /// The state is known to the server, so it cannot be returned directly. By the time the
    /// callback runs in a later frame, commands sent in between may have changed it.
    /// </summary>
    public static void IsEventPlaying(int eventId, Action<Aulo_EventIsPlayingResult> callback) =>
        Push(new Aulo_EventIsPlayingParameter(eventId), callback);
    public static void SetEventVolume(int eventId, float volume, float time, Done? callback) =>
        Push(new Aulo_SetEventVolumeParameter(eventId, volume, time), callback);
    public static void GetEventVolume(int eventId, Action<Aulo_GetEventVolumeResult> callback) =>
        Push(new Aulo_GetEventVolumeParameter(eventId), callback);

    /// <summary>
    /// Differs from SetEventVolume by the track number, which is passed on without a range check
    /// here.
    /// </summary>
    public static void SetVolumeForMultitrackEvent(int eventId, int trackNumber, float volume, float fadeTime, Done? callback) =>
        Push(new Aulo_SetVolumeForMultitrackEventParameter(eventId, trackNumber, volume, fadeTime), callback);

    public static void SetPanning3D(int eventId, float x, float y, float z, float time, Done? callback) =>
        Push(new Aulo_SetPanning3DParameter(eventId, x, y, z, time), callback);

    public static void EventJumpOnMarker(int eventId, string jumpMarkerName, string targetMarkerName, Done? callback) =>
        Push(new Aulo_EventJumpOnMarkerParameter(eventId, jumpMarkerName, targetMarkerName), callback);

    /// <summary>
    /// The channel name travels as the tag of a mix group command. The other channel methods take
    /// an integer id instead of this name.
    /// </summary>
    public static void GetChannelWithTag(string channelName, Action<Aulo_GetMixGroupWithTagResult> callback) =>
        Push(new Aulo_GetMixGroupWithTagParameter(channelName), callback);
    public static void SetChannelVolume(int channelId, float volume, float time, Done? callback) =>
        Push(new Aulo_SetChannelVolumeParameter(channelId, volume, time), callback);
    public static void GetChannelVolume(int channelId, Action<Aulo_GetChannelVolumeResult> callback) =>
        Push(new Aulo_GetChannelVolumeParameter(channelId), callback);
    public static void SetMasterVolume(float volume, float time, Done? callback) => Push(new Aulo_SetMasterVolumeParameter(volume, time), callback);
    public static void GetMasterVolume(Action<Aulo_GetMasterVolumeResult> callback) => Push(new Aulo_GetMasterVolumeParameter(), callback);

    public static void CreateEffectChainAndConnectToMixgroup(int channelId, string effectChainTag, Done? callback) =>
        Push(new Aulo_CreateEffectChainAndConnectToMixgroupParameter(channelId, effectChainTag), callback);

    /// <summary>
    /// The flag comes before the index here, but the command takes the index first, and that is the
    /// order in which the server gets them. Keep the swap when changing either side.
    /// </summary>
    public static void EnableEffect(int channelId, bool isEnabled, int effectIndex, Done? callback) =>
        Push(new Aulo_EnableEffectParameter(channelId, effectIndex, isEnabled), callback);

    public static void SetEffectParameter(int channelId, int effectIndex, AudioParamType audioParamType, float value, float time, Done? callback) =>
        Push(new Aulo_SetEffectParameterParameter(channelId, effectIndex, audioParamType, value, time), callback);

    public static void StopAll(Done? callback) => Push(new Aulo_StopAllParameter(), callback);
    public static void PauseAll(Done? callback) => Push(new Aulo_PauseAllParameter(), callback);
    public static void ResumeAll(Done? callback) => Push(new Aulo_ResumeAllParameter(), callback);
    /// <summary>
    /// Overtakes queued commands: if EventPlay was called earlier in the same frame, the server
    /// still gets this pause first and the play command afterwards. PauseAll keeps the order of the
    /// calls. An immediate command is not registered for disposal on its answer, so this route
    /// suits commands that own no unmanaged memory.
    /// </summary>
    public static void ImmediatePauseAll() => AuloManager.ImmediateTask(new Aulo_PauseAllParameter());
    public static void ImmediateResumeAll() => AuloManager.ImmediateTask(new Aulo_ResumeAllParameter());
    /// <summary>
    /// Goes out during the call, because a command left for the end of the frame would reach the
    /// server later than the change it announces.
    /// </summary>
    public static void NotifySuspend(int inSuspend) => AuloManager.ImmediateTask(new Aulo_NotifySuspendParameter(inSuspend));

    /// <summary>Only writes a log line. The audio server needs no command to stop, because it ends together with the game.</summary>
    public static void ImmediateTearDown() => AuloLogger.Log("ImmediateTearDown is called");

    /// <summary>
    /// The 0 is the doLog value of the command; callers cannot choose another one here.
    /// </summary>
    public static void GetCurrentMemoryUsage(Action<Aulo_GetCurrentMemoryUsageResult> callback) =>
        Push(new Aulo_GetCurrentMemoryUsageParameter(0), callback);
    public static void SetMemoryReporting(int doLog, Done? callback) => Push(new Aulo_SetMemoryReportingParameter(doLog), callback);

    public static void IsUserMusicActive(Action<Aulo_IsUserMusicActiveResult> callback) => Push(new Aulo_IsUserMusicActiveParameter(), callback);
    public static void PlayMediaPlayer(AudioMediaPlayerPlayType type, Done? callback) => Push(new Aulo_PlayMediaPlayerParameter(type), callback);
    public static void PauseMediaPlayer(Done? callback) => Push(new Aulo_PauseMediaPlayerParameter(), callback);
    public static void ResumeMediaPlayer(Done? callback) => Push(new Aulo_ResumeMediaPlayerParameter(), callback);
    public static void StopMediaPlayer(Done? callback) => Push(new Aulo_StopMediaPlayerParameter(), callback);

    /// <summary>
    /// A null callback still has a type, from which TResult is inferred. PushTask then registers no
    /// callback but still keeps the command, so that it is disposed when the answer arrives. If
    /// writing the command fails, the exception reaches the caller and the callback is not
    /// registered.
    /// </summary>
    static void Push<TResult>(IAuloParameter parameter, Action<TResult>? callback) where TResult : IAuloResult, new() =>
        AuloManager.PushTask(parameter, callback, isPersistent: false);

    /// <summary>
    /// The command itself is disposed after the first answer, but its callback stays registered
    /// under the same number. Calling a Set...Callback method again adds an entry under a new
    /// number and leaves the earlier entry in place.
    /// </summary>
    static void Listen<TResult>(IAuloParameter parameter, Action<TResult> callback) where TResult : IAuloResult, new() =>
        AuloManager.PushTask(parameter, callback, isPersistent: true);
}
