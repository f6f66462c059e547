using Microsoft.Data.Sqlite;
using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Native;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Runs;
using Quorlane.GameCore.Stories;
using Quorlane.Rules;
using Hand = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

/// <summary>Tests the lessons during a run: what they point at, and which controls they block meanwhile.</summary>
public sealed class RunLessonTests : GameTest
{
    public RunLessonTests() => EnterRun();

    static UIGuideMaskManager Mask => GameData.Instance.dungeon!.maskManager_!;
    static bool IsTaught => Scenes.FindComponent<GuideForm>() != null;
    static Lesson Limits => EntryPoints.Core.Runs.Play!.Controls.Lesson;
    static bool IsFree => Limits is { AllowsPinch: true, AllowsOrders: true, AllowsLead: true, AllowsWaiting: true, AllowsDash: true };

    [Fact]
    public void A_long_press_ends_only_with_one_and_then_everything_is_allowed()
    {
        Mask.SetMask("Floor(floor)NoTap");
        Assert.True(Mask.IsTouchRequired && !IsFree);
        Mask.Check();
        Mask.CheckSwipe();
        Assert.True(Mask.IsTouchRequired);
        Mask.CheckLongTap();
        Assert.True(!Mask.IsTouchRequired && IsFree);
        Mask.SetMask("Swipe");
        Assert.True(Limits.TeachesDash);
        Mask.Check();
        Assert.True(Mask.IsTouchRequired);
        Mask.CheckSwipe();
        Assert.True(!Mask.IsTouchRequired && IsFree);
    }

    [Fact]
    public void One_thing_follows_the_other_and_a_scene_the_last()
    {
        Mask.SetMask("SetCamera2,Button(UIFooter/Auto),Delay(0.2),Button(UIFooter/ManualButtons/Skill),script:HELP_WALK");
        Assert.Equal((true, 100), (Mask.IsTouchRequired, EntryPoints.Core.Options.Value.Zoom));
        Mask.Check();
        Assert.True(!Mask.IsTouchRequired && Mask.filterClear_.ActiveInTree);
        FramesUntil(() => Mask.IsTouchRequired);
        Mask.Check();
        Assert.Equal((false, "HELP_WALK"), (Mask.IsTouchRequired, Mask.ScriptOnFinishMask));
        FramesUntil(() => Dialogs.Any());
        Answer(0);
        FramesUntil(() => Mask.ScriptOnFinishMask == "" && !Client.Ui.Dialogs.ScreenLocker.IsLocked);
    }

    [Fact]
    public void A_lesson_waits_until_the_party_is_where_it_wanted_to_go()
    {
        var play = EntryPoints.Core.Runs.Play!;
        var floor = play.Run.Floor;
        var leader = play.Run.Party.Leader;
        foreach (var foe in floor.Beings.FindAll(being => being.Side == Side.Monsters)) floor.Remove(foe);
        HintManager.Instance.AllClearFlag();
        var goal = floor.FindNear(leader.At, cell => leader.At.StepsTo(cell) > 2 && floor.CanHoldItem(cell))!.Value;
        play.Run.Place(play.Run.NewItem(GameTables.Shared.Items["STONE_PEBBLE"]),
            floor.FindNear(goal, cell => goal.StepsTo(cell) == 1 && leader.At.StepsTo(cell) > 2 && floor.CanHoldItem(cell))!.Value);
        play.Controls.Tap(goal);
        FramesUntil(() => IsTaught);
        Assert.Equal(goal, leader.At);
    }

    [Fact]
    public void A_lesson_waits_until_other_words_are_read()
    {
        var play = EntryPoints.Core.Runs.Play!;
        var run = play.Run;
        var leader = play.Run.Party.Leader;
        var log = LogWindow.Instance;
        var ahead = run.Floor.FindNear(leader.At, cell => leader.At.StepsTo(cell) == 1 && run.Floor.CanHoldItem(cell))!.Value;
        run.Spawn(GameTables.Shared.Species["slime"], 20, ahead)!.FallAsleep();
        HintManager.Instance.AllClearFlag();
        play.Do(new(Act.Strike, Facing: leader.At.DirectionTo(ahead)));
        FramesUntil(() => log.objectLogWindow_.Active);
        FramesUntil(() => IsTaught);
        Assert.False(log.objectLogWindow_.Active);
    }

