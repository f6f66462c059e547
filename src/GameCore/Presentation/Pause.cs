namespace Quorlane.GameCore.Presentation;

/// <summary>A pause while a run is shown. It ends after some seconds, or earlier if the condition Until becomes true.</summary>
readonly record struct Pause(float Seconds, Func<bool>? Until = null);
