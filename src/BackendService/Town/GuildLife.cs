using System.Text.Json.Nodes;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Town;

/// <summary>
/// What a simulated player does in guilds: joins one, collects points, writes on the board, admits new members as a master, and leaves one day. This also
/// happens for each day on which the game was closed.
/// </summary>
/// <param name="diary">The notes of the resident: the last day that was simulated, the present guild, and the guilds that the resident has asked.</param>
sealed class GuildLife(Session game, Resident resident, JsonObject diary)
{
    const string LastDay = "guild_day", Own = "guild", Asked = "guilds_asked";

    /// <summary>How many days to simulate: the first number for a new resident, the second one at most after a long break.</summary>
    const int FirstDays = 3, MaxDays = 10;

    /// <summary>The chances in percent for each day: to write on the board, to leave the guild, to ask a guild, and to take back an unanswered request.</summary>
    const int Writes = 25, MovesOn = 2, Asks = 60, LosesPatience = 25;
    /// <summary>The chance in percent that the resident asks the smallest guild. Otherwise any guild is chosen.</summary>
    const int AsksSmallest = 70;
    const int Page = 100, NotesRead = 30;

    static readonly TimeSpan Japan = TimeSpan.FromHours(9);
    static readonly Lazy<Guild[]> guilds = new(() => TableReader.Read<Guild>("server/guilds"));
    static readonly Lazy<Policy[]> policies = new(() => TableReader.Read<Policy>("server/guild_policies"));
    static readonly Lazy<ILookup<string, string>> notes = new(() => TableReader.Read<Note>("server/guild_notes").ToLookup(note => note.When, note => note.Text));
    static readonly Lazy<Festival[]> festivals = new(() => TableReader.Read<Festival>("guild-events"));
    static readonly Lazy<Dictionary<string, Rewards>> rewards = new(() => TableReader.ReadByCode<Rewards>("mission-groups"));

    /// <summary>A guild that exists from the beginning, a row of guilds.tsv.</summary>
    /// <param name="Members">The codes of the members. The first one is the master.</param>
    sealed record Guild(string Name, string Description, string Policy, int Points, string[] Members);
    sealed record Policy(string Code);
    sealed record Note(string When, string Text);
    sealed record Festival(string Missions, string StartDate, string EndDate);
    sealed record Rewards(int Season);

    enum Status { None, Asked, Member }

    /// <summary>Lets the simulated master of a random guild answer all players who want to join. So a player who asks for it does not wait for long.</summary>
    public static void AnswerSomebody(Service service, DateTime now, Random chance)
    {
        string leader = guilds.Value[chance.Next(guilds.Value.Length)].Members[0];
        LetIn(new(service, Find(leader), now));
    }

    public void CatchUp(DateTime at)
    {
        int today = DayOf(at), last = (int?)diary[LastDay] ?? today - FirstDays;
        if (!diary.ContainsKey(LastDay))
        {
            Settle(at);
            diary[Own] = GuildNow;
        }
        for (int day = Math.Max(last + 1, today - MaxDays); day <= today; day++)
        {
            var time = at.AddDays(day - today);
            Live(game.At(time), resident.ChanceAt(time.AddTicks(3)), time);
        }
        diary[LastDay] = Math.Max(last, today);
        if (GuildNow is > 0 and var guild && (int)diary[Own]! != guild) Write(game, resident.ChanceAt(at), "come");
        diary[Own] = GuildNow;
        LetIn(game);
    }

    int GuildNow => game.Ask("GetMyGuildStatus") is var status && (Status)(int)status["status"]! == Status.Member ? (int)status["guild_id"]! : 0;

    static int DayOf(DateTime time) => (int)(time + Japan - DateTime.UnixEpoch).TotalDays;
    static Resident Find(string code) => Array.Find(Resident.All, other => other.Code == code)!;

    /// <summary>Puts a new resident into the guild that the table names. Founds the guild if it does not exist yet.</summary>
    void Settle(DateTime at)
    {
        if (Array.Find(guilds.Value, guild => guild.Members.Contains(resident.Code)) is not { } own) return;
        var first = Find(own.Members[0]);
        var leader = game.Of(first);
        if (first != resident && (int)leader.Ask("GetPlayerStatus")["player_id"]! == 0) new Visit(leader, first, at).Play();
        int policy = Array.FindIndex(policies.Value, policy => policy.Code == own.Policy) + 1;
        if (leader.TryAsk("CreateGuild", new { name = own.Name, description = own.Description, policyId = policy }) is { } founded)
            game.RememberGuild((int)founded["guild_id"]!, own.Points);
        if (first == resident || leader.TryAsk("GetMyGuildRecord") is not { } guild) return;
        game.TryAsk("SendGuildRequest", new { guild_id = (int)guild["guild_id"]! });
        LetIn(leader);
    }

