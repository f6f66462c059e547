/*
 * Checks the sections of UiaPlayer in three ways. First, a change to each section is saved to a
 * database file, the game is started anew and the section is compared with what was sent. Second,
 * small helpers play a short story on one section and return the outcome as a text or number,
 * which the table Rules compares with the expected one. Third, the daily shop and the records of
 * other players are built from hand-made JSON, some of it damaged. The helpers share the player in
 * UiaData.Instance and move its clock with LetTimePass.
 */
using System.Reflection;
using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.PlayerData;
using Quorlane.GameCore;
using GameData = Quorlane.Client.GameData;
using static Quorlane.Records.Const;

namespace Quorlane.Tests;

/// <summary>Tests each section of the player's record: that its changes are saved, and that it follows its rules.</summary>
public sealed class RecordSectionTests : GameDataTest
{
    const dg.dungeon.Index Tower = (dg.dungeon.Index)DungeonIndex.D01050;
    const int Day = 24 * 60 * 60;

    static UiaPlayer Own => UiaData.Instance.Player;

    /// <summary>
    /// Moves the game's clock by its offset to the server, so days pass without waiting. The offset
    /// adds up over the calls within a test.
    /// </summary>
    static void LetTimePass(int seconds) => UiaData.Instance.BrennikTimeOffset += seconds;
    static SkJsonNode Json(string json) => SkJsonNode.Parse(json);
    /// <summary>
    /// The shared resource expires one day after the game's present time, which the rules about a
    /// waiting party rely on. Three braces mark the inserted values because the JSON itself ends
    /// with two.
    /// </summary>
    static SkJsonNode Resource(int id) => Json($$$"""{"shared_resource":{"id":{{{id}}},"expired_at":{{{SkUtil.ToUnixTime(GameData.GetNow().AddDays(1))}}}}}""");
    /// <summary>
    /// The message carries the game's time, so messages sent with LetTimePass between them have an
    /// order.
    /// </summary>
    static SkMessageQueue Message(int player) =>
        new SkJsonNode(new JsonObject { ["from_player_id"] = player, ["created_at"] = SkUtil.ToUnixTime(GameData.GetNow()) }).As<SkMessageQueue>();
    static UiaOtherPlayer Somebody(int player) => SkUtil.CreateNpc(player, "ハル", 7, (dg.creature.Index)CreatureIndex.PRIEST_04_01, 10);

    /// <summary>
    /// Puts the party into the state of waiting for rescue, under the rescue number 5.
    /// </summary>
    static void Fall() => Own.RescueRequest.SetRescueInfo(new() { dungeonIndex = DungeonIndex.D01050, deadFloorIndex = 3, restCount = 1 }, Resource(5));

