namespace Quorlane.BackendService.Social;

/// <summary>Requests about guild points. Players get them daily, and give them to their guild.</summary>
sealed class GuildPoints : GuildArea
{
    const int MaxPointsADay = 10;

    /// <summary>Gives the player a guild point for having played. There is a limit for each day.</summary>
    public object ClaimGuildPoint()
    {
        int player = Player, today = DayOf(Today);
        if (GuildOf(Data, player) == 0) throw new RefusedException("NOT_GUILD_MEMBER");
        var member = Data.Read("SELECT point, claimed_on, claimed FROM guild_members WHERE player = ?1",
            row => (Points: row.GetInt32(0), LastClaim: row.GetInt32(1), ClaimedPoints: row.GetInt32(2)), player)[0];
        int claimedToday = member.LastClaim == today ? member.ClaimedPoints : 0;
        if (claimedToday >= MaxPointsADay) throw new RefusedException("POINT_LIMIT_OVER");
        Data.Run("UPDATE guild_members SET point = ?2, claimed_on = ?3, claimed = ?4 WHERE player = ?1", player, member.Points + 1, today, claimedToday + 1);
        return new { point = member.Points + 1, daily_point = claimedToday + 1 };
    }

    /// <summary>Takes guild points from the player and gives them to the guild.</summary>
    public object DonateGuildPoint(int point)
    {
        int player = Player, guild = OwnGuild;
        if (point <= 0) throw new RefusedException("INSUFFICIENT_GUILD_POINT");
        bool hadEnoughPoints = Data.Run("UPDATE guild_members SET point = point - ?2 WHERE player = ?1 AND point >= ?2", player, point) > 0;
        if (!hadEnoughPoints) throw new RefusedException("INSUFFICIENT_GUILD_POINT");
        return new
        {
            player_guild_point = Data.Find<int>("SELECT point FROM guild_members WHERE player = ?1", player),
            point = Data.Find<int>("UPDATE guilds SET point = point + ?2, updated = ?3 WHERE id = ?1 RETURNING point", guild, point, Time),
        };
    }

    internal static int DayOf(DateTime today) => (today - DateTime.UnixEpoch).Days;
}