    /// <summary>While the lesson explains the exit, the player must be able to take the exit at once, or to pick up the item under the leader.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_lesson_of_the_exit_holds_nobody_up(bool leaves)
    {
        var play = EntryPoints.Core.Runs.Play!;
        var run = play.Run;
        var leader = play.Run.Party.Leader;
        HintManager.Instance.AllOpenFlag();
        foreach (var being in run.Floor.Beings.FindAll(being => being != leader)) run.Floor.Remove(being);
        var next = run.Floor.FindNear(leader.At, cell => leader.At.StepsTo(cell) == 1 && run.Floor.CanHoldItem(cell))!.Value;
        run.Place(run.NewItem(GameTables.Shared.Items["STAIRS_EXIT"]), next);
        run.Place(run.NewItem(GameTables.Shared.Items["STONE_PEBBLE"]), leader.At);
        EntryPoints.Core.Player.Hints.Values[(int)Hint.All.Single(hint => hint.Trigger == "DUNGEON_EXIT").Symbol] = 0;
        play.Do(new(Act.Wait));
        Hand.TakeOverInput();
        FramesUntil(() => Mask.CheckFrame.ActiveInTree);
        Frames(4);
        Hand.Press(Hand.MiddleOf(leaves ? Mask.CheckFrame : GameData.Instance.dungeon!.footButton_));
        Frames(4);
        Hand.Lift();
        FramesUntil(() => play.OpenMenu != null);
        Assert.Equal((leaves, false), (leader.At == next, Mask.CheckFrame.ActiveInTree));
    }

    [Fact]
    public void An_arrow_asks_for_a_tap_only_where_that_does_something()
    {
        Client.Ui.Dialogs.ScreenLocker.LockForTutorial();
        GuideDialog.Open(new(), Page("Auto") + Page("ManualButtons/Skill"), true);
        FramesUntil(() => Mask.filterFrame_.ActiveInTree);
        Assert.False(Mask.objArrow_.Active);
        Scenes.FindComponent<GuideDialog>()!.OnClickPageButton(1);
        Assert.True(Mask.objArrow_.Active);
    }

    /// <summary>The ring for the thumb takes the place of the button for automatic play. A lesson about this button must show it all the same.</summary>
    [Fact]
    public void A_lesson_shows_the_button_that_it_speaks_of()
    {
        var screen = GameData.Instance.dungeon!;
        screen.SetRingMode(true);
        Assert.False(screen.buttonAuto.Active);
        Mask.SetMask("Button(UIFooter/Auto)");
        Assert.True(screen.buttonAuto.Active);
        Assert.True(Mask.IsTouchRequired);
        screen.OnDownAutoButton();
        Frames(5);
        Assert.True(!Mask.IsTouchRequired && screen.buttonAuto.Active);
        screen.OnUpAutoButton();
        FramesUntil(() => screen.ringController_.Active);
    }

    static string Page(string button, string words = "…") => $"[fukidashi:][teller:DIVU][mask:Button(UIFooter/{button})]{words}[pr]";

