using Quorlane.Client.Framework.Native;
using static Quorlane.Client.Framework.Aulo.AudioPartStatus;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>Who hears of an event. All are called once at most.</summary>
/// <param name="Success">The audio server plays it.</param>
/// <param name="Error">The audio server refuses, and none of the others will be called.</param>
/// <param name="Stop">Nothing is left of it.</param>
record struct AudioEventCallbacks(
    Action<PlayStartAudioNotice>? PlayStart, Action<PlayCompletedAudioNotice>? PlayCompleted, Action? Success, Action? Error, Action<AudioEvent>? Stop = null);

/// <summary>A sound of a bank that plays, or will as soon as the audio server has heard of it.</summary>
public class AudioEvent
{
    const int NoId = -1;
    const float NoFade = -1;

    AudioEventCallbacks callbacks;
    int eventId = NoId;
    bool shouldAutoStop = true, isStopWanted;

    internal AudioEvent(string bankName, string eventName, float fadeTime = NoFade)
    {
        BankName = bankName;
        EventName = eventName;
        FadeTime = fadeTime > 0 ? fadeTime : NoFade;
    }

    /// <summary>Its number in its bank.</summary>
    public long EventInstanceId { get; set; }
    public string BankName { get; }
    public string EventName { get; }

    /// <summary>Seconds in which it comes and goes; below 0 it does so at once.</summary>
    public float FadeTime { get; private set; }

    /// <summary>It has ended by itself.</summary>
    public bool PlayCompleted { get; private set; }
    public AudioPartStatus Status { get; private set; }
    public bool IsAvailable => Status == Available;
    public bool CanFinalize => Status is Initialization or Available;
    public bool IsEternalStatus => Status is InitializationError or FinalizationError or Ended;

    /// <summary>The audio server's number for it, as long as it plays; otherwise -1.</summary>
    public int EventId => IsAvailable ? eventId : NoId;

    public void Stop() => Stop(FadeTime);

    /// <summary>What the server has not answered for yet ends as soon as it has: music would otherwise play for ever.</summary>
    public void Stop(float fadeTime)
    {
        // What fades away can still be told to hurry.
        if (Status == Finalization && !PlayCompleted) AuloFunction.EventStop(eventId, fadeTime, null);
        if (!CanFinalize) return;
        FadeTime = fadeTime;
        shouldAutoStop = false;
        isStopWanted = true;
        if (IsAvailable) Finish();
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

    /// <summary>Sends a command while the event plays. Nobody waits for its answer.</summary>
    protected void Send(string name, Action<Action<Aulo_EmptyResult>> command)
    {
        if (IsAvailable) AsyncAuloJob.Run(name, command, _ => $"{eventId}");
    }

    void OnPlayCompleted(PlayCompletedAudioNotice notice)
    {
        callbacks.PlayCompleted?.Invoke(notice);
        if (!shouldAutoStop) return;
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
        if (!PlayCompleted)
        {
            bool isAnswered = false;
            AuloFunction.EventStop(eventId, FadeTime, answer =>
            {
                isAnswered = true;
                if (answer.Result != 0) Status = FinalizationError;
            });
            while (!isAnswered) await Wait.NextFrame;
        }
        if (Status == Finalization) await Wait.Seconds(FadeTime);
        callbacks.Stop?.Invoke(this);
        Status = Ended;
    }
}
