using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.GameCore.Missions;

/// <summary>What the player has done, and how far each mission is.</summary>
sealed class PlayerMissions
{
    /// <summary>How often each thing has happened. "Clear D11001" counts only what happened in one dungeon.</summary>
    public Dictionary<string, int> Deeds { get; set; } = [];
    /// <summary>Of all missions that are open.</summary>
    public Dictionary<string, MissionState> States { get; set; } = [];
    /// <summary>The same missions on the day, or in the event, before this one.</summary>
    public Dictionary<string, MissionState> Before { get; set; } = [];
    /// <summary>Of each line, how far the player has seen it complete.</summary>
    public Dictionary<string, byte[]> BingoLines { get; set; } = [];
    /// <summary>Cards that have given all that they had.</summary>
    public HashSet<string> BingoCardsDone { get; set; } = [];
    /// <summary>The date that missions went by last.</summary>
    public int Date { get; set; }

    public void Note(Deed deed, int count = 1, string dungeon = "") => Write(deed, Count(deed, dungeon) + count, dungeon);
    public void Write(Deed deed, int count, string dungeon = "") => Deeds[$"{deed} {dungeon}".TrimEnd()] = count;
    public int Count(Deed deed, string dungeon = "") => Deeds.GetValueOrDefault($"{deed} {dungeon}".TrimEnd());
}

sealed class MissionState
{
    /// <summary>The day or the event that it belongs to, by its beginning; 0 for what lasts. Older games did not note it.</summary>
    public int? Since { get; set; }
    /// <summary>What had been counted before the mission began.</summary>
    public int Start { get; set; }
    /// <summary>When it was achieved; 0 for not yet.</summary>
    public int AchievedAt { get; set; }
    /// <summary>The player has its reward.</summary>
    public bool IsClosed { get; set; }
    public bool IsSeen { get; set; }
}
