using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Runs;
using Quorlane.GameCore.Stories;
using Quorlane.Rules;
using Quorlane.TestScenes;
using Direction = Quorlane.Rules.Direction;
using Grid = Quorlane.GameCore.Presentation.Grid;
using Hand = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

/// <summary>Tests the buttons on the screen of a run with real touches.</summary>
public sealed class RunButtonTests : GameTest
{
    public RunButtonTests()
    {
        EnterRun();
        Hand.TakeOverInput();
    }

    static Play Play => EntryPoints.Core.Runs.Play!;
    static SceneObject Find(string path) => GameData.Instance.dungeon!.Object.FindPath(path)!;

    [Fact]
    public void The_screen_makes_nothing_new_while_nothing_happens()
    {
        var screen = GameData.Instance.dungeon!;
        Frames(30);
        UpdateOften();
        long before = GC.GetAllocatedBytesForCurrentThread();
        UpdateOften();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void UpdateOften()
        {
            for (int i = 0; i < 50; i++) screen.Update();
        }
    }

    [Theory]
    [InlineData(0.3f, 100, 2)]
    [InlineData(0.3f, 70, 0)]
    [InlineData(2.2f, 100, 0)]
    public void A_swift_swipe_up_locks_automatic_play(float seconds, float up, int auto)
    {
        // Let another finger rest on another control all the time.
        Hand.Press(Hand.MiddleOf(Find("UIHeader/Stage")), 1);
        Frames(2);
        var button = Hand.MiddleOf(Find("UIFooter/Auto"));
        Hand.Press(button);
        Frames(2);
        Assert.Equal(1, Play.Controls.AutoButton);
        Frames((int)(seconds / FrameTime));
        Hand.Press(button + new Vector2(110, up));
        Frames(2);
        Hand.Lift();
        Frames(2);
        Assert.Equal(auto, Play.Controls.AutoButton);
        Assert.Equal(auto == 2, GameData.Instance.dungeon!.IsAutoLocked());
    }

    [Theory]
    [InlineData("UIFooter/Auto")]
    [InlineData("UIFooter/ManualButtons/Stepping/Button")]
    public void A_short_press_waits_until_the_last_turn_was_shown(string button)
    {
        Frames(60);
        var director = EntryPoints.Core.RunScreen.Director;
        director.Play(Play.Run, [new(new Acted(Play.Run.Party.Leader.Id, "rally", Direction.North), null)]);
        int turn = Play.Turn;
        Hand.Press(Hand.MiddleOf(Find(button)));
        Frames(2);
        Hand.Lift();
        Frames(2);
        Assert.Equal((true, turn), (director.IsBusy, Play.Turn));
        FramesUntil(() => Play.Turn > turn);
        FramesUntil(() => !director.IsBusy);
        Frames(30);
        Assert.Equal(turn + 1, Play.Turn);
    }

    [Fact]
    public void The_ring_leads_nowhere_while_a_finger_slips_over_its_middle()
    {
        GameData.Instance.dungeon!.SetRingMode(true);
        Frames(2);
        var middle = Hand.MiddleOf(Find("UIFooter/RingController"));
        foreach (var (right, way) in new (int, Direction?)[] { (20, null), (70, Direction.East), (20, null), (-70, Direction.West) })
        {
            Hand.Press(middle + new Vector2(right, 0));
            Frames(2);
            Assert.Equal(way, Play.Controls.DirectionRing);
        }
        Hand.Lift();
        Frames(2);
        Assert.Null(Play.Controls.DirectionRing);
    }

