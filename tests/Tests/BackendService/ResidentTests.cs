/*
 * Drives the simulated players of Residents against the real service, with a clock that the test
 * moves by hand. A test sets Now forward, calls LetThemPlay until nobody is due, and then asks the
 * service, as the test's own player, what has changed. Residents and the test share the one
 * service and its database, so everything is checked through replies and not through the state of
 * Residents. The simulation involves chance, so most numbers are checked as ranges.
 */
using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.BackendService.Town;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.Tests;

/// <summary>Tests the players that the service simulates.</summary>
public sealed class ResidentTests : ServiceTest
{
    /// <summary>
    /// The criteria name a key but no bounds, so the search does not narrow the level. The names
    /// decide which sections come back in player_data.
    /// </summary>
    const string All = """{"criteria":{"Key":"public_data_home_level"},"names":["public_data"],"order":8,"page":1,"ipp":100}""";
    const string Page = """{"page":1,"ipp":100}""";

    Residents residents;

    /// <summary>
    /// The constructor of the base class runs first, so the service is already open and the test's
    /// player exists.
    /// </summary>
    public ResidentTests() => residents = new(Service);

    /// <summary>
    /// Each use sends the search again and shows the players at that moment. To compare with an
    /// earlier state, copy the values before the clock moves.
    /// </summary>
    JsonArray Others => Ask("SearchForPlayer", All)["players"]!.AsArray();
    int Count(string request) => (int)Ask(request, Page)["count"]!;

    /// <summary>
    /// Ends only when nobody is due at the present Now. The clock stands still in the loop, so
    /// LetOnePlay must put off the next turn of whoever has played, or the loop would never end.
    /// </summary>
    void LetThemPlay()
    {
        while (residents.IsOneDue) residents.LetOnePlay();
    }

    /// <summary>
    /// In this kind of string two braces in a row mark an inserted value. The space keeps the
    /// closing braces of the JSON apart; without it the text would not compile.
    /// </summary>
    void SaveAtLevel(int level) => Ask("SavePlayerData", $$"""{"data":{"public_data":{"home_level":{{level}}} },"inventoryIds":[]}""");

    [Fact]
    public void Each_has_a_name_and_a_character_that_the_game_can_read()
    {
        LetThemPlay();
        Assert.InRange(Others.Count, 30, 100);
        // The number of different names must equal the number of players, so one shared name fails
        // the test.
        Assert.Equal(Others.Count, Others.Select(player => (string)player!["player_data"]!["public_data"]!["name"]!).Distinct().Count());
        Assert.All(Others, player =>
        {
            var shown = player!["player_data"]!["public_data"]!;
            var character = Adventurer.Read(shown["data"]!.ToJsonString(), 1);
            Assert.True(character != null, shown.ToJsonString());
            Assert.Equal((int)shown["data"]!["Level"]!, character.Level);
            Assert.InRange(((string)shown["name"]!).Length, 1, 10);
            // Index 0 passes without a row in the table. Any other index must lead to an existing
            // title.
            Assert.True((int)shown["title_index"]! == 0 || MasterTables.Shared.Row<xd.XTitle.DataInfo>((uint)shown["title_index"]!) != null);
            // The last visit may lie up to a day before Now, but not after it.
            Assert.InRange((long)player["updated_at"]!, new DateTimeOffset(Now.AddDays(-1)).ToUnixTimeSeconds(), new DateTimeOffset(Now).ToUnixTimeSeconds());
        });
    }

    [Fact]
    public void They_look_in_again_after_hours_and_keep_company_with_everybody_for_years()
    {
        // Copies the levels into an array, so that a sum taken now can be compared after the clock
        // has moved.
        int[] Levels() => [.. Others.Select(player => (int)player!["player_data"]!["public_data"]!["home_level"]!)];
        LetThemPlay();
        int first = Levels().Sum();
        // Sorted, so that only the times count and not the order in which the search returns the
        // players.
        string Times() => string.Join(' ', Others.Select(player => $"{player!["updated_at"]}").Order());
        string times = Times();
        // A new Residents on the same service stands for a restart. It must learn from the stored
        // data that nobody is due; if it let everybody play at once, the times would change.
        residents = new(Service);
        LetThemPlay();
        Assert.Equal(times, Times());
        Now += TimeSpan.FromDays(30);
        LetThemPlay();
        // In 30 days the players must gain one to three levels on average. With 50 players, the
        // sum must rise by 50 to 150.
        Assert.InRange(Levels().Sum(), first + Others.Count, first + 3 * Others.Count);
        Now += TimeSpan.FromDays(365);
        LetThemPlay();
        // Around each level there must be at least one player within 12 levels, but no more than
        // half of all. For level 30 this counts the levels 18 to 42.
        foreach (int level in (int[])[1, 5, 10, 30, 60, 100, 150]) Assert.InRange(Levels().Count(other => Math.Abs(other - level) <= 12), 1, Others.Count / 2);
    }

