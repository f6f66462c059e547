using System.Text.Json.Nodes;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Town;

/// <summary>What a simulated player does in guilds, also on days on which the game was closed.</summary>
/// <param name="visitSession">Sends requests as this simulated player, dated to the time when he plays.</param>
/// <param name="diary">The simulated player's saved notes about guilds.</param>
sealed class GuildLife(Session visitSession, Resident resident, JsonObject diary)
{
    const string LastDay = "guild_day", LastGuild = "guild", AskedGuilds = "guilds_asked";

    /// <summary>When a simulated player plays for the first time, this many days in his guild are simulated, including today.</summary>
    const int DaysOfNewcomer = 3;
    /// <summary>How many days before today are simulated at most, if the game was closed for a long time.</summary>
    const int MaxDays = 10;

    /// <summary>The chance in percent, for each day, that a member writes on the guild's board.</summary>
    const int WriteChance = 25;
    /// <summary>The chance in percent, for each day, that a member leaves the guild.</summary>
    const int LeaveChance = 2;
    /// <summary>The chance in percent, for each day, that a simulated player without a guild asks to join one.</summary>
    const int AskChance = 60;
    /// <summary>The chance in percent, for each day, that a simulated player takes back an unanswered request to join a guild.</summary>
    const int TakeBackChance = 25;
    /// <summary>The chance in percent that a simulated player asks to join the smallest guild instead of a random one.</summary>
    const int SmallestGuildChance = 70;
    const int RowsOnPage = 100, NotesRead = 30;

    static readonly TimeSpan Japan = TimeSpan.FromHours(9);
    static readonly Lazy<Guild[]> guilds = new(() => TableReader.Read<Guild>("server/guilds"));
    static readonly Lazy<Policy[]> policies = new(() => TableReader.Read<Policy>("server/guild_policies"));
    static readonly Lazy<ILookup<string, string>> notes = new(() => TableReader.Read<Note>("server/guild_notes").ToLookup(note => note.When, note => note.Text));
    static readonly Lazy<Festival[]> festivals = new(() => TableReader.Read<Festival>("guild-events"));
    static readonly Lazy<Dictionary<string, MissionGroup>> missionGroups = new(() => TableReader.ReadByCode<MissionGroup>("mission-groups"));

    /// <summary>A guild that exists from the beginning, a row of guilds.tsv.</summary>
    /// <param name="Members">The codes of the members. The first one is the master.</param>
    sealed record Guild(string Name, string Description, string Policy, int Points, string[] Members);
    sealed record Policy(string Code);
    sealed record Note(string When, string Text);
    sealed record Festival(string Missions, string StartDate, string EndDate);
    sealed record MissionGroup(int Season);

    enum Status { None, Asked, Member }

    /// <summary>Lets the simulated master of a random guild answer all players who want to join, so that players do not wait for long.</summary>
    public static void LetMasterAnswer(Service service, DateTime now, Random dice)
    {
        string master = guilds.Value[dice.Next(guilds.Value.Length)].Members[0];
        AnswerRequests(new(service, Find(master), now));
    }

    /// <summary>Simulates all days since the last visit.</summary>
    public void CatchUp(DateTime visitTime)
    {
        int today = DayOf(visitTime);
        // The diary contains notes about this simulated player, which are saved from visit to visit.
        bool isFirstVisit = !diary.ContainsKey(LastDay);
        int lastSimulatedDay = isFirstVisit ? today - DaysOfNewcomer : (int)diary[LastDay]!;
        if (isFirstVisit)
        {
            JoinFirstGuild(visitTime);
            diary[LastGuild] = FindOwnGuild();
        }
        int firstMissedDay = Math.Max(lastSimulatedDay + 1, today - MaxDays);
        for (int day = firstMissedDay; day <= today; day++) SimulateDay(visitTime.AddDays(day - today));
        diary[LastDay] = Math.Max(lastSimulatedDay, today);
        GreetNewGuild(visitTime);
        AnswerRequests(visitSession);
    }

    /// <summary>Writes a greeting on the guild's board, if the simulated player has joined this guild since the last visit.</summary>
    void GreetNewGuild(DateTime visitTime)
    {
        int guild = FindOwnGuild();
        bool hasNewGuild = guild > 0 && guild != (int)diary[LastGuild]!;
        if (hasNewGuild) WriteNote(visitSession, resident.RandomAt(visitTime), occasion: "come");
        diary[LastGuild] = guild;
    }