    /// <summary>
    /// One change for each section, under the name of the section. An action must touch no other
    /// section, since the test expects a single changed one. A new section of UiaPlayer needs an
    /// entry here, or the comparison of names fails.
    /// </summary>
    static readonly Dictionary<string, Action> changes = new()
    {
        ["base"] = () => Own.Base["key"] = "値",
        ["player_main"] = () => Own.Stamina.AddStamina(7),
        ["rescue_request"] = Fall,
        ["rescue_request_history"] = () =>
        {
            // The record has to exist before a worker can be added to it. Player 8 is marked as
            // successful, which the end of the test reads back.
            Own.RescueRequestHistory.Add(Resource(5));
            Own.RescueRequestHistory.GetRecord(5)!.AddWorker(Message(8), true);
        },
        ["rescue_work_history"] = () => Own.RescueWorkHistory.Add(Own.GetMyRescueCall()),
        ["present_received_history"] = () => Own.PresentReceivedHistory.Add(Json("""[{"id":"4","item_name":"12__x__y","item_value":2,"received_at":0}]""")),
        ["public_data"] = () => { Own.PublicData.Name = "ミナト"; Own.PublicData.ProfileText = "\"こんにちは\""; },
        ["daily_shop"] = () => Own.DailyShop.Renew(),
        ["dungeon_guest"] = () =>
        {
            // Both parts of the section are filled: the list of helpers and the last guest for
            // this dungeon.
            Own.DungeonGuest.AddHistory(8);
            Own.DungeonGuest.SetLastUsedGuest(Tower, Somebody(8));
        },
        ["restructure"] = () => Own.Restructure.AddGuestPoint(new() { IntVal1 = 10, IntVal2 = 1005 }),
        ["mission"] = () => Own.Mission.Renew(),
        ["rescue_call"] = () => Own.RescueCall.TouchLastUpdated(),
        ["player_team"] = () => Own.PlayerTeam.SetName(10, "赤組"),
        ["player_item_bag"] = () => Own.PlayerItemBag.SetName(1, "薬"),
        ["friend_dungeon"] = () => Own.FriendDungeon.AddDiscoveredArea(8, 3, GameData.GetNow()),
        ["template"] = () =>
        {
            Own.PlayerTemplate.SetRedrawGachaResult(3, [], 99);
            Own.PlayerTemplate.SetFixDate(3);
        },
        ["special_event"] = () =>
        {
            Own.SpecialEvent.Records.Add(new(4, GameData.GetNow()));
            Own.SpecialEvent.GetEventRecord(4)!.IncrementCount(7);
        },
        ["restriction_dungeon"] = () => Own.RestrictionDungeon.IncrementEnteringInfo(Tower),
    };

    [Fact]
    public void What_changes_is_the_same_after_a_new_start()
    {
        // The names are read from the attributes on the properties, so a section that is missing
        // in PD_NAMES_CS or in the table of changes is noticed.
        var sections = typeof(UiaPlayer).GetProperties().Select(place => place.GetCustomAttribute<SectionAttribute>()?.Name).OfType<string>().Order().ToList();
        Assert.Equal(sections, SkConst.PD_NAMES_CS.Order());
        Assert.Equal(sections, changes.Keys.Order());
        WithFile(() =>
        {
            // Let a party wait for rescue. Otherwise the section with the call would be reset.
            string folder = EntryPoints.Core.Runs.Folder = Path.GetDirectoryName(SkData.File)!;
            File.WriteAllText(Path.Combine(folder, "party0.run"), "");
            EntryPoints.Core.Player.Parties.All[0].Status = PartyUnitPlayingStatus.Request;
            EntryPoints.Core.Player.Parties.All[0].Dungeon = "D01050";
            foreach (var (name, change) in changes)
            {
                change();
                // The changes are collected before saving, because afterwards the section no
                // longer counts as changed.
                var changed = Own.ToKeyValueDict();
                Assert.Equal(name, Assert.Single(changed).Key);
                WaitForSuccess(UiaData.Instance.SaveGameDataJSONtoServer());

                // Closing and opening the database, then signing in and loading again, acts as a
                // new start. What is read next must come from the file and not from memory.
                SkData.Close();
                SkData.Open();
                UiaData.Instance.UseBrennik(true);
                WaitForSuccess(UiaData.Instance.Init1());
                // A freshly loaded record must not differ from the saved one, or the game would
                // send sections again that nobody has touched.
                Assert.Empty(Own.ToKeyValueDict());
                var place = typeof(UiaPlayer).GetProperties().Single(property => property.GetCustomAttribute<SectionAttribute>()?.Name == name);
                Assert.Equal(changed[name].ToJsonString(), SkJson.Write(place.GetValue(Own)!).ToJsonString());
            }
            Assert.Equal("8 True", string.Join(' ', Own.RescueRequestHistory.GetRecord(5)!.Workers.Select(worker => $"{worker.PlayerId} {worker.Succeed}")));
            // Values in a tuple are read from left to right. The first call returns the guest and
            // also uses it up, so the second call gives null.
            Assert.Equal(("ハル", true, null), (Own.DungeonGuest.GetLastUsedGuest(Tower)?.PublicData.Name, Own.RescueRequest.IsWait, Own.DungeonGuest.GetLastUsedGuest(Tower)));
        });
    }