    [Theory, InlineData(false), InlineData(true)]
    public void What_a_lesson_points_at_can_be_touched_on_every_page(bool readsOn)
    {
        HintManager.Instance.AllOpenFlag();
        Client.Ui.Dialogs.ScreenLocker.LockForTutorial();
        GuideDialog.Open(new(), Page("ManualButtons/Item", "1") + Page("ManualButtons/Item", "2"), true).Finally(() => Client.Ui.Dialogs.ScreenLocker.UnlockForTutorial(0));
        FramesUntil(() => Mask.objArrow_.ActiveInTree && !Client.Ui.Dialogs.ScreenLocker.IsLockedOrModal);
        Hand.TakeOverInput();
        // This tap comes too early to be an answer to the lesson, so it must not turn the page.
        Touch(System.Numerics.Vector2.Zero);
        Frames(30);
        if (readsOn) Touch(System.Numerics.Vector2.Zero);
        Assert.Equal(readsOn ? "2" : "1", Mask.Object.GetBelow<GuideForm>().Single().Words.Text);
        Touch(Hand.MiddleOf(Mask.filterFrame_));
        FramesUntil(() => EntryPoints.Core.Runs.Play!.OpenMenu != null);
        Assert.False(Mask.IsTouchRequired);

        static void Touch(System.Numerics.Vector2 at)
        {
            // Wait a moment, because touches do not count right after a lock has ended.
            Frames(5);
            Hand.Press(at);
            Frames(3);
            Hand.Lift();
            Frames(3);
        }
    }

    [Fact]
    public void Nobody_is_told_to_take_what_is_not_there()
    {
        var run = EntryPoints.Core.Runs.Play!.Run;
        foreach (var member in run.Party.Living)
        {
            member.RegainLife(-member.Hp);
            member.Feed(-member.Belly + 1);
        }
        foreach (var (kind, purpose) in (ReadOnlySpan<(ItemKind, Purpose)>)[(ItemKind.Potion, Purpose.Heal), (ItemKind.Food, Purpose.Food)])
            run.Bag.Add(new(run.NewId(), run.Tables.Items.First(type => type.Kind == kind && type.Purpose == purpose && run.Guises.IsIdentified(type)), 1));
        Assert.Equal((true, true), Due());
        foreach (var item in run.Bag.Items.ToArray()) run.Bag.Take(item, item.Count, run);
        Assert.Equal((false, false), Due());

        (bool, bool) Due() => (Director.Moments["DUNGEON_DANGER"](run), Director.Moments["DUNGEON_HUNGRY"](run));
    }

    [Fact]
    public void Whoever_lets_the_party_walk_needs_no_lesson_in_it()
    {
        uint lesson = Crc32.Of("AUTO");
        HintManager.Instance.AllClearFlag();
        Assert.True(Bind.HintManager_CanExecute(lesson, false));
        GameData.Instance.dungeon!.OnClickAutoLockButton();
        FramesUntil(() => !Bind.HintManager_CanExecute(lesson, false));
    }

    [Fact]
    public void Whoever_has_done_what_a_lesson_teaches_needs_it_no_more()
    {
        var play = EntryPoints.Core.Runs.Play!;
        var run = play.Run;
        var leader = play.Run.Party.Leader;
        HintManager.Instance.AllClearFlag();
        var stone = run.NewItem(GameTables.Shared.Items["STONE_PEBBLE"]);
        run.Bag.Add(stone);
        var foe = SpawnBeside(leader);
        leader.ChangeSp(Being.MaxSp);
        Command[] deeds = [new(Act.Strike, Facing: leader.At.DirectionTo(foe.At)), new(Act.Skill, leader.ChosenSkills.Index().First(skill => skill.Item.Cost > 0).Index),
            new(Act.Throw, stone.Id), new(Act.Lead, 2)];
        Assert.All(deeds, deed => Assert.Equal(Refusal.None, play.Do(deed)));
        FramesUntil(() => !((string[])["FIGHT", "SKILLS", "AIM", "LEADER"]).Any(lesson => Bind.HintManager_CanExecute(Crc32.Of(lesson), false)));
        Assert.True(Bind.HintManager_CanExecute(Crc32.Of("HUNGER"), false));
    }

