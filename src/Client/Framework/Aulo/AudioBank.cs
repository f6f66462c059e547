using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>Sounds that are loaded and let go together.</summary>
public sealed class AudioBank(AudioProject project, string bankName) : AudioPart
{
    public string BankName => bankName;

    /// <summary>Starts a sound. None when the bank is not there.</summary>
    public AudioEvent? PlayEvent(string eventName,
        Action<PlayStartAudioNotice>? playStartCallback, Action<PlayCompletedAudioNotice>? playCompletedCallback, Action? errorCallback) =>
        IsAvailable ? new(project, bankName, eventName, playStartCallback, playCompletedCallback, errorCallback) : null;

    protected override void AddInitializeJob(SerializeJob chain) => AddStep(chain, "LoadBank", answer => AuloFunction.LoadBank(bankName, answer));
    protected override void AddFinalizeJob(SerializeJob chain) => AddStep(chain, "UnloadBank", answer => AuloFunction.UnloadBank(bankName, answer));
}