    /// <summary>Returns the ID of the simulated player's guild; 0 if there is none.</summary>
    int FindOwnGuild()
    {
        var status = visitSession.Ask("GetMyGuildStatus");
        return (Status)(int)status["status"]! == Status.Member ? (int)status["guild_id"]! : 0;
    }

    static int DayOf(DateTime time) => (int)(time + Japan - DateTime.UnixEpoch).TotalDays;
    static Resident Find(string code) => Array.Find(Resident.All, other => other.Code == code)!;

    /// <summary>Lets a new simulated player join his guild from guilds.tsv, and creates this guild if necessary.</summary>
    void JoinFirstGuild(DateTime visitTime)
    {
        var guild = Array.Find(guilds.Value, guild => guild.Members.Contains(resident.Code));
        if (guild == null) return;
        var master = Find(guild.Members[0]);
        var masterSession = visitSession.Of(master);
        // Only the guild's master can create the guild. If he has no account yet, simulate his first visit, which creates one.
        bool hasMasterNoAccount = master != resident && (int)masterSession.Ask("GetPlayerStatus")["player_id"]! == 0;
        if (hasMasterNoAccount) new Visit(masterSession, master, visitTime).Play();
        CreateGuild(guild, masterSession);
        if (master == resident) return;
        var guildRecord = masterSession.TryAsk("GetMyGuildRecord");
        if (guildRecord == null) return;
        visitSession.TryAsk("SendGuildRequest", new { guild_id = (int)guildRecord["guild_id"]! });
        AnswerRequests(masterSession);
    }

    /// <summary>Founds a guild of guilds.tsv. Nothing happens if the service refuses, because the guild already exists.</summary>
    void CreateGuild(Guild guild, Session masterSession)
    {
        int policyId = Array.FindIndex(policies.Value, policy => policy.Code == guild.Policy) + 1;
        var reply = masterSession.TryAsk("CreateGuild", new { name = guild.Name, description = guild.Description, policyId });
        if (reply != null) visitSession.SetGuildPoints((int)reply["guild_id"]!, guild.Points);
    }

    /// <summary>Accepts players into the guild until it is full, and refuses the rest.</summary>
    static void AnswerRequests(Session masterSession)
    {
        var reply = masterSession.TryAsk("GetGuildRequests", new { page = 1, ipp = RowsOnPage });
        if (reply == null) return;
        foreach (var request in reply["guild_requests"]!.AsArray())
        {
            var sender = new { player_id = (int)request!["player_id"]! };
            bool wasAccepted = masterSession.TryAsk("AcceptGuildRequest", sender) != null;
            if (!wasAccepted) masterSession.TryAsk("RejectGuildRequest", sender);
        }
    }

    /// <summary>Simulates what this simulated player does about guilds on one day.</summary>
    void SimulateDay(DateTime time)
    {
        var session = visitSession.At(time);
        // Add some ticks, because the random numbers depend on the time, and must differ from those of the visit itself.
        var dice = resident.RandomAt(time.AddTicks(3));
        var status = session.Ask("GetMyGuildStatus");
        switch ((Status)(int)status["status"]!)
        {
            case Status.Member:
                LiveAsMember(session, dice, time);
                break;
            case Status.Asked when dice.Next(100) < TakeBackChance:
                TakeBackRequest(session);
                break;
            case Status.None when (bool)status["can_apply"]! && dice.Next(100) < AskChance:
                LookForGuild(session, dice);
                break;
        }
    }

    void TakeBackRequest(Session session)
    {
        if (session.TryAsk("DeleteGuildRequest") == null) return;
        // Forget that the simulated player has applied to this guild, so that he can apply again. Its master may only have been away.
        if (diary[AskedGuilds] is JsonArray { Count: > 0 } askedGuilds) askedGuilds.RemoveAt(askedGuilds.Count - 1);
    }

    void LiveAsMember(Session session, Random dice, DateTime time)
    {
        bool wantsToLeave = dice.Next(100) < LeaveChance;
        if (wantsToLeave && !IsMaster(session))
        {
            WriteNote(session, dice, occasion: "go");
            session.TryAsk("LeaveGuild");
            return;
        }
        DonatePoints(session, dice);
        var guildEvent = FindEvent((time + Japan).Date);
        if (guildEvent != null) CollectPointsForEvent(session, dice, guildEvent);
        bool writesNote = dice.Next(100) < WriteChance;
        if (!writesNote) return;
        bool isAboutEvent = guildEvent != null && dice.Next(2) == 0;
        WriteNote(session, dice, isAboutEvent ? "event" : "day");
    }

