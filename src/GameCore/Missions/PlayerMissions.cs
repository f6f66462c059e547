using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.GameCore.Missions;

/// <summary>What the player has done so far, and the progress of each mission.</summary>
sealed class PlayerMissions
{
    /// <summary>How often the player has done each deed, such as "Clear", or "Clear D11001" for a single dungeon.</summary>
    public Dictionary<string, int> Deeds { get; set; } = [];
    /// <summary>The progress of all open missions, by their codes.</summary>
    public Dictionary<string, MissionState> States { get; set; } = [];
    /// <summary>The progress in the previous day or event, in case a wrong clock is corrected and this period returns.</summary>
    public Dictionary<string, MissionState> Before { get; set; } = [];
    /// <summary>For each bingo card, by its code, the states of its lines as the player has last seen them.</summary>
    public Dictionary<string, byte[]> BingoLines { get; set; } = [];
    /// <summary>The codes of all bingo cards whose rewards have all been taken.</summary>
    public HashSet<string> BingoCardsDone { get; set; } = [];
    /// <summary>The date of the last update of the missions.</summary>
    public int Date { get; set; }

    public void Note(Deed deed, int count = 1, string dungeon = "") => Write(deed, Count(deed, dungeon) + count, dungeon);
    public void Write(Deed deed, int count, string dungeon = "") => Deeds[$"{deed} {dungeon}".TrimEnd()] = count;
    public int Count(Deed deed, string dungeon = "") => Deeds.GetValueOrDefault($"{deed} {dungeon}".TrimEnd());
}

sealed class MissionState
{
    /// <summary>The start of the day (for a daily mission) or of the event; 0 if the mission has no time limit. Null in older saved games.</summary>
    public int? Since { get; set; }
    /// <summary>How often the player had already done the deed when the mission began. Only later deeds count for the mission.</summary>
    public int Start { get; set; }
    /// <summary>The date on which the mission was achieved; 0 if it is not achieved yet.</summary>
    public int AchievedAt { get; set; }
    /// <summary>Whether the player has taken the reward.</summary>
    public bool IsClosed { get; set; }
    public bool IsSeen { get; set; }
}