    /// <summary>At the title, the record is empty until the player enters the game. It must not be saved like this.</summary>
    [Fact]
    public void Whoever_closes_the_game_at_the_title_after_a_refused_save_loses_nothing() => WithFile(() =>
    {
        // This change is still unsaved when the server refuses. The check for the title then
        // empties the record in memory, and destroying the object plays the closing of the game.
        Own.PlayerTeam.SetName(0, "赤組");
        Requests.Running!.TestHook = _ => throw new RefusedException("UNSUPPORTED_API_CALLED");
        Assert.NotNull(WaitFor(UiaData.Instance.SaveGameDataJSONtoServer()).Error);
        Requests.Running!.TestHook = null;
        WaitForSuccess(UiaData.Instance.CheckPlayerStatusForTitle());
        UiaData.Instance.Object.DestroyNow();
        SkData.Open();
        SkData.Finish();
        // The maximum of 30 comes from Begin in WithFile. An empty record written at the end would
        // have replaced it.
        Assert.Contains("\"max\":30", Requests.Running!.Answer("LoadPlayerData", """{"names":["player_main"]}""").Body);
    });

    /// <summary>Runs a test with a database in a file. The database contains a player with a name.</summary>
    static void WithFile(Action play)
    {
        // The path must be set before the database opens. The player is registered, begun and
        // saved first, so that each test starts from a record that the server already has.
        string folder = Directory.CreateTempSubdirectory("record").FullName;
        SkData.File = Path.Combine(folder, "quorlane.db");
        try
        {
            SkData.Open();
            UiaData.Instance.sk.RegistBrennik();
            Own.Begin(30, 1, "名なし");
            WaitForSuccess(UiaData.Instance.SaveGameDataJSONtoServer());
            play();
        }
        finally
        {
            // The file is closed before its folder goes, since an open file can block the
            // deletion. The path is static and returns to the database in memory for the tests
            // that follow.
            SkData.Close();
            SkData.File = SkData.Memory;
            Directory.Delete(folder, recursive: true);
        }
    }

    static string Join<T>(IEnumerable<T> values) => string.Join(' ', values);

    /// <summary>
    /// Each request is one second younger than the last, and the list comes back with the newest
    /// first. After 1, 2, 3, 4 the oldest is gone: "4 3 2". Posting 1 again after 2 moves it to the
    /// front without listing it twice.
    /// </summary>
    static string Post(params int[] ids)
    {
        foreach (int id in ids)
        {
            Own.RescueRequestHistory.Add(Resource(id));
            LetTimePass(1);
        }
        return Join(Own.RescueRequestHistory.Records.Select(record => record.RescueId));
    }

    /// <summary>Adds players who have tried to rescue the party, and returns those that the game keeps.</summary>
    /// <param name="players">The numbers of the players. The number of a player who has succeeded is negative.</param>
    static string Rescuers(params int[] players)
    {
        // The call 7, 8, 9, -10 gives "10 7 8": the successful player leads, the others follow by
        // time, and 9 no longer fits. In 7, 8, -7 the second message of player 7 joins the first.
        Own.RescueRequestHistory.Add(Resource(1));
        var record = Own.RescueRequestHistory.GetRecord(1)!;
        foreach (int player in players)
        {
            record.AddWorker(Message(Math.Abs(player)), player < 0);
            LetTimePass(1);
        }
        return Join(record.GetWorkersPlayerIds());
    }

    /// <summary>
    /// The presents are numbered by their place in the text. With "2026-03-01 2026-01-01 soon
    /// 2026-02-01", number 3 has no readable date and drops out, and the rest are sorted by date as
    /// "2 4 1".
    /// </summary>
    static string Presents(string dates)
    {
        int id = 0;
        Own.PresentReceivedHistory.Add(
            new SkJsonNode(new JsonArray([.. dates.Split(' ').Select(date => new JsonObject { ["id"] = ++id, ["item_name"] = "x", ["received_at"] = date })])));
        return Join(Own.PresentReceivedHistory.Records.Select(present => present.Id));
    }

