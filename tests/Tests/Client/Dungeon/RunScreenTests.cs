/*
 * Plays dungeon runs through the real client, frame by frame, and compares what is on the screen
 * with the state of the run. The constructor begins a run with two members and opens the dungeon
 * scene, so a test usually waits for IsQuiet before it touches anything. Many tests then change
 * the run directly and pass the change on to the director, with UpdateScreen for the new state or
 * Play for a list of events. Frames must pass before the result is checked, because the client
 * does its work in frames. Other tests send finger, wheel or button input and look at the options,
 * the walk or the menu that follows.
 */
using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Native;
using Quorlane.Client.Story;
using Quorlane.Client.lunet;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using Hand = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

/// <summary>Tests a run in the whole game. The game core tells the client what to show, and the client shows it.</summary>
public sealed class RunScreenTests : GameTest
{
    public RunScreenTests()
    {
        EnterGame();
        var dungeon = GameTables.Shared.Dungeons["D11001"];
        EntryPoints.Core.Runs.Begin(new(0), Run.Begin(GameTables.Shared, new(dungeon, 3)
            { Party = [new(1, GameTables.Shared.Species["minato"], 20), new(2, GameTables.Shared.Species["akari"], 20)] }));
        Bind.MainFiber_GotoDungenonScene();
    }

    /// <summary>
    /// Looks up the run in the shared core at each use. The constructor has begun one before a test
    /// body runs, so the null check is waived.
    /// </summary>
    static Play Play => EntryPoints.Core.Runs.Play!;
    static bool IsQuiet => !EntryPoints.Core.RunScreen.Director.IsBusy;

