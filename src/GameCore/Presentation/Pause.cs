namespace Quorlane.GameCore.Presentation;

/// <summary>A pause while a run is shown. It ends after some seconds, or before that as soon as a condition is true.</summary>
readonly record struct Pause(float Seconds, Func<bool>? Until = null);
