/*
 * Claims rewards through the requests of `UiaData` and compares what the game core, the client and
 * the server hold afterwards. `Finish` waits for a request and makes sure that the client is no
 * longer locked, but leaves it to the test to judge success. Failures come from `TestHook`, which
 * is called at the places "before", "within" and "after" of a request and can throw there. Several
 * hooks number the requests, so those tests depend on when the hook is installed.
 */
using Quorlane.BackendService;
using Quorlane.Client.Features.Missions;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.Rules;
using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.Tests;

/// <summary>Tests how the rewards of missions go from the game core to the server and back.</summary>
public sealed class MissionRewardTests : GameDataTest
{
    /// <summary>
    /// This is the reward for "first_clear". The test about a run uses the same number for the
    /// jewels that it gives.
    /// </summary>
    const int Prize = 20;

    static UiaData Online => UiaData.Instance;
    static int Jewels => Online.Player.GetVestrel()?.Total ?? 0;
    static UiaPlayer.CGuild Guild => Online.Player.Guild;
    static int Id(string mission) => (int)Key<xd.MissionItem.Index>(mission);

    /// <summary>Begins on a day with a guild event, because guilds can earn points together only on some days.</summary>
    public MissionRewardTests() : base("2026-12-23")
    {
        Frames();
        Online.Player.Begin(30, 1, "名なし");
        // One clear of this dungeon achieves "first_clear", so that mission can be claimed in
        // every test.
        Player.Missions.Note(Deed.Clear, 1, "D11001");
    }

    /// <summary>
    /// The promise comes back with its own type, so that the caller can read `Value` or check
    /// `IsResolved`. A refused promise also passes here.
    /// </summary>
    static T Finish<T>(T promise) where T : Promise
    {
        WaitFor(promise);
        Assert.False(Online.IsLocked);
        return promise;
    }

    static void FoundGuild()
    {
        Finish(Online.sk.CreateGuildIgnoreShortSinceError("灯火部", "", 1, false));
        // The client gets its status from the server before the game core joins, since points can
        // be given only when both know of the guild.
        Guild.SetMyStatus(Finish(Online.sk.GetMyGuildStatus()).Value);
        Data.JoinGuild();
    }

    [Fact]
    public void A_reward_is_had_once()
    {
        var reward = Finish(Online.GetMissionReward(Id("first_clear")));
        Assert.Equal((Prize, Prize), (reward.Value.itemCount, Jewels));
        // The second claim must be refused, and the jewels stay at 20. Loading the player again
        // with `Init1` must not add them once more either.
        Assert.False(Finish(Online.GetMissionReward(Id("first_clear"))).IsResolved);
        Assert.Equal(Prize, Jewels);
        Assert.Empty(Data.ReadAndClearBrennikGiftItemForMagics());
        Finish(Online.Init1());
        Assert.Equal(Prize, Jewels);
    }

    /// <summary>
    /// The map would open with the difficulty that was used last, where this dungeon may be missing. So the address must contain the difficulty.
    /// </summary>
    [Fact]
    public void A_square_leads_to_the_map_as_difficult_as_its_dungeon()
    {
        var square = BingoCardState.ReadAll().SelectMany(card => card.Squares).First(square => square.characterDungeon != 0);
        Assert.Equal("menu/MapMain?fromBingo=true&Difficulty=0", MissionSub.LinkTo(square, "fromBingo"));
    }

    /// <summary>The server refuses the request that would tell the game the time.</summary>
    [Fact]
    public void Nothing_is_received_as_long_as_the_time_is_unknown()
    {
        // The list has to be loaded before the hook is set. So the first request that is counted
        // belongs to the receipt itself.
        Finish(Online.UpdateMissionInfoForGroundMissionSelectSystem());
        var mission = Online.AchieveMissionlist.Find(MissionList.IsDue)!;
        int asked = 0;
        Requests.Running!.TestHook = place =>
        {
            if (place != "within") return;
            asked++;
            if (asked == 1) throw new RefusedException("UNSUPPORTED_API_CALLED");
        };
        Finish(Online.Run(MissionRewards.Receive(mission)).AsPromise());
        // After the refusal no further request follows, and the mission is not marked as received.
        // The reward can therefore still be claimed later.
        Assert.Equal((1, 0), (asked, Data.CheckMissionReward((int)mission.xid)));
    }

    /// <summary>
    /// This makes ten rows, from "1 NETWORK_ERROR" to "5 UNSUPPORTED_API_CALLED".
    /// </summary>
    public static TheoryData<string> Failures =>
        [.. Enumerable.Range(1, 5).SelectMany(request => (string[])[$"{request} NETWORK_ERROR", $"{request} UNSUPPORTED_API_CALLED"])];

