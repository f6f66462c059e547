namespace Quorlane.GameCore.Presentation;

/// <summary>How long the show rests: some seconds, or until something has happened, but then no longer than these seconds.</summary>
readonly record struct Pause(float Seconds, Func<bool>? Until = null);
