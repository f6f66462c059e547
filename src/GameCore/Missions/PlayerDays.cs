namespace Quorlane.GameCore.Missions;

/// <summary>How often the player has seen each hint. A hint about something that he has already done counts as seen often enough.</summary>
sealed class PlayerHints
{
    public Dictionary<int, int> Values { get; set; } = [];

    public int Count(uint hint) => Values.GetValueOrDefault((int)hint);
}

/// <summary>What the player's data notes for each day: visits, login bonuses and notices.</summary>
sealed class PlayerDays
{
    /// <summary>The number of days on which the player has logged in.</summary>
    public int Logins { get; set; }
    /// <summary>The date of the last login.</summary>
    public int LastLogin { get; set; }
    /// <summary>The date of the last login bonus.</summary>
    public int LastBonus { get; set; }
    /// <summary>For each notice, by its code, the number of days on which the player has seen it.</summary>
    public Dictionary<string, int> Notices { get; set; } = [];
    /// <summary>For each notice, by its code, the last date on which the player has seen it.</summary>
    public Dictionary<string, int> LastNotices { get; set; } = [];
}
