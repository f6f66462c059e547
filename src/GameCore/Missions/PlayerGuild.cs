using Quorlane.GameCore.Data;
using Quorlane.Rules;
using GuildLevel = Quorlane.Records.xd.Guild.DataInfo;

namespace Quorlane.GameCore.Missions;

/// <summary>What the server has told of the player's guild, and what the player has done for it.</summary>
sealed class PlayerGuild
{
    public bool IsMember { get; set; }
    public int Level { get; set; }
    /// <summary>Points of the guild's event that the server does not have yet.</summary>
    public int EventPoints { get; set; }

    static IEnumerable<GuildLevel> Levels => MasterTables.Shared.Rows<GuildLevel>();

    /// <summary>A level has the number of its row.</summary>
    public static int LevelAt(int points) => (int)(Levels.LastOrDefault(level => level.needPoint <= points)?.index ?? 0);

    public bool Has(GuildLevel level) => IsMember && level.index <= Level;

    /// <summary>What all of the guild's own characters can do in dungeons.</summary>
    public IEnumerable<Skill> Skills => from level in Levels
                                        where level.skillIndex != 0 && Has(level)
                                        select GameTables.Shared.Skills[MasterTables.Shared.Of<dg.skill.DataInfo>().CodeOf(level.skillIndex)!];

    public static IEnumerable<xd.GuildEvent.DataInfo> EventsOn(int date) =>
        MasterTables.Shared.Rows<xd.GuildEvent.DataInfo>().Where(festival => new Period(festival.startDate, festival.endDate).IsOn(date));

    /// <summary>What the player earns in the area of the guild's event counts for the guild as well.</summary>
    public void Earn(string area, int points, int date)
    {
        uint key = MasterTables.Shared.Key<world.area.Index>(area);
        if (IsMember && EventsOn(date).Any(festival => festival.areaIndex == key)) EventPoints += points;
    }
}
