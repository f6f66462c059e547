using System.Text;
using Quorlane.Client.Native;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests how the parties of a new player enter dungeons and come home.</summary>
public sealed class RunTravelTests : CoreTest
{
    const int HospitalUntil = 1_900_000_000;

    readonly string folder = Directory.CreateTempSubdirectory("travel").FullName;

    public RunTravelTests()
    {
        Core.Runs.Folder = folder;
        Send(MsgV8.InitializeGameData, p0: 1);
    }

    public override void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    static Core Core => EntryPoints.Core;
    static Player Player => Core.Player;
    static PlayerParty Party => Player.Parties.All[0];
    static Run Run => Core.Runs.Play!.Run;

    static int Send(MsgV8 message, object? load = null, int p0 = 0, int p1 = 0) => Bind.KorvoCall_EdiAPI_V8(message, here, load, p0, p1);

    static KorvoEnterDungeonParameter Wish(string dungeon = "D11001", short unit = 0, short floor = 1)
    {
        var wish = new KorvoEnterDungeonParameter
        {
            dungeonIndex = GameTables.Shared.Dungeons.Find(dungeon)?.Key() ?? 1, unitIndex = unit, floorIndex = floor, seedValue = 5, KPIId = 9,
            // On this Thursday, an event opens the areas of all days of the week.
            dateTime = ABS_UTIL.GetQelDateTime(new(2026, 4, 2)),
        };
        "0123456789abcdef0123".CopyTo(wish.passPhrase);
        return wish;
    }

    static OwnedItem Own(string code) => Player.Items.First(item => item.Code == code);

