using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>An event that only shows a message to the player. It does not come from the rules. If Place is set, this cell is marked.</summary>
sealed record Remark(Cell? Place = null) : Event;

/// <summary>The player lets time pass. To show this, a character marches on the spot.</summary>
sealed record Marched(int Who, Cell At) : Event;

/// <summary>An event, and its line for the log; null if there is no line.</summary>
readonly record struct LoggedEvent(Event Event, string? Line);
