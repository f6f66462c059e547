/*
 * Plays several devices against one service to check how guilds are founded, joined, led, searched
 * and left, and what their members share. Service.Here is the player that Ask and ErrorOf speak
 * for; As and Try send requests for any device by name. The tests move Now to pass daily limits
 * and waiting times, and call Reopen to see that the state was kept.
 */
using System.Text.Json.Nodes;
using Quorlane.BackendService;

namespace Quorlane.Tests;

/// <summary>Tests guilds in the service.</summary>
public sealed class GuildServiceTests : ServiceTest
{
    /// <summary>
    /// Device names. Each needs CreatePlayer before it can act as a player.
    /// </summary>
    const string Other = "other", Third = "third";
    const string Lamps = """{"name":"灯火部","description":"火の番をします。","policyId":2}""";

    int Here => Id(Service.Here);

    int Id(string device) => (int)As(device, "GetPlayerStatus")["player_id"]!;

    /// <summary>
    /// For requests that should succeed and whose answer is read. Where a refusal is expected, Try
    /// gives its name instead.
    /// </summary>
    JsonNode As(string device, string request, string arguments = "{}")
    {
        var reply = Answer(request, arguments, device);
        return JsonNode.Parse(reply.Body)!;
    }

    /// <summary>Sends a request. Returns the name of the error, or "ok".</summary>
    string Try(string device, string request, string arguments = "{}")
    {
        var reply = Service.Answer(request, arguments, device);
        return reply.IsGood ? "ok" : (string)JsonNode.Parse(reply.Body)!["error_code"]!;
    }

    /// <summary>
    /// Creates the player first for any device but Service.Here. The returned number is what others
    /// need to apply.
    /// </summary>
    int FoundGuild(string device = Service.Here)
    {
        if (device != Service.Here) As(device, "CreatePlayer");
        return (int)As(device, "CreateGuild", Lamps)["guild_id"]!;
    }

    /// <summary>
    /// Works only while Service.Here leads the guild, because the request is accepted from there. A
    /// test in which another device leads has to accept by itself.
    /// </summary>
    void Join(string device, int guild)
    {
        As(device, "CreatePlayer");
        Assert.Equal("ok", Try(device, "SendGuildRequest", $$"""{"guild_id":{{guild}}}"""));
        Assert.Equal("ok", Try(Service.Here, "AcceptGuildRequest", $$"""{"player_id":{{Id(device)}}}"""));
    }

    /// <summary>
    /// Keeps the order of the service's answer, so comparing the text also checks who comes first.
    /// </summary>
    string Members() => string.Join(' ', Ask("GetMyGuildMembers")["members"]!.AsArray().Select(member => $"{member!["player_id"]}"));
    (int Status, int Guild, int Reason) Status(string device) =>
        As(device, "GetMyGuildStatus") is var status ? ((int)status["status"]!, (int)status["guild_id"]!, (int)status["latest_left_reason"]!) : default;

    [Fact]
    public void A_guild_has_what_its_members_have_claimed_and_given()
    {
        Assert.Equal("NOT_GUILD_MEMBER", ErrorOf("ClaimGuildPoint"));
        Assert.Equal(0, (int)Ask("GetMyGuildStatus")["status"]!);
        Ask("CreateGuild", Lamps);
        Assert.Equal("ALREADY_BECOME_GUILD_MEMBER", ErrorOf("CreateGuild", Lamps));
        // Ten claims fit into one day, and the eleventh is refused.
        for (int i = 0; i < 10; i++) Ask("ClaimGuildPoint");
        Assert.Equal("POINT_LIMIT_OVER", ErrorOf("ClaimGuildPoint"));
        // The player holds 10 points, so 11 are too many. A negative gift must not create points
        // either.
        Assert.Equal("INSUFFICIENT_GUILD_POINT", ErrorOf("DonateGuildPoint", """{"point":11}"""));
        Assert.Equal("INSUFFICIENT_GUILD_POINT", ErrorOf("DonateGuildPoint", """{"point":-1}"""));
        Now += TimeSpan.FromDays(5);
        // Adds 5 × 10 points to the first 10. Giving 55 of these 60 leaves 5. The loop moves the
        // clock once more after the last claims, which is why daily_point is 0 below.
        for (int day = 0; day < 5; day++, Now += TimeSpan.FromDays(1))
            for (int i = 0; i < 10; i++) Ask("ClaimGuildPoint");
        Ask("DonateGuildPoint", """{"point":55}""");
        Reopen();
        var guild = Ask("GetMyGuildRecord");
        var status = Ask("GetMyGuildStatus");
        // The guild has 55 points and needs 95 more, so the next rank begins at 150.
        Assert.Equal((55, 2, 95, 12, 1), ((int)guild["point"]!, (int)guild["rank"]!, (int)guild["rest_point_to_next_rank"]!,
            (int)guild["member_limit_num"]!, (int)guild["member_count"]!));
        Assert.Equal((5, 0, 2), ((int)status["point"]!, (int)status["daily_point"]!, (int)status["status"]!));
    }

