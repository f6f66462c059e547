using Quorlane.BackendService.Support;

namespace Quorlane.BackendService.Social;

/// <summary>Requests to create, change, search for and dissolve guilds.</summary>
sealed class Guilds : GuildArea
{
    const int LongestName = 16, LongestDescription = 100;

    /// <summary>The aims that a guild can choose. The ID of an aim is the number of its row, from 1 on.</summary>
    static readonly Lazy<Policy[]> policies = new(() => TableReader.Read<Policy>("server/guild_policies"));

    sealed record Policy(string Name, string Description, int Icon);

    public object GetGuildPolicyRecords() => new
    {
        guild_policies = policies.Value.Select((policy, place) => new { id = place + 1, name = policy.Name, description = policy.Description, extra = $"icon{policy.Icon}" }),
    };

    public object GetMyGuildRecord() => GetGuildRecord(OwnGuild);
    public object GetGuildRecord(int guildId) => Find("id = ?1", guildId) is [var guild] ? guild : throw new RefusedException("GUILD_NOT_FOUND");

    /// <summary>Searches for guilds whose master still plays, because the others cannot accept new members.</summary>
    public object SearchGuilds(GuildSearchCriteria criteria, int page, int ipp) => new
    {
        // ?1 to ?5 are the criteria, in the order below. Those that are null do not count. ?6 and ?7 select the page.
        guilds = Find("""
            (?1 IS NULL OR instr(lower(name), lower(?1)) > 0) AND (?2 IS NULL OR point >= ?2) AND (?3 IS NULL OR point <= ?3) AND (?4 IS NULL OR policy = ?4)
                AND (?5 IS NULL OR master = ?5) AND EXISTS (SELECT 1 FROM devices WHERE player = master AND has_moved = 0) ORDER BY updated DESC, id LIMIT ?6 OFFSET ?7
            """, criteria.Name, criteria.PointFrom, criteria.PointTo, criteria.PolicyId, criteria.MasterId, ipp, OffsetOf(page, ipp)),
    };

    public object CreateGuild(string name, string description, int policyId)
    {
        int player = Player;
        CheckFree(player);
        CheckWords(name, description, policyId);
        int guild = Data.Find<int>("INSERT INTO guilds (name, description, master, policy, created, updated) VALUES (?1, ?2, ?3, ?4, ?5, ?5) RETURNING id",
            name, description, player, policyId, Time);
        Join(player, guild);
        return new { guild_id = guild };
    }

    public object UpdateGuild(string name, string description, int policyId, bool isRecruiting)
    {
        int guild = LedGuild;
        CheckWords(name, description, policyId);
        Data.Run("UPDATE guilds SET name = ?2, description = ?3, policy = ?4, is_recruiting = ?5, updated = ?6 WHERE id = ?1",
            guild, name, description, policyId, isRecruiting, Time);
        return new { guild_id = guild };
    }

    public void DeleteGuild()
    {
        int guild = LedGuild, master = Player;
        foreach (int member in Data.Read("SELECT player FROM guild_members WHERE guild = ?1", row => row.GetInt32(0), guild))
            RemoveMember(member, member == master ? Farewell.DissolvedOwn : Farewell.Dissolved);
        Data.Run("DELETE FROM guild_requests WHERE guild = ?1", guild);
        Data.Run("DELETE FROM guild_notes WHERE guild = ?1", guild);
        Data.Run("DELETE FROM guilds WHERE id = ?1", guild);
    }

    static void CheckWords(string name, string description, int policy)
    {
        if (string.IsNullOrWhiteSpace(name) || name.Length > LongestName) throw new RefusedException("NAME_INVALID");
        if (description.Length > LongestDescription) throw new RefusedException("DESCRIPTION_INVALID");
        if (policy < 1 || policy > policies.Value.Length) throw new RefusedException("POLICY_ID_INVALID");
        Words.Check(name);
        Words.Check(description);
    }

    List<object> Find(string condition, params ReadOnlySpan<object?> values) => Data.Read($"""
        SELECT id, name, description, master, policy, point, is_recruiting, created, updated, (SELECT count(*) FROM guild_members WHERE guild = guilds.id)
        FROM guilds WHERE {condition}
        """, row =>
        {
            int point = row.GetInt32(5), rank = RankAt(point);
            var policy = policies.Value[row.GetInt32(4) - 1];
            return (object)new
            {
                guild_id = row.GetInt32(0), name = row.GetString(1), description = row.GetString(2), master_player_id = row.GetInt32(3),
                policy_id = row.GetInt32(4), policy_name = policy.Name, policy_description = policy.Description,
                point, rank, rest_point_to_next_rank = PointsToNextRank(point), member_limit_num = MaxMembersAt(rank), member_count = row.GetInt32(9),
                is_recruiting = row.GetBoolean(6), created_at = row.GetInt64(7), updated_at = row.GetInt64(8),
            };
        }, values);
}