    /// <summary>
    /// The history is not cut at every step over ten: 11 helpers stay 11, but the twelfth cuts the
    /// list back to 10.
    /// </summary>
    static int Guests(int count)
    {
        for (int i = 0; i < count; i++) Own.DungeonGuest.AddHistory(i);
        return Own.DungeonGuest.History.Count;
    }

    /// <param name="steps">What happens: + enters the dungeon, - turns back before it, 0 pays for another day, and any other sign lets a night pass.</param>
    static string Entries(string steps)
    {
        // "+--+" ends at 1, because the second step back stays at zero instead of reaching -1.
        // "+++0+" counts three, starts over and counts one.
        foreach (char step in steps)
        {
            if (step == '+') Own.RestrictionDungeon.IncrementEnteringInfo(Tower);
            else if (step == '-') Own.RestrictionDungeon.DecrementEnteringInfo(Tower);
            else if (step == '0') Own.RestrictionDungeon.ResetEnteringInfo(Tower);
            else LetTimePass(Day);
        }
        // The count is read before Renew, which may clear the old entries. Renew returns True
        // after "++ ", where the entries belong to the day before, and False once a new entry has
        // been made today.
        return $"{Own.RestrictionDungeon.GetTodayCount(Tower)} {Own.RestrictionDungeon.Renew()}";
    }

    static string Helped(int points, int renewals = 1)
    {
        // Adding 0 points changes nothing but returns the balance, so the payment can be measured
        // as a difference.
        int before = GameData.Instance.AddRestructurePoint(0);
        // Negative points skip the loop, so nobody helps at all. Renewing on the same day must not
        // pay yet, which is why Renew follows each guest.
        for (; points >= 0 && renewals > 0; renewals--)
        {
            Own.Restructure.AddGuestPoint(new() { IntVal1 = points });
            Own.Restructure.Renew();
        }
        LetTimePass(Day);
        // Renew runs first and pays for the day before; the totals are read after it. Three guests
        // with 10 points each give "True 30 3 30", paid once.
        return $"{Own.Restructure.Renew()} {Own.Restructure.TodayPoint} {Own.Restructure.TodayGuestCount} {GameData.Instance.AddRestructurePoint(0) - before}";
    }

    static int Discoveries(params int[] areas)
    {
        // The areas all belong to guest 8. Finding area 1 again adds nothing, and a sixth area
        // does not make the list longer than five.
        foreach (int area in areas) Own.FriendDungeon.AddDiscoveredArea(8, area, GameData.GetNow());
        return Own.FriendDungeon.DiscoveredAreaList.Count;
    }

    /// <summary>
    /// Returns how often the player has bought a good, whether the game forgets this before and after the end of the event, and how many events it still
    /// remembers.
    /// </summary>
    static string Exchanges()
    {
        // The clock is first set to one day before the points of the event end, and later to one
        // day after it.
        var area = Data.GetWorldAreaDataInfoList((world.Index)WorldIndex.EVENT).First(area => area.IsSpecialEvent);
        LetTimePass((int)(area.GetPointEndDateTime - GameData.GetNow()).TotalSeconds - Day);
        var record = Own.SpecialEvent.GetEventRecord((int)area.Index)!;
        record.IncrementCount(7);
        // The record is fetched a second time to show that both calls count in the same one, which
        // makes 2.
        Own.SpecialEvent.GetEventRecord((int)area.Index)!.IncrementCount(7);
        bool before = Own.SpecialEvent.AdjustEventInfo();
        LetTimePass(2 * Day);
        // The held record is read before the second adjustment. That one reports True because it
        // removes the record of the ended event, so no record is left.
        return $"{record.GetCExchangeInfo(7).Count} {before} {Own.SpecialEvent.AdjustEventInfo()} {Own.SpecialEvent.Records.Count}";
    }