    [Fact]
    public void A_lesson_lets_the_tap_through_that_strikes_a_foe()
    {
        HintManager.Instance.AllOpenFlag();
        var foe = SpawnBeside(EntryPoints.Core.Runs.Play!.Run.Party.Leader);
        EntryPoints.Core.RunScreen.Open();
        FramesUntil(() => !EntryPoints.Core.RunScreen.Director.IsBusy && !Client.Ui.Dialogs.ScreenLocker.IsLockedOrModal);
        Mask.SetMask("Button(UIFooter/ManualButtons/Skill)");
        Frames(60);
        Hand.TakeOverInput();
        Hand.Press(MainCamera.Instance.OnCanvas(GameCore.Presentation.Grid.PositionOf(foe.At) + new System.Numerics.Vector3(0, 0.2f, 0)));
        Frames(4);
        Hand.Lift();
        FramesUntil(() => foe.Hp < foe.MaxHp);
        Assert.False(Mask.IsTouchRequired);
    }

    [Fact]
    public void A_lesson_that_a_finger_puts_off_comes_when_nothing_came_of_the_finger()
    {
        var play = EntryPoints.Core.Runs.Play!;
        Hand.TakeOverInput();
        Hand.Press(default);
        Frames(2);
        Hand.Press(new(0, 100));
        Frames(2);
        HintManager.Instance.AllClearFlag();
        play.Do(new(Act.Wait));
        Frames(60);
        Assert.False(IsTaught);
        Hand.Lift();
        FramesUntil(() => IsTaught);
    }

    /// <summary>Even an urgent lesson must wait until the player has closed the bag.</summary>
    [Fact]
    public void A_lesson_lets_the_player_finish_with_the_bag()
    {
        var play = EntryPoints.Core.Runs.Play!;
        var run = play.Run;
        var leader = play.Run.Party.Leader;
        foreach (var foe in run.Floor.Beings.FindAll(being => being.Side == Side.Monsters)) run.Floor.Remove(foe);
        run.Bag.Add(new(run.NewId(),
            run.Tables.Items.First(type => type.Kind == ItemKind.Potion && type.Purpose == Purpose.Heal && run.Guises.IsIdentified(type)), 1));
        leader.RegainLife(1 - leader.Hp);
        HintManager.Instance.AllClearFlag();
        play.Do(new(Act.Wait));
        play.Controls.Press = Press.Bag;
        FramesUntil(() => play.OpenMenu != null);
        play.Lead(2);
        Frames(120);
        Assert.False(IsTaught);
        play.Answer(new KorvoItemMenuResult { method = (int)KorvoItemMenuParameterConstant.MethodIndex_Cancel });
        FramesUntil(() => IsTaught);
    }

    [Fact]
    public void A_lesson_leaves_a_button_to_the_finger_on_it()
    {
        HintManager.Instance.AllClearFlag();
        Hand.TakeOverInput();
        Hand.Press(Hand.MiddleOf(GameData.Instance.dungeon!.manualButtons.Find("Item")!));
        Frames(2);
        HintManager.Instance.ExecuteDialogForNative(Crc32.Of("SKILLS"), 1);
        Frames(2);
        Hand.Lift();
        FramesUntil(() => EntryPoints.Core.Runs.Play!.OpenMenu != null);
        Assert.True(!Mask.IsTouchRequired && Bind.HintManager_CanExecute(Crc32.Of("SKILLS"), false));
    }

    [Fact]
    public void A_lesson_that_a_finger_on_a_button_puts_off_comes_after_the_next_turn()
    {
        var core = EntryPoints.Core;
        var play = EntryPoints.Core.Runs.Play!;
        var run = play.Run;
        var leader = play.Run.Party.Leader;
        foreach (var being in run.Floor.Beings.FindAll(being => being != leader)) run.Floor.Remove(being);
        HintManager.Instance.AllOpenFlag();
        FramesUntil(() => !core.RunScreen.Director.IsBusy);
        run.Bag.Add(new(run.NewId(),
            run.Tables.Items.First(type => type.Kind == ItemKind.Potion && type.Purpose == Purpose.Heal && run.Guises.IsIdentified(type)), 1));
        leader.RegainLife(1 - leader.Hp);
        var cure = Hint.Find(Crc32.Of("CURE"))!;
        core.Player.Hints.Values.Remove((int)cure.Symbol);
        Hand.TakeOverInput();
        Hand.Press(Hand.MiddleOf(GameData.Instance.dungeon!.manualButtons.Find("Item")!));
        play.Do(new(Act.Wait));
        Frames(260);
        Assert.True(cure.IsDue(core.Player));
        Hand.Lift();
        FramesUntil(() => play.OpenMenu != null);
        play.Answer(new KorvoItemMenuResult { method = (int)KorvoItemMenuParameterConstant.MethodIndex_Cancel });
        play.Do(new(Act.Wait));
        FramesUntil(() => !cure.IsDue(core.Player));
    }

