namespace Quorlane.GameCore.Missions;

/// <summary>The characters that the shop offers to the player in exchange for materials.</summary>
sealed class PlayerWanted
{
    /// <summary>The current offers, by their codes in the table of all offers.</summary>
    public Dictionary<string, WantedState> Offers { get; set; } = [];
}

sealed class WantedState
{
    /// <summary>When the offer began. Null in older saved games, which lack it.</summary>
    public int? Since { get; set; }
    /// <summary>How many characters the player has received from this offer since it began.</summary>
    public int Count { get; set; }
    public bool IsSeen { get; set; }
}
