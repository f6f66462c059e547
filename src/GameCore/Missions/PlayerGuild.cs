using Quorlane.GameCore.Data;
using Quorlane.Rules;
using GuildLevel = Quorlane.Records.xd.Guild.DataInfo;

namespace Quorlane.GameCore.Missions;

/// <summary>What the server has reported about the player's guild, and the points that the player has earned for it.</summary>
sealed class PlayerGuild
{
    public bool IsMember { get; set; }
    public int Level { get; set; }
    /// <summary>Points for the guild's event that have not been sent to the server yet.</summary>
    public int EventPoints { get; set; }

    static IEnumerable<GuildLevel> Levels => MasterTables.Shared.Rows<GuildLevel>();

    /// <summary>Returns the level that a guild reaches with this many points. The key of a row is the level that it describes.</summary>
    public static int LevelAt(int points) => (int)(Levels.LastOrDefault(level => level.needPoint <= points)?.index ?? 0);

    public bool Has(GuildLevel level) => IsMember && level.index <= Level;

    /// <summary>The skills that the guild's level gives to the characters of its members in dungeons.</summary>
    public IEnumerable<Skill> Skills => from level in Levels
                                        where level.skillIndex != 0 && Has(level)
                                        select GameTables.Shared.Skills[MasterTables.Shared.Of<dg.skill.DataInfo>().CodeOf(level.skillIndex)!];

    public static IEnumerable<xd.GuildEvent.DataInfo> EventsOn(int date) =>
        MasterTables.Shared.Rows<xd.GuildEvent.DataInfo>().Where(guildEvent => new Period(guildEvent.startDate, guildEvent.endDate).Includes(date));

    /// <summary>Adds event points to the guild's event in this area, if there is one now. The player's own points are separate.</summary>
    public void Earn(string area, int points, int date)
    {
        uint areaIndex = MasterTables.Shared.Key<world.area.Index>(area);
        if (IsMember && EventsOn(date).Any(guildEvent => guildEvent.areaIndex == areaIndex)) EventPoints += points;
    }
}
