using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>Nothing happened in the dungeon, but the player is told something, and shown where.</summary>
sealed record Remark(Cell? Place = null) : Event;

/// <summary>The player lets time pass, and somebody marches on the spot for it.</summary>
sealed record Marched(int Who, Cell At) : Event;

/// <summary>Something that happened, with its line for the log if it has one.</summary>
readonly record struct Told(Event Event, string? Line);
