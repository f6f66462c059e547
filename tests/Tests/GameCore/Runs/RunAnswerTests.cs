using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Runs;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.KorvoItemMenuParameterConstant;

namespace Quorlane.Tests;

/// <summary>Tests the answers of the client, which it sends to the game core as messages.</summary>
public class RunAnswerTests : PlayTest
{
    int Send(MsgV8 message, IKorvo? record = null, int p0 = 0, int p1 = 0)
    {
        var words = new uint[0x20000];
        record?.ExportToKorvoV8Stream(words, 0);
        return core.Answers.To(new((int)message, p0, p1, 0, 0, words, [], []));
    }

    /// <summary>Presses a button. Returns the menu that the button opens.</summary>
    T PressToOpen<T>(Press press) where T : IKorvo
    {
        Play.Controls.Press = press;
        Assert.True(Play.Advance(core.Options.Value));
        return Assert.IsType<T>(Play.TakeMenu()!.Value.Parameter);
    }

    T TakeQuestion<T>() where T : IKorvo
    {
        Assert.True(Play.Advance(core.Options.Value));
        return Assert.IsType<T>(Play.TakeMenu()!.Value.Parameter);
    }

    [Fact]
    public void A_potion_is_for_somebody()
    {
        Begin();
        var potion = Carry("POTION_HEAL_1");
        Run.Party.Members[1].Hurt(30, null);
        int hp = Run.Party.Members[1].Hp;
        Assert.Equal((uint)potion.Id, PressToOpen<KorvoItemMenuParameter>(Press.Bag).itemXID[0]);
        Assert.False(Play.Advance(core.Options.Value));
        Assert.Equal(0, Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { itemXID = (uint)potion.Id }));
        Assert.Equal(0, Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_ItemUse, itemXID = (uint)potion.Id }));
        var target = TakeQuestion<KorvoSelectPartyTargetMenuParameter>();
        Assert.Equal(((uint)potion.Id, 2u), (target.useItemXID, target.partyXID[1]));
        // While this question is open, the player can forbid companions to use the item.
        Assert.Equal((0, true), (Send(MsgV8.ModifyItemNoUseAutoFlag, p0: potion.Id, p1: 1), potion.IsKept));

        // Choose a character who is not in the party. The question must come again.
        Assert.NotEqual(0, Send(MsgV8.WriteSelectPartyTargetMenuResult, new KorvoSelectPartyTargetMenuResult { XID = 77 }));
        TakeQuestion<KorvoSelectPartyTargetMenuParameter>();
        // Choose no character. The player must be back in the bag.
        Assert.Equal(0, Send(MsgV8.WriteSelectPartyTargetMenuResult, new KorvoSelectPartyTargetMenuResult()));
        Assert.IsType<KorvoItemMenuParameter>(Play.TakeMenu()?.Parameter);
        Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_ItemUse, itemXID = (uint)potion.Id });
        TakeQuestion<KorvoSelectPartyTargetMenuParameter>();
        Assert.Equal(0, Send(MsgV8.WriteSelectPartyTargetMenuResult, new KorvoSelectPartyTargetMenuResult { XID = 2 }));
        Assert.True(Run.Party.Members[1].Hp > hp);
        Assert.Empty(Run.Bag.Items);
        Assert.Null(Play.OpenMenu);
    }

    [Fact]
    public void Each_press_of_a_menu_that_stays_shut_tells_why()
    {
        Begin("minato");
        Leader.AddStatus(Tables.Statuses["tied"]);
        Play.TakeNews();
        foreach (var press in new[] { Press.Bag, Press.Skills, Press.Bag })
        {
            Play.Controls.Press = press;
            Play.Advance(core.Options.Value);
            Assert.Contains(Play.TakeNews(), told => told.Event is Hindered);
        }
    }

    /// <summary>
    /// The second member is badly hurt. The third is slightly hurt, poisoned and hungry, and has few skill points. In `flags`, a 2 marks the member
    /// that the game suggests.
    /// </summary>
    [Theory]
    [InlineData("POTION_HEAL_1", "1 2 1")]
    [InlineData("POTION_CURE_1", "1 1 2")]
    [InlineData("POTION_SP_1", "1 1 2")]
    [InlineData("FOOD_RICE_1", "1 1 2")]
    [InlineData("POTION_POWER", "2 1 1")]
    [InlineData("POTION_POWER", "1 1 2", 3)]
    [InlineData("POTION_HEAL_1", "1 1 2", 3)]
    public void Whoever_needs_it_most_is_suggested_or_else_who_leads_or_was_picked_for_it(string code, string flags, int leader = 1)
    {
        Begin("minato", "akari", "haruka");
        foreach (var member in Run.Party.Members) member.ChangeSp(100);
        var hurt = Run.Party.Members[1];
        var weak = Run.Party.Members[2];
        hurt.RegainLife(-hurt.Hp / 2);
        weak.AddStatus(Tables.Statuses["poison"]);
        weak.RegainLife(-1);
        weak.Feed(-50);
        weak.ChangeSp(-80);
        if (leader != 1) Play.Lead(leader);
        var thing = Carry(code);
        PressToOpen<KorvoItemMenuParameter>(Press.Bag);
        Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_ItemUse, itemXID = (uint)thing.Id });
        Assert.Equal(flags, string.Join(' ', TakeQuestion<KorvoSelectPartyTargetMenuParameter>().selectFlag[..3]));
    }

    /// <summary>`foes` tells where the enemies are: a direction from the leader, and a number of steps. At first the leader looks to the north.</summary>
    [Theory]
    [InlineData("throw", "West 3", Direction.West)]
    [InlineData("throw", "West 3, North 2", Direction.North)]
    [InlineData("throw", "", Direction.North)]
    [InlineData("throw a gift", "West 3", Direction.North)]
    [InlineData("wand", "SouthEast 2", Direction.SouthEast)]
    [InlineData("skill", "East 1, South 1, SouthEast 1", Direction.SouthEast)]
    [InlineData("skill", "East 2", Direction.North)]
    public void Whoever_aims_at_nobody_turns_to_somebody(string what, string foes, Direction facing)
    {
        Begin("minato");
        Run.Warp(Leader, new(Run.Floor.Ground.Rooms[0].Corner.X + 4, Run.Floor.Ground.Rooms[0].Corner.Y + 4));
        Do(new(Act.Face, Facing: Direction.North));
        foreach (string[] foe in foes.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(foe => foe.Split(' ')))
            Run.Spawn(Tables.Species["slime"], 10, Leader.At.Step(Enum.Parse<Direction>(foe[0]), int.Parse(foe[1])))!.FallAsleep();
        Leader.ChangeSp(100);
        if (what == "skill")
        {
            var skill = PressToOpen<KorvoSkillShotMenuParameter>(Press.Skills).skillIndex[0];
            Send(MsgV8.WriteSkillShotMenuResult, new KorvoSkillShotMenuResult { shotSkillIndex = skill });
            Assert.Equal(facing, Play.SelectedCommand?.Facing ?? Leader.Facing);
            Assert.Equal(0, Send(MsgV8.WriteSkillShotMenuResult, new KorvoSkillShotMenuResult { result = SkillShotMenuResultCode.Shot, shotSkillIndex = skill }));
        }
        else
        {
            var item = Carry(what switch { "wand" => "WAND_FIRE", "throw" => "STONE_PEBBLE", _ => "FOOD_RICE_1" });
            PressToOpen<KorvoItemMenuParameter>(Press.Bag);
            Assert.Equal(0, Send(MsgV8.WriteItemMenuResult,
                new KorvoItemMenuResult { method = (int)(what == "wand" ? MethodIndex_ItemUse : MethodIndex_Throw), itemXID = (uint)item.Id }));
        }
        Assert.Equal(facing, Leader.Facing);
    }

    /// <summary>
    /// While a menu is open, the client shows no buttons. So if the player presses a button, the client no longer shows the menu, and the menu must
    /// be cancelled.
    /// </summary>
    [Fact]
    public void A_button_calls_off_what_the_client_has_lost()
    {
        Begin();
        Run.Party.Leader.Hurt(5, null);
        var potion = Carry("POTION_HEAL_1");
        PressToOpen<KorvoItemMenuParameter>(Press.Bag);
        PressToOpen<KorvoSkillShotMenuParameter>(Press.Skills);
        PressToOpen<KorvoItemMenuParameter>(Press.Bag);
        Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_ItemUse, itemXID = (uint)potion.Id });
        TakeQuestion<KorvoSelectPartyTargetMenuParameter>();
        PressToOpen<KorvoItemMenuParameter>(Press.Bag);
        Assert.Equal(potion, Assert.Single(Run.Bag.Items));
    }

    [Fact]
    public void Stairs_underfoot_are_used_by_taking_them()
    {
        Begin();
        Run.Warp(Leader, Run.Floor.Items.First(item => item.Type.IsWayOut).At);
        TakeQuestion<KorvoYesNoMenuParameter>();
        Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = YesNoMenuResultCode.No });
        var bag = PressToOpen<KorvoItemMenuParameter>(Press.Bag);
        Assert.Equal(0, bag.footFlag);
        Assert.Equal(0, Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_ItemUse, itemXID = bag.footItemXID }));
        TakeQuestion<KorvoYesNoMenuParameter>();
    }

    [Fact]
    public void Only_a_button_that_is_pressed_after_a_menu_came_calls_it_off()
    {
        Begin();
        Assert.True(Play.ShowStatus(1));
        Play.Controls.Press = Press.Bag;
        Assert.NotNull(Play.TakeMenu());
        Assert.False(Play.Advance(core.Options.Value));
        Assert.Equal(CommandMsg.StatusMenu, Play.OpenMenu?.Kind);
        PressToOpen<KorvoItemMenuParameter>(Press.Bag);
    }

    [Fact]
    public void The_bag_stays_open_while_it_is_sorted_and_the_leader_changes()
    {
        Begin();
        Carry("POTION_HEAL_1");
        var scroll = Carry("SCROLL_LIGHT");
        PressToOpen<KorvoItemMenuParameter>(Press.Bag);
        Assert.Equal(0, Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_Sort }));
        Assert.Equal((uint)scroll.Id, Assert.IsType<KorvoItemMenuParameter>(Play.TakeMenu()!.Value.Parameter).itemXID[0]);
        Assert.Equal(0, Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_LeaderChange, leaderChangeXID = 2 }));
        Assert.Equal(2, Leader.Id);
        Assert.NotEqual(0, Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_LeaderChange, leaderChangeXID = 9 }));
        Assert.NotNull(Play.TakeMenu());
        Assert.Equal(0, Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_Cancel }));
        Assert.Null(Play.OpenMenu);
    }

    [Theory, InlineData(MainMenuResult.NormalEnd, null), InlineData(MainMenuResult.ByeDungeon, Outcome.GiveUp),
        InlineData(MainMenuResult.SuspendDungeon, Outcome.Suspend)]
    public void The_main_menu_leaves_the_dungeon(int result, Outcome? ending)
    {
        Begin();
        PressToOpen<KorvoMainMenuParameter>(Press.Menu);
        Assert.Equal(0, Send(MsgV8.WriteMainMenuResult, new KorvoMainMenuResult { result = result }));
        Assert.Equal(ending, Run.Ending);
    }

    void TakeStairs()
    {
        var run = Play.Run;
        var at = Play.Run.Party.Leader.At;
        if (run.Floor.ItemAt(at) is { } old) run.RemoveItem(old);
        run.Place(run.NewItem(run.Tables.Items["STAIRS_DOWN"]), at);
        Play.Do(new(Act.Leave));
        Play.Do(new(Act.Answer, Question.Yes));
        Play.Advance(core.Options.Value);
    }

    /// <summary>
    /// At the end of a stage the run waits until the player has seen the result. While automatic play takes the stairs, the run waits only after a
    /// first pass. Rescuers can begin behind stages that their player has never passed, which does not count as a first pass.
    /// </summary>
    [Theory]
    [InlineData(1, 0, false, null)]
    [InlineData(2, 1, false, 1)]
    [InlineData(2, 2, false, 0)]
    [InlineData(2, 0, false, 0)]
    [InlineData(2, 1, true, 1)]
    [InlineData(2, 2, true, null)]
    public void The_run_waits_where_a_stage_ends(int floor, int passedBefore, bool goesAlone, int? isFirstTime)
    {
        core.Runs.Begin(new(0), Enter(setup => setup with { Dungeon = Tables.Dungeons["D11003"], FirstFloor = floor }));
        core.Player.Progress.RecordOf("D11003").FloorsPassed = passedBefore;
        core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairYesnoFlag, goesAlone ? 1u : 0);
        Play.CreateStageResult = stage => StageView.Of(Run, stage, core.Player);
        Play.Controls.AutoButton = goesAlone ? 2 : 0;
        TakeStairs();
        var stage = Play.OpenMenu?.Parameter as KorvoDungeonStageResultViewParameter;
        Assert.Equal(isFirstTime, stage?.firstClearFlag);
        if (stage == null) return;
        Assert.Equal((3, 2, Tables.Items["POTION_HEAL_2"].Name), (stage.nextFloorIndex, stage.rewardItemCount, KorvoV8.GetStringByKorvoCharArray(stage.rewardItemName)));
        Assert.Equal(0, Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = YesNoMenuResultCode.Yes }));
        Assert.Null(Play.OpenMenu);
    }

    [Theory, InlineData(YesNoMenuResultCode.Yes, 2), InlineData(YesNoMenuResultCode.No, 1)]
    public void Stairs_are_asked_for_and_may_be_answered_twice(int status, int floor)
    {
        Begin();
        if (Run.Floor.ItemAt(Leader.At) is { } old) Run.RemoveItem(old);
        Run.Place(Run.NewItem(Tables.Items["STAIRS_DOWN"]), Leader.At);
        uint stairs = PressToOpen<KorvoItemMenuParameter>(Press.Underfoot).footItemXID;
        Assert.Equal(0, Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_Kaidan, itemXID = stairs }));
        Assert.Equal(YesNoMenuMode.Stair, TakeQuestion<KorvoYesNoMenuParameter>().mode);
        Assert.Equal(0, Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = status }));
        Assert.NotEqual(0, Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = status }));
        Assert.Equal(floor, Run.FloorNumber);
    }

    [Fact]
    public void Skills_cost_points()
    {
        Begin();
        Leader.ChangeSp(-Being.MaxSp);
        Assert.Equal(0, PressToOpen<KorvoSkillShotMenuParameter>(Press.Skills).shotEnable[0]);
        Send(MsgV8.WriteSkillShotMenuResult, new KorvoSkillShotMenuResult { result = SkillShotMenuResultCode.Cancel });
        Leader.ChangeSp(100);
        var menu = PressToOpen<KorvoSkillShotMenuParameter>(Press.Skills);
        Assert.Equal((1, Leader.ChosenSkills.First().Key()), (menu.shotEnable[0], menu.skillIndex[0]));
    }

    /// <summary>`foe` tells how many steps to the west an enemy stands; 0 for no enemy.</summary>
    [Theory]
    [InlineData("skill", 0, true)]
    [InlineData("skill", 1, false)]
    [InlineData("STONE_PEBBLE", 0, true)]
    [InlineData("STONE_PEBBLE", 3, false)]
    [InlineData("WAND_FIRE", 0, true)]
    [InlineData("WAND_FIRE", 3, false)]
    [InlineData("FOOD_RICE_1", 0, false)]
    [InlineData("SCROLL_ESCAPE", 0, true)]
    [InlineData("SCROLL_LIGHT", 0, false)]
    public void What_one_would_regret_is_asked_about_first(string what, int foe, bool isAsked)
    {
        Begin("minato");
        Run.Warp(Leader, new(Run.Floor.Ground.Rooms[0].Corner.X + 4, Run.Floor.Ground.Rooms[0].Corner.Y + 4));
        if (foe > 0) Run.Spawn(Tables.Species["slime"], 10, Leader.At.Step(Direction.West, foe))!.FallAsleep();
        Leader.ChangeSp(100);
        var item = Carry(what == "skill" ? "STONE_PEBBLE" : what);
        Play.Advance(core.Options.Value);
        byte[] before = Run.Save();
        int now = Run.Clock.Now;
        Choose();
        Assert.Equal(isAsked, Play.OpenMenu?.Kind == CommandMsg.YesNoMenu);
        if (isAsked)
        {
            Assert.Equal(0, Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = YesNoMenuResultCode.No }));
            Assert.Null(Play.OpenMenu);
            Assert.Equal(before, Run.Save());
            Choose();
            Assert.Equal(0, Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = YesNoMenuResultCode.Yes }));
        }
        Assert.Null(Play.OpenMenu);
        if (what == "skill") Assert.True(Leader.Sp < 100);
        // A wand can be used several times and may still be in the bag. So check that it has cost a turn.
        else if (item.Type.Kind == ItemKind.Wand) Assert.True(Run.Clock.Now > now);
        else Assert.Null(Run.Bag.Find(item.Id));

        void Choose()
        {
            if (what == "skill")
            {
                uint skill = PressToOpen<KorvoSkillShotMenuParameter>(Press.Skills).skillIndex[0];
                Assert.Equal(0, Send(MsgV8.WriteSkillShotMenuResult, new KorvoSkillShotMenuResult { result = SkillShotMenuResultCode.Shot, shotSkillIndex = skill }));
                return;
            }
            PressToOpen<KorvoItemMenuParameter>(Press.Bag);
            uint method = item.Type.Kind is ItemKind.Scroll or ItemKind.Wand ? MethodIndex_ItemUse : MethodIndex_Throw;
            Assert.Equal(0, Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)method, itemXID = (uint)item.Id }));
        }
    }

    [Fact]
    public void Who_wants_steps_over_a_thing_without_taking_it()
    {
        Begin("minato", "akari");
        var direction = Directions.All.First(direction => Run.Check(new(Act.Step, Facing: direction)) == Refusal.None
            && Run.Floor.CanHoldItem(Leader.At.Step(direction)));
        var rice = Run.NewItem(Tables.Items["FOOD_RICE_1"]);
        Run.Place(rice, Leader.At.Step(direction));
        Assert.NotEqual(0, Send(MsgV8.WriteRideItemMenuResult, new KorvoRideItemMenuResult { result = 2 }));
        Do(new(Act.Face, Facing: direction));
        Assert.Equal(HintBalloonMode.ViewWithRideButton, BalloonView.Of(Run).subButtonMode);
        Assert.Equal(HintBalloonMode.None, BalloonView.Of(Run, Leader.At.Step(direction, 2)).subButtonMode);
        var friend = Run.Party.Members[1];
        var before = Run.Party.Members[1].At;
        Run.Floor.Move(friend, rice.At);
        // The leader cannot step over an item on which a friend stands. So the balloon has no button for this step, but still describes the item.
        Assert.Equal((HintBalloonMode.None, rice.Type.Key()), (BalloonView.Of(Run).subButtonMode, BalloonView.Of(Run).itemIndex));
        Run.Floor.Move(friend, before);
        Assert.Equal(0, Send(MsgV8.WriteRideItemMenuResult, new KorvoRideItemMenuResult { result = 2 }));
        Assert.Equal((rice.At, 0), (Leader.At, Run.Bag.Items.Count));
    }

    [Fact]
    public void Automatic_play_stops_in_danger_and_before_stairs_that_the_player_declined()
    {
        Begin("minato");
        Play.Controls.AutoButton = 2;
        Play.Advance(core.Options.Value);
        Leader.Hurt(Leader.MaxHp * 8 / 10, null);
        Play.Do(new(Act.Wait));
        Assert.Equal(0, Play.Controls.AutoButton);

        Run.Warp(Leader, Run.Floor.Items.First(item => item.Type.IsWayOut).At);
        TakeQuestion<KorvoYesNoMenuParameter>();
        Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = YesNoMenuResultCode.No });
        Play.Advance(core.Options.Value);
        Assert.Equal(Permission.No, Run.Orders[Order.GoToStairs]);
        Play.Do(new(Act.Leave));
        Play.Do(new(Act.Answer, Question.Yes));
        Play.Advance(core.Options.Value);
        Assert.Equal(Permission.Yes, Run.Orders[Order.GoToStairs]);
        // The next dungeon has other stairs, so the party may take stairs again.
        core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairResetFlag, 1);
        Begin("minato").Advance(core.Options.Value);
        Assert.Equal(Permission.Yes, Run.Orders[Order.GoToStairs]);
    }

    /// <summary>When automatic play has seen the rest of the floor, it either asks about the stairs or ends. This depends on the option.</summary>
    [Theory, InlineData(Const.GameOptionIndex.AutoWalkStairFlag, 0, false), InlineData(Const.GameOptionIndex.AutoWalkStairResetFlag, 1, true)]
    public void Automatic_play_goes_to_stairs_last_or_not_at_all(Const.GameOptionIndex option, uint value, bool isAsked)
    {
        Begin("minato");
        Play.Advance(core.Options.Value);
        core.Options.Value.Write(option, value);
        Play.Controls.AutoButton = 2;
        for (int turn = 0; turn < 200 && Play.Controls.AutoButton > 0 && Play.OpenMenu == null; turn++) Play.Advance(core.Options.Value);
        Assert.Equal((isAsked, !isAsked), (Play.OpenMenu != null, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_AUTO_DONE))));
    }

    [Theory]
    [InlineData("D11001", false, YesNoMenuMode.ResqueRequest)]
    [InlineData("D11001", true, YesNoMenuMode.ResqueOtherParty)]
    [InlineData("D11010", false, YesNoMenuMode.ResqueZero)]
    public void Whoever_falls_hears_whether_somebody_can_come(string dungeon, bool isOtherWaiting, int mode)
    {
        core.Runs.Begin(new(0), Enter(setup => setup with { Dungeon = Tables.Dungeons[dungeon], IsOtherWaiting = isOtherWaiting }));
        Leader.Hurt(Leader.Hp, null);
        Assert.Equal(mode, TakeQuestion<KorvoAskRescueRequestMenuParameter>().mode);
        Assert.Equal(0, Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = YesNoMenuResultCode.No }));
        Assert.Equal(Outcome.Dead, Run.Ending);
        Assert.IsType<KorvoResultScreenShotParameter>(Play.TakeMenu()!.Value.Parameter);
    }

    [Fact]
    public void Unknown_things_are_not_explained_and_look_like_their_guise()
    {
        // Use the shared tables here, because the client finds their rows by number.
        var dungeon = GameTables.Shared.Dungeons["D11003"];
        core.Runs.Begin(new(0), Run.Begin(GameTables.Shared, new(dungeon, 3) { FirstFloor = 2, Party = [new(1, GameTables.Shared.Species["minato"], 9)] }));
        var run = Play.Run;
        var unknown = GameTables.Shared.Items.First(type => !run.Guises.IsIdentified(type));
        Assert.Equal(("", "Item_Guise_" + run.Guises.GuiseOf(unknown)!.Code), (Explain(), Picture()));
        // The rewards for clearing a dungeon or a stage are no secret. So the menu shows their real pictures.
        PressToOpen<KorvoMainMenuParameter>(Press.Menu);
        Assert.DoesNotContain("Guise", Picture());
        Send(MsgV8.WriteMainMenuResult, new KorvoMainMenuResult { result = MainMenuResult.Continue });
        Play.CreateStageResult = stage => StageView.Of(run, stage, core.Player);
        TakeStairs();
        Assert.DoesNotContain("Guise", Picture());
        Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = YesNoMenuResultCode.Yes });
        Assert.Contains("Guise", Picture());
        run.Guises.Identify(run, unknown);
        Assert.NotEqual("", Explain());
        Assert.DoesNotContain("Guise", Picture());

        string Picture()
        {
            var words = new uint[200];
            core.Answers.To(new((int)MsgV8.ReadItemDataInfoLite, (int)unknown.Key(), 0, 0, 0, words, [], []));
            var row = new KorvoItemDataInfoLite();
            row.ImportFromKorvoV8Stream(words, 0);
            return Core.Files.Find(FileKind.ItemIcon, row.gfxIconSymbol);
        }

        string Explain()
        {
            var words = new uint[200];
            core.Answers.To(new((int)MsgV8.ReadItemExplanationString, (int)unknown.Key(), 1, 0, 0, words, [], []));
            var text = new KorvoExplanationString();
            text.ImportFromKorvoV8Stream(words, 0);
            return KorvoV8.GetStringByKorvoCharArray(text.str);
        }
    }

    public static TheoryData<MsgV8, IKorvo> Unasked => new()
    {
        { MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_ItemUse, itemXID = 5 } },
        { MsgV8.WriteDoreoMenuResult, new KorvoDoreoMenuResult { result = 2 } },
        { MsgV8.WriteSkillShotMenuResult, new KorvoSkillShotMenuResult { result = 2 } },
        { MsgV8.WriteSelectPartyTargetMenuResult, new KorvoSelectPartyTargetMenuResult { XID = 1 } },
        { MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = 1 } },
        { MsgV8.WriteMainMenuResult, new KorvoMainMenuResult { result = 2 } },
        { MsgV8.WriteStatusMenuResult, new KorvoStatusMenuResult { result = 1 } },
    };

    [Theory, MemberData(nameof(Unasked))]
    public void Answers_to_nothing_change_nothing(MsgV8 message, IKorvo answer)
    {
        byte[] before = Begin().Run.Save();
        Assert.NotEqual(0, Send(message, answer));
        Assert.NotEqual(0, Send(MsgV8.ChangeLeaderInDungeon, p0: 99));
        Assert.NotEqual(0, Send(MsgV8.ModifyItemNoUseAutoFlag, p0: 99, p1: 1));
        Assert.Equal(before, Run.Save());
        Play.Controls.IsWaitButtonHeld = true;
        Assert.True(Play.Advance(core.Options.Value));
    }

    /// <summary>
    /// If the scroll can help an item in the bag, the game asks for which item it is. Otherwise the game first asks whether the player really wants
    /// to use the scroll.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_scroll_for_things_is_not_spent_unasked_where_nothing_fits(bool fits)
    {
        Begin();
        var scroll = Carry("SCROLL_PURIFY");
        Run.Guises.Identify(Run, scroll.Type);
        Carry("FOOD_RICE_1").IsTainted = fits;
        PressToOpen<KorvoItemMenuParameter>(Press.Bag);
        Send(MsgV8.WriteItemMenuResult, new KorvoItemMenuResult { method = (int)MethodIndex_ItemUse, itemXID = (uint)scroll.Id });
        if (fits) TakeQuestion<KorvoDoreoMenuParameter>();
        else Assert.Equal(CommandMsg.YesNoMenu, Play.OpenMenu?.Kind);
        Assert.Contains(scroll, Run.Bag.Items);
    }

    /// <summary>The player gives the orders to all members. When the last other member falls, the player must still be able to end this mode.</summary>
    [Fact]
    public void Whoever_gives_all_orders_can_end_that()
    {
        Begin();
        Assert.True(Play.ToggleOrdersForAll());
        Run.Party.Members[1].Hurt(int.MaxValue / 2, null);
        Assert.Equal(ScrambleMoveEnableMode.Enable, Play.Panel.scrambleMoveEnableMode);
        Assert.True(Play.ToggleOrdersForAll());
        Assert.Equal(ScrambleMoveEnableMode.Disable, Play.Panel.scrambleMoveEnableMode);
    }

    [Fact]
    public void Whoever_owes_reads_why_not_everybody_gets_orders()
    {
        Begin();
        var room = Run.Floor.Ground.Rooms[0];
        room.Thresholds.Add(room.Corner);
        Run.Shop = Shop.Open(Run, room, Run.Dice)!;
        Carry("POTION_HEAL_1").IsGoods = true;
        Play.TakeNews();
        Assert.False(Play.ToggleOrdersForAll());
        Assert.Equal(Words.Of(MESSAGE_MD_DUNGEON.PAYMENT_ALL_COMMAND_INTERRUPT_ERROR), Assert.Single(Play.TakeNews()).Line);
    }

    /// <summary>
    /// A tap on the shopkeeper shows a message: how she sells, or that the party owes more than it can pay. The leader must not change places with her.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_taps_a_shopkeeper_hears_how_she_sells(bool owesTooMuch)
    {
        Begin("minato");
        var room = Run.Floor.Ground.Rooms[0];
        room.Thresholds.Add(room.Corner);
        var keeper = (Run.Shop = Shop.Open(Run, room, Run.Dice)!).Keeper;
        var at = Directions.All.Select(way => keeper.At.Step(way)).First(cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null);
        Run.Warp(Run.Party.Leader, at);
        if (owesTooMuch) Carry("POTION_HEAL_1").IsGoods = true;
        Play.Do(new(Act.Face, Facing: at.DirectionTo(keeper.At)));
        Play.TakeNews();
        Play.Controls.Tap(new Spot(keeper.At, keeper.Id));
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal((at, false), (Run.Party.Leader.At, Play.Controls.IsRefused));
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(owesTooMuch ? MESSAGE_MD_DUNGEON.LOG_WALK_POOR : MESSAGE_MD_DUNGEON.LOG_WALK_KEEPER));
    }

    /// <summary>A leader who cannot speak cannot pay. The message must say this, and not explain how the shopkeeper sells.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_taps_a_shopkeeper_goes_to_her_to_pay(bool isSealed)
    {
        core.Runs.Begin(new(0), Enter(setup => setup with { Money = 5000 }, "minato"));
        var room = Run.Floor.Ground.Rooms[0];
        room.Thresholds.Add(room.Corner);
        var keeper = (Run.Shop = Shop.Open(Run, room, Run.Dice)!).Keeper;
        Run.Floor.Move(keeper, room.Corner.Step(Direction.SouthEast));
        Run.Warp(Leader, keeper.At.Step(Direction.East, 3));
        Carry("POTION_HEAL_1").IsGoods = true;
        if (isSealed) Leader.AddStatus(Tables.Statuses["seal"]);
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.TakeNews();
        Play.Controls.Tap(new Spot(keeper.At, keeper.Id));
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal((!isSealed, isSealed), (Run.Question?.Ask == Ask.Pay, Play.TakeNews().Any(told => told.Event is Hindered)));
    }

    [Fact]
    public void The_last_thing_that_a_beaten_party_reads_is_its_defeat()
    {
        Begin("minato");
        var foe = Meet("slime", distance: 1);
        Play.Do(new(Act.Face, Facing: Leader.At.DirectionTo(foe.At)));
        Leader.Hurt(Leader.Hp - 1, null);
        for (int turn = 0; turn < 50 && Run.Question == null; turn++)
        {
            Play.Controls.DirectionRing = Leader.At.DirectionTo(foe.At);
            Play.Advance(core.Options.Value);
            Play.Controls.DirectionRing = null;
        }
        Assert.IsType<Asked>(Play.TakeNews()[^1].Event);
    }

    [Fact]
    public void Automatic_play_goes_by_the_options_and_asks_before_stairs()
    {
        Begin("minato", "akari", "haruka");
        core.Options.Value.Write(Const.GameOptionIndex.PartyAI_UseAttackSkill, 2);
        core.Options.Value.Write(Const.GameOptionIndex.AutoWalkItemFlag, 0);
        Play.Controls.AutoButton = 2;
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal((Permission.ForBosses, Permission.No, Permission.Yes),
            (Run.Orders[Order.AttackSkills], Run.Orders[Order.TakeItems], Run.Orders[Order.Fight]));
        for (int turn = 0; turn < 2000 && Play.OpenMenu == null; turn++) Assert.True(Play.Advance(core.Options.Value));
        Assert.IsType<KorvoYesNoMenuParameter>(Play.OpenMenu?.Parameter);
        core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairYesnoFlag, 1);
        Send(MsgV8.WriteYesNoMenuResult, new KorvoYesNoMenuResult { status = 1 });
        for (int turn = 0; turn < 3000 && Run.Ending == null; turn++) Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(Outcome.Clear, Run.Ending);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Automatic_play_takes_nothing_from_the_way_unless_it_shall(bool takes)
    {
        Begin("minato");
        core.Options.Value.Write(Const.GameOptionIndex.AutoWalkItemFlag, takes ? 1u : 0);
        // Put an item on each cell around the leader, so that the party has to step over one of them.
        foreach (var cell in Run.Floor.Ground.Cells().Where(cell => cell.StepsTo(Leader.At) == 1 && Run.Floor.CanHoldItem(cell)).ToArray()) Run.Place(Run.NewItem(Tables.Items["SCROLL_MAP"]), cell);
        Run.LookAround();
        Play.Controls.AutoButton = 2;
        for (int turn = 0; turn < 10; turn++) Play.Advance(core.Options.Value);
        Assert.Equal(takes, Run.Bag.Items.Count > 0);
    }

    /// <summary>If the player has chosen to confirm each way with a second tap, the first tap only shows where the way leads.</summary>
    [Fact]
    public void A_first_tap_stops_who_is_on_the_way_and_turns_a_skill()
    {
        Begin("minato");
        core.Options.Value.Write(Const.GameOptionIndex.InputMode, 1);
        var at = Leader.At;
        Play.Advance(core.Options.Value);
        Play.Controls.AcceptTap(Run.Floor.Ground.Cells().Where(cell => Run.Floor.IsKnown(cell) && Run.Floor.CanHoldItem(cell) && Run.Floor.ItemAt(cell) == null).MaxBy(at.StepsTo));
        Play.Advance(core.Options.Value);
        Assert.NotNull(Play.CurrentWalk);
        Play.Controls.Tap(at);
        Assert.Equal((at, null), (Play.TakeMarkedCell(), Play.CurrentWalk));

        PressToOpen<KorvoSkillShotMenuParameter>(Press.Skills);
        Play.TakeMenu();
        Play.Advance(core.Options.Value);
        at = Leader.At;
        Play.Controls.Tap(at.Step(Direction.North));
        Assert.Null(Play.TakeMarkedCell());
        Play.Advance(core.Options.Value);
        Assert.Equal((at, Direction.North), (Leader.At, Leader.Facing));
        // The tap for the skill must be forgotten when the menu closes, because the next tap may come in the same frame.
        Send(MsgV8.WriteSkillShotMenuResult, new KorvoSkillShotMenuResult { result = SkillShotMenuResultCode.Cancel });
        Play.Controls.Tap(at.Step(Direction.North));
        Assert.Equal((at.Step(Direction.North), false), (Play.TakeMarkedCell(), Play.Advance(core.Options.Value)));
    }

    [Fact]
    public void A_first_tap_on_a_foe_keeps_the_party_going_for_him()
    {
        Begin("minato");
        core.Options.Value.Write(Const.GameOptionIndex.InputMode, 1);
        var foe = Meet("slime", distance: 4);
        Play.Advance(core.Options.Value);
        Play.Controls.AcceptTap(new(foe.At, foe.Id));
        Play.Advance(core.Options.Value);
        Run.Floor.Move(foe, foe.At.Step(foe.At.DirectionTo(Leader.At)));
        Play.Controls.Tap(new(foe.At, foe.Id));
        Assert.Equal((foe.At, foe), (Play.TakeMarkedCell(), Play.CurrentWalk?.Prey));
    }

    /// <summary>During a lesson, the player can use only the controls that the lesson allows.</summary>
    [Fact]
    public void A_lesson_allows_only_what_it_is_about()
    {
        Begin();
        var at = Leader.At;
        void Teach(KorvoDungeonInputChaiParameter limits) => Assert.Equal(0, Send(MsgV8.WriteDungeonInputChai, limits));
        bool Acts()
        {
            Play.Controls.Tap(at.Step(Direction.East));
            return Play.Advance(core.Options.Value);
        }

        Teach(new() { touchWalk = 1, asibumi = 1, bDash = 1, orderParty = 1 });
        Play.Controls.IsWaitButtonHeld = true;
        Play.Controls.DirectionRing = Direction.East;
        Assert.False(Acts());
        Assert.NotEqual(0, Send(MsgV8.SwitchScrambleMove));
        Play.Controls.IsWaitButtonHeld = false;
        Play.Controls.DirectionRing = null;
        Teach(new() { walkToStairMode = 1 });
        Assert.False(Acts());
        Assert.Equal(at, Leader.At);
        Teach(new());
        Assert.True(Acts());
    }
}
