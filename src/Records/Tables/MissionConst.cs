namespace Quorlane.Records;

public static class MissionConst
{
    public enum GroupCategory { None, Daily, Performance, Guild, Event, GuildReward, Episode, Tutorial, Bingo }

    /// <summary>The heading under which a mission is listed.</summary>
    public enum TabTitle { None, Speedrun, Tutorial, Daily, Craft, Book, Master, Friend, Scenario }
}
