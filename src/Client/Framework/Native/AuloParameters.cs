/*
 * Defines the commands for the audio server and how they are laid out in the job buffer. A record
 * passes its kind and values to AuloParameter, and AuloManager calls Write right after it has
 * written the command's number. The base class writes the kind, then the values, then the
 * characters of the strings. The multitrack command instead sends addresses of unmanaged copies,
 * so it must stay undisposed until the server has answered. AuloManager disposes a command at its
 * answer, or at once if writing it fails.
 */
using System.Runtime.InteropServices;
using System.Text;
using Quorlane.Client.Framework.Aulo;
using static Quorlane.Client.Framework.Native.AuloFunctionNumber;

namespace Quorlane.Client.Framework.Native;

/// <summary>The kinds of commands that the audio server knows.</summary>
public enum AuloFunctionNumber
{
    /// <summary>
    /// The numbers count up from 1, so EAulo_LoadBank is 9, EAulo_EventPlay is 11 and
    /// EAulo_StopBankEvents is 51. Add new kinds at the end: one inserted earlier shifts the
    /// numbers of those behind it, and the server must use the same numbers.
    /// </summary>
    EAulo_SetReadFilePath = 1, EAulo_SetTemporaryFilePath, EAulo_Start, EAulo_Stop, EAulo_InitProject, EAulo_TearDownProject,
    EAulo_CreateMixer, EAulo_DestroyMixer, EAulo_LoadBank, EAulo_UnloadBank, EAulo_EventPlay, EAulo_EventPlayAt, EAulo_EventStop,
    EAulo_EventPause, EAulo_EventResume, EAulo_EventDestroy, EAulo_SetPanning3D, EAulo_GetMixGroupWithTag, EAulo_SetMasterVolume,
    EAulo_SetChannelVolume, EAulo_EventIsPlaying, EAulo_UpdateProject, EAulo_GetMasterVolume, EAulo_GetChannelVolume, EAulo_SetEventVolume,
    EAulo_GetEventVolume, EAulo_StopAll, EAulo_PauseAll, EAulo_ResumeAll, EAulo_EventJumpOnMarker, EAulo_GetCurrentMemoryUsage,
    EAulo_SetMemoryReporting, EAulo_IsUserMusicActive, EAulo_NotifySuspend, EAulo_SetPlayStartCallback, EAulo_SetPlayCompletedCallback,
    EAulo_SetMarkerFoundCallback, EAulo_GetEventNames, EAulo_SetExternalAudioDataCallbacks, EAulo_ForceTearDown, EAulo_SetSampleRate,
    EAulo_PlayMultitrackFromEvents, EAulo_SetVolumeForMultitrackEvent, EAulo_EnableEffect, EAulo_SetEffectParameter,
    EAulo_CreateEffectChainAndConnectToMixGroup, EAulo_PlayMediaPlayer, EAulo_PauseMediaPlayer, EAulo_ResumeMediaPlayer,
    EAulo_StopMediaPlayer, EAulo_StopBankEvents,
}

/// <summary>A command to the audio server, with its values. It is disposed when the server has answered.</summary>
public interface IAuloParameter : IDisposable { void Write(BytesWriter bw); }

/// <summary>The base class of commands. It writes the kind of the command and its values.</summary>
public abstract record AuloParameter(AuloFunctionNumber FunctionNumber, params object[] Values) : IAuloParameter
{
    /// <summary>
    /// Example: bank "ab", event "cde" and fade time 0.5 in an EventPlay command give 11, 2, 3,
    /// 0.5, then "ab", a zero byte, "cde" and a zero byte. The lengths do not count the zero bytes.
    /// </summary>
    public virtual void Write(BytesWriter bw)
    {
        bw.Write((int)FunctionNumber);
        // The order of the arguments in each record's base call is the order in the buffer, so
        // swapping two of them changes what the server reads.
        foreach (object value in Values) Write(bw, value);
        // Of each string, only the length has been written. Now write the characters of all strings.
        foreach (string text in Values.OfType<string>())
        {
            // This loop visits the strings in the same order as the loop above, so the first text
            // belongs to the first length, and so on.
            bw.WriteAscii(text);
            bw.Write((byte)0);
        }
    }