    /// <param name="steps">What happens to the fallen party.</param>
    static string Rescue(Action<UiaPlayer.CRescueRequest> steps)
    {
        Fall();
        steps(Own.RescueRequest);
        // The last value tells whether the party still waits although its time is over. After a
        // day and one second it is True, while the state stays WAIT: the time alone does not end
        // the wait.
        return $"{Own.RescueRequest.State} {Own.RescueRequest.StateForHospitalization} {Own.RescueRequest.IsValid} {Own.RescueRequest is { IsWait: true, IsExpired: true }}";
    }

    static string Pages(params int[] numbers)
    {
        var pages = new Numbers();
        // Page n brings the records 10n and 10n+1. The current page comes as a number and the next
        // one as a text, and both must be understood.
        foreach (int number in numbers) pages.Set(Json($$"""{"current_page":{{number}},"next_page":"{{number + 1}}"}"""), () => [number * 10, number * 10 + 1]);
        // A reply of null must leave the pages as they were. After pages 2, 1, 2 the current
        // records are "20 21", and page 2 stands in the cache once, still in front of page 1.
        pages.Set(null, () => []);
        return $"{pages.NextPage} {pages.PreviousPage}: {Join(pages.Records)} of {Join(pages.GetCachedAll())}";
    }

    sealed class Numbers : UiaCachePagedBase<int>;

    static string Balances(params string[] replies)
    {
        // A reply updates the currencies that it names and keeps the rest. So 101 stays at 5 while
        // 301 goes from 6 to 7, even when the 7 comes as a text. Replies of "{}" and "null" change
        // nothing.
        foreach (string reply in replies) Own.SetVirtualCurrency(Json(reply));
        return $"{Own.GetVestrel()?.Total} {Own.GetBrennikEventPoint(301)?.Total}";
    }

    static UiaPlayer.CGuild.CGuildMyStatus.EGuildPenaltyState Leave(int reason, int hoursAgo, int status = 0)
    {
        // The cases at 23 and 25 hours lie on either side of one day. Being sent away has its own
        // state, a guild that is gone brings no penalty after an hour, and a request that waits
        // for an answer blocks in any case here.
        Own.Guild.SetMyStatus(Json($$"""{"status":{{status}},"latest_left_reason":{{reason}},"latest_left_at":{{SkUtil.ToUnixTime(GameData.GetNow().AddHours(-hoursAgo))}}}"""));
        // The message must be empty exactly when there is no penalty, so the player is told about
        // each block.
        Assert.Equal(Own.Guild.MyStatus.GetPenaltyState() == 0, Own.Guild.MyStatus.GetPenaltyMessage() == "");
        return Own.Guild.MyStatus.GetPenaltyState();
    }