    static void LetIn(Session leader)
    {
        foreach (var request in leader.TryAsk("GetGuildRequests", new { page = 1, ipp = Page })?["guild_requests"]!.AsArray() ?? [])
        {
            var somebody = new { player_id = (int)request!["player_id"]! };
            if (leader.TryAsk("AcceptGuildRequest", somebody) == null) leader.TryAsk("RejectGuildRequest", somebody);
        }
    }

    void Live(Session day, Random chance, DateTime time)
    {
        var status = day.Ask("GetMyGuildStatus");
        switch ((Status)(int)status["status"]!)
        {
            case Status.Member:
                Work(day, chance, time);
                break;
            case Status.Asked when chance.Next(100) < LosesPatience:
                // Forget that this guild was asked, so that the resident can ask it again later. Its master may only have been away.
                if (day.TryAsk("DeleteGuildRequest") != null && diary[Asked] is JsonArray { Count: > 0 } asked) asked.RemoveAt(asked.Count - 1);
                break;
            case Status.None when (bool)status["can_apply"]! && chance.Next(100) < Asks:
                LookForGuild(day, chance);
                break;
        }
    }

    void Work(Session day, Random chance, DateTime time)
    {
        const int MinPoints = 2, MaxPoints = 5, MinCollected = 5, MaxCollected = 40;
        if (chance.Next(100) < MovesOn && !IsLeader(day))
        {
            Write(day, chance, "go");
            day.TryAsk("LeaveGuild");
            return;
        }
        int points = chance.Next(MinPoints, MaxPoints + 1);
        for (int i = 0; i < points; i++) day.TryAsk("ClaimGuildPoint");
        day.TryAsk("DonateGuildPoint", new { point = points });
        var festival = Array.Find(festivals.Value, festival => Period.Of(festival.StartDate, festival.EndDate, (time + Japan).Date).Has((time + Japan).Date));
        if (festival != null) Collect(day, $"{rewards.Value[festival.Missions].Season}", chance.Next(MinCollected, MaxCollected + 1));
        if (chance.Next(100) < Writes) Write(day, chance, festival != null && chance.Next(2) == 0 ? "event" : "day");
    }

    /// <summary>Collects points for the guild's mission during an event. The first member who does so creates the mission for the whole guild.</summary>
    static void Collect(Session day, string season, int points)
    {
        var key = new { type = SR_TYPE_GUILD_MISSION, uniqueKeys = new[] { season } };
        var store = day.Ask("GetResourcesByUniqueKeys", key)["shared_resources"]!.AsArray().FirstOrDefault() ?? day.Ask("CreateResourceWithUniqueKey",
            new { type = SR_TYPE_GUILD_MISSION, uniqueKey = season, resourceValue = SR_GUILD_MISSION_STORE, effectiveSeconds = SR_GUILD_MISSION_SECONDS })["shared_resource"]!;
        day.TryAsk("SendMessage", new { resourceId = (int)store["id"]!, messageValue = $"{SR_MSG_VALUE_GUILD_MISSION},{points}" });
    }

    static bool IsLeader(Session game) => game.TryAsk("GetGuildRequests", new { page = 1, ipp = 1 }) != null;

    void LookForGuild(Session day, Random chance)
    {
        var asked = diary[Asked] as JsonArray ?? [];
        var open = day.Ask("SearchGuilds", new { criteria = new GuildSearchCriteria(), page = 1, ipp = Page })["guilds"]!.AsArray()
            .Where(guild => (bool)guild!["is_recruiting"]! && (int)guild["member_count"]! < (int)guild["member_limit_num"]!
                && !asked.Any(id => (int)id! == (int)guild["guild_id"]!)).ToArray();
        if (open.Length == 0)
        {
            // The resident has asked every guild. Forget this, so that all of them can be asked again. Otherwise guilds would lose members and never get new ones.
            diary.Remove(Asked);
            return;
        }
        var chosen = chance.Next(100) < AsksSmallest ? open.MinBy(guild => (int)guild!["member_count"]!)! : open[chance.Next(open.Length)]!;
        int id = (int)chosen["guild_id"]!;
        asked.Add(id);
        diary[Asked] = asked.DeepClone();
        day.TryAsk("SendGuildRequest", new { guild_id = id });
    }

    /// <summary>Writes a note on the guild's board. Notes that can still be read there are not repeated.</summary>
    static void Write(Session day, Random chance, string occasion)
    {
        var read = day.Ask("GetGuildNotes", new { page = 1, ipp = NotesRead })["guild_notes"]!.AsArray().Select(note => (string)note!["text"]!);
        string[] fresh = [.. notes.Value[occasion].Except(read)];
        if (fresh.Length > 0) day.TryAsk("WriteGuildNote", new { text = fresh[chance.Next(fresh.Length)] });
    }
}