    /// <summary>Any of the first five requests can fail. After a network error, the game tries again. After the other error, it gives up.</summary>
    [Theory, MemberData(nameof(Failures))]
    public void Nothing_is_lost_or_doubled_when_the_server_fails(string failure)
    {
        int asked = 0;
        Requests.Running!.TestHook = place =>
        {
            if (place != "within") return;
            asked++;
            // The number rises with every request, so only one fails. A repeated request has a
            // higher number and gets through.
            if ($"{asked}" == failure.Split(' ')[0]) throw new RefusedException(failure.Split(' ')[1]);
        };
        Finish(Online.GetMissionReward(Id("first_clear")));
        // From here on the server works again, so saving and loading can finish whatever the
        // failure has left open.
        Requests.Running.TestHook = null;
        Finish(Online.SaveAndAchievementAndGuild());
        Finish(Online.Init1());
        var waiting = Finish(Online.sk.GetInventories(1, 30, new PresentCriteria(true, [SkConst.INV_ID_ACHIEVEMENT]))).Value["inventories"];
        // The reward may already be in the purse or still wait as a present, so both are added.
        // The sum must be 20 if the core regards the mission as received, and 0 if not. Both 40
        // and a lost reward would show here.
        int received = Jewels + waiting.Sum(present => present["item_count"].AsInt);
        Assert.Equal(Data.CheckMissionReward(Id("first_clear")) == 0 ? 0 : Prize, received);
    }

    /// <summary>
    /// A run has brought money, jewels and a higher level. Money and level must be saved together, because the game may end after any request. Any
    /// request can fail at first.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void What_a_run_brings_is_kept_together_and_once(int failing)
    {
        // The first save gives both sections a stored state, so that the hook can compare them
        // from the first request on.
        Finish(Online.SaveGameDataJSONtoServer());
        Player.Purse.Money[0] = 777;
        Player.Receive(new(RewardSort.Jewels, "", Prize));
        var view = new KorvoDungeonResultViewParameter { enableFlag = 1, dungeonIndex = Const.DungeonIndex.D11001 };
        // Position 0 holds the value before the run and position 1 the value after it, so the
        // level rises from 6 to 7.
        view.userLevel[0] = 6;
        view.userLevel[1] = 7;
        view.userStamina[1] = 37;
        view.userFriendCount[1] = 21;
        int asked = 0;
        var parted = new List<string>();
        Requests.Running!.TestHook = place =>
        {
            if (place == "within")
            {
                asked++;
                // The count starts at 1, so the row with 0 is the run without any failure.
                if (asked == failing) throw new RefusedException("NETWORK_ERROR");
            }
            string Saved(string section) =>
                Requests.Running!.Data.Find<string>("SELECT json FROM sections WHERE name = ?1 AND player = (SELECT player FROM devices WHERE name = 'here')", section)!;
            // After each request, the money of 777 and the maximum of 37 must both be saved or
            // both be missing. If just one of them is there, the two answers differ and the number
            // of the request is noted.
            if (place == "after" && Saved("moneystorage").Contains("777") != Saved("player_main").Contains("\"max\":37")) parted.Add($"{asked}");
        };
        Finish(Online.SaveGameDataJSONtoServerForDungeonExit(0, Const.DungeonResultCode.Clear, null, null, view, 0, false));
        Assert.Empty(parted);
        // A new level adds the whole new maximum to the stamina that is left, so 30 + 37 = 67 may
        // exceed the maximum of 37.
        Assert.Equal((37, 30 + 37, Prize, 21), (Online.Player.Stamina.Max, Online.Player.Stamina.GetCurrent(), Jewels, Online.Player.Friend.Limit));
        Assert.Empty(Online.Player.ToKeyValueDict());
    }

