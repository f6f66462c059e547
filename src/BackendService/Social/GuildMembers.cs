namespace Quorlane.BackendService.Social;

/// <summary>Requests about the members of a guild, about players who want to join, and about the master.</summary>
sealed class GuildMembers : GuildArea
{
    enum Status { None, Asked, Member }

    /// <summary>Returns the player's guild and points. Without a guild, returns the one that he has asked to join.</summary>
    public object GetMyGuildStatus()
    {
        int player = Player, askedGuild = AskedGuildOf(player);
        // If the player is in no guild, there is no row, and all values are 0.
        var member = Data.Read("SELECT guild, point, claimed_on, claimed, since FROM guild_members WHERE player = ?1",
            row => (Guild: row.GetInt32(0), Points: row.GetInt32(1), LastClaim: row.GetInt32(2), ClaimedPoints: row.GetInt32(3), Since: row.GetInt64(4)),
            player).FirstOrDefault();
        bool hasClaimedToday = member.LastClaim == GuildPoints.DayOf(Today);
        var (leftAt, reason) = LastFarewell(player);
        bool isFree = IsFree(player);
        int shownGuild = member.Guild != 0 ? member.Guild : askedGuild;
        return new
        {
            guild_id = shownGuild, status = (int)StatusOf(member.Guild, askedGuild),
            point = member.Points, daily_point = hasClaimedToday ? member.ClaimedPoints : 0,
            latest_left_at = leftAt, latest_left_reason = (int)reason, can_apply = isFree, can_create = isFree,
            created_at = member.Since, updated_at = member.Since,
        };
    }

    static Status StatusOf(int guild, int askedGuild)
    {
        if (guild != 0) return Status.Member;
        return askedGuild != 0 ? Status.Asked : Status.None;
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
            row => (object)new { player_id = row.GetInt32(0), created_at = row.GetInt64(1) }, guild, ipp, OffsetOf(page, ipp)));
    }

    public void AcceptGuildRequest(int player_id)
    {
        int guild = LedGuild;
        DeleteRequest(player_id, guild);
        CheckRoom(guild);
        Join(player_id, guild);
    }

    public void RejectGuildRequest(int player_id) => DeleteRequest(player_id, LedGuild);

    public void DeleteGuildMember(int player_id)
    {
        int guild = LedGuild;
        if (player_id == Player) throw new RefusedException("CAN_NOT_DELETE_SELF");
        if (GuildOf(Data, player_id) != guild) throw new RefusedException("MEMBER_NOT_FOUND");
        RemoveMember(player_id, Farewell.Expelled);
    }

    /// <summary>Makes the member who has been in the guild for longest its new master.</summary>
    public object ResignGuildMaster()
    {
        int guild = LedGuild;
        int? newMaster = Data.Find<int?>("SELECT player FROM guild_members WHERE guild = ?1 AND player <> ?2 ORDER BY since, player", guild, Player);
        if (newMaster == null) throw new RefusedException("LAST_GUILD_MEMBER");
        Data.Run("UPDATE guilds SET master = ?2, updated = ?3 WHERE id = ?1", guild, newMaster, Time);
        return new { master_player_id = newMaster };
    }

    public void LeaveGuild()
    {
        int player = Player;
        if (MasterOf(OwnGuild) == player) throw new RefusedException("NOW_GUILD_MASTER");
        RemoveMember(player, Farewell.Left);
    }

    /// <summary>Deletes the request of a player to join a guild, because it is answered now.</summary>
    void DeleteRequest(int player, int guild)
    {
        if (Data.Run("DELETE FROM guild_requests WHERE player = ?1 AND guild = ?2", player, guild) == 0) throw new RefusedException("GUILD_REQUEST_NOT_FOUND");
    }

    /// <summary>Returns whether a player can join or found a guild now.</summary>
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
