using Quorlane.Client.Framework.Native;
using static Quorlane.Client.Framework.Aulo.AudioPartStatus;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>The callbacks of one sound. Each is called at most once.</summary>
/// <param name="Error">Called instead of all others if the audio server refuses the sound.</param>
/// <param name="Stop">Called when the sound has ended and its fade is over.</param>
record struct AudioEventCallbacks(
    Action<PlayStartAudioNotice>? PlayStart, Action<PlayCompletedAudioNotice>? PlayCompleted, Action? Success, Action? Error, Action<AudioEvent>? Stop = null);

/// <summary>One playback of a sound from a bank, from the request to start it until it has stopped.</summary>
public class AudioEvent
{
    const int NoId = -1;
    const float NoFade = -1;

    AudioEventCallbacks callbacks;
    int eventId = NoId;
    bool isStopWanted;

    internal AudioEvent(string bankName, string eventName, float fadeTime = NoFade)
    {
        BankName = bankName;
        EventName = eventName;
        FadeTime = fadeTime > 0 ? fadeTime : NoFade;
    }

    /// <summary>The id of this sound within its bank. The bank counts the sounds that it starts.</summary>
    public long EventInstanceId { get; set; }
    public string BankName { get; }
    public string EventName { get; }

    /// <summary>How many seconds the sound takes to fade in at its start and out at its end; 0 or less for no fade.</summary>
    public float FadeTime { get; private set; }

    /// <summary>Whether the sound has ended by itself, and not because it was stopped.</summary>
    public bool PlayCompleted { get; private set; }
    public AudioPartStatus Status { get; private set; }
    public bool IsAvailable => Status == Available;
    public bool CanFinalize => Status is Initialization or Available;
    public bool IsEternalStatus => Status is InitializationError or FinalizationError or Ended;

    /// <summary>The id that the audio server gave this sound; -1 before the server has started it, and after the sound was told to stop.</summary>
    public int EventId => IsAvailable ? eventId : NoId;

    public void Stop() => Stop(FadeTime);

    /// <summary>Fades the sound out and stops it.</summary>
    public void Stop(float fadeTime)
    {
        // If the sound is already fading out, only pass on the new fade time.
        bool isFadingOut = Status == Finalization && !PlayCompleted;
        if (isFadingOut) AuloFunction.EventStop(eventId, fadeTime, callback: null);
        bool canBeStopped = CanFinalize;
        if (!canBeStopped) return;
        FadeTime = fadeTime;
        // Remember to stop the sound. If it has not started yet, it is stopped as soon as it starts.
        isStopWanted = true;
        bool hasStarted = IsAvailable;
        if (hasStarted) Finish();
    }

    public void Pause() => Send("EventPause", answer => AuloFunction.EventPause(eventId, answer));
    public void Resume() => Send("EventResume", answer => AuloFunction.EventResume(eventId, answer));

    internal void Initialized(AudioEventCallbacks callbacks)
    {
        this.callbacks = callbacks;
        Status = Initialization;
        EventPlay();
    }

    protected virtual void EventPlay() => AuloFunction.EventPlay(BankName, EventName, FadeTime, OnPlayed);

    protected void OnPlayed(AuloEventResult answer)
    {
        AuloLogger.Log($"{BankName},{EventName},{answer.EventId},{answer.Result}");
        if (answer.Result != 0)
        {
            callbacks.Error?.Invoke();
            Status = InitializationError;
            return;
        }
        callbacks.Success?.Invoke();
        eventId = answer.EventId;
        Status = Available;
        var project = AudioControlManager.AudioProject;
        project.RegisterEventPlayStartCallback(new(BankName, EventName, eventId, notice => callbacks.PlayStart?.Invoke(notice)));
        project.RegisterEventPlayCompletedCallback(new(BankName, EventName, eventId, OnPlayCompleted));
        if (isStopWanted) Finish();
    }

    /// <summary>Sends a command for this sound, if it is playing. The caller does not wait for the answer.</summary>
    protected void Send(string name, Action<Action<Aulo_EmptyResult>> command)
    {
        if (IsAvailable) AsyncAuloJob.Run(name, command, _ => $"{eventId}");
    }

    void OnPlayCompleted(PlayCompletedAudioNotice notice)
    {
        callbacks.PlayCompleted?.Invoke(notice);
        // A sound that was told to stop is already being finished.
        if (isStopWanted) return;
        PlayCompleted = true;
        if (IsAvailable) Finish();
    }

    void Finish()
    {
        Status = Finalization;
        AudioControlManager.Instance.Run(End());
    }

    async Routine End()
    {
        bool hasFailed = false;
        // Only a sound that has not ended by itself needs a command to stop.
        if (!PlayCompleted)
        {
            bool isAnswered = false;
            AuloFunction.EventStop(eventId, FadeTime, answer =>
            {
                isAnswered = true;
                hasFailed = answer.Result != 0;
                if (hasFailed) Status = FinalizationError;
            });
            while (!isAnswered) await Wait.NextFrame;
        }
        // Wait until the sound has faded out. If the audio server has refused to stop it, there is no fade.
        if (!hasFailed) await Wait.Seconds(FadeTime);
        callbacks.Stop?.Invoke(this);
        Status = Ended;
    }
}
