using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.Shell;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using Quorlane.TestScenes;
using Grid = Quorlane.GameCore.Presentation.Grid;
using Hand = Quorlane.TestScenes.Player;
using Screen = Quorlane.Engine.Screen;

namespace Quorlane.Tests;

/// <summary>Tests what taps on the floor do. Each row of the table has a small place, what the player taps there, and what must happen.</summary>
public sealed class TapTests : GameTest
{
    /// <summary>
    /// A tap and its expected result. The marks in `Place` are: # wall, . room, - dark passage, $ shop, ~ water, > stairs, ^ known trap, r item, and
    /// x empty ground, or wall if the row below is all wall. @ is the leader, and + the cell from which the leader comes. a and b are friends of the
    /// same kind, m is a sleeping slime, h a slime that hunts, P a plant that bites, and p a sleeping plant.
    /// </summary>
    /// <param name="Part">How high above the ground the finger is, in cells.</param>
    /// <param name="Button">A button that covers the place. The finger is on this button, as near to the place as possible.</param>
    sealed record Tap(string What, string Place, char Mark, float Part, string Answer, string? Button = null);

    static readonly Tap[] taps =
    [
        new("the feet of a foe", "..m.. ..@.. ..+..", 'm', 0, "blow"),
        new("the head of a foe", "..m.. ..@.. ..+..", 'm', 0.6f, "blow"),
        new("the head of a foe to the side", "..... ..@m. ..+..", 'm', 0.6f, "blow"),
        new("the head of a foe across", "...m. ..@.. ..+..", 'm', 0.6f, "blow"),
        new("a foe below the name on his plate", "..+.. ..@.. ..m..", 'm', -0.25f, "blow"),
        new("a foe below the rest of his plate", "..+.. ..@.. .m...", 'm', -0.25f, "blow"),
        new("the head of a foe farther away", "..m.. ..... ..@.. ..+..", 'm', 0.6f, "blow"),
        new("a foe round a corner", "..#m. ..@.. ..+..", 'm', 0.2f, "blow"),
        new("a plant from afar", "..P.. ..... ..@.. ..+..", 'P', 0.2f, "blow"),
        new("a foe behind the map", "....m ..... ..... ..... ..... ..@.. ..+..", 'm', 0.2f, "blow"),
        new("the ground behind the map", "....x ..... ..... ..... ..... ..@..", 'x', 0, "AutoMapImage above it"),
        new("a foe behind a button", "..... ..@.. ....m", 'm', 0, "blow", "PanelTopStatus/Switches/Preset/Button"),
        new("a foe behind a button at the foot", "..@.. ..... ..... ..... ...m.", 'm', 0, "blow", "UIFooter/ManualButtons/Skill/Button"),
        new("the upper edge of a foe behind a button at the foot", "..@.. ..... ..... ..... .m...", 'm', 0.5f, "blow", "UIFooter/ManualButtons/Item/Button"),
        new("the back of a foe behind a button at the edge", "..@.. ..... ..... ..... m....", 'm', 0.9f, "blow", "UIFooter/ManualButtons/Stepping/Button"),
        new("a foe behind an empty place of the party", ".m... ..... ..... ..... ..... ..@.. ..+..", 'm', 0.5f, "blow", "PanelTopStatus/Status/Plates/Plate2/Button"),
        new("the feet of a foe behind a friend's plate", "m.... ..... ..... ..... ..... ..@.. a....", 'm', 0, "blow", "PanelTopStatus/Status/Plates/Plate1/Button"),
        new("a thing behind a button", "..... ..@.. ....r", 'r', 0, "taken", "PanelTopStatus/Switches/Preset/Button"),
        new("stairs behind a button", "..... ..@.. ....>", '>', 0, "question", "PanelTopStatus/Switches/Preset/Button"),
        new("the ground", "...x. ..... ..@.. ..+..", 'x', 0, "there"),
        new("the ground behind a foe", "..x.. ..m.. ..@.. ..+..", 'x', 0, "there"),
        new("the ground behind a sleeping plant", "...x. ..@p. ..+..", 'x', 0.2f, "there"),
        new("a thing", "..r.. ..... ..@.. ..+..", 'r', 0.1f, "taken"),
        new("a thing round a corner", "..#r. ..@.. ..+..", 'r', 0.1f, "taken"),
        new("a thing beside a plant", "Pr... ..... ..@.. ..+..", 'r', 0.1f, "taken"),
        new("the ground of a shop", "$x$$$ $$$$$ ##.## ..@.. ..+..", 'x', 0, "there"),
        new("the dark behind a wall", "##x## ##### ..... ..@.. ..+..", 'x', 0, "nearer"),
        new("the dark behind a trap", "##x## ##### ..^.. ..@.. ..+..", 'x', 0, "nearer"),
        new("on along a passage", "##x## ##-## ##-## ##@## ##+##", 'x', 0, "there"),
        new("a wall beside", "..... ..@#. ..+..", '#', 0, "look"),
        new("a friend", "..... ..a.. ..@.. ..+..", 'a', 0.6f, "changed places"),
        new("the head of a friend who fights in front", "##m## ##a## ##@## ##+##", 'a', 0.8f, "changed places"),
        new("the head of a friend who fights farther on", "##m## ##a## ##.## ##@## ##+##", 'a', 0.8f, "there"),
        new("the ground behind a friend", "..x.. ..a.. ..@.. ..+..", 'x', 0, "there"),
        new("a foe who comes round a corner", "..#h. ..@.. .....", 'h', 0.2f, "blow"),
        new("a foe round a corner who cannot come", "..#h. ..@m. .....", 'h', 0.2f, "blow"),
        new("the head of a foe who comes nearer", "..h.. ..... ..... ..@.. ..+..", 'h', 0.6f, "blow"),
        new("the ground of a foe who comes nearer", "..h.. ..... ..... ..... ..@.. ..+..", 'h', -0.4f, "blow"),
        new("a pool", ".~~~. ..~.. ..... ..@.. ..+..", '~', 0, "sign"),
        new("oneself on stairs", "..... ..>.. .....", '>', 0, "question"),
        new("oneself", "..... ..@.. .....", '@', 0, "sign"),
    ];

