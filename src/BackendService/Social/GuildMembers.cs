namespace Quorlane.BackendService.Social;

/// <summary>Requests about the members of a guild, about players who want to join, and about the master.</summary>
sealed class GuildMembers : GuildArea
{
    enum Status { None, Asked, Member }

    /// <summary>Returns the player's guild and points. If the player has asked to join a guild and waits for an answer, the reply contains that guild.</summary>
    public object GetMyGuildStatus()
    {
        int player = Player, asked = Asked(player);
        var (guild, point, today, since) = Data.Read("SELECT guild, point, claimed_on, claimed, since FROM guild_members WHERE player = ?1",
            row => (row.GetInt32(0), row.GetInt32(1), row.GetInt32(2) == GuildPoints.DayOf(Today) ? row.GetInt32(3) : 0, row.GetInt64(4)), player).FirstOrDefault();
        var (left, reason) = LastFarewell(player);
        bool isFree = IsFree(player);
        return new
        {
            guild_id = guild != 0 ? guild : asked, status = (int)(guild != 0 ? Status.Member : asked != 0 ? Status.Asked : Status.None), point, daily_point = today,
            latest_left_at = left, latest_left_reason = (int)reason, can_apply = isFree, can_create = isFree, created_at = since, updated_at = since,
        };
    }

    public object GetMyGuildMembers() => GetGuildMembers(OwnGuild);

    /// <summary>Returns the members of a guild: first its master, then the others by how long they have been members.</summary>
    public object GetGuildMembers(int guildId) => new
    {
        members = Data.Read("SELECT player, since FROM guild_members WHERE guild = ?1 ORDER BY player <> ?2, since, player",
            row => new { player_id = row.GetInt32(0), created_at = row.GetInt64(1) }, guildId, MasterOf(guildId)),
    };

    public void SendGuildRequest(int guild_id)
    {
        int player = Player;
        CheckFree(player);
        if (MasterOf(guild_id) == 0) throw new RefusedException("GUILD_NOT_FOUND");
        if (Data.Find<int>("SELECT is_recruiting FROM guilds WHERE id = ?1", guild_id) == 0) throw new RefusedException("GUILD_RECRUIT_STATUS_IS_STOPPED");
        CheckRoom(guild_id);
        Data.Run("INSERT INTO guild_requests VALUES (?1, ?2, ?3)", player, guild_id, Time);
    }

    public void DeleteGuildRequest()
    {
        if (Data.Run("DELETE FROM guild_requests WHERE player = ?1", Player) == 0) throw new RefusedException("GUILD_REQUEST_NOT_FOUND");
    }

    public object GetGuildRequests(int page, int ipp)
    {
        int guild = LedGuild;
        return Page("guild_requests", Data.Find<int>("SELECT count(*) FROM guild_requests WHERE guild = ?1", guild), page, ipp, Data.Read(
            "SELECT player, sent FROM guild_requests WHERE guild = ?1 ORDER BY sent, player LIMIT ?2 OFFSET ?3",
            row => (object)new { player_id = row.GetInt32(0), created_at = row.GetInt64(1) }, guild, ipp, Skipped(page, ipp)));
    }

    public void AcceptGuildRequest(int player_id)
    {
        int guild = LedGuild;
        Answer(player_id, guild);
        CheckRoom(guild);
        Join(player_id, guild);
    }

    public void RejectGuildRequest(int player_id) => Answer(player_id, LedGuild);

    public void DeleteGuildMember(int player_id)
    {
        int guild = LedGuild;
        if (player_id == Player) throw new RefusedException("CAN_NOT_DELETE_SELF");
        if (GuildOf(Data, player_id) != guild) throw new RefusedException("MEMBER_NOT_FOUND");
        Part(player_id, Farewell.Expelled);
    }

    /// <summary>Makes the member who has been in the guild for longest its new master.</summary>
    public object ResignGuildMaster()
    {
        int guild = LedGuild;
        int? next = Data.Find<int?>("SELECT player FROM guild_members WHERE guild = ?1 AND player <> ?2 ORDER BY since, player", guild, Player);
        Data.Run("UPDATE guilds SET master = ?2, updated = ?3 WHERE id = ?1", guild, next ?? throw new RefusedException("LAST_GUILD_MEMBER"), Time);
        return new { master_player_id = next };
    }

    public void LeaveGuild()
    {
        int player = Player;
        if (MasterOf(OwnGuild) == player) throw new RefusedException("NOW_GUILD_MASTER");
        Part(player, Farewell.Left);
    }

    void Answer(int player, int guild)
    {
        if (Data.Run("DELETE FROM guild_requests WHERE player = ?1 AND guild = ?2", player, guild) == 0) throw new RefusedException("GUILD_REQUEST_NOT_FOUND");
    }

    bool IsFree(int player)
    {
        try
        {
            CheckFree(player);
            return true;
        }
        catch (RefusedException) { return false; }
    }
}
