namespace Quorlane.GameCore.Missions;

/// <summary>The offers of the shop to exchange materials for a wanted character. The keys are the codes of the offers in their table.</summary>
sealed class PlayerWanted
{
    public Dictionary<string, WantedState> Offers { get; set; } = [];
}

sealed class WantedState
{
    /// <summary>When the offer began. Null in older saved games, which lack it.</summary>
    public int? Since { get; set; }
    /// <summary>How often the player has taken the offer since it began.</summary>
    public int Count { get; set; }
    public bool IsSeen { get; set; }
}