    [Fact]
    public void The_arrow_in_the_ring_is_one_step_ahead()
    {
        GameData.Instance.dungeon!.SetRingMode(true);
        var leader = Play.Run.Party.Leader;
        var way = Directions.All.First(way => Play.Run.Check(new(Act.Step, Facing: way)) == Refusal.None && Play.Run.Floor.BeingAt(leader.At.Step(way)) == null);
        Play.Do(new(Act.Face, Facing: way));
        Frames(30);
        var ahead = leader.At.Step(way);
        Hand.Press(Hand.MiddleOf(Find("UIFooter/RingController")));
        Frames(60);
        Hand.Lift();
        Frames(20);
        Assert.Equal(ahead, leader.At);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_is_interrupted_in_a_swipe_locks_nothing(bool losesFocus)
    {
        var button = Hand.MiddleOf(Find("UIFooter/Auto"));
        Hand.Press(button);
        Frames(2);
        Hand.Press(button + new Vector2(0, 100));
        Frames(2);
        if (losesFocus) Hand.LoseFocus();
        else GameData.Instance.dungeon!.OnAppPause(true);
        Frames(2);
        Assert.Equal((0, false), (Play.Controls.AutoButton, GameData.Instance.dungeon!.IsAutoLocked()));
    }

    [Fact]
    public void Who_only_taps_hears_how_automatic_play_goes_on()
    {
        HintManager.Instance.AllClearFlag();
        foreach (var hint in Hint.All.Where(hint => hint.Trigger != "AUTO_BUTTON_TAP")) Bind.HintManager_UpdateFlag(hint.Symbol);
        Hand.Press(Hand.MiddleOf(Find("UIFooter/Auto")));
        Frames(3);
        Hand.Lift();
        FramesUntil(() => Scenes.FindComponent<HintDialog>() != null);
    }

    [Theory]
    [InlineData("UIHeader/Button(Menu)", "PanelMenu")]
    [InlineData("UIFooter/ManualButtons/Item/Button", "ItemDialog")]
    [InlineData("UIFooter/ManualButtons/Skill/Button", "SkillDialog")]
    public void The_back_key_closes_each_menu_and_the_run_goes_on(string button, string menu)
    {
        Hand.Tap(Find(button));
        FramesUntil(() => Find(menu).Active);
        Assert.NotNull(Play.OpenMenu);
        Frames(20);
        Hand.PressBack();
        Frames(40);
        Assert.False(Find(menu).Active);
        Assert.Null(Play.OpenMenu);
    }

    [Fact]
    public void Whoever_looks_at_a_skill_turns_to_where_the_player_points()
    {
        Hand.Tap(Find("UIFooter/ManualButtons/Skill/Button"));
        FramesUntil(() => GameData.Instance.dungeon!.isOpenSkillMenu_ && Play.SelectedCommand != null);
        Frames(60);
        var leader = Play.Run.Party.Leader;
        // Point east twice. The second time, the leader already looks there.
        foreach (var way in new[] { Direction.West, Direction.East, Direction.East, Direction.North })
        {
            Hand.Press(MainCamera.Instance.OnCanvas(Grid.PositionOf(leader.At.Step(way))));
            Frames(4);
            Hand.Lift();
            FramesUntil(() => leader.Facing == way);
            Assert.Equal(way, Play.SelectedCommand!.Value.Facing);
            Frames(30);
            Assert.True(HaraBeam.Current!.Visible);
        }
        Assert.True(GameData.Instance.dungeon!.isOpenSkillMenu_);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Another_member_leads_from_the_bag_or_the_player_hears_why_not(bool takeAllOrders)
    {
        if (takeAllOrders) Play.ToggleOrdersForAll();
        Frames(10);
        Hand.Tap(Find("UIFooter/ManualButtons/Item/Button"));
        FramesUntil(() => GameData.Instance.dungeon!.isOpenItemMenu_);
        Frames(40);
        var screen = GameData.Instance.dungeon!;
        uint before = screen.SelectCharaXID;
        screen.OnClickLeaderButton(1);
        Frames(10);
        Assert.Equal((takeAllOrders ? before : 2, takeAllOrders), (screen.SelectCharaXID, Scenes.FindComponent<CommonDialog>()?.m_Option.PrefabName == "System/DialogCaution"));
        Assert.Equal(takeAllOrders ? 1 : 2, Play.Run.Party.Leader.Id);
    }

    /// <summary>Even a slow tap must have a single effect. Only a button that is held has further effects.</summary>
    [Theory]
    [InlineData(0.02f)]
    [InlineData(0.12f)]
    [InlineData(0.3f)]
    public void A_button_counts_once_however_long_a_tap_takes(float seconds)
    {
        Frames(60);
        int page = GameData.Instance.ReadGameOptionPage(), round = Play.Run.Clock.Rounds;
        Tap("UIFooter/ManualButtons/Stepping/Button");
        Assert.Equal(round + 1, Play.Run.Clock.Rounds);
        Tap("PanelTopStatus/Switches/Preset/Button");
        Assert.NotEqual(page, GameData.Instance.ReadGameOptionPage());
        Tap("PanelTopStatus/Status/Plates/Plate1/Button");
        Assert.Equal(2, Play.Run.Party.Leader.Id);

        void Tap(string button)
        {
            Hand.Press(Hand.MiddleOf(Find(button)));
            Frames(Math.Max(1, (int)(seconds / Clock.FixedDelta)));
            Hand.Lift();
            Frames(40);
        }
    }

    [Theory]
    [InlineData("whirl", true)]
    [InlineData("rally", true)]
    [InlineData("rally", false)]
    public void The_first_touch_ends_a_close_up_and_takes_over(string skill, bool isAlone)
    {
        Frames(60);
        if (isAlone) GameData.Instance.dungeon!.OnClickAutoLockButton();
        var run = Play.Run;
        var director = EntryPoints.Core.RunScreen.Director;
        FramesUntil(() => !director.IsBusy);
        director.Play(run, [new(new Acted(run.Party.Leader.Id, skill, Rules.Direction.North), null)]);
        FramesUntil(() => IsClose);
        Frames(5);
        Assert.True(IsClose);
        Hand.Press(new(0, 60));
        Frames(4);
        Hand.Lift();
        Assert.Equal(0, Play.Controls.AutoButton);
        Frames(6);
        Assert.Equal((false, null), (IsClose, Play.CurrentWalk));
        int turn = Play.Turn;
        Frames(60);
        Assert.Equal(turn, Play.Turn);
    }

    static bool IsClose => Client.Story.CutsceneSystem.Instance.IsPlaying() || Scenes.FindComponent<Client.Graphics.CutIn>() != null;

    [Theory]
    [InlineData("TouchScreenForGame")]
    [InlineData("UIFooter/Auto")]
    [InlineData("UIFooter/ManualButtons/Stepping/Button")]
    public void The_flag_on_the_map_goes_when_the_player_leads_in_another_way(string control)
    {
        Frames(60);
        AutoMap.Instance.ShowFlag(1, 1);
        Frames();
        Assert.True(AutoMap.Instance.Flag.Active);
        Hand.Press(Hand.MiddleOf(Find(control)));
        Frames(2);
        Assert.False(AutoMap.Instance.Flag.Active);
    }

    /// <summary>If something covers a button, a touch at this place must not press the button.</summary>
    [Theory]
    [InlineData("a close-up", "PanelTopStatus/Switches/Ring/Button")]
    [InlineData("a film", "PanelTopStatus/Switches/Ring/Button")]
    [InlineData("the name of a floor", "PanelTopStatus/Switches/Ring/Button")]
    [InlineData("a notice", "UIHeader/Stage")]
    public void Nobody_presses_what_is_hidden(string cover, string hidden)
    {
        Frames(60);
        var screen = GameData.Instance.dungeon!;
        var control = Find(hidden);
        if (cover == "a close-up") EntryPoints.Core.RunScreen.Director.Play(Play.Run, [new(new Acted(1, "rally", Direction.North), null)]);
        else if (cover == "a notice") NotificationWindow.Instance.ShowMessage(cover);
        else if (cover == "the name of a floor") Banner.Instance.SetVisible(true, false);
        else
        {
            screen.PeloadDungeonAnim(Const.DungeonAnim.ACCIDENT);
            FramesUntil(() => ResourceCache.IsExistBundle("anime_accident"));
            screen.PlayDungeonAnim(Const.DungeonAnim.ACCIDENT);
        }
        FramesUntil(() => new Sight().CoverOf(control, Hand.MiddleOf(control)) != null);
        var sight = new Sight();
        for (int y = -630; y < 640; y += 20)
            for (int x = -350; x < 360; x += 20)
                if (Canvas.Hit(new(x, y)) is { Name: not "TouchScreenForGame" } pressed && sight.CoverOf(pressed, new(x, y)) is { } above)
                    Assert.Fail($"{above.Path} hides {pressed.Path} at {x}, {y}.");
    }

    /// <summary>The party must go to the touched cell, even if another finger rests on a button or a plate all the time.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("UIHeader/Stage")]
    [InlineData("PanelTopStatus/Status/Leader")]
    public void A_tap_beside_all_buttons_sends_the_party_there(string? restsOn)
    {
        var leader = Play.Run.Party.Leader;
        var goal = FreeCellBeside();
        if (restsOn != null) Hand.Press(Hand.MiddleOf(Find(restsOn)), 1);
        Frames(60);
        Hand.Press(MainCamera.Instance.OnCanvas(Grid.PositionOf(goal)));
        Frames(3);
        Hand.Lift();
        FramesUntil(() => leader.At == goal);
    }

    [Theory]
    [InlineData("the game is left")]
    [InlineData("another window comes forward")]
    [InlineData("nothing can be touched")]
    [InlineData("a member is shown")]
    [InlineData("the ring comes")]
    public void A_finger_on_the_floor_taps_nothing_when(string happens)
    {
        Frames(60);
        var screen = GameData.Instance.dungeon!;
        var leader = Play.Run.Party.Leader;
        var from = Play.Run.Party.Leader.At;
        int turn = Play.Turn;
        Hand.Press(MainCamera.Instance.OnCanvas(Grid.PositionOf(FreeCellBeside())));
        Frames(4);
        if (happens == "the game is left") screen.OnAppPause(true);
        else if (happens == "another window comes forward") Hand.LoseFocus();
        else if (happens == "nothing can be touched") ScreenLocker.Lock();
        else if (happens == "a member is shown") screen.OnOpenCharaStatus(1);
        else screen.OnClickRingButton();
        Frames(30);
        Hand.Lift();
        Frames(30);
        Assert.Equal((from, turn, false), (leader.At, Play.Turn, Play.Controls.IsInUse));
    }

    /// <summary>The ring returns only after the finger that ended the lesson is lifted. Until then, the floor must react to the finger.</summary>
    [Fact]
    public void A_finger_on_the_floor_is_heard_while_the_ring_comes_back_from_a_lesson()
    {
        var screen = GameData.Instance.dungeon!;
        var from = Play.Run.Party.Leader.At;
        screen.SetRingMode(true);
        Frames(60);
        var finger = MainCamera.Instance.OnCanvas(Grid.PositionOf(FreeCellBeside()));
        screen.LendRingPlace();
        Hand.Press(finger);
        Frames(60);
        Assert.NotEqual(from, Play.Run.Party.Leader.At);
        Assert.False(screen.ringController_.Active);
        Hand.Lift();
        Frames(5);
        Assert.True(screen.ringController_.Active);
    }

    [Fact]
    public void Two_fingers_on_the_floor_zoom_and_tap_nothing_whatever_a_third_does()
    {
        Frames(60);
        var options = EntryPoints.Core.Options.Value;
        var from = Play.Run.Party.Leader.At;
        int zoom = options.Zoom = 50;
        Hand.Press(Hand.MiddleOf(Find("UIHeader/Stage")), 2);
        foreach (int apart in new[] { 60, 90, 120 })
        {
            Hand.Press(new(-apart, 0));
            Hand.Press(new(apart, 0), 1);
            Frames(3);
        }
        Assert.Equal(zoom - 50, options.Zoom);
        Hand.Lift();
        Frames(3);
        Hand.Lift(1);
        Frames(60);
        Assert.Equal((from, false), (Play.Run.Party.Leader.At, Play.Controls.IsInUse));
    }

    static Cell FreeCellBeside()
    {
        var floor = Play.Run.Floor;
        return Directions.All.Select(Play.Run.Party.Leader.At.Step).First(cell => floor.Ground[cell] != Tile.Wall && floor.BeingAt(cell) == null);
    }

    [Fact]
    public void Whoever_clears_the_dungeon_comes_home()
    {
        EntryPoints.Core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairYesnoFlag, 1);
        EntryPoints.Core.Options.Value.Write(Const.GameOptionIndex.AutoWalkCancelFlag, 0);
        var run = Play.Run;
        while (run.Ending == null)
        {
            if (!GameData.Instance.dungeon!.IsAutoLocked()) GameData.Instance.dungeon.OnClickAutoLockButton();
            int turn = Play.Turn;
            FramesUntil(() => Play.Turn >= turn + 10 || run.Ending != null);
        }
        Assert.Equal(Outcome.Clear, run.Ending);
        FramesUntil(() =>
        {
            Homecomer.CloseNextScreen();
            return GroundMain.Instance != null;
        });
        Assert.Null(GameData.Instance.dungeon);
    }
}
