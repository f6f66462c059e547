namespace Quorlane.GameCore.Missions;

/// <summary>The wanted persons that the shop offers now, by the codes of their rows.</summary>
sealed class PlayerWanted
{
    public Dictionary<string, WantedState> Offers { get; set; } = [];
}

sealed class WantedState
{
    /// <summary>When the offer began. Null in data of older games, which did not save it.</summary>
    public int? Since { get; set; }
    /// <summary>How often the player has taken the offer since it began.</summary>
    public int Count { get; set; }
    public bool IsSeen { get; set; }
}
