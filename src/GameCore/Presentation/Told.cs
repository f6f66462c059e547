using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>Something that happened, with its line for the log if it has one.</summary>
readonly record struct Told(Event Event, string? Line);
