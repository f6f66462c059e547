namespace Quorlane.Client.Framework.Aulo;

/// <summary>A sound begins to be heard.</summary>
public readonly record struct PlayStartAudioNotice(string BankName, string EventName, int EventId, int Result);

/// <summary>A sound is over, however it ended.</summary>
public readonly record struct PlayCompletedAudioNotice(string BankName, string EventName, int EventId, int Result);

/// <summary>Who wants to hear that a sound begins.</summary>
public sealed record PlayStartCallbackDictionaryValue(string BankName, string EventName, int EventId, Action<PlayStartAudioNotice> Callback);

/// <summary>Who wants to hear that a sound is over.</summary>
public sealed record PlayCompletedCallbackDictionaryValue(string BankName, string EventName, int EventId, Action<PlayCompletedAudioNotice> Callback);
