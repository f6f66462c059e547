namespace Quorlane.GameCore.Missions;

/// <summary>The wanted persons whom the shop offers at the moment.</summary>
sealed class PlayerWanted
{
    public Dictionary<string, WantedState> Offers { get; set; } = [];
}

sealed class WantedState
{
    /// <summary>When the offer began. Older games did not note it.</summary>
    public int? Since { get; set; }
    /// <summary>How often the player has taken the offer, since it has been there.</summary>
    public int Count { get; set; }
    public bool IsSeen { get; set; }
}
