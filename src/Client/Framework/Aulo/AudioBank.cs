using System.Numerics;
using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>A sound bank: sounds that are loaded and unloaded together. It also lists those of its sounds that are playing.</summary>
public sealed class AudioBank(string bankName, Action unloadCallback) : AudioPart
{
    /// <summary>Identifies an event uniquely among all banks.</summary>
    public readonly record struct EventGuid(Guid Value)
    {
        public static EventGuid NewGuid() => new(Guid.NewGuid());
    }

    readonly Dictionary<long, AudioEvent> eventDictionary = [];
    long eventInstanceIdSequence;

    public string BankName => bankName;

    /// <summary>Starts a sound. Returns null if the bank is not loaded.</summary>
    /// <param name="errorCallback">Called instead of all others if the audio server refuses the sound.</param>
    public AudioEvent? PlayEvent(string eventName, Action<PlayStartAudioNotice>? playStartCallback = null,
        Action<PlayCompletedAudioNotice>? playCompletedCallback = null, Action? successCallback = null, Action? errorCallback = null, float fadeTime = 0) =>
        Play(new AudioEvent(bankName, eventName, fadeTime),
            new(playStartCallback, playCompletedCallback, successCallback, errorCallback));

    /// <summary>Starts a sound at a position relative to the listener. Returns null if the bank is not loaded.</summary>
    public AudioEvent3D? PlayEvent3D(string eventName, Vector3 position,
        Action<PlayCompletedAudioNotice>? playCompletedCallback = null, Action? successCallback = null, Action? errorCallback = null) =>
        Play(new AudioEvent3D(bankName, eventName, position), new(null, playCompletedCallback, successCallback, errorCallback));

    /// <summary>Starts several sounds together as one event, each with its own volume. Returns null if the bank is not loaded.</summary>
    public MultitrackAudioEvent? PlayMultitrackFromEvent(string[] eventNames, float[] inStartVolumes,
        Action<PlayCompletedAudioNotice>? playCompletedCallback = null, Action? successCallback = null, Action? errorCallback = null) =>
        Play(new MultitrackAudioEvent(bankName, eventNames, inStartVolumes), new(null, playCompletedCallback, successCallback, errorCallback));

    public AudioEventNames GetEventNames()
    {
        var names = new AudioEventNames(bankName);
        names.Initialized();
        return names;
    }

    public void Unload() => Finalized();

    public IJob StopBankEvents() => Send("StopBankEvents", answer => AuloFunction.StopBankEvents(bankName, answer));

    protected override void AddInitializeJob(SerializeJob chain) =>
        chain.AddJob(AsyncAuloJob.Of<Aulo_EmptyResult>("LoadBank", answer => AuloFunction.LoadBank(bankName, answer), _ => bankName), isForcedJob: false);

    /// <summary>Unloads the bank. This also works while it is loading, because the audio server executes its commands in order.</summary>
    protected override void AddFinalizeJob(SerializeJob chain)
    {
        var unload = Send("UnloadBank", answer => AuloFunction.UnloadBank(bankName, answer));
        chain.AddJob(AsyncAuloJob.WaitFor(unload, "InitializationWait"), isForcedJob: false);
        unloadCallback();
    }

    TEvent? Play<TEvent>(TEvent sound, AudioEventCallbacks callbacks) where TEvent : AudioEvent
    {
        if (!IsAvailable) return null;
        eventInstanceIdSequence++;
        sound.EventInstanceId = eventInstanceIdSequence;
        // eventDictionary contains all playing sounds. Remove the sound from it when the sound stops.
        var callbacksWithRemoval = callbacks with { Stop = stopped => eventDictionary.Remove(stopped.EventInstanceId) };
        // Despite its name, Initialized starts the sound.
        sound.Initialized(callbacksWithRemoval);
        eventDictionary.Add(sound.EventInstanceId, sound);
        return sound;
    }

    IJob Send(string name, Action<Action<Aulo_EmptyResult>> command) => AsyncAuloJob.Run(name, command, _ => bankName);
}
