using Quorlane.GameCore.Missions;
using Deed = Quorlane.Records.xd.MissionItem.Type;
using GuildLevel = Quorlane.Records.xd.Guild.DataInfo;

namespace Quorlane.GameCore;

// Answers messages about the player's guild. The core only knows what the client has heard from the server.
sealed partial class Answers
{
    public int ReadAccessGuild(in Message message) => Player.Guild.IsMember ? 1 : 0;

    public int WriteAccessGuild(in Message message)
    {
        Player.Guild.IsMember = message.Argument0 != 0;
        if (Player.Guild.IsMember) return 0;
        Player.Missions.Write(Deed.GuildPoints, 0);
        // Drop the points that were not sent to the server yet. They were earned for the guild that the player has left.
        Player.Purse.Gifts.RemoveAll(gift => gift.Type == BrennikGift.Type.GuildPoint);
        return 0;
    }

    /// <summary>Sets the level of the guild, and the event points that all its members have earned together.</summary>
    public int WriteGuildLevel(in Message message)
    {
        var guild = message.Read<KorvoGuildParameter>();
        Player.Guild.Level = guild.level;
        Player.Missions.Write(Deed.GuildPoints, guild.eventPoint);
        return 0;
    }

    public int ReadGuildLevelByPoint(in Message message) => PlayerGuild.LevelAt(message.Argument0);

    public int ReadGuildSkill(in Message message) => message.AnswerList(
        [.. from level in Tables.Rows<GuildLevel>().Take(Const.ArrayLimit.GuildSkillIndex)
            where level.skillIndex != 0
            select new KorvoGuildSkillResult
            {
                level = (int)level.index, skillIndex = level.skillIndex, getMode = (byte)(Player.Guild.Has(level) ? 1 : 0),
            }]);

    public int ReadAndClearGuildEventPoint(in Message message)
    {
        int points = Player.Guild.EventPoints;
        Player.Guild.EventPoints = 0;
        return points;
    }

    public int ReadGuildEventIndexList(in Message message) =>
        AnswerNumbers(message, PlayerGuild.EventsOn(message.Argument0).Select(festival => festival.index));
}