    [Fact]
    public void The_clients_display_is_that_of_the_run()
    {
        EntryPoints.Core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairYesnoFlag, 1);
        EntryPoints.Core.Options.Value.Write(Const.GameOptionIndex.AutoWalkCancelFlag, 0);
        // Each pass lets automatic play run for a stretch, switches it off and waits until the
        // director is idle. Only then can display and run be compared, because during playback the
        // screen may still show an earlier moment.
        while (Play.Run.Ending == null)
        {
            Bind.DungeonMenu_SendNativeAutoButtonTouch(2);
            // Do not stop automatic play at a question, because the player would then have to answer it.
            int lastTurn = Play.Turn + 30;
            // If a pass begins at turn 12, this holds up to turn 41. From turn 42 on it holds only
            // while a question is open.
            bool MustGoOn() => Play.Turn < lastTurn || Play.Run.Question != null;
            while (Play.Run.Ending == null && MustGoOn()) Frames();
            Bind.DungeonMenu_SendNativeAutoButtonTouch(0);
            FramesUntil(() => IsQuiet);
            Frames(3);
            // The strict comparison also fails if the client's data has members that the panel
            // lacks.
            Assert.Equivalent(Play.Panel, GameData.Instance.viewData_, strict: true);
            // Skip this check at the end of the run, when the party lines up for a picture.
            if (Play.Run.Ending == null) AssertFigures();
        }
        Assert.Equal(Outcome.Clear, Play.Run.Ending);
        Assert.True(Bind.MainFiber_IsSceneEnd());
    }

    /// <summary>Checks that the client shows exactly the beings that the party sees, each on its cell.</summary>
    static void AssertFigures()
    {
        var shown = SceneObjectManager.Instance.GetCharacterModelList().Where(model => model.IsVisibled)
            .Select(model => (model.TransformObject.Name, Grid.CellAt(model.TransformObject.Position.X, model.TransformObject.Position.Z))).ToArray();
        // Name and cell must match together, so the right figure on a neighbouring cell counts as
        // not shown. Comparing the two truth values catches both a seen being without a figure and
        // an unseen one with a figure.
        foreach (var being in Play.Run.Floor.Beings)
            Assert.Equal(Play.Run.Sees(being), shown.Contains((being.Species.Code, being.At)));
    }

    [Fact]
    public void A_foe_who_is_turned_into_another_one_looks_like_him()
    {
        FramesUntil(() => IsQuiet);
        var run = Play.Run;
        var foe = run.Spawn(GameTables.Shared.Species["slime"], 1, FreeCellBeside(run))!;
        run.LookAround();
        // The first pass turns the slime into its own kind, and the second into a bat. So the
        // figure must survive an update without a change as well as a real change.
        foreach (string species in new[] { "slime", "bat" })
        {
            foe.Become(GameTables.Shared.Species[species]);
            EntryPoints.Core.RunScreen.Director.UpdateScreen(run);
            Frames(30);
            AssertFigures();
        }
    }

    [Fact]
    public void Whoever_leaves_the_game_leaves_nothing_of_the_run_to_be_shown_in_the_next()
    {
        FramesUntil(() => IsQuiet);
        // These two checks prove that a run was on display before the player leaves. Without them,
        // the empty scene at the end could also mean that nothing was ever shown.
        Assert.NotEqual(0, GameData.Instance.viewData_.maxhp[0]);
        Assert.False(Bind.MainFiber_IsSceneChangeIdle());
        Bind.MainFiber_GotoSceneChangeIdle();
        Frames(3);
        Assert.True(Bind.MainFiber_IsSceneChangeIdle());
        Assert.Empty(SceneObjectManager.Instance.Root.Children);
    }

    [Fact]
    public void A_friend_who_is_struck_is_struck_in_the_scene_of_the_skill()
    {
        FramesUntil(() => IsQuiet);
        var run = Play.Run;
        var director = EntryPoints.Core.RunScreen.Director;
        if (run.Party.Members is not [var raging, var friend]) throw new InvalidOperationException("Two are in the party.");
        // Both events are made by hand and go only to the director, so the run itself does not
        // change. The wound names the member who used the skill, which makes it a blow within the
        // party.
        director.Play(run, [new(new Acted(raging.Id, "whirl", Direction.North), null), new(new Wounded(friend.Id, 7, friend.Hp, raging.Id, false), null)]);
        FramesUntil(() => CutsceneSystem.Instance.IsPlaying());
        // The struck friend must appear among the actors with the enemy prefix, and there must be
        // exactly one such actor.
        Assert.Equal(friend.Species.Code, Assert.Single(CutsceneSystem.Instance.FindActors("ENEMY_")).Model.TransformObject.Name);
    }

    [Fact]
    public void A_boss_whose_scene_stands_still_leaves_no_curtain_behind()
    {
        FramesUntil(() => IsQuiet);
        var run = Play.Run;
        run.Spawn(GameTables.Shared.Species["ratking"], 3, FreeCellBeside(run));
        run.LookAround();
        // No turn is played here, so the test itself takes the events from the run and hands them
        // to the director. This starts the scene of the boss.
        EntryPoints.Core.RunScreen.Director.Play(run, [.. run.TakeEvents().Select(happened => new LoggedEvent(happened, null))]);
        // Waits until the figure hangs below the node named after its actor. Before that, the
        // climb through the parents in the next step would not lead to the stage.
        FramesUntil(() => CutsceneSystem.Instance.FindActors("ENEMY_").Any(actor => actor.Model.TransformObject.Parent?.Name == actor.Symbol));
        var stage = CutsceneSystem.Instance.FindActors("ENEMY_").Single().Model.TransformObject.Parent!.Parent!.Parent!;
        // With its timeline paused, the scene cannot reach its end by playing on. After the long
        // wait it must be over all the same, with the screen faded in.
        stage.Get<Engine.TimelinePlayer>()!.Pause();
        Frames(1000);
        Assert.Equal((false, true), (CutsceneSystem.Instance.IsPlaying(), Client.Graphics.Fader.Instance.IsFadeined(Client.Graphics.FadeConst.Pattern.TOP)));
    }

    [Fact]
    public void A_boss_is_introduced_when_the_party_stands_before_him_and_not_when_it_senses_him()
    {
        FramesUntil(() => IsQuiet);
        var run = Play.Run;
        // The boss gets a free room cell that the party does not see, so that afterwards only the
        // sensing can make him visible.
        var boss = run.Spawn(GameTables.Shared.Species["ratking"], 3,
            run.Floor.Ground.Rooms.SelectMany(run.Floor.Ground.CellsOf).First(cell => !run.Sees(cell) && run.Floor.CanHoldItem(cell)))!;
        run.SensesMonsters = true;
        Show();
        Assert.True(run.Sees(boss) && !IsIntroduced);
        run.Warp(run.Party.Leader, run.Floor.FindNear(boss.At, run.Floor.CanHoldItem, 9)!.Value);
        Show();
        Assert.True(IsIntroduced);

        void Show()
        {
            run.LookAround();
            EntryPoints.Core.RunScreen.Director.Play(run, [.. run.TakeEvents().Select(happened => new LoggedEvent(happened, null))]);
            // Stops as soon as the introduction starts. If none comes, all 300 frames pass, which
            // gives a wrong introduction time to show itself before the check.
            for (int i = 0; i < 300 && !IsIntroduced; i++) Frames();
        }
    }

    static bool IsIntroduced => CutsceneSystem.Instance.FindActors("ENEMY_").Any();

    [Fact]
    public void Nothing_moves_while_the_game_is_paused()
    {
        FramesUntil(() => IsQuiet);
        Bind.DungeonMenu_SendNativeSteppingButtonTouch(true);
        Frames(3);
        int turn = Play.Turn;
        GameSystemPause(true);
        Frames(60);
        // One turn may still end after the request. From turn 5, both 5 and 6 are accepted.
        Assert.InRange(Play.Turn, turn, turn + 1);
        GameSystemPause(false);
        Frames(60);
        // From turn 5, at least turn 9 must be reached. As at most one turn passed during the
        // pause, three or more must follow the release.
        Assert.True(Play.Turn > turn + 3);
    }

    /// <summary>
    /// The zoom starts at 50. Spreading the fingers lowers it, as from 100 to 200, which gives 0,
    /// and closing them raises it, as from 300 to 150, which gives 100. The far stronger pinch to
    /// 10 also ends at 100, and a change from 100 to 101 does nothing.
    /// </summary>
    [Theory]
    [InlineData(100, 200, 0)]
    [InlineData(100, 141, 30)]
    [InlineData(100, 101, 50)]
    [InlineData(300, 150, 100)]
    [InlineData(300, 10, 100)]
    public void Two_fingers_bring_the_party_nearer_or_farther_and_send_it_nowhere(int widthBefore, int width, int zoom)
    {
        FramesUntil(() => IsQuiet);
        EntryPoints.Core.Options.Value.Zoom = 50;
        Hand.TakeOverInput();
        Touch(widthBefore);
        Touch(width);
        Hand.Lift();
        Hand.Lift(1);
        Frames(60);
        Assert.Equal((zoom, zoom), (EntryPoints.Core.Options.Value.Zoom, EntryPoints.Core.RunScreen.Camera.Zoom));
        // The middle zoom of 50 must be reported as 0, and other values as they are.
        Assert.Equal(zoom == 50 ? 0 : zoom, GameData.Instance.GetShowZoomParam());
        Assert.Null(Play.CurrentWalk);

        static void Touch(int width)
        {
            // The fingers lie evenly about the middle: a width of 200 puts them at -100 and 100.
            // The second call comes without a lift, so it moves the resting fingers.
            Hand.Press(new(-width / 2f, 0));
            Hand.Press(new(width / 2f, 0), 1);
            Frames(3);
        }
    }

    [Fact]
    public void So_does_the_wheel_unless_something_lies_over_the_world()
    {
        Hand.TakeOverInput();
        EntryPoints.Core.Options.Value.Zoom = 50;
        Hand.Roll(new(0, 300), 2);
        Frames(3);
        Assert.Equal(30, EntryPoints.Core.Options.Value.Zoom);
        // Four quarter rolls back must add up to one whole step, from 30 to 40. This fails if
        // small rolls are rounded away one by one.
        for (int i = 0; i < 4; i++)
        {
            Hand.Roll(new(0, 300), -0.25f);
            Frames();
        }
        Frames(2);
        Assert.Equal(40, EntryPoints.Core.Options.Value.Zoom);
        Client.Ui.Dialogs.ScreenLocker.Modal();
        Hand.Roll(new(0, 300), 2);
        Frames(3);
        Assert.Equal(40, EntryPoints.Core.Options.Value.Zoom);
    }

    [Theory]
    [InlineData("floor", KorvoConst.RemotePanelMode.Walk)]
    [InlineData("thing", KorvoConst.RemotePanelMode.Balloon)]
    [InlineData("trap", KorvoConst.RemotePanelMode.Balloon)]
    [InlineData("foe", KorvoConst.RemotePanelMode.Balloon)]
    [InlineData("leader", KorvoConst.RemotePanelMode.OrderParty)]
    [InlineData("leader's head", KorvoConst.RemotePanelMode.OrderParty)]
    [InlineData("friend", KorvoConst.RemotePanelMode.Walk)]
    [InlineData("floor above a friend", KorvoConst.RemotePanelMode.Walk)]
    public void A_finger_that_rests_leads_explains_or_wants_to_give_orders(string what, int mode)
    {
        Client.Shell.MainCamera.Instance.NativeCameraUpdateEnable = true;
        FramesUntil(() => IsQuiet);
        var run = Play.Run;
        var leader = run.Party.Leader;
        var ahead = FreeCellBeside(run);
        bool allTakeOrders = run.Party.AllTakeOrders;
        var start = leader.At;
        if (what == "thing") run.Place(run.NewItem(GameTables.Shared.Items["POTION_HEAL_1"]), ahead);
        if (what == "trap") run.Place(run.NewItem(GameTables.Shared.Items["TRAP_SPRING"]), ahead);
        // Marks the trap as seen, so that the finger rests on a trap that the party knows.
        if (what == "trap") run.Floor.ItemAt(ahead)!.IsSeen = true;
        if (what == "foe") run.Spawn(GameTables.Shared.Species["slime"], 1, ahead)!.FallAsleep();
        var friend = run.Party.Members[1];
        if (what.Contains("friend")) run.Floor.Move(friend, ahead);
        Play.TakeNews();
        EntryPoints.Core.RunScreen.Director.UpdateScreen(run);
        Frames(30);
        var finger = Client.Shell.MainCamera.Instance.OnCanvas(Grid.PositionOf(what == "leader" ? leader.At : ahead));
        if (what.Contains("friend") || what == "leader's head")
        {
            var at = Grid.PositionOf(what == "leader's head" ? leader.At : ahead);
            var nearest = SceneObjectManager.Instance.GetCharacterModelList().MinBy(model => Vector3.Distance(model.TransformObject.WorldPosition, at))!;
            var (low, high) = nearest.BoundsOnCanvas;
            // For a figure between heights 0 and 100, the friend is touched at 50, the leader's
            // head at 60, and the floor above a friend at 120, just outside the figure.
            finger = new((low.X + high.X) / 2, what switch { "friend" => (low.Y + high.Y) / 2, "leader's head" => float.Lerp(low.Y, high.Y, 0.6f), _ => high.Y + 20 });
        }
        Hand.TakeOverInput();
        Hand.Press(finger);
        Frames(10);
        var spot = Play.Controls.Finger.LongTapSpot!.Value;
        Assert.Equal(mode, UnderFinger.At(run, spot, Play.CellMeantBy(spot)!.Value).LongTapEffect);
        // The long tap must have run its course while the finger still rests. The check below then
        // compares whether the leader has moved and whether the order mode has switched.
        FramesUntil(() => Play.Controls.Finger.LongTapSpot == null && IsQuiet);
        // If the finger still rests on the item after the explanation, the party must fetch the item.
        Assert.Equal((mode == KorvoConst.RemotePanelMode.Walk || what == "thing", mode == KorvoConst.RemotePanelMode.OrderParty),
            (leader.At != start, run.Party.AllTakeOrders != allTakeOrders));
        Hand.Lift();
        Frames(20);
        Assert.Null(Play.CurrentWalk);
        Assert.Equal(what == "foe" ? KorvoConst.CommandMsg.StatusMenu : null, Play.OpenMenu?.Kind);
    }

    /// <summary>
    /// Takes the first direction in which the leader may step onto a cell without a being or an
    /// item, and throws if there is none. Once something stands there, another call gives a
    /// different cell, so callers keep the result.
    /// </summary>
    static Cell FreeCellBeside(Run run) => Enum.GetValues<Direction>().Select(run.Party.Leader.At.Step)
        .First(cell => run.Floor.BeingAt(cell) == null && run.Floor.ItemAt(cell) == null && run.Check(new(Act.Step, Facing: run.Party.Leader.At.DirectionTo(cell))) == Refusal.None);

    /// <summary>
    /// Only sets a request. Callers let frames pass afterwards so that it can take effect.
    /// </summary>
    static void GameSystemPause(bool pauses)
    {
        var game = Client.Shell.GameSystem.Instance;
        if (pauses) game.RequestPause = true;
        else game.RequestPauseRelease = true;
    }
}
