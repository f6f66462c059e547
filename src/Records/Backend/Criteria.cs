namespace Quorlane.Records;

/// <summary>Which players are looked for: by a value that their sections make known, its beginning, or a span of numbers.</summary>
public sealed record PlayerSearchCriteria(
    string Key, string? EqualTo = null, int? From = null, int? To = null, string? Prefix = null, bool OnlyFriends = false, bool ExcludeBanned = true);

public enum PlayerSearchOrder { NONE = 0, KEY_ASC = 1, KEY_DESC = 2, UPDATED_ASC = 4, UPDATED_DESC = 8 }

public sealed record GuildSearchCriteria(string? Name = null, int? PointFrom = null, int? PointTo = null,
    int? PolicyId = null, int? MasterId = null, int? AutoAccept = null, int? SortKey = null, int? SortOrder = null);

/// <param name="Currency">What it is paid with.</param>
/// <param name="Type">1 for draws from a box, 2 for other draws, 0 for everything else.</param>
public sealed record ProductCriteria(int Currency, SkConst.EPaymentLabel Label, int Type = 0);

public sealed record PresentCriteria(bool OnlyUnreceived, int[] Types);

public sealed record MessageCriteria(int? Label = null);

public sealed record SharedResourceSearchCriteria(int Type, string ResourceValue, int SearchOperator);

/// <summary>A message for devices whose game is closed.</summary>
public sealed record PushPayload(string Message, int? TimeToLive = null, string Title = "", string Extras = "");

/// <param name="EventId">The name of what happened.</param>
public sealed record UsageLog(string EventId, string Json);
