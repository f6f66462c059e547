using System.Numerics;
using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>Sounds that are loaded and let go together, and what plays of them.</summary>
public sealed class AudioBank(string bankName, Action unloadCallback) : AudioPart
{
    /// <summary>A number for an event that no other bank gives as well.</summary>
    public readonly record struct EventGuid(Guid Value)
    {
        public static EventGuid NewGuid() => new(Guid.NewGuid());
    }

    readonly Dictionary<long, AudioEvent> eventDictionary = [];
    long eventInstanceIdSequence;

    public string BankName => bankName;

    /// <summary>Starts a sound. None when the bank is not there.</summary>
    /// <param name="errorCallback">The audio server refuses, and no other callback will be called.</param>
    public AudioEvent? PlayEvent(string eventName, Action<PlayStartAudioNotice>? playStartCallback = null,
        Action<PlayCompletedAudioNotice>? playCompletedCallback = null, Action? successCallback = null, Action? errorCallback = null, float fadeTime = 0) =>
        Play(new AudioEvent(bankName, eventName, fadeTime),
            new(playStartCallback, playCompletedCallback, successCallback, errorCallback));

    /// <summary>Starts a sound at a place around the listener.</summary>
    public AudioEvent3D? PlayEvent3D(string eventName, Vector3 position,
        Action<PlayCompletedAudioNotice>? playCompletedCallback = null, Action? successCallback = null, Action? errorCallback = null) =>
        Play(new AudioEvent3D(bankName, eventName, position), new(null, playCompletedCallback, successCallback, errorCallback));

    /// <summary>Starts several sounds as the tracks of one, each with its volume.</summary>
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
        chain.AddJob(AsyncAuloJob.Of<Aulo_EmptyResult>("LoadBank", answer => AuloFunction.LoadBank(bankName, answer), _ => bankName), false);

    /// <summary>The command goes out at once, behind that of the load; and who asks for the bank from now on gets a new one.</summary>
    protected override void AddFinalizeJob(SerializeJob chain)
    {
        var unload = Send("UnloadBank", answer => AuloFunction.UnloadBank(bankName, answer));
        chain.AddJob(AsyncAuloJob.WaitFor(unload, "InitializationWait"), false);
        unloadCallback();
    }

    TEvent? Play<TEvent>(TEvent played, AudioEventCallbacks callbacks) where TEvent : AudioEvent
    {
        if (!IsAvailable) return null;
        played.EventInstanceId = ++eventInstanceIdSequence;
        played.Initialized(callbacks with { Stop = ended => eventDictionary.Remove(ended.EventInstanceId) });
        eventDictionary.Add(played.EventInstanceId, played);
        return played;
    }

    IJob Send(string name, Action<Action<Aulo_EmptyResult>> command) => AsyncAuloJob.Run(name, command, _ => bankName);
}