    /// <summary>
    /// The rows hold functions, because the table can be built before the test has its player. The
    /// story runs when the test calls it.
    /// </summary>
    public static TheoryData<string, Func<object>, object> Rules => new()
    {
        { "a fourth request pushes out the oldest", () => Post(1, 2, 3, 4), "4 3 2" },
        { "a request that is posted again", () => Post(1, 2, 1), "1 2" },
        { "whoever succeeded comes first, then whoever came first", () => Rescuers(7, 8, 9, -10), "10 7 8" },
        { "a rescuer is listed once", () => Rescuers(7, 8, -7), "7 8" },
        { "presents by their dates, without unreadable ones", () => Presents("2026-03-01 2026-01-01 soon 2026-02-01"), "2 4 1" },
        { "the last thirty presents", () => Presents(Join(Enumerable.Range(1, 32).Select(day => $"{new DateTime(2026, 1, 1).AddDays(day):yyyy-MM-dd}"))),
            Join(Enumerable.Range(3, 30)) },
        { "one helper too many may stay", () => Guests(11), 11 },
        { "two may not", () => Guests(12), 10 },
        { "entries of a day", () => Entries("++"), "2 False" },
        { "a new day", () => Entries("++ "), "0 True" },
        { "the first entry of a new day", () => Entries("++ +"), "1 False" },
        { "an entry that failed", () => Entries("+--+"), "1 False" },
        { "a paid new beginning", () => Entries("+++0+"), "1 False" },
        { "nobody was helped", () => Helped(-1), "True 0 0 0" },
        { "help is paid the next day", () => Helped(10), "True 10 1 10" },
        { "and once", () => Helped(10, 3), "True 30 3 30" },
        { "help without points does not count", () => Helped(0), "True 0 0 0" },
        { "an area is found once", () => Discoveries(1, 2, 1), 2 },
        { "there is room for five areas", () => Discoveries(1, 2, 3, 4, 5, 6), 5 },
        { "goods of an event are counted until it ends", Exchanges, "2 False True 0" },
        { "a party waits for rescue", () => Rescue(_ => { }), "WAIT WAIT True False" },
        { "for a day", () => Rescue(_ => LetTimePass(Day + 1)), "WAIT WAIT True True" },
        { "somebody has come", () => Rescue(request => request.Succeed()), "RESCUED WAIT True False" },
        { "who gives up goes to hospital", () => Rescue(request => request.Cancel(false)), "NONE WAIT False False" },
        { "who pays does not", () => Rescue(request => request.Cancel(true)), "NONE NONE False False" },
        { "pages that come again", () => Pages(2, 1, 2), "3 0: 20 21 of 20 21 10 11" },
        { "no balance yet", () => Balances(), " " },
        { "a reply tells of some currencies",
            () => Balances("""{"balances":[{"id":101,"total":5},{"id":301,"total":6}]}""", """{"balances":[{"id":301,"total":"7"}]}""", "{}", "null"), "5 7" },
        { "left a guild just now", () => Leave(0, 23), UiaPlayer.CGuild.CGuildMyStatus.EGuildPenaltyState.NG_TOO_SHORT_SINCE_LEFT_FROM_GUILD },
        { "left it long ago", () => Leave(0, 25), UiaPlayer.CGuild.CGuildMyStatus.EGuildPenaltyState.NONE },
        { "was sent away", () => Leave(1, 23), UiaPlayer.CGuild.CGuildMyStatus.EGuildPenaltyState.NG_TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD },
        { "the guild is gone", () => Leave(3, 1), UiaPlayer.CGuild.CGuildMyStatus.EGuildPenaltyState.NONE },
        { "waits for an answer", () => Leave(3, 25, 1), UiaPlayer.CGuild.CGuildMyStatus.EGuildPenaltyState.NG_ALREADY_APPLIED_GUILD_REQUEST },
    };

    /// <summary>
    /// The name of the rule is compared with itself, just so that a failure shows which rule was
    /// broken.
    /// </summary>
    [Theory]
    [MemberData(nameof(Rules))]
    public void Sections_keep_their_rules(string what, Func<object> read, object expected) => Assert.Equal((what, expected), (what, read()));

