namespace Quorlane.GameCore.Missions;

/// <summary>How often the player has had each hint.</summary>
sealed class PlayerHints
{
    public Dictionary<int, int> Values { get; set; } = [];

    public int Count(uint hint) => Values.GetValueOrDefault((int)hint);
}

/// <summary>What the player has met with from day to day.</summary>
sealed class PlayerDays
{
    /// <summary>On how many days the player has come, and the last one.</summary>
    public int Logins { get; set; }
    public int LastLogin { get; set; }
    /// <summary>The day of the last login bonus.</summary>
    public int LastBonus { get; set; }
    /// <summary>On how many days each notice has been shown, and the last one.</summary>
    public Dictionary<string, int> Notices { get; set; } = [];
    public Dictionary<string, int> LastNotices { get; set; } = [];
}