    [Theory]
    [InlineData(" ", "", 1, "NAME_INVALID")]
    [InlineData("十七文字になるとてもとても長い部の名前", "", 1, "NAME_INVALID")]
    [InlineData("灯火部", "", 0, "POLICY_ID_INVALID")]
    [InlineData("灯火部", "", 99, "POLICY_ID_INVALID")]
    public void What_others_read_is_looked_at_first(string name, string description, int policy, string refusal)
    {
        // The same text serves for founding and for changing a guild, so both must refuse it for
        // the same reason.
        string told = new JsonObject { ["name"] = name, ["description"] = description, ["policyId"] = policy, ["isRecruiting"] = true }.ToJsonString();
        Assert.Equal(refusal, ErrorOf("CreateGuild", told));
        // This also shows that the refused request left no guild behind, since a member cannot
        // found another.
        FoundGuild();
        Assert.Equal(refusal, ErrorOf("UpdateGuild", told));
    }

    [Fact]
    public void Somebody_asks_is_let_in_leads_and_goes()
    {
        int guild = FoundGuild();
        string asked = $$"""{"guild_id":{{guild}}}""";
        As(Other, "CreatePlayer");
        As(Third, "CreatePlayer");
        Assert.Equal("GUILD_NOT_FOUND", Try(Other, "SendGuildRequest", """{"guild_id":99}"""));
        Assert.Equal("ok", Try(Other, "SendGuildRequest", asked));
        Assert.Equal("ALREADY_APPLIED_GUILD_REQUEST", Try(Other, "SendGuildRequest", asked));
        // Status 1 means that a request is pending; the guild is already named, although the
        // player is not a member yet.
        Assert.Equal((1, guild, 0), Status(Other));
        string other = $$"""{"player_id":{{Id(Other)}}}""";
        Assert.Equal("NOT_GUILD_MEMBER", Try(Other, "AcceptGuildRequest", other));
        // Once the request is withdrawn, the leader has nothing left to accept.
        Assert.Equal("ok", Try(Other, "DeleteGuildRequest"));
        Assert.Equal("GUILD_REQUEST_NOT_FOUND", ErrorOf("AcceptGuildRequest", other));
        Join(Other, guild);
        Assert.Equal("NOT_GUILD_MASTER", Try(Other, "ResignGuildMaster"));
        // Gives the two members different joining times, so that their order is settled.
        Now += TimeSpan.FromSeconds(1);
        Join(Third, guild);
        Assert.Equal($"{Here} {Id(Other)} {Id(Third)}", Members());
        // A leader can neither leave nor expel himself; he has to hand over the guild first.
        Assert.Equal("NOW_GUILD_MASTER", ErrorOf("LeaveGuild"));
        Assert.Equal("CAN_NOT_DELETE_SELF", ErrorOf("DeleteGuildMember", $$"""{"player_id":{{Here}}}"""));

        Ask("DeleteGuildMember", $$"""{"player_id":{{Id(Third)}}}""");
        // The last number tells how the player left: 1 after being expelled, 4 after the guild was
        // deleted.
        Assert.Equal((0, 0, 1), Status(Third));
        Assert.Equal("TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD", Try(Third, "SendGuildRequest", asked));
        Ask("ResignGuildMaster");
        // Other now leads and moves to the front, although Here founded the guild.
        Assert.Equal($"{Id(Other)} {Here}", Members());
        Ask("LeaveGuild");
        // Leaving by choice also starts a waiting time, and it holds for founding as well as for
        // applying.
        Assert.Equal("TOO_SHORT_SINCE_LEFT_FROM_GUILD", ErrorOf("CreateGuild", Lamps));
        Assert.Equal("LAST_GUILD_MEMBER", Try(Other, "ResignGuildMaster"));
        // One day is enough to end both waiting times.
        Now += TimeSpan.FromDays(1);
        Reopen();
        Assert.Equal("ok", Try(Third, "SendGuildRequest", asked));
        Assert.Equal("ok", Try(Other, "DeleteGuild"));
        Assert.Equal((0, 0, 4), Status(Other));
        // Deleting the guild also ends Third's open request, so the status falls back to 0. The
        // reason stays 1, because Third was expelled earlier and never joined again.
        Assert.Equal((0, 0, 1), Status(Third));
        Assert.Equal("ok", Try(Third, "CreateGuild", Lamps));
    }

