namespace Quorlane.Client.Framework.Aulo;

/// <summary>Reports that a sound has begun to play.</summary>
public readonly record struct PlayStartAudioNotice(string BankName, string EventName, int EventId, int Result);

/// <summary>Reports that a sound has ended, by itself or because it was stopped.</summary>
public readonly record struct PlayCompletedAudioNotice(string BankName, string EventName, int EventId, int Result);

/// <summary>The callback for the start of one sound.</summary>
public sealed record PlayStartCallbackDictionaryValue(string BankName, string EventName, int EventId, Action<PlayStartAudioNotice> Callback);

/// <summary>The callback for the end of one sound.</summary>
public sealed record PlayCompletedCallbackDictionaryValue(string BankName, string EventName, int EventId, Action<PlayCompletedAudioNotice> Callback);