    /// <summary>The tap must send the party to the cell, and must not close the lesson at once. The lesson closes after that.</summary>
    [Theory, InlineData("HOLD"), InlineData("HELP"), InlineData("AIM"), InlineData("HUNGER"), InlineData("AUTO")]
    public void A_lesson_takes_no_tap_that_was_meant_for_the_floor(string lesson)
    {
        var leader = OpenLesson(lesson);
        var run = EntryPoints.Core.Runs.Play!.Run;
        var start = leader.At;
        var goal = run.Floor.FindNear(start, cell => start.StepsTo(cell) == 1 && run.Floor.CanHoldItem(cell) && run.Floor.ItemAt(cell) == null)!.Value;
        Hand.Press(MainCamera.Instance.OnCanvas(GameCore.Presentation.Grid.PositionOf(goal)));
        FramesUntil(() => leader.At != start);
        Assert.True(IsTaught);
        FramesUntil(() => !IsTaught);
    }

    [Fact]
    public void Whoever_taps_what_a_lesson_says_puts_it_away()
    {
        var leader = OpenLesson("HELP");
        var start = leader.At;
        Hand.Press(Hand.MiddleOf(Mask.Object.GetBelow<GuideForm>().Single().Object));
        Frames(4);
        Hand.Lift();
        FramesUntil(() => !IsTaught);
        Frames(30);
        Assert.Equal(start, leader.At);
    }

    /// <summary>Opens a lesson in a run in which the leader is alone. Returns the leader.</summary>
    static Being OpenLesson(string lesson)
    {
        var run = EntryPoints.Core.Runs.Play!.Run;
        var leader = run.Party.Leader;
        foreach (var being in run.Floor.Beings.FindAll(being => being != leader)) run.Floor.Remove(being);
        HintManager.Instance.AllOpenFlag();
        EntryPoints.Core.RunScreen.Open();
        FramesUntil(() => !EntryPoints.Core.RunScreen.Director.IsBusy);
        HintManager.Instance.ExecuteDialogForNative(Crc32.Of(lesson), 1);
        FramesUntil(() => Mask.Object.GetBelow<GuideForm>().Any() && !Client.Ui.Dialogs.ScreenLocker.IsLockedOrModal);
        Hand.TakeOverInput();
        // Wait half a second. An earlier touch would not count, because no player can read the lesson so fast.
        Frames(30);
        return leader;
    }

    /// <summary>A lesson stops the party. So it must not begin while the player moves the party with the ring.</summary>
    [Fact]
    public void A_lesson_waits_until_the_ring_is_let_go()
    {
        var play = EntryPoints.Core.Runs.Play!;
        play.Run.Bag.Add(play.Run.NewItem(GameTables.Shared.Items["FOOD_RICE_1"]));
        play.Run.Party.Leader.Feed(-90);
        // Let the friends sleep. Otherwise they would feed the leader.
        foreach (var friend in play.Run.Party.Members.Skip(1)) friend.FallAsleep();
        play.Controls.DirectionRing = Rules.Direction.North;
        HintManager.Instance.AllClearFlag();
        play.Do(new(Act.Wait));
        Frames(200);
        Assert.False(IsTaught);
        play.Controls.DirectionRing = null;
        FramesUntil(() => IsTaught);
    }