    /// <summary>
    /// There is nothing to release here, because the values are managed objects. A command that
    /// owns unmanaged memory overrides this.
    /// </summary>
    public virtual void Dispose() => GC.SuppressFinalize(this);

    /// <summary>Returns the path with exactly one slash at its end.</summary>
    protected static string Folder(string path) => path.TrimEnd('/') + "/";

    static void Write(BytesWriter bw, object value)
    {
        // The patterns match the exact boxed type, and the type chooses the overload of the
        // writer. An enum value does not match int or long, so records must cast it first.
        switch (value)
        {
            case int number: bw.Write(number); break;
            case long number: bw.Write(number); break;
            case float number: bw.Write(number); break;
            // A flag is written as an int, 1 or 0, and not as a single byte.
            case bool flag: bw.Write(flag ? 1 : 0); break;
            // The characters of the string follow after all values.
            case string text: bw.Write(text.Length); break;
            // Bytes are written here among the values, unlike the characters of strings, which
            // come at the end.
            case byte[] bytes: bw.Write(bytes); break;
            // Reached by null, which matches no type pattern, and also by unsupported types such
            // as double.
            default: throw new ArgumentNullException(nameof(value), "A value of the command is missing.");
        }
    }
}

/// <summary>
/// Folder turns "a/b//" into "a/b/", and an empty path into "/".
/// </summary>
public sealed record Aulo_SetReadFilePathParameter(string pathName) : AuloParameter(EAulo_SetReadFilePath, Folder(pathName));
public sealed record Aulo_SetTemporaryFilePathParameter(string pathName) : AuloParameter(EAulo_SetTemporaryFilePath, Folder(pathName));
public sealed record Aulo_StartParameter() : AuloParameter(EAulo_Start);
public sealed record Aulo_StopParameter() : AuloParameter(EAulo_Stop);
public sealed record Aulo_InitProjectParameter(string projectName) : AuloParameter(EAulo_InitProject, projectName);
public sealed record Aulo_TearDownProjectParameter() : AuloParameter(EAulo_TearDownProject);
public sealed record Aulo_CreateMixerParameter() : AuloParameter(EAulo_CreateMixer);
public sealed record Aulo_DestroyMixerParameter() : AuloParameter(EAulo_DestroyMixer);
public sealed record Aulo_LoadBankParameter(string bankName) : AuloParameter(EAulo_LoadBank, bankName);
public sealed record Aulo_UnloadBankParameter(string bankName) : AuloParameter(EAulo_UnloadBank, bankName);
public sealed record Aulo_EventPlayParameter(string bankName, string eventName, float fadeTime)
    : AuloParameter(EAulo_EventPlay, bankName, eventName, fadeTime);
public sealed record Aulo_EventPlayAtParameter(string bankName, string eventName, float X, float Y, float Z)
    : AuloParameter(EAulo_EventPlayAt, bankName, eventName, X, Y, Z);
public sealed record Aulo_EventStopParameter(int eventId, float fadeTime) : AuloParameter(EAulo_EventStop, eventId, fadeTime);
public sealed record Aulo_EventPauseParameter(int eventId) : AuloParameter(EAulo_EventPause, eventId);
public sealed record Aulo_EventResumeParameter(int eventId) : AuloParameter(EAulo_EventResume, eventId);
public sealed record Aulo_EventDestroyParameter(int eventId) : AuloParameter(EAulo_EventDestroy, eventId);
public sealed record Aulo_SetPanning3DParameter(int eventId, float X, float Y, float Z, float time)
    : AuloParameter(EAulo_SetPanning3D, eventId, X, Y, Z, time);
public sealed record Aulo_GetMixGroupWithTagParameter(string channelName) : AuloParameter(EAulo_GetMixGroupWithTag, channelName);
public sealed record Aulo_SetMasterVolumeParameter(float volume, float time) : AuloParameter(EAulo_SetMasterVolume, volume, time);
public sealed record Aulo_SetChannelVolumeParameter(int channelId, float volume, float time)
    : AuloParameter(EAulo_SetChannelVolume, channelId, volume, time);
