namespace Quorlane.Records;

/// <summary>The conditions of a search for players, by a value in their saved data.</summary>
public sealed record PlayerSearchCriteria(
    string Key, string? EqualTo = null, int? From = null, int? To = null, string? Prefix = null, bool OnlyFriends = false, bool ExcludeBanned = true);

public enum PlayerSearchOrder { NONE = 0, KEY_ASC = 1, KEY_DESC = 2, UPDATED_ASC = 4, UPDATED_DESC = 8 }

public sealed record GuildSearchCriteria(string? Name = null, int? PointFrom = null, int? PointTo = null,
    int? PolicyId = null, int? MasterId = null, int? AutoAccept = null, int? SortKey = null, int? SortOrder = null);

/// <summary>The conditions of a search for goods.</summary>
/// <param name="Currency">The currency in which the goods are paid.</param>
/// <param name="Type">1 for draws from a box, 2 for other draws, and 0 for all other goods.</param>
public sealed record ProductCriteria(int Currency, SkConst.EPaymentLabel Label, int Type = 0);

public sealed record PresentCriteria(bool OnlyUnreceived, int[] Types);

public sealed record MessageCriteria(int? Label = null);

public sealed record SharedResourceSearchCriteria(int Type, string ResourceValue, int SearchOperator);

/// <summary>A notification that a device shows while the game is closed.</summary>
public sealed record PushPayload(string Message, int? TimeToLive = null, string Title = "", string Extras = "");

/// <summary>An entry for the statistics about how players use the game.</summary>
/// <param name="EventId">The name of the event.</param>
public sealed record UsageLog(string EventId, string Json);
