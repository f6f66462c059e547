namespace Quorlane.BackendService.Social;

/// <summary>The base class for requests about guilds.</summary>
abstract class GuildArea : Area
{
    /// <summary>The reasons why a player is no longer in a guild. The client gets their numeric values.</summary>
    protected enum Farewell
    {
        Left, Expelled,
        /// <summary>The guild's master has dissolved it, so the player is no longer a member. For the master, see <see cref="DissolvedOwn"/>.</summary>
        Dissolved,
        /// <summary>The guild has ended. The service never uses this value.</summary>
        Ended,
        /// <summary>The player was the guild's master, and has dissolved it.</summary>
        DissolvedOwn,
    }

    static readonly Lazy<Level[]> levels = new(() => TableReader.Read<Level>("guild-levels"));

    sealed record Level(int Points, int Members);

    /// <summary>Returns the ID of a player's guild; 0 if the player has none.</summary>
    internal static int GuildOf(Database data, int player) => data.Find<int>("SELECT guild FROM guild_members WHERE player = ?1", player);

    /// <summary>The ID of the guild of the player who sends the request. Refuses the request if the player has none.</summary>
    protected int OwnGuild
    {
        get
        {
            int guild = GuildOf(Data, Player);
            return guild > 0 ? guild : throw new RefusedException("NOT_GUILD_MEMBER");
        }
    }

    /// <summary>The ID of the guild that the player leads. Refuses the request if he is not the master of a guild.</summary>
    protected int LedGuild
    {
        get
        {
            int guild = OwnGuild;
            return MasterOf(guild) == Player ? guild : throw new RefusedException("NOT_GUILD_MASTER");
        }
    }

    protected int MasterOf(int guild) => Data.Find<int>("SELECT master FROM guilds WHERE id = ?1", guild);
    protected int CountMembers(int guild) => Data.Find<int>("SELECT count(*) FROM guild_members WHERE guild = ?1", guild);

    protected static int RankAt(int points) => levels.Value.Count(level => level.Points <= points);
    protected static int MaxMembersAt(int rank) => levels.Value[rank - 1].Members;

    /// <summary>Returns how many points a guild needs to reach the next rank; 0 if it has the highest one.</summary>
    protected static int PointsToNextRank(int points)
    {
        int rank = RankAt(points);
        return rank < levels.Value.Length ? levels.Value[rank].Points - points : 0;
    }

    /// <summary>Refuses the request if a guild has no room for another member.</summary>
    protected void CheckRoom(int guild)
    {
        int points = Data.Find<int>("SELECT point FROM guilds WHERE id = ?1", guild);
        if (CountMembers(guild) >= MaxMembersAt(RankAt(points))) throw new RefusedException("GUILD_MEMBER_LIMIT_EXCEEDED");
    }

    /// <summary>Refuses the request if the player is in a guild, has asked to join one, or has left one too recently.</summary>
    protected void CheckFree(int player)
    {
        if (GuildOf(Data, player) != 0) throw new RefusedException("ALREADY_BECOME_GUILD_MEMBER");
        if (AskedGuildOf(player) != 0) throw new RefusedException("ALREADY_APPLIED_GUILD_REQUEST");
        var (leftAt, reason) = LastFarewell(player);
        // WaitAfter returns hours, and the times are in seconds.
        bool mustStillWait = leftAt + WaitAfter(reason) * 60 * 60 > Time;
        if (!mustStillWait) return;
        throw new RefusedException(reason == Farewell.Expelled ? "TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD" : "TOO_SHORT_SINCE_LEFT_FROM_GUILD");
    }

    /// <summary>Returns the ID of the guild that a player has asked to join; 0 if there is none.</summary>
    protected int AskedGuildOf(int player) => Data.Find<int>("SELECT guild FROM guild_requests WHERE player = ?1", player);

    protected (long Time, Farewell Reason) LastFarewell(int player) =>
        Data.Read("SELECT time, reason FROM guild_farewells WHERE player = ?1", row => (row.GetInt64(0), (Farewell)row.GetInt32(1)), player).FirstOrDefault();

    protected void Join(int player, int guild)
    {
        Data.Run("DELETE FROM guild_requests WHERE player = ?1", player);
        Data.Run("INSERT INTO guild_members (player, guild, since) VALUES (?1, ?2, ?3)", player, guild, Time);
    }

    /// <summary>Removes a player from the guild, and notes why and when.</summary>
    protected void RemoveMember(int player, Farewell reason)
    {
        Data.Run("DELETE FROM guild_members WHERE player = ?1", player);
        Data.Run("INSERT OR REPLACE INTO guild_farewells VALUES (?1, ?2, ?3)", player, Time, (int)reason);
    }

    /// <summary>Returns how many hours a player must wait after leaving a guild, before joining another one.</summary>
    static int WaitAfter(Farewell reason) => reason switch
    {
        Farewell.Left or Farewell.DissolvedOwn => Rules.Tuning.IntOf(dg.probability.Index.UNION_PENALITY_PERIOD_LEFT_HOUR),
        Farewell.Expelled => Rules.Tuning.IntOf(dg.probability.Index.UNION_PENALITY_PERIOD_REJECT_HOUR),
        _ => 0,
    };
}