public sealed record Aulo_EventIsPlayingParameter(int eventId) : AuloParameter(EAulo_EventIsPlaying, eventId);
public sealed record Aulo_UpdateProjectParameter(string projectName) : AuloParameter(EAulo_UpdateProject, projectName);
public sealed record Aulo_GetMasterVolumeParameter() : AuloParameter(EAulo_GetMasterVolume);
public sealed record Aulo_GetChannelVolumeParameter(int channelId) : AuloParameter(EAulo_GetChannelVolume, channelId);
public sealed record Aulo_SetEventVolumeParameter(int eventId, float volume, float time) : AuloParameter(EAulo_SetEventVolume, eventId, volume, time);
public sealed record Aulo_GetEventVolumeParameter(int eventId) : AuloParameter(EAulo_GetEventVolume, eventId);
public sealed record Aulo_StopAllParameter() : AuloParameter(EAulo_StopAll);
public sealed record Aulo_PauseAllParameter() : AuloParameter(EAulo_PauseAll);
public sealed record Aulo_ResumeAllParameter() : AuloParameter(EAulo_ResumeAll);
public sealed record Aulo_EventJumpOnMarkerParameter(int eventId, string jumpMarkerName, string targetMarkerName)
    : AuloParameter(EAulo_EventJumpOnMarker, eventId, jumpMarkerName, targetMarkerName);
public sealed record Aulo_GetCurrentMemoryUsageParameter(int doLog) : AuloParameter(EAulo_GetCurrentMemoryUsage, doLog);
public sealed record Aulo_SetMemoryReportingParameter(int doLog) : AuloParameter(EAulo_SetMemoryReporting, doLog);
public sealed record Aulo_IsUserMusicActiveParameter() : AuloParameter(EAulo_IsUserMusicActive);
public sealed record Aulo_NotifySuspendParameter(int InSuspend) : AuloParameter(EAulo_NotifySuspend, InSuspend);
public sealed record Aulo_SetPlayStartCallbackParameter() : AuloParameter(EAulo_SetPlayStartCallback);
public sealed record Aulo_SetPlayCompletedCallbackParameter() : AuloParameter(EAulo_SetPlayCompletedCallback);
public sealed record Aulo_SetMarkerFoundCallbackParameter() : AuloParameter(EAulo_SetMarkerFoundCallback);
public sealed record Aulo_GetEventNamesParameter(string bankName) : AuloParameter(EAulo_GetEventNames, bankName);
/// <summary>
/// The array becomes a single element of Values, because a byte array is not an object array. It
/// therefore reaches the byte[] case as a whole.
/// </summary>
public sealed record Aulo_SetExternalAudioDataCallbacksParameter(byte[] AesKey) : AuloParameter(EAulo_SetExternalAudioDataCallbacks, AesKey);
public sealed record Aulo_ForceTearDownParameter() : AuloParameter(EAulo_ForceTearDown);
public sealed record Aulo_SetSampleRateParameter(int SampleRate) : AuloParameter(EAulo_SetSampleRate, SampleRate);
public sealed record Aulo_SetVolumeForMultitrackEventParameter(int eventId, int trackNumber, float volume, float fadeTime)
    : AuloParameter(EAulo_SetVolumeForMultitrackEvent, eventId, trackNumber, volume, fadeTime);
/// <summary>
/// Channel 3, effect 0 and true are written as 44, 3, 0, 1.
/// </summary>
public sealed record Aulo_EnableEffectParameter(int ChannelId, int EffectIndex, bool IsEnabled)
    : AuloParameter(EAulo_EnableEffect, ChannelId, EffectIndex, IsEnabled);
/// <summary>
/// The cast to long is needed because the boxed enum would end in the default case and throw. The
/// server must therefore read this value as a long, between the int index and the float value.
/// </summary>
public sealed record Aulo_SetEffectParameterParameter(int ChannelId, int EffectIndex, AudioParamType AudioParamType, float Value, float Time)
    : AuloParameter(EAulo_SetEffectParameter, ChannelId, EffectIndex, (long)AudioParamType, Value, Time);