    [Fact]
    public void Most_accept_to_be_friends_and_some_ask_by_themselves()
    {
        LetThemPlay();
        Ask("SetFriendsLimit", """{"friendLimit":100}""");
        foreach (var player in Others) Ask("SendFriendRequest", $$"""{"id":{{player!["player_id"]}},"autoAcception":true}""");
        // Counted before the clock moves, as the base for the shares below. If 40 requests are
        // open here, 1 to 10 must still be open a day later, and 20 to 38 friends must be there.
        int asked = Count("GetSentRequests");
        Now += TimeSpan.FromDays(1);
        LetThemPlay();
        // Some simulated players never answer a request.
        Assert.InRange(Count("GetSentRequests"), 1, asked / 4);
        Assert.InRange(Count("GetFriends"), asked / 2, asked - 2);

        // Friends take the player's character into their dungeons, and send points for it.
        SaveAtLevel(10);
        Now += TimeSpan.FromDays(1);
        LetThemPlay();
        var messages = Ask("GetMessageQueues", """{"criteria":{"Label":1},"ipp":100}""")["message_queues"]!.AsArray();
        // Needed because a check of all messages also passes when there are none.
        Assert.NotEmpty(messages);
        // Friends can also tell of discovered dungeons in the same queue, so those messages are
        // left out before the kind is compared.
        Assert.All(messages.Where(message => (string?)message!["message"]!["kind"] != SkConst.IM_KIND_FRIEND_DUNGEON_DISCOVERED),
            message => Assert.Equal((SkConst.IM_KIND_GUEST_WORKER_POINT, 10), ((string)message!["message"]!["kind"]!, (int)message["message"]!["int_val1"]!)));
    }

    /// <summary>Players hear of secret places only when they have the level to go there.</summary>
    [Fact]
    public void They_look_for_secret_places_and_tell_others_of_them()
    {
        const int Open = 10;
        var places = new[] { "COURTYARD", "SHORTCUT" }.Select(code => (int)MasterTables.Shared.Key<world.area.Index>(code)).ToArray();
        string wishes = string.Join(',', places.Select(place => $$"""{"area_index":{{place}},"item_index":1}"""));
        // Plays the given days in steps of six hours and returns the place from each message
        // received. The clock is not set back, so a second call goes on where the first ended.
        int[] PlacesHeardWithin(int days, int level)
        {
            // The key is the message's id, so a message that is returned in several rounds counts
            // once.
            var heard = new Dictionary<int, int>();
            for (int quarter = 0; quarter < 4 * days; quarter++, Now += TimeSpan.FromHours(6))
            {
                // Goes to the service directly. Ask would add two interrupted attempts and
                // comparisons of all rows to each of these many requests.
                Service.Answer("SavePlayerData",
                    $$$"""{"data":{"public_data":{"home_level":{{{level}}} },"friend_dungeon":{"attention_list":[{{{wishes}}}]} },"inventoryIds":[]}""");
                LetThemPlay();
                foreach (var message in JsonNode.Parse(Service.Answer("GetMessageQueues", """{"criteria":{"Label":1},"ipp":1000}""").Body)!["message_queues"]!.AsArray())
                    if ((string?)message!["message"]!["kind"] == SkConst.IM_KIND_FRIEND_DUNGEON_DISCOVERED) heard[(int)message["id"]!] = (int)message["message"]!["int_val1"]!;
            }
            return [.. heard.Values];
        }
        // One level below the limit nothing may be heard, even with the wishes saved. The same
        // wishes at the limit must bring messages.
        Assert.Empty(PlacesHeardWithin(2, Open - 1));
        var heard = PlacesHeardWithin(4, Open);
        Assert.InRange(heard.Length, 3, 20);
        // The first set is the permitted one: each place heard of must be among those wished for,
        // but not every wish must be fulfilled.
        Assert.Subset(places.ToHashSet(), heard.ToHashSet());
        // The same search with another section in the reply, to read the wishes that the players
        // themselves have saved.
        var wished = Ask("SearchForPlayer", All.Replace("[\"public_data\"]", "[\"friend_dungeon\"]"))["players"]!.AsArray()
            .SelectMany(player => player!["player_data"]!["friend_dungeon"]!["attention_list"]!.AsArray()).ToList();
        Assert.NotEmpty(wished);
        Assert.All(wished, wish => Assert.True(places.Contains((int)wish!["area_index"]!) && MasterTables.Shared.Row<dg.item.DataInfo>((uint)wish["item_index"]!) != null));
    }