    [Fact]
    public void Guilds_are_found_by_a_part_of_their_name_and_take_only_so_many()
    {
        int guild = FoundGuild(Other);
        // The outer braces belong to the JSON and the inner two pairs insert the text. Thus
        // "PolicyId":2 becomes {"PolicyId":2}, and an empty text becomes {}, which sets no
        // condition.
        int Search(string criteria) => Ask("SearchGuilds", $$"""{"criteria":{{{criteria}}},"page":1,"ipp":30}""")["guilds"]!.AsArray().Count;
        Assert.Equal((1, 0, 1, 0), (Search("\"Name\":\"火\""), Search("\"Name\":\"水\""), Search("\"PolicyId\":2"), Search("\"PolicyId\":1")));
        // Nine members and the leader make ten, which fills a guild that has no points yet.
        for (int i = 0; i < 9; i++)
        {
            As($"{i}", "CreatePlayer");
            As($"{i}", "SendGuildRequest", $$"""{"guild_id":{{guild}}}""");
            Assert.Equal("ok", Try(Other, "AcceptGuildRequest", $$"""{"player_id":{{Id($"{i}")}}}"""));
        }
        Assert.Equal("GUILD_MEMBER_LIMIT_EXCEEDED", ErrorOf("SendGuildRequest", $$"""{"guild_id":{{guild}}}"""));
        // The guild is still full, but the refusal changes, so the stop on recruiting is looked at
        // before the number of members.
        Try(Other, "UpdateGuild", """{"name":"水門部","description":"","policyId":1,"isRecruiting":false}""");
        Assert.Equal("GUILD_RECRUIT_STATUS_IS_STOPPED", ErrorOf("SendGuildRequest", $$"""{"guild_id":{{guild}}}"""));
        Assert.Equal("水門部", (string)Ask("SearchGuilds", """{"criteria":{"Name":"水"},"page":1,"ipp":30}""")["guilds"]![0]!["name"]!);
        // Marks the leader's device as moved directly in the database. The guild then no longer
        // appears, even in a search without conditions.
        Service.Data.Run("UPDATE devices SET has_moved = 1 WHERE name = ?1", Other);
        Assert.Equal(0, Search(""));
    }

    [Fact]
    public void Members_write_to_each_other_and_nobody_else_reads_it()
    {
        As(Other, "CreatePlayer");
        FoundGuild();
        // Notes show the name from the player's saved public data, so it has to be saved before
        // the note is read.
        Ask("SavePlayerData", """{"data":{"public_data":{"name":"ボタン"}},"inventoryIds":[]}""");
        Ask("WriteGuildNote", """{"text":"おはようございます"}""");
        Assert.Equal("DESCRIPTION_INVALID", ErrorOf("WriteGuildNote", """{"text":" "}"""));
        var note = Ask("GetGuildNotes", """{"page":1,"ipp":30}""")["guild_notes"]![0]!;
        Assert.Equal(("ボタン", "おはようございます"), ((string)note["name"]!, (string)note["text"]!));
        Assert.Equal("NOT_GUILD_MEMBER", Try(Other, "GetGuildNotes", """{"page":1,"ipp":30}"""));
    }

    /// <summary>Each guild has its own store of points for an event, although all guilds use the same key for it.</summary>
    [Fact]
    public void What_a_guild_collects_for_an_event_is_its_own()
    {
        // The key 101 is the same for both guilds; only the guild of the player who asks tells the
        // stores apart.
        const string Season = """{"type":1002,"uniqueKey":"101","resourceValue":"2000000000","effectiveSeconds":600}""", Key = """{"type":1002,"uniqueKeys":["101"]}""";
        Assert.Equal("NOT_GUILD_MEMBER", ErrorOf("CreateResourceWithUniqueKey", Season));
        FoundGuild();
        FoundGuild(Other);
        int own = (int)Ask("CreateResourceWithUniqueKey", Season)["shared_resource"]!["id"]!;
        Assert.Equal("ALREADY_CREATED_SHARED_RESOURCE", ErrorOf("CreateResourceWithUniqueKey", Season));
        // Other's guild sees nothing under this key, although the store of the first guild exists.
        Assert.Empty(As(Other, "GetResourcesByUniqueKeys", Key)["shared_resources"]!.AsArray());
        string points = $$"""{"resourceId":{{own}},"messageValue":"send_count,30"}""";
        // Even with the right id, a member of another guild is told that there is no such store.
        Assert.Equal("SHARED_RESOURCE_NOT_FOUND", Try(Other, "SendMessage", points));
        Ask("SendMessage", points);
        // 2000000000 - 30 = 1999999970: the value counts down, and the refused message took
        // nothing.
        Assert.Equal("1999999970", (string)Ask("GetResourcesByUniqueKeys", Key)["shared_resources"]![0]!["value"]!);
    }
}