public sealed record Aulo_CreateEffectChainAndConnectToMixgroupParameter(int ChannelId, string EfffectChainTag)
    : AuloParameter(EAulo_CreateEffectChainAndConnectToMixGroup, ChannelId, EfffectChainTag);
/// <summary>
/// The cast makes the enum value writable as an int. With unchecked, a value too large for int
/// keeps its low 32 bits instead of throwing: 0x80000000 becomes -2147483648.
/// </summary>
public sealed record Aulo_PlayMediaPlayerParameter(AudioMediaPlayerPlayType PlayType)
    : AuloParameter(EAulo_PlayMediaPlayer, unchecked((int)PlayType));
public sealed record Aulo_PauseMediaPlayerParameter() : AuloParameter(EAulo_PauseMediaPlayer);
public sealed record Aulo_ResumeMediaPlayerParameter() : AuloParameter(EAulo_ResumeMediaPlayer);
public sealed record Aulo_StopMediaPlayerParameter() : AuloParameter(EAulo_StopMediaPlayer);
public sealed record Aulo_StopBankEventsParameter(string BankName) : AuloParameter(EAulo_StopBankEvents, BankName);

/// <summary>Plays several sounds as tracks. Dispose it to release the memory with their names and volumes.</summary>
public sealed record Aulo_PlayMultitrackFromEventsParameter(string bankName, string[] eventNames, float[] inStartVolumes)
    : AuloParameter(EAulo_PlayMultitrackFromEvents)
{
    /// <summary>
    /// The addresses of all blocks that this command has allocated and not yet freed. Two tracks
    /// need five blocks: the bank name, two event names, the array of name addresses and the
    /// volumes.
    /// </summary>
    readonly List<nint> copies = [];

    public override void Write(BytesWriter bw)
    {
        // Refuse different lengths, because the audio server reads one volume for each name.
        if (eventNames.Length != inStartVolumes.Length) throw new ArgumentException("Each track needs its name and its volume.");
        // Values is empty for this command, so this writes just the kind, 42.
        base.Write(bw);
        // The count is cast to long, so it is written with the same overload as the three
        // addresses after it.
        bw.Write((long)eventNames.Length);
        // The audio server expects pointers, so write the addresses of copies in unmanaged memory.
        bw.Write((long)Copy(bankName));
        // Copies each name first, since the block with the name addresses can be filled only when
        // they are known. The server thus follows two steps to a name: to the address array, then
        // to the text.
        nint[] nameAddresses = [.. eventNames.Select(Copy)];
        bw.Write((long)Copy<nint>(nameAddresses));
        bw.Write((long)Copy<float>(inStartVolumes));
    }

    /// <summary>
    /// Call this only when the server no longer reads the blocks. AuloManager does so on the
    /// answer, before it runs the callback.
    /// </summary>
    public override void Dispose()
    {
        copies.ForEach(Marshal.FreeHGlobal);
        // Forgetting the addresses makes a second call harmless, because no block is then freed
        // twice.
        copies.Clear();
        base.Dispose();
    }

    /// <summary>
    /// The zero byte marks the end of the text, as no length is sent for it: "ab" becomes 97, 98,
    /// 0. Characters outside ASCII become question marks.
    /// </summary>
    nint Copy(string text) => Copy<byte>(Encoding.ASCII.GetBytes(text + '\0'));

    /// <summary>Copies values to unmanaged memory, and returns their address there.</summary>
    unsafe nint Copy<T>(ReadOnlySpan<T> values) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(values);
        // The garbage collector does not move or free this block, so the address stays valid after
        // Write has returned. The size is in bytes: three floats need 12.
        nint copy = Marshal.AllocHGlobal(bytes.Length);
        // Recorded before anything else can fail, so that Dispose also frees the blocks of a
        // command that was only partly written.
        copies.Add(copy);
        bytes.CopyTo(new((void*)copy, bytes.Length));
        return copy;
    }
}