    [Fact]
    public void Whoever_plays_a_lot_is_asked_by_people_of_the_same_level_and_by_nobody_twice()
    {
        LetThemPlay();
        var askers = new List<int>();
        for (int quarter = 0; quarter < 4 * 7; quarter++)
        {
            Now += TimeSpan.FromHours(6);
            // Saved again in each of the 28 rounds, so the service sees a player who was active
            // just before the others play.
            SaveAtLevel(10);
            LetThemPlay();
            foreach (var request in Ask("GetReceivedRequests", Page)["friend_requests"]!.AsArray())
            {
                askers.Add((int)request!["player"]!["id"]!);
                // Refused at once, so that the list is free for new requests. If the same player
                // asked again, the id would be added twice and the last check would fail.
                Ask("RefuseFriendRequest", $$"""{"id":{{askers[^1]}}}""");
            }
        }
        Assert.InRange(askers.Count, 3, 20);
        Assert.Equal(askers.Count, askers.Distinct().Count());
    }

    /// <summary>
    /// In the third case the call lasts 24 hours but the others play only after 72. They must still
    /// have come to the rescue, although the call has run out by then.
    /// </summary>
    [Theory]
    [InlineData(5, 23)]
    [InlineData(44, 8)]
    [InlineData(44, 72)]
    public void They_find_whoever_has_fallen_and_closed_the_game(int difficulty, int hours)
    {
        const int Falls = 8, Day = 24 * 60 * 60;
        int found = 0;
        for (int i = 0; i < Falls; i++, Now += TimeSpan.FromHours(5))
        {
            LetThemPlay();
            int call = (int)Ask("CreateResource",
                $$"""{"type":{{SkConst.SR_TYPE_RESCUE}},"resourceValue":"{{SkConst.SR_VALUE_OPEN}}","effectiveSeconds":{{Day}}}""")["shared_resource"]!["id"]!;
            // Taken before the clock moves, so the saved request begins and ends together with the
            // shared resource.
            long now = new DateTimeOffset(Now).ToUnixTimeSeconds();
            Ask("SavePlayerData", $$$"""
                {"data":{"rescue_request":{"state":1,"rescue_id":{{{call}}},"created_at":{{{now}}},"expired_at":{{{now + Day}}},"difficulty":{{{difficulty}}}}},"inventoryIds":[]}
                """);
            // The test's player sends nothing in these hours, as if the game were closed.
            Now += TimeSpan.FromHours(hours);
            LetThemPlay();
            // The messages of earlier falls may still be in the queue, so the number of this call
            // must match too.
            if (Ask("GetMessageQueues", """{"criteria":{"Label":1},"ipp":1000}""")["message_queues"]!.AsArray().Any(message =>
                (string?)message!["message"]!["kind"] == SkConst.IM_KIND_SUCCEED_RESCUING && (int)message["message"]!["int_val1"]! == call)) found++;
        }
        // At most one of the eight calls may stay without help.
        Assert.InRange(found, Falls - 1, Falls);
    }

    [Fact]
    public void They_try_again_later_when_the_service_cannot_answer()
    {
        // The hook throws wherever it is called, so the requests of the simulated players fail.
        // The loop in the next step must end all the same, which means that a failed turn is also
        // put off.
        Service.TestHook = _ => throw new RefusedException("INTERNAL_SERVER_ERROR");
        LetThemPlay();
        Service.TestHook = null;
        Assert.Empty(Others);
        Now += TimeSpan.FromDays(1);
        LetThemPlay();
        Assert.NotEmpty(Others);
    }