    static readonly Cell corner = new(20, 12);
    readonly List<Event> seen = [];

    static Play Play => EntryPoints.Core.Runs.Play!;
    static bool IsQuiet => !EntryPoints.Core.RunScreen.Director.IsBusy;

    [Theory]
    [InlineData(0.02f, 0, false)]
    [InlineData(0.12f, 10, false)]
    [InlineData(0.3f, -14, false)]
    [InlineData(0.12f, 0, true)]
    [InlineData(0.3f, 10, true)]
    public void Every_tap_has_its_answer(float seconds, float slip, bool walks)
    {
        EnterRun();
        Hand.TakeOverInput();
        List<string> wrong = [];
        foreach (var tap in taps)
        {
            if (walks && !tap.Place.Contains('+')) continue;
            string answer = Try(tap, (int)(seconds / Clock.FixedDelta), slip, walks);
            if (answer != tap.Answer) wrong.Add($"{tap.What}: {answer} in place of {tap.Answer}");
        }
        Assert.True(wrong.Count == 0, string.Join("; ", wrong));
    }

    /// <summary>Taps the map in all its sizes. A finger that rests on the floor at the same time must have no effect.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(3, true)]
    [InlineData(1, false, true)]
    public void A_tap_on_the_map_leads_there(int size, bool pointsFirst = false, bool restsOnFloor = false)
    {
        EnterRun();
        GameOption.Instance.DungeonMoveType = pointsFirst ? 1u : 0;
        Hand.TakeOverInput();
        var cells = Build("x.... ..... ..... ..... ..... ..... ..... ..... ....@ ....+");
        ShowRun();
        var map = AutoMap.Instance;
        map.Object.Get<AutoMapScaler>()!.SetScaleNoSilent(size);
        Frames(60);
        var at = Vector3.Transform(new((cells['x'].X - 31.5f) * 10, (32.5f - cells['x'].Y) * 10, 0), map.Flag.Parent!.ToWorld);
        if (restsOnFloor) Hand.Press(PointAt(cells['+']), 1);
        Frames(2);
        Hand.Press(new(at.X, at.Y));
        Frames(2);
        Hand.Press(new(at.X - 10, at.Y + 10));
        Frames(2);
        Hand.Lift();
        Frames(4);
        Hand.Lift(1);
        Assert.Equal((true, false), (map.Flag.Active, map.Object.Get<AutoMapScaler>()!.IsFullMapMode));
        FramesUntil(() => Play.Run.Party.Leader.At == cells['x']);
        FramesUntil(() => !map.Flag.Active);
    }