    static Being SpawnBeside(Being leader)
    {
        var run = EntryPoints.Core.Runs.Play!.Run;
        foreach (var other in run.Floor.Beings.FindAll(being => being.Side == Side.Monsters)) run.Floor.Remove(other);
        var foe = run.Spawn(GameTables.Shared.Species["slime"], 20, run.Floor.FindNear(leader.At, cell => leader.At.StepsTo(cell) == 1 && run.Floor.CanHoldItem(cell))!.Value)!;
        foe.FallAsleep();
        return foe;
    }

    [Fact]
    public void Nobody_waits_for_what_is_not_there()
    {
        Mask.SetMask("Button(Nowhere),Enemy(nobody)");
        Assert.False(Mask.IsTouchRequired);
        Mask.SetMask("Map(2000|0|80|80)");
        FramesUntil(() => !Mask.IsTouchRequired);
        Mask.SetMask("Button(UIFooter/Auto)");
        GameData.Instance.dungeon!.buttonAuto.Active = false;
        FramesUntil(() => !Mask.IsTouchRequired);
    }

    [Fact]
    public void Where_nothing_can_be_saved_one_hears_it_once_and_plays_on()
    {
        Requests.Idle.TestHook = _ => throw new SqliteException("full", 13);
        HintManager.Instance.ExecuteDialogForNative(Crc32.Of("AUTO_LOCK"), 1);
        Answer(0);
        Answer(0);
        Frames(60);
        Assert.False(Dialogs.Any());
        Requests.Idle.TestHook = null;
    }

    [Fact]
    public void Only_one_speaks_at_a_time()
    {
        Mask.SetMask("Button(UIFooter/Auto)");
        var hints = HintManager.Instance.CheckAndExecuteDialogFromTrigger("AUTO_BUTTON_TAP").AsPromise();
        Assert.True(hints.IsSettled && !Dialogs.Any());
        // The game core cannot wait, so its hint must open before the lesson is finished.
        HintManager.Instance.ExecuteDialogForNative(Crc32.Of("AUTO_LOCK"), 1);
        FramesUntil(() => Dialogs.Any());
        Assert.False(Mask.Object.Active);
        Answer(0);
        FramesUntil(() => Mask.Object.Active);
        Assert.True(Mask.IsTouchRequired);
    }

    [Fact]
    public void A_lesson_waits_until_a_notice_is_read()
    {
        HintManager.Instance.AllClearFlag();
        HintManager.Instance.CheckAndExecuteDialogFromTrigger("AUTO_BUTTON_TAP");
        FramesUntil(() => Dialogs.Any());
        HintManager.Instance.ExecuteDialogForNative(Crc32.Of("SKILLS"), 1);
        Frames(30);
        Assert.False(IsTaught);
        Answer(0);
        FramesUntil(() => IsTaught);
    }

    /// <summary>
    /// The buttons grow when automatic play ends, and a lesson can begin at the same moment. It must point at a button only when the button is
    /// visible.
    /// </summary>
    [Fact]
    public void What_is_still_growing_is_pointed_at_as_soon_as_it_is_there()
    {
        var buttons = GameData.Instance.dungeon!.manualButtons;
        buttons.StopTweens();
        buttons.Scale = default;
        Mask.SetMask("Button(UIFooter/ManualButtons/Skill)");
        Frames(2);
        Assert.False(Mask.filterTop_.Object.ActiveInTree);
        buttons.Scale = new(1);
        Frames(2);
        Assert.True(Mask.filterTop_.Object.ActiveInTree && Mask.filterFrame_.ActiveInTree && Mask.objArrow_.ActiveInTree);
    }

    [Fact]
    public void What_a_lesson_forbids_ends_with_the_run()
    {
        Mask.SetDisable("Button(BackKey)");
        Assert.True(Client.Ui.Dialogs.ScreenLocker.Instance.BackKeyDisabled);
        GameData.Instance.dungeon!.Object.DestroyNow();
        Assert.False(Client.Ui.Dialogs.ScreenLocker.Instance.BackKeyDisabled);
    }
}