    /// <param name="levels">From which level of the player each of the two sets of goods is on sale. The player has level 1.</param>
    /// <param name="weights">The weights of basic goods, materials, characters and rare goods.</param>
    [Theory]
    [InlineData("1 20", "1 0 0 0", 2, "^1[123] 1[123] 61$")]
    [InlineData("1 20", "1 0 0 0", 9, "^(1[123] ){3}61$")]
    [InlineData("1 20", "0 1 0 9", 2, "^(21 51|51 21) 61$")]
    [InlineData("1 20", "-3 0 5 0", 1, "^31 61$")]
    [InlineData("1 20", "1 1 1 1", 0, "^61$")]
    [InlineData("5 20", "0 1 0 0", 1, "^21 61$")]
    [InlineData("20 1", "0 1 0 0", 1, "^72$")]
    [InlineData("1 20", "0 0 0 0", 5, null)]
    [InlineData("", "1 1 1 1", 5, null)]
    public void The_daily_shop_draws_its_line_up(string levels, string weights, int count, string? expected)
    {
        // The weights belong to categories 1, 2, 3 and 5 in this order. A weight of zero or below
        // keeps a category out of the draw.
        int[] weight = [.. weights.Split(' ').Select(int.Parse)];
        // The first digit of an id matches its category in set A. Number 14 closed in 2021, so the
        // patterns leave it out.
        JsonObject Good(int id, string label, int category, int closes = 2099) => new()
        {
            ["id"] = $"{id}", ["display_label"] = label, ["category"] = $"{category}", ["opened_at"] = "2020-01-01 00:00:00", ["closed_at"] = $"{closes}-01-01 00:00:00",
        };
        // At level 1 the set with level 1 is used. If both levels are higher, the lower one
        // serves: "5 20" still sells set A. "20 1" picks set B, which has nothing but number 72.
        // Goods of category 6 come last, in addition to the count, so a count of 0 still leaves
        // 61. Asking for 9 gives just the three open basic goods.
        SkMasterData.Instance.Store(new(new JsonObject
        {
            ["master"] = new JsonObject
            {
                ["shop_daily_ctrl"] = new JsonObject
                {
                    ["data"] = new JsonArray([.. levels.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((level, i) => new JsonObject
                    {
                        ["display_label"] = i == 0 ? "A" : "B", ["home_level_min"] = level, ["list_count"] = count, ["pay_waight"] = 5,
                        ["basic_weight"] = weight[0], ["material_weight"] = weight[1], ["chara_weight"] = weight[2], ["rare_waight"] = weight[3],
                    })]),
                },
                ["shop_daily"] = new JsonObject
                {
                    ["data"] = new JsonArray(Good(11, "A", 1), Good(12, "A", 1), Good(13, "A", 1), Good(14, "A", 1, 2021), Good(21, "A", 2), Good(31, "A", 3),
                        Good(41, "A", 4), Good(51, "A", 5),
                        Good(61, "A", 6), Good(72, "B", 6)),
                },
            },
        }));
        // Without any set, or with all four weights at zero, nothing can be drawn and Renew
        // reports False.
        Assert.Equal(expected != null, Own.DailyShop.Renew());
        if (expected == null) return;
        Assert.Matches(expected, Join(Own.DailyShop.ItemList));
        // The line-up stays for the rest of the day. It is drawn again if forced, or once a day
        // has passed.
        Assert.False(Own.DailyShop.Renew());
        Assert.True(Own.DailyShop.Renew(force: true));
        LetTimePass(Day);
        Assert.True(Own.DailyShop.Renew());
    }

    [Theory]
    [InlineData("", "", true, "ミナト・アオキ")]
    [InlineData("\"name\":\"Minato\"", "\"name\":null", false, "")]
    [InlineData("\"home_level\":1", "\"home_level\":\"x\"", false, "", true)]
    [InlineData("\"Gear\":[", "\"Gear\":[null,", true, "ハルカ・スズハラ")]
    [InlineData("\"data\":{", "\"data\":[],\"other\":{", true, "ハルカ・スズハラ")]
    public void Another_player_shows_a_character(string part, string instead, bool isValid, string character, bool isTold = false)
    {
        Own.PublicData.Name = "Minato";
        // The damage is done to the text of a real record, so the rest of it keeps its valid form.
        string own = Own.ToKeyValueDict()["public_data"].ToJsonString(), told = part == "" ? own : own.Replace(part, instead);
        // Replace does nothing if the part is not found. This check keeps a case from passing with
        // an undamaged record after the format has changed.
        Assert.Equal(part == "", own == told);
        var players = SkUtil.CreateOtherPlayerList(Json($$$"""{"players":[{"player_id":8,"player_data":{"public_data":{{{told}}} } }]}"""));
        // A missing name or an unreadable level removes the player from the list. Damaged gear or
        // character data keeps the player, who then appears with another character.
        Assert.Equal((isValid, character), (players.Count == 1, players.FirstOrDefault()?.PartyStatus.Name ?? ""));
        // The unreadable level also reports an error, which is taken here because the case expects
        // it.
        if (isTold) TakeErrors();
    }
}