    /// <summary>The player drags the map to see another part of the floor. This must not send the party there.</summary>
    [Theory, InlineData(0, false), InlineData(2, true)]
    public void The_map_follows_a_finger_until_the_party_goes_on(int size, bool moves)
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("x.... ..... ..... ..... ..... ..... ..... ..... ....@ ....+");
        ShowRun();
        var scaler = AutoMap.Instance.Object.Get<AutoMapScaler>()!;
        scaler.SetScaleNoSilent(size);
        Frames(60);
        var before = scaler.minipanel.Position;
        var at = AutoMap.Instance.LeaderAnimeIcon_.WorldPosition;
        for (int part = 0; part < 5; part++)
        {
            Hand.Press(new(at.X, at.Y + 10 * part));
            Frames(1);
        }
        var drawn = scaler.minipanel.Position;
        Play.Controls.Tap(cells['@'].Step(Direction.North));
        FramesUntil(() => Play.Run.Party.Leader.At != cells['@'] && IsQuiet);
        Assert.Equal((moves, drawn), (drawn != before, scaler.minipanel.Position));
        Hand.Lift();
        Frames(60);
        Assert.Equal(cells['@'].Step(Direction.North), Play.Run.Party.Leader.At);
        Play.Controls.Tap(cells['x']);
        FramesUntil(() => Play.Run.Party.Leader.At == cells['x'] && IsQuiet);
        Assert.Equal(moves, Vector3.Distance(AutoMap.Instance.LeaderAnimeIcon_.WorldPosition, at) < 1);
    }

    [Fact]
    public void The_map_shows_the_party_on_a_new_floor_also_below_a_finger()
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..... ..@.. ..>.. .....");
        ShowRun();
        AutoMap.Instance.Object.Get<AutoMapScaler>()!.SetScaleNoSilent(2);
        Frames(60);
        var at = AutoMap.Instance.LeaderAnimeIcon_.WorldPosition;
        for (int part = 0; part < 5; part++)
        {
            Hand.Press(new(at.X, at.Y + 20 * part));
            Frames(1);
        }
        Play.Controls.Tap(cells['>']);
        Answer(0);
        FramesUntil(() => Play.Run.FloorNumber > 1 && IsQuiet && !ScreenLocker.IsLockedOrModal);
        FramesUntil(() => Vector3.Distance(AutoMap.Instance.LeaderAnimeIcon_.WorldPosition, at) < 1);
    }

    [Fact]
    public void The_whole_floor_that_a_finger_brought_closes_with_one_tap_however_it_was_drawn()
    {
        EnterRun();
        Hand.TakeOverInput();
        Build("..... ..@.. .....");
        ShowRun();
        var scaler = AutoMap.Instance.Object.Get<AutoMapScaler>()!;
        var at = AutoMap.Instance.LeaderAnimeIcon_.WorldPosition;
        Hand.Press(new(at.X, at.Y));
        FramesUntil(() => scaler.IsFullMapMode);
        Hand.Press(new(at.X, at.Y - 60));
        Frames(2);
        Hand.Lift();
        Frames(10);
        Assert.True(scaler.IsFullMapMode);
        scaler.SetScaleNo(-1);
        Assert.False(scaler.IsFullMapMode);
    }

    /// <summary>The enemy stands on a trap that the party knows. Another being defeats the enemy at the given moment, or never.</summary>
    [Theory]
    [InlineData("never")]
    [InlineData("on the way")]
    [InlineData("before the tap")]
    public void A_tap_on_the_mark_of_a_foe_means_him(string felled)
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..m.. ..... ..... ..... ..... ..@.. ..+..");
        var run = Play.Run;
        var leader = Play.Run.Party.Leader;
        var director = EntryPoints.Core.RunScreen.Director;
        run.Place(run.NewItem(GameTables.Shared.Items["TRAP_SPIKE"]), cells['m']);
        run.Floor.ItemAt(cells['m'])!.IsSeen = true;
        var foe = run.Floor.BeingAt(cells['m'])!;
        ShowRun();
        Frames(60);
        if (felled == "before the tap") Fell();
        var mark = Vector3.Transform(new((cells['m'].X - 31.5f) * 10, (32.5f - cells['m'].Y) * 10, 0), AutoMap.Instance.Flag.Parent!.ToWorld);
        TapOn(new Vector2(mark.X + 4, mark.Y));
        if (felled == "on the way")
        {
            FramesUntil(() => leader.At != cells['@']);
            Fell();
        }
        if (felled == "never") FramesUntil(() => HasStruck(leader));
        Frames(120);
        Assert.Equal((felled == "before the tap", false), (leader.At == cells['@'], leader.At == cells['m']));
        Assert.Null(Play.CurrentWalk);

        void Fell()
        {
            run.Floor.Remove(foe);
            director.UpdateScreen(run);
            Frames(2);
        }
    }

    /// <summary>
    /// A monster shines through the plate of a party member. A tap on the middle of the plate must still mean the member. If the game asks for a
    /// member, the whole plate means the member.
    /// </summary>
    [Theory]
    [InlineData("kingslime", false)]
    [InlineData("slime", false)]
    [InlineData("slime", true)]
    public void A_plate_takes_the_tap_that_means_it(string foe, bool isAsked)
    {
        EnterRun();
        Hand.TakeOverInput();
        Build(string.Concat(Enumerable.Repeat("......... ", 9)) + "....@.... ....a....");
        var run = Play.Run;
        var screen = GameData.Instance.dungeon!;
        ShowRun();
        Frames(60);
        if (isAsked) AskForWhom();
        var plate = Hand.MiddleOf(screen.Object.FindPath("PanelTopStatus/Status/Plates/Plate1/Button")!);
        var behind = run.Floor.Ground.Cells().Where(run.Floor.CanHoldItem).MinBy(cell => Vector2.Distance(OnCanvas(cell), plate));
        run.Spawn(GameTables.Shared.Species[foe], 1, behind)!.FallAsleep();
        run.LookAround();
        EntryPoints.Core.RunScreen.Director.UpdateScreen(run);
        Frames(30);
        Assert.NotEmpty(MainCamera.Instance.VisibleCharactersAt(OnCanvas(behind)));
        TapOn(isAsked ? OnCanvas(behind) : plate);
        FramesUntil(() => (isAsked ? screen.SelectCharaXID : (uint)run.Party.Leader.Id) == 2);
    }

    [Fact]
    public void What_shines_through_the_ring_takes_no_taps_from_it()
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("##### ..@.. ..... ..... ..x..");
        ShowRun();
        var run = Play.Run;
        var screen = GameData.Instance.dungeon!;
        screen.SetRingMode(true);
        run.Place(run.NewItem(GameTables.Shared.Items["STONE_PEBBLE"]), cells['x']);
        EntryPoints.Core.RunScreen.Director.UpdateScreen(run);
        Frames(60);
        var up = Hand.MiddleOf(screen.ringController_) + new Vector2(0, 70);
        TapOn(Vector2.Clamp(OnCanvas(cells['x']), up - new Vector2(15), up + new Vector2(15)));
        Frames(150);
        Assert.Equal(cells['@'], run.Party.Leader.At);
    }

    /// <summary>The leader and a friend attack in the same turn. The display must show the enemy's life after each of their blows.</summary>
    [Fact]
    public void What_is_said_of_a_foe_follows_each_blow()
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..m.. .a@.. ..+..");
        var run = Play.Run;
        run.Floor.Remove(run.Floor.BeingAt(cells['m'])!);
        var foe = run.Spawn(GameTables.Shared.Species["kingslime"], 40, cells['m'])!;
        foe.FallAsleep();
        run.Party.Leader.Facing = Direction.North;
        Play.TakeNews();
        ShowRun();
        Frames(60);
        seen.Clear();
        List<string> shown = [GameData.Instance.dungeon!.hintBalloon_.HPText.Text];
        TapOn(PointAt(cells['m'], 0.3f));
        for (int i = 0; i < 300; i++)
        {
            Frames();
            if (GameData.Instance.dungeon!.hintBalloon_.HPText.Text is var now && now != shown[^1]) shown.Add(now);
        }
        int[] left = [.. seen.OfType<Wounded>().Where(wound => wound.Who == foe.Id).Select(wound => wound.Hp)];
        Assert.True(left.Length > 1);
        Assert.Equal([foe.MaxHp, .. left], shown.Select(text => int.Parse(text.Split('/')[0])));
    }

    /// <summary>The balloon about the stairs covers another part of the floor. A tap on the balloon must still lead to the stairs.</summary>
    [Theory, InlineData("..>.. ..@.. ..+.."), InlineData("..>.. ..... ..... ..@.. ..... ..+.. ..x..")]
    public void A_tap_on_what_is_said_of_stairs_takes_them(string place)
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build(place);
        if (cells.TryGetValue('x', out var door)) Play.Run.Place(Play.Run.NewItem(GameTables.Shared.Items["DOOR_1"]), door);
        Play.Run.Party.Leader.Facing = Direction.North;
        ShowRun();
        Frames(60);
        HoldFingerOn(cells['>'], 40);
        TapOn("HintBalloon/Card");
        FramesUntil(() => Play.OpenMenu != null);
        Assert.Equal(cells['>'], Play.Run.Party.Leader.At);
    }

    [Theory, InlineData('a'), InlineData('b')]
    public void Of_two_friends_of_a_kind_the_touched_one_is_meant(char touched)
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("a.b.. ..... ..@..");
        ShowRun();
        Frames(60);
        AskForWhom();
        // Tap a visible part of the friend, because the plates and the bag cover most of the floor.
        TapOn(Enumerable.Range(0, 10).Select(part => PointAt(cells[touched], part / 10f)).First(at => Canvas.Hit(at)?.Name == "TouchScreenForGame"));
        FramesUntil(() => GameData.Instance.dungeon!.SelectCharaXID == Play.Run.Floor.BeingAt(cells[touched])!.Id);
    }

    /// <summary>Uses a potion, so that the game asks who should drink it.</summary>
    static void AskForWhom()
    {
        var screen = GameData.Instance.dungeon!;
        Play.Run.Party.Leader.Hurt(5, null);
        Play.Run.Bag.Add(Play.Run.NewItem(GameTables.Shared.Items["POTION_HEAL_1"]));
        TapOn("UIFooter/ManualButtons/Item/Button");
        FramesUntil(() => screen is { isOpenItemMenu_: true, itemList_.Panel.IsMoving: false });
        TapOn("ItemDialog/Card/Commands/Use");
        FramesUntil(() => screen is { IsDareni: true, itemList_.Panel.IsMoving: false });
        Frames(60);
    }

    static Vector2 OnCanvas(Cell cell) => PointAt(cell, 0.3f);

    static void TapOn(string path) => TapOn(Hand.MiddleOf(GameData.Instance.dungeon!.Object.FindPath(path)!));

    /// <summary>Shows the run with the party as it was placed, and waits until the party takes orders.</summary>
    static void ShowRun()
    {
        EntryPoints.Core.RunScreen.Open();
        FramesUntil(() => IsQuiet && !ScreenLocker.IsLockedOrModal);
    }

    static void TapOn(Vector2 at)
    {
        Hand.Press(at);
        Frames(1);
        Hand.Lift();
        Frames(2);
    }

    /// <summary>The camera moves while the finger is held, so the finger comes to rest on a sleeping monster. The leader must not attack it.</summary>
    [Fact]
    public void A_finger_that_leads_strikes_nobody()
    {
        EnterRun();
        var cells = Build("..m.. ..... ..x.. ..@.. ..+..");
        ShowRun();
        var leader = Play.Run.Party.Leader;
        Hand.TakeOverInput();
        Hand.Press(PointAt(cells['x']));
        FramesUntil(() => leader.At.StepsTo(cells['m']) == 1 && IsQuiet);
        Frames(60);
        Assert.False(HasStruck(leader));
    }

    /// <summary>The camera moves with the party. So the finger soon points at rock, and later back along the way.</summary>
    [Fact]
    public void A_finger_that_stays_leads_round_all_bends()
    {
        EnterRun();
        var cells = Build("----- -###- -#--- t#-## -#-## -#--x @####");
        ShowRun();
        Hand.TakeOverInput();
        Hand.Press(PointAt(cells['t']));
        FramesUntil(() => Play.Run.Party.Leader.At == cells['x']);
    }

    /// <summary>When the finger is lifted, other beings may still have their turns, and the camera may still move. The party must stop all the same.</summary>
    [Fact]
    public void Nobody_goes_on_when_the_finger_that_leads_is_lifted()
    {
        EnterRun();
        var cells = Build("..... ..... ..... ..x.. ..... ..@.. ..+..");
        ShowRun();
        var leader = Play.Run.Party.Leader;
        Hand.TakeOverInput();
        Hand.Press(PointAt(cells['x']));
        FramesUntil(() => leader.At != cells['@'] && !Play.Controls.Finger.MayBeSlowTap);
        var at = leader.At;
        Hand.Lift();
        Frames(60);
        Assert.Equal(at, leader.At);
    }

    /// <summary>If the finger is lifted a moment after the party has set out, it was only a slow tap.</summary>
    [Theory, InlineData("x.... ..... ..... ...@. .....", 0), InlineData("x.... ..... ..... ...@. .....", 5), InlineData("..... ..... ..x.. ...@. .....", 15)]
    public void A_slow_tap_leads_to_its_cell(string place, int frames)
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build(place);
        ShowRun();
        Frames(30);
        Hand.Press(PointAt(cells['x']));
        FramesUntil(() => Play.Controls.Finger.LeadsTo != null);
        Frames(frames);
        Hand.Lift();
        Frames(150);
        Assert.Equal((cells['x'], false), (Play.Run.Party.Leader.At, Play.Controls.IsRefused));
    }

    /// <summary>
    /// During a close-up, the game ignores the finger. Afterwards the held finger must not count as a new touch on the monster that is then below it.
    /// </summary>
    [Fact]
    public void A_finger_that_stays_through_a_close_up_does_not_come_down_anew()
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..m.. ..... ..@.. ..+..");
        ShowRun();
        Frames(30);
        Hand.Press(PointAt(cells['m']));
        Frames(3);
        EntryPoints.Core.RunScreen.Touch(null);
        Frames(60);
        Assert.Null(Play.OpenMenu);
    }

    /// <summary>A tap on the ground beside or behind the enemy must be a step and not a blow.</summary>
    [Theory]
    [InlineData("..... .x@.. ..y.. .....", 'x', -0.2f)]
    [InlineData("..... .@x.. ..y.. .....", 'x', 0)]
    [InlineData("..... .@x.. ..y.. .....", 'x', 0.1f)]
    [InlineData("..... .@x.. ..y.. .....", 'y', 0)]
    [InlineData("..... .@x.. ..y.. .....", 'y', 1)]
    public void A_tap_on_a_big_foe_is_a_blow_and_one_beside_him_is_none(string place, char mark, float part)
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build(place);
        var run = Play.Run;
        var foe = run.Spawn(GameTables.Shared.Species["crosslamp"], 1, cells['y'])!;
        int health = foe.Hp;
        foe.FallAsleep();
        run.LookAround();
        run.TakeEvents();
        ShowRun();
        Frames(60);
        TapOn(PointAt(cells[mark], part));
        FramesUntil(() => mark == 'x' ? run.Party.Leader.At == cells['x'] : foe.Hp < health);
    }

    /// <summary>
    /// The player has already seen the boss's entrance, so the boss must not stop the party. The tap during the camera ride must have no effect
    /// later.
    /// </summary>
    [Fact]
    public void A_tap_leads_on_after_a_boss_has_appeared()
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..y.. ..... ..... ..x.. ..... ..... ..... ..@..");
        ShowRun();
        var run = Play.Run;
        run.Spawn(GameTables.Shared.Species["crosslamp"], 1, cells['y'])!.NextTurn = int.MaxValue / 2;
        TapOn(PointAt(run.Party.Leader.At.Step(Direction.North)));
        Frames(30);
        FramesUntil(() => IsQuiet && !ScreenLocker.IsLockedOrModal);
        TapOn(PointAt(cells['x']));
        FramesUntil(() => run.Party.Leader.At == cells['x']);
    }

    /// <summary>The object is tall and covers the ground behind it.</summary>
    [Theory, InlineData(0.1f), InlineData(0.7f)]
    public void A_tap_on_all_that_one_sees_of_a_thing_means_it(float height)
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..... ..x.. ..... ..@.. ..+..");
        Play.Run.Place(Play.Run.NewItem(GameTables.Shared.Items["VALVE_DOOR"]), cells['x']);
        ShowRun();
        Frames(60);
        TapOn(PointAt(cells['x'], height));
        FramesUntil(() => Play.CurrentWalk != null);
        Assert.Equal(cells['x'], Play.CurrentWalk!.Goal);
    }

    /// <summary>The player only wants to read about the trap. So the leader must not walk into it.</summary>
    [Fact]
    public void A_finger_that_stays_on_a_trap_only_explains_it()
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..^.. ..@.. ..+..");
        ShowRun();
        Frames(30);
        HoldFingerOn(cells['^'], 200);
        Assert.Equal((cells['@'], true), (Play.Run.Party.Leader.At, GameData.Instance.dungeon!.hintBalloon_.Card.Active));
    }

    /// <summary>The finger moves before it comes to rest. The movement must not count as a second order.</summary>
    [Fact]
    public void A_drawn_finger_gives_one_order_when_all_get_theirs()
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..... ..... x.... ..... ...@. ...a. .....");
        Play.ToggleOrdersForAll();
        ShowRun();
        Frames(60);
        var finger = PointAt(cells['x']);
        Hand.Press(finger + new Vector2(0, 90));
        Frames(6);
        Hand.Press(finger);
        Frames(170);
        Assert.Equal((1, cells['a']), (Play.Run.Party.Leader.At.StepsTo(cells['@']), Play.Run.Party.Members[1].At));
    }

    void HoldFingerOn(Cell cell, int frames)
    {
        Hand.Press(PointAt(cell));
        Frames(frames);
        Hand.Lift();
        Frames(5);
    }

    /// <summary>The player taps the place where the enemy stood a moment ago. This tap must still mean the enemy.</summary>
    [Fact]
    public void A_tap_where_a_foe_stood_a_moment_ago_means_the_foe()
    {
        EnterRun();
        var cells = Build("..h.. ..... ..... ..... ..@.. ..+..");
        ShowRun();
        var at = PointAt(cells['h']);
        Hand.TakeOverInput();
        Play.Do(new(Act.Wait));
        FramesUntil(() => !IsQuiet);
        FramesUntil(() => IsQuiet);
        Hand.Press(at);
        Frames(4);
        Hand.Lift();
        FramesUntil(() => Play.CurrentWalk != null);
        Assert.Equal(Play.Run.Floor.Beings.Find(being => being.Side == Side.Monsters)!.Id, Play.CurrentWalk!.Prey!.Id);
    }

    /// <summary>
    /// While the leader walks, the figure is between two cells. After a tap on the figure, the leader must stop, and must never step back or aside.
    /// </summary>
    [Fact]
    public void Whoever_is_tapped_on_his_way_stops()
    {
        EnterRun();
        Hand.TakeOverInput();
        for (int frames = 0; frames < 14; frames++)
        {
            var cells = Build("..x.. ..... ..... ..... ..@.. ..+..");
            ShowRun();
            var leader = Play.Run.Party.Leader;
            seen.Clear();
            Play.Controls.Tap(cells['x']);
            FramesUntil(() => leader.At != cells['@']);
            Frames(frames);
            var at = leader.At;
            TapOn(MainCamera.Instance.OnCanvas(EntryPoints.Core.RunScreen.Director.PlaceOf(leader) + new Vector3(0, 0.3f, 0)));
            FramesUntil(() => !Play.IsUnderway && IsQuiet);
            Assert.InRange(at.StepsTo(leader.At), 0, 1);
            Assert.All(seen.OfType<Moved>(), step => Assert.Equal(step.From.Step(Direction.North), step.To));
        }
    }

    /// <summary>A blow has thrown the enemy back. The next tap must still mean this enemy.</summary>
    [Fact]
    public void Whoever_taps_on_strikes_a_foe_who_was_thrown_back()
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..x.. ..... ..m.. ..@.. ..+..");
        var run = Play.Run;
        var foe = Play.Run.Floor.BeingAt(cells['m'])!;
        ShowRun();
        Frames(60);
        EntryPoints.Core.RunScreen.Director.Play(run, [new(new Pushed(foe.Id, foe.At, cells['x']), null)]);
        run.Floor.Move(foe, cells['x']);
        FramesUntil(() => IsQuiet);
        Frames(30);
        TapOn(PointAt(cells['m']));
        FramesUntil(() => Play.CurrentWalk != null);
        Assert.Equal(foe, Play.CurrentWalk!.Prey);
    }

    /// <summary>The figure of the defeated monster is still visible for a moment.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_has_just_fallen_hides_neither_a_thing_nor_the_next_foe(bool isFollowed)
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..m.. ..@.. ..+..");
        var run = Play.Run;
        var leader = Play.Run.Party.Leader;
        run.Place(run.NewItem(GameTables.Shared.Items["STONE_PEBBLE"]), cells['m']);
        ShowRun();
        Frames(60);
        run.Floor.Remove(run.Floor.BeingAt(cells['m'])!);
        if (isFollowed) run.Spawn(GameTables.Shared.Species["slime"], 20, cells['m'])!.FallAsleep();
        TapOn(PointAt(cells['m']));
        FramesUntil(() => isFollowed ? HasStruck(leader) : leader.At == cells['m']);
    }

    /// <summary>The party must stop when the enemy arrives. If it went on, it would turn its back to the enemy.</summary>
    [Fact]
    public void Who_walks_somewhere_stops_when_a_foe_comes_up_to_him()
    {
        EnterRun();
        var cells = Build("..x.. ..... h.... ..... ..... ..@.. ..+..");
        ShowRun();
        Play.Controls.Tap(cells['x']);
        FramesUntil(() => !Play.IsUnderway && IsQuiet);
        Assert.Contains(Play.Run.Floor.Beings, foe => foe.Side == Side.Monsters && foe.At.StepsTo(Play.Run.Party.Leader.At) == 1);
        Assert.DoesNotContain(seen, happened => happened is Wounded or Missed);
    }

    /// <summary>An enemy comes, but is still far away. The party stops for a while, and goes on if the finger is still held.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_finger_that_stays_leads_on_into_danger_only_after_long(bool isThereAtOnce)
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..x.. ..... ..... ..... ..... ..... ..... ..t.. ..... ..@.. ..+..");
        ShowRun();
        var leader = Play.Run.Party.Leader;
        if (isThereAtOnce) Spawn();
        Hand.Press(PointAt(cells['t']));
        FramesUntil(() => leader.At != cells['@']);
        if (!isThereAtOnce) Spawn();
        FramesUntil(() => Play.CurrentWalk == null && IsQuiet);
        var stop = leader.At;
        Frames(30);
        Assert.Equal(stop, leader.At);
        FramesUntil(() => leader.At != stop);
        Hand.Lift();

        void Spawn() => Play.Run.Spawn(GameTables.Shared.Species["slime"], 20, cells['x']);
    }

    /// <summary>The party senses monsters that are behind the camera. No place on the screen may count as a place of these monsters.</summary>
    [Fact]
    public void Whoever_is_behind_the_camera_is_nowhere_on_the_screen()
    {
        EnterRun();
        Hand.TakeOverInput();
        // The row of the x is so far south of the camera that it is not in the picture.
        var cells = Build("..@.. " + string.Join(' ', Enumerable.Repeat(".....", 18)) + " x....");
        Play.Run.SensesMonsters = true;
        for (int i = 0; i < 5; i++) Play.Run.Spawn(GameTables.Shared.Species["slime"], 20, cells['x'].Step(Direction.East, i))!.FallAsleep();
        ShowRun();
        Frames(30);
        Assert.True(Play.Run.Sees(Play.Run.Floor.BeingAt(cells['x'])!));
        Assert.Empty(from x in Enumerable.Range(1, 9) from y in Enumerable.Range(1, 9) where Client.Dungeon.SeeThrough.TouchTargetsAt(Engine.Screen.CanvasSize * new Vector2(x - 5, y - 5) / 10).Any() select (x, y));
    }

    /// <summary>The party has stopped because of the enemy. The player now moves the finger to another place.</summary>
    [Fact]
    public void A_finger_that_is_drawn_away_from_a_foe_who_comes_leads_there()
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..h.. ..... ..... ..... ..... ..... ..t.. ..... ..@.. ..... ..... ..x.. ..... ..+..");
        ShowRun();
        var leader = Play.Run.Party.Leader;
        Hand.Press(PointAt(cells['t']));
        FramesUntil(() => leader.At != cells['@'] && Play.CurrentWalk == null && IsQuiet);
        var stop = leader.At;
        Hand.Press(PointAt(cells['x']));
        FramesUntil(() => leader.At.Y > stop.Y);
    }

    /// <summary>During the scene, the camera was somewhere else. If the finger is still held afterwards, the party must go on.</summary>
    [Fact]
    public void A_finger_that_stays_leads_on_after_the_scene_of_a_skill()
    {
        EnterRun();
        Hand.TakeOverInput();
        var cells = Build("..... ..... ..... ..... ..... ..... ..... ..... ..t.. ..... ..@.. ..a..");
        ShowRun();
        var leader = Play.Run.Party.Leader;
        Hand.Press(PointAt(cells['t']));
        FramesUntil(() => leader.At != cells['@'] && IsQuiet);
        EntryPoints.Core.Options.Value.Write(Records.Const.GameOptionIndex.SkillCutsceneViewMode, 2);
        EntryPoints.Core.RunScreen.Director.Play(Play.Run, [new(new Acted(2, "whirl", Direction.North), null)]);
        FramesUntil(() => CutsceneSystem.Instance.IsPlaying());
        var stop = leader.At;
        FramesUntil(() => !CutsceneSystem.Instance.IsPlaying() && IsQuiet);
        Assert.Equal(stop, leader.At);
        FramesUntil(() => leader.At != stop);
    }

    bool HasStruck(Being being)
    {
        if (!seen.OfType<Acted>().Any(deed => deed.Who == being.Id)) return false;
        return seen.OfType<Wounded>().Any(blow => blow.By == being.Id) || seen.OfType<Missed>().Any(blow => blow.By == being.Id);
    }

    static Vector2 PointAt(Cell cell, float part = 0) => MainCamera.Instance.OnCanvas(Grid.PositionOf(cell) + new Vector3(0, part, 0));

    [Fact]
    public void What_a_foe_leaves_behind_is_offered_when_he_has_gone()
    {
        EnterRun();
        var cells = Build("..m.. ..@.. ..+..");
        var run = Play.Run;
        run.Place(run.NewItem(GameTables.Shared.Items["STONE_PEBBLE"]), cells['m']);
        var slime = run.Floor.BeingAt(cells['m'])!;
        slime.Hurt(slime.Hp - 1, null);
        slime.FallAsleep();
        Play.TakeNews();
        ShowRun();
        var offer = GameData.Instance.dungeon!.rideButton_.Parent!;
        Play.Controls.Tap(cells['m']);
        FramesUntil(() => !IsQuiet);
        while (!IsQuiet)
        {
            Assert.Equal(0, offer.Scale.X);
            Frames();
        }
        FramesUntil(() => offer.Scale.X > 0);
    }

    string Try(Tap tap, int frames, float slip, bool walks)
    {
        var cells = Build(tap.Place);
        var run = Play.Run;
        var leader = run.Party.Leader;
        var start = cells.GetValueOrDefault('@', cells.GetValueOrDefault('>'));
        if (walks)
        {
            run.Warp(leader, cells['+']);
            Play.TakeNews();
        }
        ShowRun();
        Frames(60);
        seen.Clear();
        if (walks)
        {
            Play.Controls.Tap(start);
            FramesUntil(() => leader.At == start);
            Frames(2);
        }
        var cell = cells[tap.Mark];
        var finger = PointAt(cell, tap.Part);
        if (tap.Button != null)
        {
            var button = GameData.Instance.dungeon!.Object.FindPath(tap.Button)!;
            var middle = Hand.MiddleOf(button);
            var half = button.Rect!.Size / 2 - new Vector2(8);
            finger = Vector2.Clamp(finger, middle - half, middle + half);
        }
        if (Canvas.Hit(finger) is { Name: not "TouchScreenForGame" } control) return $"{control.Name} above it";
        var thing = run.Floor.ItemAt(cell);
        var facing = leader.Facing;
        Hand.Press(finger);
        Frames(1 + frames / 2);
        Hand.Press(finger + new Vector2(slip, slip));
        Frames(frames / 2);
        Hand.Lift();
        bool isRefused = false;
        for (int i = 0; i < 150; i++)
        {
            Frames();
            isRefused |= Play.Controls.IsRefused;
        }
        string answer = DescribeResult();
        if (Play.OpenMenu != null) Answer(1);
        return answer;

        string DescribeResult()
        {
            if (HasStruck(leader)) return "blow";
            if (Play.OpenMenu != null) return "question";
            bool isThere = leader.At == cell;
            if (isThere && thing != null && run.Floor.ItemAt(cell) != thing) return "taken";
            if (isThere && run.Floor.BeingAt(start) is { Side: Side.Party } other && other != leader) return "changed places";
            if (seen.Exists(happened => happened is TrapSprung)) return "trapped";
            if (isThere && cell != start) return "there";
            if (leader.At.SquaredDistanceTo(cell) < start.SquaredDistanceTo(cell)) return "nearer";
            if (leader.At == start && leader.Facing != facing) return "look";
            if (!isRefused) return "nothing";
            float signDistance = Vector3.Distance(GameData.Instance.dungeon!.tapDisabledImage_.Position, new(finger, 0));
            return signDistance > 20 ? "sign elsewhere" : "sign";
        }
    }

    /// <summary>Begins a run in the given place. Returns the first cell with each mark.</summary>
    Dictionary<char, Cell> Build(string place)
    {
        Member[] party = [new(1, GameTables.Shared.Species["minato"], 20), new(2, GameTables.Shared.Species["akari"], 20)];
        if (!place.Contains('a')) party = party[..1];
        if (place.Contains('b')) party = [.. party, party[1] with { Id = 3 }];
        var run = Run.Begin(GameTables.Shared, new(GameTables.Shared.Dungeons["D11001"], 3) { Party = party });
        EntryPoints.Core.Runs.Begin(new(0), run);
        var changed = Play.Changed;
        Play.Changed = events =>
        {
            changed?.Invoke(events);
            seen.AddRange(events);
        };
        var floor = run.Floor;
        var ground = run.Floor.Ground;
        foreach (var item in floor.Items.ToArray()) floor.Remove(item);
        foreach (var being in floor.Beings.ToArray())
            if (being.Side != Side.Party) floor.Remove(being);
        string[] lines = place.Split(' ');
        Dictionary<char, Cell> cells = [];
        foreach (var cell in ground.Cells()) ground[cell] = Tile.Wall;
        var room = Add();
        var shop = Add();
        var none = new Room(0, corner, 0, 0);
        for (int y = 0; y < lines.Length; y++)
            for (int x = 0; x < lines[y].Length; x++)
            {
                char mark = lines[y][x];
                var cell = new Cell(corner.X + x, corner.Y + y);
                bool isDark = place.Contains('-');
                bool isShop = place.Contains('$') && y < 2;
                bool isBehindRock = y < lines.Length - 1 && lines[y + 1] == "#####";
                bool isRock = mark == '#' || (mark == 'x' && isBehindRock);
                if (mark == '~') ground[cell] = Tile.Water;
                else if (!isRock) ground[cell] = isDark ? Tile.Path : Tile.Room;
                if (isDark) ground.AddToRoom(cell, none);
                else ground.AddToRoom(cell, isShop ? shop : room);
                cells.TryAdd(mark, cell);
            }
        if (place.Contains('$'))
        {
            shop.Thresholds.Add(new(corner.X + 2, corner.Y + 2));
            run.Shop = Shop.Open(run, shop, run.Dice);
        }
        floor.Move(run.Party.Leader, cells.GetValueOrDefault('@', cells.GetValueOrDefault('>')));
        if (cells.TryGetValue('a', out var friend)) floor.Move(run.Party.Members[1], friend);
        if (cells.TryGetValue('b', out var other)) floor.Move(run.Party.Members[2], other);
        if (cells.TryGetValue('m', out var slime))
        {
            // Hurt the slime, so that friends fight it too.
            var foe = run.Spawn(GameTables.Shared.Species["slime"], 20, slime)!;
            foe.Hurt(1, null);
            foe.FallAsleep();
            // Turn the leader to the slime, so that the plate about the slime opens.
            run.Party.Leader.Facing = run.Party.Leader.At.DirectionTo(slime);
        }
        if (cells.TryGetValue('h', out var hunter)) run.Spawn(GameTables.Shared.Species["slime"], 20, hunter)!.NextTurn = run.Clock.Now;
        if (cells.TryGetValue('P', out var plant)) run.Spawn(GameTables.Shared.Species["snapper"], 1, plant);
        if (cells.TryGetValue('p', out var drooping)) run.Spawn(GameTables.Shared.Species["snapper"], 1, drooping)!.FallAsleep();
        if (cells.TryGetValue('r', out var thing)) run.Place(run.NewItem(GameTables.Shared.Items["STONE_PEBBLE"]), thing);
        if (cells.TryGetValue('^', out var trap))
        {
            run.Place(run.NewItem(GameTables.Shared.Items["TRAP_SPIKE"]), trap);
            run.Floor.ItemAt(trap)!.IsSeen = true;
        }
        if (cells.TryGetValue('>', out var stairs)) run.Place(run.NewItem(GameTables.Shared.Items["STAIRS_DOWN"]), stairs);
        run.LookAround();
        run.TakeEvents();
        return cells;

        Room Add()
        {
            var added = new Room(ground.Rooms.Count + 1, corner, 5, lines.Length);
            ground.Rooms.Add(added);
            return added;
        }
    }
}
