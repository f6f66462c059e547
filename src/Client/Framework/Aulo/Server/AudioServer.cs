using Quorlane.Client.Framework.Native;
using static Quorlane.Client.Framework.Native.AuloFunctionNumber;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>Plays the sounds of bundles with the engine's mixer, and answers each command with a result.</summary>
public sealed partial class AudioServer : Plugin
{
    const int Success = 0, Failure = 1;

    readonly BytesReader command = new([]);
    readonly BytesWriter answerValues = new();
    /// <summary>The sequence number of the command that requested each kind of report. Each report begins with that sequence number.</summary>
    readonly Dictionary<AuloFunctionNumber, int> reportSequenceNumbers = [];
    bool isPaused, isSuspended;

    public override void Execute(ReadOnlySpan<byte> arguments)
    {
        // Replace the bytes of the last command by those of the new one.
        command.ClearWith(arguments.ToArray());
        int sequenceNumber = command.ReadInt32();
        var function = (AuloFunctionNumber)command.ReadInt32();
        bool requestsReports = function is EAulo_SetPlayStartCallback or EAulo_SetPlayCompletedCallback or EAulo_SetMarkerFoundCallback;
        if (requestsReports)
        {
            // Do not answer now. Each later report is sent as an answer with this sequence number.
            reportSequenceNumbers[function] = sequenceNumber;
            return;
        }
        answerValues.Clear();
        int result = ExecuteSafely(function);
        Answer(sequenceNumber, result);
    }

    int ExecuteSafely(AuloFunctionNumber function)
    {
        try { return ExecuteCommand(function); }
        catch (Exception error)
        {
            // Log the error and answer with a failure. Without an answer, the client would wait for ever.
            Log.Error($"The audio server failed in {function}", error);
            return Failure;
        }
    }

    public override void PullResults()
    {
        ReportMarkers();
        mediaPlayer.Update();
    }

    /// <summary>Pauses all sounds while the game is in the background.</summary>
    public override void ChangeApplicationRunning(bool inSuspend)
    {
        isSuspended = inSuspend;
        ApplyPause();
    }

    public override void Terminate() => Stop();