    [Fact]
    public void Who_is_too_late_for_the_day_gets_nothing()
    {
        Data.MissionProgressLogin(false);
        Finish(Online.UpdateMissionInfoForGroundMissionSelectSystem());
        Assert.Equal(1, Online.DailyMissionlist.GetHitMissionCount());
        // Let midnight pass.
        Requests.Running!.Clock = () => Fate.UtcNow.AddDays(1);
        int things = Player.Items.Count;
        // The mission was achieved yesterday, so the claim is refused. After the update the new
        // day's list starts without any achieved mission.
        Assert.False(Finish(Online.GetMissionReward(Id("daily_login"))).IsResolved);
        Finish(Online.UpdateMissionInfoForGroundMissionSelectSystem());
        Assert.Equal((things, 0), (Player.Items.Count, Online.DailyMissionlist.GetHitMissionCount()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_is_asked_to_work_in_a_closed_workshop(bool isOpen)
    {
        GameOption.CreateInstance();
        GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.CraftOther, isOpen);
        Finish(Online.UpdateMissionInfoForGroundMissionSelectSystem());
        // The daily mission for crafting is listed only if the workshop is unlocked.
        Assert.Equal(isOpen, Online.DailyMissionlist.Exists(mission => mission.xid == Id("daily_craft")));
        GameOption.DeleteInstance();
    }

    /// <summary>
    /// Points that were claimed before are used first: with 4 claimed and 2 earned, the guild gets
    /// 2 and the player keeps 2. With "5 20 3", the guild gets 5 + 3 = 8, while the 20 are too many
    /// for the day and stay behind as one gift.
    /// </summary>
    [Theory]
    [InlineData("1 2", 1, 0, 3, 0)]
    [InlineData("2", 4, 2, 2, 0)]
    [InlineData("0", 1, 1, 0, 0)]
    [InlineData("5 20 3", 0, 2, 8, 1)]
    public void Members_give_their_guild_what_they_have_earned_as_far_as_a_day_allows(string earned, int claimed, int own, int given, int left)
    {
        // Without a guild, the player keeps the points.
        Player.Receive(new(RewardSort.GuildPoints, "", 7));
        Finish(Online.SaveAndAchievementAndGuild());
        Assert.Single(Data.ReadAndClearBrennikGiftItemForGuildPoints());
        // Reading does not remove the gift, in spite of the method's name: the line above has read
        // it already. It must be cleared here, or the 7 points would go to the guild as well.
        Data.ClearBrennikGiftItem(Data.ReadAndClearBrennikGiftItemForGuildPoints()[0]);

        FoundGuild();
        for (int i = 0; i < claimed; i++) Finish(Online.sk.ClaimGuildPoint());
        // The client must learn of the claimed points before it gives any away.
        Guild.SetMyStatus(Finish(Online.sk.GetMyGuildStatus()).Value);
        foreach (string points in earned.Split(' ')) Player.Receive(new(RewardSort.GuildPoints, "", int.Parse(points)));
        Finish(Online.SaveAndAchievementAndGuild());
        Assert.Equal(left, Data.ReadAndClearBrennikGiftItemForGuildPoints().Count);
        var guild = Finish(Online.sk.GetMyGuildRecord()).Value;
        var status = Finish(Online.sk.GetMyGuildStatus()).Value;
        Assert.Equal((own, given), (status["point"].AsInt, guild["point"].AsInt));
    }

    [Fact]
    public void What_a_guild_has_earned_together_comes_by_itself()
    {
        FoundGuild();
        // The highest possible number reaches any goal, so the test doesn't depend on how many
        // points a reward needs.
        Player.Missions.Write(Deed.GuildPoints, int.MaxValue);
        Finish(Online.UpdateGuildRewardInfo());
        Assert.True(Jewels > 0);
        Assert.Empty(Data.ReadAndClearBrennikGiftItemForMagics());
    }

    [Theory]
    [InlineData("")]
    [InlineData("before NETWORK_ERROR")]
    [InlineData("within NETWORK_ERROR")]
    [InlineData("before UNSUPPORTED_API_CALLED")]
    public void What_a_member_earns_at_an_event_reaches_the_guild_once(string failure)
    {
        FoundGuild();
        // The shared value counts down from 2,000,000,000, so 30 points leave 1,999,999,970.
        var store = Online.sk.SRCreateResourceWithUniqueIgnoreErrorKeyAlreadyCreated(SkConst.SR_TYPE_GUILD_MISSION, "7", "2000000000", 60);
        Guild.SetGuildEvent(Finish(store).Value["shared_resource"]);
        Player.Guild.EventPoints = 30;
        // Without a failure to cause, the hook regards it as done from the start and never throws.
        bool hasFailed = failure == "";
        Requests.Running!.TestHook = place =>
        {
            if (hasFailed || !failure.StartsWith(place)) return;
            hasFailed = true;
            throw new RefusedException(failure.Split(' ')[1]);
        };
        // The second save delivers the points if the first has failed. If the first has succeeded,
        // the second must not deliver them again.
        for (int i = 0; i < 2; i++) Finish(Online.SaveAndAchievementAndGuild());
        var told = Finish(Online.sk.SRGetResourcesByIds([Guild.GuildEvent.ResourceId])).Value["shared_resources"][0];
        Assert.Equal((true, 30, 1_999_999_970), (hasFailed, Guild.GuildEvent.Point, told["value"].AsInt));
    }

    /// <summary>
    /// Each mission has three values: when it was achieved (- for not yet), x if its reward was received, and its deadline. `order` lists the
    /// missions by their positions in `missions`.
    /// </summary>
    [Theory]
    [InlineData("- - 5, 7 - 9, - - 0, 3 - 2", "3 1 2 0")]
    [InlineData("- x 0, - - 9, 4 x 1", "2 1 0")]
    public void What_is_achieved_comes_first_and_then_what_ends_soonest(string missions, string order)
    {
        var list = new MissionList(MissionList.ListType.Guild);
        // The position becomes the `xid`, so the order can be read from the sorted list.
        foreach (var (place, words) in missions.Split(", ").Select(mission => mission.Split(' ')).Index())
            list.Add(new()
            {
                xid = (uint)place, closedFlag = (byte)(words[1] == "x" ? 1 : 0),
                hitDateTime = words[0] == "-" ? 0 : int.Parse(words[0]), limitDateTime = int.Parse(words[2]),
            });
        list.CustomSort();
        // In the first row, missions 1 and 3 are achieved, and 3 leads because its deadline 2 is
        // before 9. Then 2 comes before 0, because 0 is less than 5. In the second row, mission 0
        // has the earliest deadline but comes last, since it is closed without being achieved.
        Assert.Equal(order, string.Join(' ', list.Select(mission => mission.xid)));
    }
}