    /// <summary>A player who calls for rescue must get help soon.</summary>
    [Fact]
    public void They_call_for_help_and_come_to_the_rescue()
    {
        LetThemPlay();
        Now += TimeSpan.FromDays(3);
        LetThemPlay();
        var calls = new List<int>();
        // Takes 24 samples, one per hour, because the number of waiting players changes during the
        // day.
        for (int hour = 0; hour < 24; hour++)
        {
            Now += TimeSpan.FromHours(1);
            LetThemPlay();
            var waiting = Ask("SearchForPlayer",
                """{"criteria":{"Key":"rescue_request_difficulty","From":0},"names":["public_data","rescue_request"],"order":8,"page":1,"ipp":100}""")["players"]!.AsArray();
            Assert.All(waiting, player => Assert.InRange((int)player!["player_data"]!["public_data"]!["home_level"]!, 10, 200));
            Assert.All(waiting, player => Assert.Equal(0, CycleOf((uint)player!["player_data"]!["rescue_request"]!["dungeon_index"]!)));
            calls.Add(waiting.Count);
        }
        // On average, at least three players must wait for rescue, but at most a third of all. Players who wait cannot help others.
        Assert.InRange(calls.Average(), 3, Others.Count / 3);

        var open = Ask("CreateResource", """{"type":1001,"resourceValue":"0","effectiveSeconds":86400}""")["shared_resource"]!;
        Ask("SavePlayerData", $$"""
            {"data":{"rescue_request":{"state":1,"difficulty":45,"rescue_id":{{open["id"]}},"created_at":{{open["created_at"]}},"expired_at":{{open["expired_at"]}} } },
            "inventoryIds":[]}
            """);
        int minutes = 0;
        // Looks every three minutes. The limit is checked before each step, so there are at most
        // 30 rounds. An empty queue gives null, and the loop goes on.
        for (string? kind = null; kind != SkConst.IM_KIND_SUCCEED_RESCUING; minutes += 3)
        {
            Assert.True(minutes < 90, "Nobody comes.");
            Now += TimeSpan.FromMinutes(3);
            LetThemPlay();
            kind = (string?)Ask("GetMessageQueues", """{"criteria":{"Label":1},"ipp":100}""")["message_queues"]!.AsArray().LastOrDefault()?["message"]!["kind"];
        }

        // No simulated player waits for rescue in an area that is closed on some days.
        static int CycleOf(uint dungeon) => MasterTables.Shared.Row<world.area.DataInfo>(MasterTables.Shared.Row<dg.dungeon.DataInfo>(dungeon)!.AreaId)!.Cycle;
    }

    JsonArray Guilds => Ask("SearchGuilds", """{"criteria":{},"page":1,"ipp":100}""")["guilds"]!.AsArray();

    /// <summary>The guilds of simulated players continue while the player does not play for a week.</summary>
    [Fact]
    public void Their_guilds_live_and_take_new_members()
    {
        LetThemPlay();
        Assert.InRange(Guilds.Count, 6, 20);
        Assert.All(Guilds, guild => Assert.Contains(Others, player => (int)player!["player_id"]! == (int)guild!["master_player_id"]!));
        // Keeps the points as plain numbers, because Guilds asks again on each use.
        var before = Guilds.ToDictionary(guild => (int)guild!["guild_id"]!, guild => (int)guild!["point"]!);
        int members = Guilds.Sum(guild => (int)guild!["member_count"]!);
        Now += TimeSpan.FromDays(7);
        LetThemPlay();
        // A guild must gain at least 14 points in the week, and at most 35 for each place it has:
        // 350 with ten places. The lookup throws for an unknown guild, so no new one may appear in
        // this week.
        Assert.All(Guilds, guild => Assert.InRange((int)guild!["point"]! - before[(int)guild["guild_id"]!], 7 * 2, 7 * 5 * (int)guild["member_limit_num"]!));
        // All guilds together may lose up to five members, and cannot have more members than there
        // are players.
        Assert.InRange(Guilds.Sum(guild => (int)guild!["member_count"]!), members - 5, Others.Count);

        // A new guild soon gets requests from players who want to join. A player who asks to join a guild soon gets an answer.
        Ask("CreateGuild", """{"name":"灯火部","description":"","policyId":1}""");
        Now += TimeSpan.FromDays(3);
        LetThemPlay();
        Assert.NotEmpty(Ask("GetGuildRequests", Page)["guild_requests"]!.AsArray());
        // The player gives up the own guild before asking to join another one.
        Ask("DeleteGuild");
        Now += TimeSpan.FromDays(1);
        Ask("SendGuildRequest", $$"""{"guild_id":{{before.Keys.First()}}}""");
        int minutes = 0;
        // Waits for status 2 in steps of three minutes, for at most 60 rounds.
        for (; (int)Ask("GetMyGuildStatus")["status"]! != 2; minutes += 3)
        {
            Assert.True(minutes < 180, "Nobody answers.");
            Now += TimeSpan.FromMinutes(3);
            LetThemPlay();
        }
        string[] notes = [.. Ask("GetGuildNotes", Page)["guild_notes"]!.AsArray().Select(note => (string)note!["text"]!)];
        // There must be at least four notes and no two alike. If not, the failure shows them all.
        Assert.True(notes.Length > 3 && notes.Distinct().Count() == notes.Length, string.Join('\n', notes));
    }
}