    static void Enter()
    {
        string[] packed = ["FOOD_RICE_1", "STONE_PEBBLE"];
        Send(MsgV8.MoveItemWarehouseToPartyUnitEx, packed.Select(code => new KorvoMoveItemWarehouseToPartyUnitParameter { xid = (uint)Own(code).Id }).ToArray());
        Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish()));
    }

    public static TheoryData<string, ResultCode> Hindrances => new()
    {
        { "", ResultCode.NoError }, { "key", ResultCode.NoError }, { "no key", ResultCode.EnterDungeonError_LessUnlockKey },
        { "no dungeon", ResultCode.EnterDungeonError_NotOpenDungeon }, { "no floor", ResultCode.EnterDungeonError_NotOpenDungeon },
        { "closed area", ResultCode.EnterDungeonError_NotOpenDungeon }, { "too early", ResultCode.EnterDungeonError_NotOpenDungeon },
        { "wrong day", ResultCode.EnterDungeonError_NotOpenDungeon }, { "too few", ResultCode.EnterDungeonError_NoEnterByJCost },
        { "no party", ResultCode.EnterDungeonError_BadUnitStatus }, { "away", ResultCode.EnterDungeonError_BadUnitStatus },
        { "nobody", ResultCode.EnterDungeonError_MemberAbsence }, { "twice", ResultCode.EnterDungeonError_MemberDuplicate },
        { "unknown", ResultCode.EnterDungeonError_MemberError }, { "hospital", ResultCode.EnterDungeonError_Hospitalization },
    };

    [Theory, MemberData(nameof(Hindrances))]
    public void Whoever_cannot_go_is_told_why(string hindrance, ResultCode code)
    {
        var wish = hindrance switch
        {
            "no dungeon" => Wish("?"), "no floor" => Wish(floor: 90), "no party" => Wish(unit: 16), "nobody" => Wish(unit: 1),
            "too few" => Wish("D12003"), "closed area" => Wish("D13007"), "too early" => Wish("D11051"), "no key" or "key" => Wish("D13006"),
            "wrong day" => Wish("D13005"), _ => Wish(),
        };
        if (hindrance == "wrong day") wish.dateTime = ABS_UTIL.GetQelDateTime(new(2026, 7, 6));
        if (hindrance == "key") Player.Purse.Materials["UNLOCK_KEY"] = 1;
        if (hindrance == "away") Party.Status = PartyUnitPlayingStatus.Delivery;
        if (hindrance == "twice") Party.Members[1] = Party.Members[0];
        if (hindrance == "unknown") Party.Members[1] = 999;
        if (hindrance == "hospital") Player.Characters.First().HospitalUntil = 1;
        // The first request does not check days and conditions, because the client explains them in dialogs of its own.
        Assert.Equal((int)(hindrance is "too few" or "wrong day" ? ResultCode.NoError : code), Send(MsgV8.IsEnterDungeon, wish));
        Assert.Null(Core.Runs.Play);
        Assert.Equal((int)code, Send(MsgV8.EnterDungeon, wish));
        Assert.Equal(code == ResultCode.NoError, Core.Runs.Play != null);
        Assert.Equal(0, Player.Purse.Materials.GetValueOrDefault("UNLOCK_KEY"));
    }

    [Fact]
    public void What_a_guild_teaches_helps_its_members_below()
    {
        static (int Hp, int Attack) Leader()
        {
            Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish()));
            var leader = Run.Party.Leader;
            Run.End(Outcome.Dead);
            Send(MsgV8.ExitDungeon);
            return (leader.MaxHp, leader[Stat.Attack]);
        }
        var alone = Leader();
        Player.Guild.IsMember = true;
        Player.Guild.Level = 4;
        // The bonus is slightly higher, because the dungeon has the terrain where the hero is at home.
        Assert.Equal((alone.Hp + 11, alone.Attack + 4), Leader());
    }

    public static TheoryData<Outcome, PartyUnitPlayingStatus, bool> Endings => new()
    {
        { Outcome.Clear, PartyUnitPlayingStatus.OnGround, true }, { Outcome.Escape, PartyUnitPlayingStatus.OnGround, true },
        { Outcome.Portal, PartyUnitPlayingStatus.OnGround, true }, { Outcome.Dead, PartyUnitPlayingStatus.OnGround, false },
        { Outcome.GiveUp, PartyUnitPlayingStatus.OnGround, false },
        { Outcome.Suspend, PartyUnitPlayingStatus.SuspendPlay, false }, { Outcome.Request, PartyUnitPlayingStatus.Request, false },
    };

    [Theory, MemberData(nameof(Endings))]
    public void Each_ending_is_settled_once(Outcome outcome, PartyUnitPlayingStatus status, bool isGood)
    {
        var rice = Own("FOOD_RICE_1");
        int money = Player.Purse.Money[0];
        Enter();
        Assert.Equal((PartyUnitPlayingStatus.InDungeonPlay, "D11001"), (Party.Status, Party.Dungeon));
        Assert.Contains(rice.Id, Player.ItemsInUse);
        var hero = Run.Party.Leader;
        int experience = hero.Experience + 500;
        hero.GainExperience(500);
        Run.Party.Earn(77);
        Run.Bag.Take(Run.Bag.Find(rice.Id)!, 1, Run);
        Run.Bag.Add(Run.NewItem(GameTables.Shared.Items["SCROLL_LIGHT"]));
        Run.End(outcome);
        Assert.Equal((int)outcome, Send(MsgV8.ReadDungeonResultCode) & 0x7FFF);

        bool isDefeat = outcome is Outcome.Dead or Outcome.GiveUp, isHome = status == PartyUnitPlayingStatus.OnGround;
        for (int i = 0; i < 2; i++) Assert.Equal(0, Send(MsgV8.ExitDungeon, p0: 0, p1: isDefeat ? HospitalUntil : 0));
        Assert.Equal(status, Party.Status);
        Assert.Equal(isHome, Player.Items.Find(rice.Id) == null);
        Assert.Equal(isHome ? experience : 0, Player.Characters.First().Experience);
        Assert.Equal(isDefeat ? HospitalUntil : 0, Player.Characters.First().HospitalUntil);
        if (isGood) Assert.Contains(Player.Items, item => item.Code == "SCROLL_LIGHT");
        int prize = outcome == Outcome.Clear ? Run.Dungeon.Every!.Count : 0;
        int earned = 0;
        if (isGood) earned = 77 + prize;
        else if (isHome) earned = Run.Result!.Money;
        Assert.Equal(money + earned, Player.Purse.Money[0]);
        Assert.Equal(outcome == Outcome.Clear, Player.Progress.Dungeons.GetValueOrDefault("D11001")?.Clears == 1);

        var view = new KorvoDungeonResultViewParameter();
        Send(MsgV8.ReadDungeonResultView, view);
        Assert.Equal((1, 9u, Player.Purse.Experience), (view.enableFlag, view.KPIId, view.userExperience[1]));
        foreach (var (place, id) in view.carryItemXID.Index().Where(thing => thing.Item != 0 && view.carryItemLostMode[thing.Index] == 0))
            Assert.Equal(view.carryItemIndex[place], (int)GameTables.Shared.Items[Player.Items.Find(id)!.Code].Key());
    }

    /// <summary>Stones are stacked in the bag, but are single items at home. A crystal is always a single item, however far it has grown.</summary>
    [Theory, InlineData(0), InlineData(3), InlineData(7)]
    public void Stones_and_crystals_come_home_piece_by_piece(int thrown)
    {
        var stones = Player.Items.Where(item => item.Code == "STONE_PEBBLE").ToArray();
        Assert.Equal(8, stones.Length);
        // Mark five of the stones as found in an earlier run.
        foreach (var stone in stones.Take(5)) stone.IsTakenOut = true;
        var packed = stones.Take(5).Select(item => new KorvoMoveItemWarehouseToPartyUnitParameter { xid = (uint)item.Id }).ToArray();
        Send(MsgV8.MoveItemWarehouseToPartyUnitEx, packed);
        Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish()));
        Run.Bag.Add(Run.NewItem(GameTables.Shared.Items["STONE_PEBBLE"], 4));
        Run.PickUp(Run.Party.Leader, Run.NewItem(GameTables.Shared.Items["CRYSTAL_OF_AIM"], 21));
        if (thrown > 0) Run.Bag.Take(Run.Bag.Items.Single(), thrown, Run);
        Run.End(Outcome.Escape);
        Send(MsgV8.ExitDungeon);
        Assert.Equal((12 - thrown, 21), (Player.Items.Count(item => item.Code == "STONE_PEBBLE"), Own("CRYSTAL_OF_AIM").Count));
        Assert.All(Player.Items.Where(item => item.Code == "STONE_PEBBLE"), item => Assert.Equal(1, item.Count));
        Assert.Equal(Math.Max(0, 4 - thrown), Player.Items.Count(item => item is { Code: "STONE_PEBBLE", IsTakenOut: true }));
        // The results must list every stone, so that the player can sell all of them from there.
        var view = new KorvoDungeonResultViewParameter();
        Send(MsgV8.ReadDungeonResultView, view);
        Assert.Equal(9 - thrown, view.carryItemXID.Distinct().Count(id => Player.Items.Find(id)?.Code == "STONE_PEBBLE"));
    }

    [Theory, InlineData(Outcome.Clear, 20, 50), InlineData(Outcome.Escape, 0, 0)]
    public void Dungeons_of_events_bring_points(Outcome outcome, int least, int most)
    {
        Player.AddEventPoints("MARKET", 7);
        Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish("D13005")));
        Run.End(outcome);
        Send(MsgV8.ExitDungeon);
        var view = new KorvoDungeonResultViewParameter();
        Send(MsgV8.ReadDungeonResultView, view);
        Assert.InRange(view.carryEventPointAll, least, most);
        Assert.Equal(7 + view.carryEventPointAll, Player.EventPointsLeft("MARKET"));
        if (outcome == Outcome.Clear)
            Assert.Equal((1, 7, 7 + view.carryEventPointAll), (view.eventPointFlag, view.beforeEventPoint, view.afterEventPoint));
    }

    /// <summary>The game ends without saving, and starts again with the data that the server has.</summary>
    [Theory, InlineData(""), InlineData("damaged"), InlineData("over")]
    public void After_a_cut_the_party_goes_on_or_is_home_unharmed(string state)
    {
        int things = Player.Items.Count;
        Enter();
        string server = Core.Save.Write();
        for (int turn = 0; turn < 5; turn++) Core.Runs.Play!.Do(new(Act.Wait));
        if (state == "over") Core.Runs.Play!.Do(new(Act.GiveUp));
        byte[] before = Run.Save();
        string file = Path.Combine(folder, "party0.run");
        if (state == "damaged") File.WriteAllBytes(file, before[..50]);

        EntryPoints.Core = new();
        Core.Runs.Folder = folder;
        Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, server);
        Assert.Equal(PartyUnitPlayingStatus.SuspendPlay, Party.Status);
        Assert.Equal(0, Send(MsgV8.EnterDungeon_Suspend));
        if (state != "damaged")
        {
            Assert.Equal(before, Run.Save());
            Assert.Equal(state == "over", EntryPoints.MainFiber_IsSceneEnd());
            return;
        }
        Assert.Contains("is damaged", Assert.Single(TakeErrors()));
        Assert.True(EntryPoints.MainFiber_IsSceneEnd());
        Assert.Equal((10, 0), (Send(MsgV8.ReadDungeonResultCode), Send(MsgV8.ExitDungeon_Emergency)));
        Assert.Equal((PartyUnitPlayingStatus.OnGround, things, false), (Party.Status, Player.Items.Count, File.Exists(file)));
    }

    /// <summary>Another party may call for rescue while this party rests, or even while the game asks this party whether to call.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Only_one_party_can_call_for_help(bool wasAsked)
    {
        Enter();
        if (wasAsked) Fall();
        else
        {
            Core.Runs.Play!.Do(new(Act.Suspend));
            Send(MsgV8.ExitDungeon_Suspend);
        }
        Send(MsgV8.CleanupGameDataOnGround);
        Player.Parties.All[1].Status = PartyUnitPlayingStatus.Request;
        Assert.Equal(0, Send(MsgV8.EnterDungeon_Suspend));
        if (!wasAsked) Fall();
        Assert.True(Run.Question is { Ask: Ask.Rescue, Choices.Count: 0 });
        var away = new KorvoPartyUnitMarkerInDungeon();
        Send(MsgV8.ReadCurrentPartyUnitInDungeon, away);
        Assert.Equal(0, away.rescueCount);

        static void Fall()
        {
            foreach (var member in Run.Party.Members.ToArray()) member.Hurt(member.Hp, null);
            Core.Runs.Play!.Changed!([]);
        }
    }

    [Fact]
    public void Whoever_gives_up_a_run_from_outside_hears_that_it_is_over_and_keeps_what_was_sent_home()
    {
        Enter();
        string server = Core.Save.Write();
        Run.Party.SendHome(Run.Party.Leader, Run.NewItem(GameTables.Shared.Items["ELEMENT_GEAR"]));
        Core.Runs.Play!.Do(new(Act.Wait));
        EntryPoints.Core = new();
        Core.Runs.Folder = folder;
        Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, server);
        int gears = Player.CountOf("ELEMENT_GEAR");
        Send(MsgV8.DeleteDungeonLocalStorageFile, p0: 99);
        Send(MsgV8.EnterDungeon_Suspend);
        int code = Send(MsgV8.ReadDungeonResultCode);
        Assert.Equal((DungeonResultCode.FileError, RunRevoked), ((DungeonResultCode)(code & 0x7FFF), code >> 16));
        Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, server);
        Send(MsgV8.ExitDungeon_Emergency);
        Assert.Equal((PartyUnitPlayingStatus.OnGround, gears + 1), (Party.Status, Player.CountOf("ELEMENT_GEAR")));
    }

    /// <summary>After the game was cut off during a run, the player decides at the next start whether to continue the run.</summary>
    [Theory]
    [InlineData(MsgV8.SetDungeonFlag_DISCON, PartyUnitPlayingStatus.InDungeonPlay)]
    [InlineData(MsgV8.ExitDungeon_Emergency, PartyUnitPlayingStatus.OnGround)]
    [InlineData(MsgV8.ExitDungeon_SwitchMobileTerminal, PartyUnitPlayingStatus.OnGround)]
    [InlineData(MsgV8.CleanupGameDataOnGround, PartyUnitPlayingStatus.SuspendPlay)]
    public void Who_was_cut_off_decides_about_the_run(MsgV8 decision, PartyUnitPlayingStatus status)
    {
        int things = Player.Items.Count;
        Enter();
        string server = Core.Save.Write();
        Assert.Equal(0, Send(MsgV8.ReadGlobalPlayingState));
        var files = new KorvoDungeonVirtualFileParameter();
        Send(MsgV8.ReadDungeonVirtualFile, files);
        Assert.Equal(("party0", ""), (KorvoV8.GetStringByKorvoCharArray(files.filename, 0), KorvoV8.GetStringByKorvoCharArray(files.filename, 1)));
        EntryPoints.Core = new();
        Core.Runs.Folder = folder;
        Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, server);
        Assert.Equal(16, Send(MsgV8.ReadGlobalPlayingState));
        Assert.Equal(0, Send(decision));
        Assert.Equal((status, things, 0), (Party.Status, Player.Items.Count, Send(MsgV8.ReadGlobalPlayingState)));
    }

    /// <summary>
    /// Items that were sent home by capsule must arrive exactly once, even if the game ends again before they are saved. After a change of device,
    /// the runs on this device belong to another player, so their items do not arrive.
    /// </summary>
    [Theory, InlineData(MsgV8.ExitDungeon_Emergency, true), InlineData(MsgV8.ExitDungeon_SwitchMobileTerminal, false)]
    public void What_capsules_sent_home_arrives_without_the_party(MsgV8 decision, bool isOwn)
    {
        Enter();
        string server = Core.Save.Write();
        foreach (string code in (string[])["ELEMENT_GEAR", "ELEMENT_GEAR", Own("STONE_PEBBLE").Code]) Run.Party.SendHome(Run.Party.Leader, Run.NewItem(GameTables.Shared.Items[code]));
        Core.Runs.Play!.Do(new(Act.Wait));
        for (int start = 0; start < 2; start++)
        {
            EntryPoints.Core = new();
            Core.Runs.Folder = folder;
            Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, server);
            int things = Player.Items.Count;
            int gears = Player.CountOf("ELEMENT_GEAR");
            for (int time = 0; time < 2; time++) Assert.Equal(0, Send(decision));
            Assert.Equal(isOwn ? (things + 1, gears + 2) : (things, gears), (Player.Items.Count, Player.CountOf("ELEMENT_GEAR")));
        }
    }

    /// <summary>
    /// A party gets the reward for a stage when it passes the stage for the first time, even if it does not reach the end of the dungeon. Rescuers
    /// who begin behind the stage get nothing.
    /// </summary>
    [Fact]
    public void Stages_are_rewarded_once()
    {
        int had = Player.CountOf("ELEMENT_STEEL");
        foreach (var dungeon in Story.Dungeons) Player.Progress.RecordOf(ClientKeys.StoryCodeOf((int)dungeon.Index)!).Clears = 1;
        foreach (var (from, floor, isPassed) in new[] { (3, 4, false), (1, 3, false), (1, 4, true), (1, 4, true) })
        {
            if (from > 1) Send(MsgV8.WriteRescueExecute, new KorvoRescueExecuteParameter { startFloorIndex = (short)from, deadFloorIndex = (short)floor });
            Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish("D11006", floor: (short)from)));
            while (Run.FloorNumber < floor) Run.EnterFloor(Run.FloorNumber + 1);
            Run.End(Outcome.Escape);
            Send(MsgV8.ExitDungeon);
            var rewards = new KorvoDungeonFloorStageRewardResult();
            Send(MsgV8.ReadDungeonFloorStageReward, rewards, (int)Wish("D11006").dungeonIndex);
            Assert.Equal((3, isPassed ? 1 : 0, 0), (rewards.floor[0], rewards.clearFlag[0], rewards.floor[1]));
            Assert.Equal((2, GameTables.Shared.Items["ELEMENT_STEEL"].Key()), (rewards.RewardByFloorNum(3)!.itemCount, rewards.RewardByFloorNum(3)!.itemIndex));
            Assert.Equal(had + (isPassed ? 2 : 0), Player.CountOf("ELEMENT_STEEL"));
        }
    }

    /// <summary>The player has filled the warehouse while the party rested. If the party went on now, the items that it finds would be lost.</summary>
    [Fact]
    public void A_party_that_rests_goes_on_only_when_there_is_room_at_home()
    {
        Enter();
        Core.Runs.Play!.Do(new(Act.Suspend));
        Send(MsgV8.ExitDungeon_Suspend);
        Player.Receive(new(RewardSort.Item, "POTION_HEAL_1", GameData.ItemWarehouseMax - GameData.ItemCarryFromDungeonMax - Player.Stored.Count() + 1));
        Assert.Equal((int)ResultCode.EnterDungeonError_TooManyItemWarehouse, Send(MsgV8.EnterDungeon_Suspend));
        Player.Items.Remove(Own("POTION_HEAL_1"));
        Assert.Equal(0, Send(MsgV8.EnterDungeon_Suspend));
    }

    /// <summary>Both parties have entered the dungeon before it was cleared for the first time.</summary>
    [Fact]
    public void Two_parties_at_once_clear_a_dungeon_for_the_first_time_only_once()
    {
        Player.Parties.All[1].Members[0] = ((OwnedCharacter)Player.Receive(new(RewardSort.Character, "sen"))!).Id;
        for (short unit = 0; unit < 2; unit++)
        {
            Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish(unit: unit)));
            Run.End(Outcome.Suspend);
            Send(MsgV8.ExitDungeon_Suspend);
        }
        for (int unit = 0; unit < 2; unit++)
        {
            Assert.Equal(0, Send(MsgV8.EnterDungeon_Suspend, p0: unit));
            Run.Tally.Defeats = 999;
            Run.End(Outcome.Clear);
            Send(MsgV8.ExitDungeon);
            Assert.Equal(unit == 0 ? [RewardReason.FirstClear, RewardReason.EveryClear, RewardReason.ThreeStars] : [RewardReason.EveryClear],
                Run.Result!.Prizes.Where(prize => prize.IsWon && prize.Reason != RewardReason.BossDrop).Select(prize => prize.Reason));
        }
    }

    /// <summary>The game keeps the stars and the score of the best run. Rescues do not count, and towers have no stars.</summary>
    [Theory, InlineData("D11001", 3, 0), InlineData("D13001", 3, 0), InlineData("D13009", 0, 1)]
    public void The_best_run_counts(string dungeon, int stars, int isTower)
    {
        var best = Play(Outcome.Clear, defeats: 999);
        Assert.Equal([stars, 1, isTower], [best.starPoint, best.highScoreFlag, best.babelScoreFlag]);
        Assert.InRange(best.addFriendDungeonPoint, 1, 25);
        Assert.Equal([0, 0], [Play(Outcome.GiveUp, defeats: 1).highScoreFlag, Play(Outcome.Clear, defeats: 0).highScoreFlag]);
        var data = new Client.GameData();
        var state = data.GetDungeonTotalState((dg.dungeon.Index)Wish(dungeon).dungeonIndex);
        Assert.Equal([stars, best.GetScore64bit(), 2], [state.bookStateStarPoint, state.bookStateHighScore64bit, state.bookStateClearCountForMission]);
        Assert.Equal((0x82, Run.Dungeon.Level), (state.state, data.GetClearDungeonDifficulty()));
        Assert.InRange(data.ReadFriendDungeonPoint(), best.addFriendDungeonPoint + 1, 50);
        Send(MsgV8.WriteRescueExecute, new KorvoRescueExecuteParameter { signature = 44, startFloorIndex = 1, deadFloorIndex = 1 });
        Play(Outcome.Success, defeats: 9999);
        Assert.Equal(state.bookStateHighScore64bit, data.GetDungeonTotalState((dg.dungeon.Index)Wish(dungeon).dungeonIndex).bookStateHighScore64bit);

        KorvoDungeonResultViewParameter Play(Outcome outcome, int defeats)
        {
            Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish(dungeon)));
            Run.Tally.Defeats = defeats;
            if (outcome == Outcome.GiveUp) Run.EnterFloor(2);
            Run.End(outcome);
            Send(MsgV8.ExitDungeon);
            var view = new KorvoDungeonResultViewParameter();
            Send(MsgV8.ReadDungeonResultView, view);
            return view;
        }
    }

    /// <summary>
    /// New players win the stars of this dungeon in an easier copy, with a lower score. The game must then save the score that three stars need in
    /// the real dungeon.
    /// </summary>
    [Fact]
    public void No_diamond_stands_beyond_the_best_score()
    {
        Player.Progress.RecordOf("D11001").Clears = 1;
        Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish("D01051")));
        while (new Score(Run, Outcome.Clear).Stars < 3) Run.Tally.Defeats++;
        Run.End(Outcome.Clear);
        Send(MsgV8.ExitDungeon);
        var state = new Client.GameData().GetDungeonTotalState((dg.dungeon.Index)Wish("D11002").dungeonIndex);
        Assert.Equal([3, GameTables.Shared.Dungeons["D11002"].Stars[2]], [state.bookStateStarPoint, state.bookStateHighScore64bit]);
    }

    /// <summary>
    /// The result of a run names only rewards that the party has just won, such as a new friend or a recipe. For older rewards it only tells their
    /// state.
    /// </summary>
    [Fact]
    public void Rewards_are_told_once()
    {
        var view = Win("D11054");
        Assert.Equal((RewardStatus.NormalGet, GameTables.Shared.Items["QUELLAN_ARMS_02_00"].Key()), (view.firstClearRewardStatus, view.firstClearRewardRecipeIndex));
        view = Win("D11006");
        Assert.Equal("kuroe", Player.Characters.Find((int)view.firstClearRewardCreatureXID)!.Code);
        view = Win("D11006");
        Assert.Equal((RewardStatus.Achieved, 0u, 0), (view.firstClearRewardStatus, view.firstClearRewardCreatureXID, view.firstClearRewardCreatureCount));

        KorvoDungeonResultViewParameter Win(string dungeon)
        {
            foreach (var before in Story.Dungeons.TakeWhile(one => one.Index != Wish(dungeon).dungeonIndex))
                Player.Progress.RecordOf(ClientKeys.StoryCodeOf((int)before.Index)!).Clears = 1;
            Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish(dungeon)));
            Run.End(Outcome.Clear);
            Send(MsgV8.ExitDungeon);
            var view = new KorvoDungeonResultViewParameter();
            Send(MsgV8.ReadDungeonResultView, view);
            return view;
        }
    }

    [Fact]
    public void The_tower_calls_once_after_the_story()
    {
        int Call() => Send(MsgV8.ReadBabelDramaEnable, new KorvoBabelDramaResult());
        Assert.Equal(0, Call());
        Send(MsgV8.ModifyDungeonState, p0: Const.BabelDrama.CHECK_DUNGEON_INDEX, p1: 0x80);
        Assert.Equal(1, Call());
        Player.Progress.RecordOf("D01200").WasEntered = true;
        Assert.Equal(2, Call());
    }

    [Theory, InlineData(Outcome.Success, 44, 33), InlineData(Outcome.Fail, -1, 0)]
    public void Rescuers_are_thanked(Outcome outcome, int signature, int points)
    {
        Send(MsgV8.WriteRescueExecute, new KorvoRescueExecuteParameter
        {
            signature = 44, startFloorIndex = 1, deadFloorIndex = 3, leaderCreatureIndex = GameTables.Shared.Species["kuroe"].Key(),
        });
        Enter();
        Assert.Equal((PartyUnitPlayingStatus.InDungeonResq, 3, "kuroe"), (Party.Status, Run.Setup.RescueFloor, Run.Setup.RescueLeader!.Code));
        if (outcome == Outcome.Success) while (Run.FloorNumber < 3) Run.EnterFloor(Run.FloorNumber + 1);
        Run.End(outcome);
        Assert.Equal(0, Send(MsgV8.ExitDungeon));
        var result = new KorvoRescueResultParameter();
        Send(MsgV8.ReadRescueResult, result);
        Assert.Equal((signature, points, PartyUnitPlayingStatus.OnGround), (result.signature, result.point, Party.Status));
    }

    /// <summary>
    /// A portal leads to floor 2. `left` is the floor of the portal after the run. Rescuers can begin on any floor, but do not use the portal. A new
    /// portal on the first floor would be useless, so the old one stays.
    /// </summary>
    [Theory]
    [InlineData(1, 0, Outcome.Escape, 2), InlineData(2, 0, Outcome.Escape, 0), InlineData(2, 3, Outcome.Escape, 2)]
    [InlineData(3, 0, Outcome.Portal, 3), InlineData(1, 0, Outcome.Portal, 2), InlineData(3, 4, Outcome.Portal, 2)]
    public void Only_who_comes_through_a_portal_closes_it(short floor, short rescue, Outcome ending, int left)
    {
        Player.Progress.RecordOf("D11001").PortalFloor = 2;
        if (rescue > 0) Send(MsgV8.WriteRescueExecute, new KorvoRescueExecuteParameter { signature = 44, startFloorIndex = floor, deadFloorIndex = rescue });
        Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish(floor: floor)));
        Run.End(ending);
        Send(MsgV8.ExitDungeon);
        Assert.Equal(left, Player.Progress.RecordOf("D11001").PortalFloor);
    }

    /// <summary>
    /// The party closes its portal by going through it. Another party opens a new portal meanwhile, which must stay open when the first party comes
    /// home.
    /// </summary>
    /// <param name="isLost">
    /// Whether the run was lost in a crash. Such a run costs nothing, so the party gets its portal back, which is the deeper one here.
    /// </param>
    [Theory, InlineData(false, 2), InlineData(true, 3)]
    public void A_portal_closes_behind_the_party_that_goes_through_it(bool isLost, int left)
    {
        var record = Player.Progress.RecordOf("D11001");
        record.PortalFloor = 3;
        Assert.Equal(0, Send(MsgV8.EnterDungeon, Wish(floor: 3)));
        Assert.Equal(0, record.PortalFloor);
        record.PortalFloor = 2;
        Run.End(Outcome.Escape);
        Send(isLost ? MsgV8.ExitDungeon_Emergency : MsgV8.ExitDungeon);
        Assert.Equal(left, record.PortalFloor);
    }

    [Fact]
    public void A_fallen_party_goes_on_after_a_rescue()
    {
        Enter();
        foreach (var member in Run.Party.Members.ToArray()) member.Fall(null);
        Core.Runs.Play!.Advance(Core.Options.Value);
        Assert.Equal(0, Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = 1 }));
        Send(MsgV8.ExitDungeon_Request);
        var request = new KorvoRescueRequestParameter();
        Send(MsgV8.ReadRescueRequest, request);
        Assert.Equal((1, 3, 1), (request.enableFlag, request.restCount, request.deadFloorIndex));
        var away = new KorvoPartyUnitMarkerInDungeon();
        Send(MsgV8.ReadCurrentPartyUnitInDungeon, away);
        Assert.Equal((2, 0), (away.rescueCount, away.bossFlag));
        Assert.NotEqual(0, Send(MsgV8.EnterDungeon, Wish()));
        Assert.Equal(0, Send(MsgV8.EnterDungeon_Reborn, p0: 0, p1: RebornRescueMode.Continue));
        Assert.Equal((null, true), (Run.Ending, Run.Party.Leader.IsAlive));
    }

    /// <summary>
    /// The opening has its own copies of two story dungeons. The client sees their numbers only during the run. Afterwards the run counts for the
    /// story dungeon.
    /// </summary>
    [Theory, InlineData(Const.DungeonIndex.D01050, "D11001"), InlineData(Const.DungeonIndex.D01051, "D11002")]
    public void The_opening_counts_for_the_story(int dungeon, string story)
    {
        var wish = Wish();
        wish.dungeonIndex = (uint)dungeon;
        Assert.Equal(0, Send(MsgV8.EnterDungeon, wish));
        Assert.Equal(dungeon, Core.Runs.Play!.Panel.dungeon);
        Run.End(Outcome.Clear);
        Send(MsgV8.ExitDungeon);
        Assert.Equal([story], Player.Progress.Dungeons.Keys);
        Assert.DoesNotContain(Story.Dungeons, one => one.Index == dungeon);
    }

    [Fact]
    public void Back_at_home_nobody_is_in_a_dungeon()
    {
        Enter();
        int tomorrow = ABS_UTIL.GetQelDateTime(Core.Clock.Now.DateTime.Date.AddDays(1));
        for (int i = 0; i < 2; i++) Send(MsgV8.CleanupGameDataOnGround, p0: tomorrow);
        Assert.Equal((PartyUnitPlayingStatus.SuspendPlay, tomorrow), (Party.Status, Player.Missions.Date));
        Assert.Equal(0, Send(MsgV8.EnterDungeon_Suspend));
    }

    static string[][] PullLog(int count = 10) =>
        [.. Encoding.UTF8.GetString(Bind.getKorvoBufferKPILog(), 0, Bind.KorvoCall_KPILoggerPullString(count)).Split('\n')[..^1].Select(line => line.Split(','))];

    /// <summary>The client reads the columns of this log by their positions, so the positions must stay the same.</summary>
    [Fact]
    public void A_run_is_written_down_for_the_server()
    {
        const int Deck = 85, Status = 77;
        Enter();
        var hero = Run.Party.Leader;
        int things = Run.Bag.Items.Count;
        string dungeon = $"{Run.Dungeon.Key()}", heroKey = $"{hero.Species.Key()}", rice = $"{GameTables.Shared.Items["FOOD_RICE_1"].Key()}";
        var beside = Run.Floor.FindNear(hero.At, cell => Run.Floor.BeingAt(cell) == null && Run.Floor.CanStand(hero, cell), 9)!.Value;
        var foe = Run.Spawn(GameTables.Shared.Species["rat"], 1, beside)!;
        foe.Fall(hero);
        Core.Runs.Play!.Do(new(Act.Use, Run.Bag.Items.First(item => item.Type.Code == "FOOD_RICE_1").Id, hero.Id));
        Run.EnterFloor(2);
        Core.Runs.Play!.Do(new(Act.Suspend));
        Send(MsgV8.ExitDungeon_Suspend);
        Send(MsgV8.EnterDungeon_Suspend);

        var first = PullLog(1).Single();
        Assert.Equal(["7", "0", "9", dungeon, "0"], first[..5]);
        Assert.Equal((12 + Deck + things, "0", heroKey, hero.Species.Name), (first.Length, first[12], first[13], first[14]));
        var lines = PullLog().ToDictionary(line => line[0]);
        Assert.Equal(["1", "5", "2", "10", "11"], lines.Keys);
        Assert.Equal([dungeon, heroKey, $"{foe.Species.Key()}"], lines["1"][3..6]);
        Assert.Equal(13, lines["1"].Length);
        Assert.Equal(["1", rice, "1", "0", heroKey, dungeon], lines["5"][3..]);
        Assert.Equal(["1", "2", dungeon], lines["2"][3..6]);
        Assert.Equal((6 + Status + things - 1, 5 + Deck + things - 1), (lines["2"].Length, lines["10"].Length));
        Assert.Empty(PullLog());
    }
}
