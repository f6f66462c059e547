using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Tells the game core about the player's guild, because dungeons and missions depend on it.
public sealed partial class GameData
{
    public void JoinGuild() => Send(MsgV8.WriteAccessGuild, callSite: 19703, 1);
    public void LeaveGuild() => Send(MsgV8.WriteAccessGuild, callSite: 19704, 0);
    public bool HasGuild() => Send(MsgV8.ReadAccessGuild, callSite: 19704) != 0;
    public void WriteGuildLevel(int guildRank, int guildEventPoint) =>
        Send(MsgV8.WriteGuildLevel, callSite: 19702, new KorvoGuildParameter { level = guildRank, eventPoint = guildEventPoint });

    /// <summary>Returns the guild event points that runs have earned since the last call.</summary>
    public int ReadAndClearGuildEventPoint() => Send(MsgV8.ReadAndClearGuildEventPoint, callSite: 19703);

    /// <summary>Returns all guild skills with the guild level that each needs, and whether the player's guild has the skill.</summary>
    public KorvoGuildSkillResult[] ReadGuildSkills() => ReadList<KorvoGuildSkillResult>(MsgV8.ReadGuildSkill, callSite: 8942, Const.ArrayLimit.GuildSkillIndex);

    /// <summary>Returns the event in which guilds collect points today; null if there is none.</summary>
    public xd.GuildEvent.DataInfo? ReadGuildEvent()
    {
        var eventsOfToday = ReadIndexes<xd.GuildEvent.Index>(MsgV8.ReadGuildEventIndexList, callSite: 2394, Const.ArrayLimit.GuildEventIndex, GetNowQelTime());
        return eventsOfToday.Length == 0 ? null : Read<xd.GuildEvent.DataInfo>(MsgV8.ReadGuildEventDataInfo, callSite: 2394, (int)eventsOfToday[0]);
    }
}
