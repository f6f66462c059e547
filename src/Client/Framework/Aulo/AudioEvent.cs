using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>A sound begins to be heard.</summary>
public readonly record struct PlayStartAudioNotice(string BankName, string EventName, int EventId, int Result);

/// <summary>A sound is over, however it ended.</summary>
public readonly record struct PlayCompletedAudioNotice(string BankName, string EventName, int EventId, int Result);

/// <summary>A sound of a bank that plays, or will as soon as the audio server has heard of it.</summary>
public sealed class AudioEvent
{
    readonly string bankName, eventName;
    readonly Action<PlayStartAudioNotice>? playStartCallback;
    readonly Action<PlayCompletedAudioNotice>? playCompletedCallback;
    float? stopWithFade;

    internal AudioEvent(AudioProject project, string bankName, string eventName,
        Action<PlayStartAudioNotice>? playStartCallback, Action<PlayCompletedAudioNotice>? playCompletedCallback, Action? errorCallback)
    {
        (this.bankName, this.eventName) = (bankName, eventName);
        (this.playStartCallback, this.playCompletedCallback) = (playStartCallback, playCompletedCallback);
        AuloFunction.EventPlay(bankName, eventName, -1, (result, id) =>
        {
            if (result != 0)
            {
                errorCallback?.Invoke();
                return;
            }
            EventId = id;
            project.Register(this);
            if (stopWithFade is { } fade) Stop(fade);
        });
    }

    /// <summary>The audio server's number for it; -1 until there is one.</summary>
    public int EventId { get; private set; } = -1;

    /// <summary>Also ends what the server has not answered for yet: music would otherwise play for ever.</summary>
    public void Stop(float fadeTime)
    {
        stopWithFade = fadeTime;
        if (EventId >= 0) AuloFunction.EventStop(EventId, fadeTime);
    }

    internal void OnPlayStart(int result) => playStartCallback?.Invoke(new(bankName, eventName, EventId, result));
    internal void OnPlayCompleted(int result) => playCompletedCallback?.Invoke(new(bankName, eventName, EventId, result));
}
