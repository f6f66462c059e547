namespace Quorlane.BackendService.Social;

/// <summary>Guilds, and the points that their members bring together.</summary>
sealed class Guilds : Area
{
    const int None = 0, Member = 2, PointsADay = 10;

    static readonly Lazy<Level[]> levels = new(() => TableReader.Read<Level>("guild-levels"));

    sealed record Level(int Points, int Members);

    public object GetMyGuildStatus()
    {
        int player = Player;
        var (guild, point, today) = Find(player) ?? default;
        return new { guild_id = guild, status = guild == 0 ? None : Member, point, daily_point = today, can_apply = guild == 0, can_create = guild == 0 };
    }

    public object GetMyGuildRecord() => Tell(Join(Player).Guild);

    public object CreateGuild(string name, string description, int policyId)
    {
        int player = Player;
        if (Find(player) != null) throw new RefusedException("ALREADY_BECOME_GUILD_MEMBER");
        if (string.IsNullOrWhiteSpace(name)) throw new RefusedException("NAME_INVALID");
        int guild = Data.Find<int>("INSERT INTO guilds (name, description, master, policy, created, updated) VALUES (?1, ?2, ?3, ?4, ?5, ?5) RETURNING id",
            name, description, player, policyId, Time);
        Data.Run("INSERT INTO guild_members (player, guild, since) VALUES (?1, ?2, ?3)", player, guild, Time);
        return new { guild_id = guild };
    }

    /// <summary>Grants a point for having played, up to a limit for each day.</summary>
    public object ClaimGuildPoint()
    {
        int player = Player;
        var (_, point, today) = Join(player);
        if (today >= PointsADay) throw new RefusedException("POINT_LIMIT_OVER");
        Data.Run("UPDATE guild_members SET point = ?2, claimed_on = ?3, claimed = ?4 WHERE player = ?1", player, point + 1, Day, today + 1);
        return new { point = point + 1, daily_point = today + 1 };
    }

    /// <summary>The player's own points become the guild's.</summary>
    public object DonateGuildPoint(int point)
    {
        int player = Player;
        var (guild, own, _) = Join(player);
        if (point <= 0 || point > own) throw new RefusedException("INSUFFICIENT_GUILD_POINT");
        Data.Run("UPDATE guild_members SET point = point - ?2 WHERE player = ?1", player, point);
        return new { player_guild_point = own - point, point = Data.Find<int>("UPDATE guilds SET point = point + ?2, updated = ?3 WHERE id = ?1 RETURNING point", guild, point, Time) };
    }

    int Day => (Today - DateTime.UnixEpoch).Days;

    (int Guild, int Point, int Today) Join(int player) => Find(player) ?? throw new RefusedException("NOT_GUILD_MEMBER");

    (int Guild, int Point, int Today)? Find(int player) => Data.Read("SELECT guild, point, claimed_on, claimed FROM guild_members WHERE player = ?1",
        row => (row.GetInt32(0), row.GetInt32(1), row.GetInt32(2) == Day ? row.GetInt32(3) : 0), player) is [var found] ? found : null;

    object Tell(int guild) => Data.Read("""
        SELECT name, description, master, policy, point, is_recruiting, created, updated, (SELECT count(*) FROM guild_members WHERE guild = guilds.id) FROM guilds WHERE id = ?1
        """, row =>
        {
            int point = row.GetInt32(4), rank = levels.Value.Count(level => level.Points <= point);
            return (object)new
            {
                guild_id = guild, name = row.GetString(0), description = row.GetString(1), master_player_id = row.GetInt32(2), policy_id = row.GetInt32(3), point, rank,
                rest_point_to_next_rank = levels.Value.ElementAtOrDefault(rank) is { } next ? next.Points - point : 0, member_limit_num = levels.Value[rank - 1].Members,
                member_count = row.GetInt32(8), is_recruiting = row.GetBoolean(5), created_at = row.GetInt64(6), updated_at = row.GetInt64(7),
            };
        }, guild)[0];
}