    static void DonatePoints(Session session, Random dice)
    {
        const int MinPoints = 2, MaxPoints = 5;
        int points = dice.Next(MinPoints, MaxPoints + 1);
        for (int i = 0; i < points; i++) session.TryAsk("ClaimGuildPoint");
        session.TryAsk("DonateGuildPoint", new { point = points });
    }

    /// <summary>Returns the guild event on this date; null if there is none.</summary>
    static Festival? FindEvent(DateTime date) =>
        Array.Find(festivals.Value, festival => Period.Of(festival.StartDate, festival.EndDate, date).Has(date));

    static void CollectPointsForEvent(Session session, Random dice, Festival guildEvent)
    {
        const int MinCollected = 5, MaxCollected = 40;
        int season = missionGroups.Value[guildEvent.Missions].Season;
        CollectPoints(session, $"{season}", dice.Next(MinCollected, MaxCollected + 1));
    }

    /// <summary>Collects points for the guild's mission during an event, and creates this mission if necessary.</summary>
    static void CollectPoints(Session session, string season, int points)
    {
        var reply = session.Ask("GetResourcesByUniqueKeys", new { type = SR_TYPE_GUILD_MISSION, uniqueKeys = new[] { season } });
        var mission = reply["shared_resources"]!.AsArray().FirstOrDefault() ?? CreateMission(session, season);
        session.TryAsk("SendMessage", new { resourceId = (int)mission["id"]!, messageValue = $"{SR_MSG_VALUE_GUILD_MISSION},{points}" });
    }

    static JsonNode CreateMission(Session session, string season) => session.Ask("CreateResourceWithUniqueKey", new
    {
        type = SR_TYPE_GUILD_MISSION, uniqueKey = season, resourceValue = SR_GUILD_MISSION_STORE, effectiveSeconds = SR_GUILD_MISSION_SECONDS,
    })["shared_resource"]!;

    /// <summary>Returns whether the simulated player is the master of a guild. Only masters can read the requests of other players.</summary>
    static bool IsMaster(Session session) => session.TryAsk("GetGuildRequests", new { page = 1, ipp = 1 }) != null;

    /// <summary>Asks a guild whether the simulated player can join.</summary>
    void LookForGuild(Session session, Random dice)
    {
        var askedGuilds = diary[AskedGuilds] as JsonArray ?? [];
        var openGuilds = FindOpenGuilds(session, askedGuilds);
        if (openGuilds.Length == 0)
        {
            // Let the simulated player ask all guilds again. Otherwise guilds would lose members and never get new ones.
            diary.Remove(AskedGuilds);
            return;
        }
        bool asksSmallest = dice.Next(100) < SmallestGuildChance;
        var chosenGuild = asksSmallest ? openGuilds.MinBy(guild => (int)guild["member_count"]!)! : openGuilds[dice.Next(openGuilds.Length)];
        int id = (int)chosenGuild["guild_id"]!;
        askedGuilds.Add(id);
        diary[AskedGuilds] = askedGuilds.DeepClone();
        session.TryAsk("SendGuildRequest", new { guild_id = id });
    }

    /// <summary>Returns the guilds that the simulated player can join and has not asked yet.</summary>
    static JsonNode[] FindOpenGuilds(Session session, JsonArray askedGuilds)
    {
        var allGuilds = session.Ask("SearchGuilds", new { criteria = new GuildSearchCriteria(), page = 1, ipp = RowsOnPage })["guilds"]!.AsArray();
        return [.. allGuilds.Select(guild => guild!).Where(guild => CanJoin(guild) && !WasAsked(guild))];

        bool WasAsked(JsonNode guild) => askedGuilds.Any(id => (int)id! == (int)guild["guild_id"]!);
    }

    static bool CanJoin(JsonNode guild) => (bool)guild["is_recruiting"]! && (int)guild["member_count"]! < (int)guild["member_limit_num"]!;

    /// <summary>Writes a note on the guild's board, without repeating notes that are still there.</summary>
    /// <param name="occasion">The value in the column "when" of guild_notes.tsv.</param>
    static void WriteNote(Session session, Random dice, string occasion)
    {
        var textsOnBoard = session.Ask("GetGuildNotes", new { page = 1, ipp = NotesRead })["guild_notes"]!.AsArray().Select(note => (string)note!["text"]!);
        string[] newTexts = [.. notes.Value[occasion].Except(textsOnBoard)];
        if (newTexts.Length > 0) session.TryAsk("WriteGuildNote", new { text = newTexts[dice.Next(newTexts.Length)] });
    }
}