    /// <summary>Executes a command and returns its result. All other values of the answer are written to <see cref="answerValues"/>.</summary>
    int ExecuteCommand(AuloFunctionNumber function) => function switch
    {
        // Nothing to do: the mixer always runs, bundles need no path, and the game's sounds are not encrypted.
        EAulo_Start or EAulo_CreateMixer or EAulo_SetReadFilePath or EAulo_SetTemporaryFilePath or EAulo_SetExternalAudioDataCallbacks => Success,
        EAulo_SetSampleRate => command.ReadInt32() == SoundClip.Rate ? Success : Failure,
        EAulo_InitProject or EAulo_UpdateProject => OpenProject(ReadText()),
        EAulo_TearDownProject => CloseProject(),
        EAulo_DestroyMixer or EAulo_StopAll => StopEvents(events.Values),
        EAulo_Stop or EAulo_ForceTearDown => Stop(),

        EAulo_LoadBank => Load(ReadText()),
        EAulo_UnloadBank => Unload(ReadText()),
        EAulo_GetEventNames => ListEvents(ReadText()),
        EAulo_StopBankEvents => StopBankEvents(ReadText()),
        EAulo_GetCurrentMemoryUsage => WriteMemoryUsage(command.ReadInt32() != 0),
        EAulo_SetMemoryReporting => SetMemoryReporting(command.ReadInt32() != 0),

        EAulo_EventPlay => Play(),
        EAulo_EventPlayAt => PlayAt(),
        EAulo_PlayMultitrackFromEvents => PlayTracks(),
        EAulo_EventStop => CallIfFound(ReadEvent(), e => e.Stop(MathF.Max(command.ReadSingle(), 0))),
        EAulo_EventDestroy => CallIfFound(ReadEvent(), e => e.Stop(0)),
        EAulo_EventPause => CallIfFound(ReadEvent(), e => e.Pause(true)),
        EAulo_EventResume => CallIfFound(ReadEvent(), e => e.Pause(false)),
        EAulo_EventIsPlaying => WriteAnswer(ReadEvent() != null),
        EAulo_SetEventVolume => CallIfFound(ReadEvent(), e => e.FadeTo(command.ReadSingle(), command.ReadSingle())),
        EAulo_GetEventVolume => WriteAnswer(ReadEvent()?.Volume),
        EAulo_SetVolumeForMultitrackEvent => CallIfFound(ReadEvent(), e => e.FadeTrackTo(command.ReadInt32(), command.ReadSingle(), command.ReadSingle())),
        EAulo_SetPanning3D => CallIfFound(ReadEvent(), e => e.MoveTo(ReadPlace(), command.ReadSingle())),
        // Nothing to do: a sound goes back to the start of its loop by itself.
        EAulo_EventJumpOnMarker => CallIfFound(ReadEvent(), _ => { }),

        EAulo_GetMixGroupWithTag => FindChannel(ReadText()),
        EAulo_SetChannelVolume => CallIfFound(ReadChannel(), c => c.FadeTo(command.ReadSingle(), command.ReadSingle())),
        EAulo_GetChannelVolume => WriteAnswer(ReadChannel()?.Volume),
        EAulo_CreateEffectChainAndConnectToMixGroup => CallIfFound(ReadChannel(), c => c.Effects = MakeEffects(ReadText())),
        EAulo_EnableEffect => CallIfFound(ReadEffect(), e => e.Enabled = command.ReadInt32() != 0),
        EAulo_SetEffectParameter => CallIfFound(Parameter(ReadEffect(), (AudioParamType)command.ReadInt64()), p => p.To(command.ReadSingle(), command.ReadSingle())),
        EAulo_SetMasterVolume => CallIfFound(Sounds.Mixer.Volume, v => v.To(command.ReadSingle(), command.ReadSingle())),
        EAulo_GetMasterVolume => WriteAnswer(Sounds.Mixer.Volume.Goal),

        EAulo_PauseAll => PauseAll(true),
        EAulo_ResumeAll => PauseAll(false),
        EAulo_NotifySuspend => Suspend(command.ReadInt32() != 0),

        EAulo_IsUserMusicActive => WriteAnswer(mediaPlayer.IsPlaying),
        EAulo_PlayMediaPlayer => mediaPlayer.Play((AudioMediaPlayerPlayType)command.ReadInt32(), Music) ? Success : Failure,
        EAulo_PauseMediaPlayer => mediaPlayer.Pause(true) ? Success : Failure,
        EAulo_ResumeMediaPlayer => mediaPlayer.Pause(false) ? Success : Failure,
        EAulo_StopMediaPlayer => mediaPlayer.Stop() ? Success : Failure,
        _ => throw new InvalidDataException("The audio server does not know this command."),
    };

    int PauseAll(bool isOn)
    {
        isPaused = isOn;
        ApplyPause();
        return Success;
    }

    int Suspend(bool inSuspend)
    {
        ChangeApplicationRunning(inSuspend);
        return WriteAnswer(mediaPlayer.IsPlaying);
    }

    void ApplyPause() => Sounds.Mixer.Paused = isPaused || isSuspended;

    int Stop()
    {
        mediaPlayer.Stop();
        StopEvents(events.Values);
        return CloseProject();
    }

    /// <summary>Calls the action with a sound, a channel or an effect. Returns Failure if there is none.</summary>
    static int CallIfFound<T>(T? thing, Action<T> act) where T : class
    {
        if (thing == null) return Failure;
        act(thing);
        return Success;
    }

    int WriteAnswer(bool value)
    {
        answerValues.Write(value);
        return Success;
    }

    int WriteAnswer(float? value)
    {
        answerValues.Write(value ?? 0);
        return value == null ? Failure : Success;
    }

    void Report(AuloFunctionNumber kind, int id)
    {
        if (!reportSequenceNumbers.TryGetValue(kind, out int number)) return;
        answerValues.Clear();
        answerValues.Write(id);
        Answer(number, Success);
    }

    void Answer(int number, int result)
    {
        byte[] rest = answerValues.GetBuffer()[..(int)answerValues.BufferLength];
        Report([.. BitConverter.GetBytes(number), .. BitConverter.GetBytes(result), .. rest]);
    }

    string ReadText() => ReadLetters(command.ReadInt32());

    /// <summary>Reads an ASCII string of this length, and skips the zero byte after it.</summary>
    string ReadLetters(int length)
    {
        string text = command.GetAsciiString(length);
        command.ReadByte();
        return text;
    }
}
