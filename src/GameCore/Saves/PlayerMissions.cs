namespace Quorlane.GameCore;

/// <summary>What the player has done for missions, and which are over.</summary>
sealed class PlayerMissions
{
    /// <summary>How often each thing has happened, and how often it had on the morning of the day.</summary>
    public Dictionary<string, int> Deeds { get; set; } = [];
    public Dictionary<string, int> Morning { get; set; } = [];
    /// <summary>The date of that morning.</summary>
    public int Day { get; set; }
    public HashSet<string> Seen { get; set; } = [];
    /// <summary>Missions whose rewards the player has.</summary>
    public HashSet<string> Rewarded { get; set; } = [];

    public void Note(string deed) => Deeds[deed] = Deeds.GetValueOrDefault(deed) + 1;

    public int Count(string deed, bool isDaily) => Deeds.GetValueOrDefault(deed) - (isDaily ? Morning.GetValueOrDefault(deed) : 0);

    /// <summary>Begins a new day, on which daily missions come again.</summary>
    public void Renew(int day, IEnumerable<string> dailyMissions)
    {
        if (day <= Day) return;
        (Day, Morning) = (day, new(Deeds));
        Rewarded.ExceptWith(dailyMissions);
    }
}
