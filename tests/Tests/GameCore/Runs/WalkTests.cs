using Quorlane.GameCore.Runs;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;

namespace Quorlane.Tests;

/// <summary>Where the party goes for a tap, a finger that stays, and the buttons for steps.</summary>
public sealed class WalkTests : PlayTest
{
    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_leads_to_a_cell_but_a_drag_does_not(bool isDrawn)
    {
        Begin();
        var from = Leader.At;
        var goal = Run.Floor.Ground.CellsOf(Run.Floor.Ground.RoomAt(from)!)
            .First(cell => cell.StepsTo(from) > 1 && Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null);
        Play.Controls.Touch(goal);
        Play.Controls.Touch(goal, isDrawn);
        Assert.False(Play.Advance(core.Options.Value));
        Play.Controls.Touch(null);
        for (int step = 0; step < 20 && Play.Advance(core.Options.Value); step++) { }
        Assert.Equal(isDrawn ? from : goal, Leader.At);
        Assert.Null(Play.CurrentWalk);
    }

    /// <summary>Whoever is beside the picture would be looked for in vain.</summary>
    [Theory, InlineData(1, 6, "左"), InlineData(9, 3, "右"), InlineData(5, 1, "上"), InlineData(7, 9, "下"), InlineData(8, 2, "近く")]
    public void The_player_hears_where_a_foe_is(int x, int y, string where) =>
        Assert.StartsWith(where, Words.Of(Stop.Sight.For(new(x, y), from: new(5, 5)).Line!.Value), StringComparison.Ordinal);

    /// <summary>The player hears why, also when the finger was on a friend who hides the floor.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_walk_ends_when_a_foe_comes_into_sight(bool isHidden)
    {
        Begin("minato", "akari");
        var goal = Run.Floor.Ground.CellsOf(Run.Floor.Ground.RoomAt(Leader.At)!).Where(cell => Run.Floor.BeingAt(cell) == null).MaxBy(cell => cell.StepsTo(Leader.At));
        Play.Controls.Tap(new(goal, isHidden ? Run.Party.Members[1].Id : 0));
        Assert.True(Play.Advance(core.Options.Value));
        Run.Spawn(Tables.Species["slime"], 1, Run.Floor.Ground.Cells().First(cell => !Run.Sees(cell)))!.FallAsleep();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(goal, Play.CurrentWalk?.Goal);
        Meet("slime", distance: 2);
        // It has long been on this floor.
        Run.TakeEvents();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Null(Play.CurrentWalk);
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FOE));
    }

    /// <summary>Also where nobody goes who only wants to pass, such as beside a plant that bites.</summary>
    [Theory, InlineData(-1), InlineData(0), InlineData(1), InlineData(-1, "snapper")]
    public void Nobody_takes_the_place_of_a_friend_who_fights(int side, string species = "slime")
    {
        Begin("minato", "akari");
        FillPools();
        var at = Run.Floor.Ground.Cells().First(cell => Directions.All.All(way => Run.Floor.Ground.Has(cell.Step(way, 2)) && Run.Floor.Ground[cell.Step(way, 2)] == Tile.Room));
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Floor.Move(Leader, at);
        Run.Floor.Move(Run.Party.Members[1], at.Step(Direction.North));
        var foe = Run.Spawn(Tables.Species[species], 1, at.Step(Direction.North, 2).Step(Direction.East, side))!;
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal((1, true), (Leader.At.StepsTo(foe.At), Leader.At != at.Step(Direction.North)));
    }

    /// <summary>The way was free when the party set out.</summary>
    [Fact]
    public void Whoever_goes_for_a_foe_goes_round_a_friend_who_begins_to_fight()
    {
        Begin("minato", "akari");
        FillPools();
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        var room = Run.Floor.Ground.Rooms.MaxBy(room => room.Width)!;
        Run.Warp(Leader, new(room.Corner.X, room.Middle.Y));
        var akari = Run.Party.Members[1];
        Run.Floor.Move(akari, Leader.At.Step(Direction.South));
        akari.NextTurn = int.MaxValue / 2;
        var foe = Run.Spawn(Tables.Species["kingslime"], 40, Leader.At.Step(Direction.East, 4))!;
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Direction.North));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        for (int step = 0; step < 2; step++) Assert.True(Play.Advance(core.Options.Value));
        Run.Floor.Move(akari, Leader.At.Step(Direction.East));
        while (Play.Advance(core.Options.Value)) { }
        Assert.True(foe.Hp < foe.MaxHp);
    }

    /// <summary>In a passage one cell wide only those let somebody by who fight from farther back.</summary>
    [Theory, InlineData("akari", false), InlineData("haruka", true)]
    public void No_tap_on_a_foe_pushes_a_friend_out_of_the_fight(string who, bool letsPass)
    {
        Begin("minato", who);
        FillPools();
        var at = Run.Floor.Ground.Rooms[0].Corner;
        foreach (var cell in Run.Floor.Ground.Cells()) Run.Floor.Ground[cell] = cell.Y == at.Y && cell.X - at.X is >= 0 and < 3 ? Tile.Room : Tile.Wall;
        Run.Warp(Leader, at);
        Run.Floor.Move(Run.Party.Members[1], at.Step(Direction.East));
        var foe = Run.Spawn(Tables.Species["slime"], 9, at.Step(Direction.East, 2))!;
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.TakeNews();
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        Play.Advance(core.Options.Value);
        Assert.Equal(letsPass, Leader.At != at);
        Assert.Equal(!letsPass, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FRIEND)));
    }

    /// <summary>Beyond the edge of the screen he is none for the player, and with whom friends fight that was on it at the tap neither.</summary>
    [Theory, InlineData(8, false), InlineData(4, false), InlineData(4, true)]
    public void A_walk_goes_on_past_what_is_no_news(int distance, bool fights)
    {
        Begin("minato", "akari");
        FillPools();
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        var from = Run.Floor.Ground.Rooms.MaxBy(room => room.Width)!.Corner;
        Run.Warp(Leader, from);
        Run.Floor.Move(Run.Party.Members[1], from.Step(Direction.South));
        Run.TakeEvents();
        var there = from.Step(Direction.East, distance).Step(Direction.South, 2);
        var foe = fights ? Run.Spawn(Tables.Species["slime"], 1, there) : null;
        if (foe != null) foe.NextTurn = int.MaxValue / 2;
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.Tap(from.Step(Direction.East, 6));
        Assert.True(Play.Advance(core.Options.Value));
        if (fights) Run.Party.Members[1].Hurt(1, foe);
        else Run.Spawn(Tables.Species["slime"], 1, there)!.FallAsleep();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(distance > 5 || fights, Play.CurrentWalk != null);
    }

    /// <summary>The leader is too far off to see anything there, but the player sees it.</summary>
    [Fact]
    public void A_walk_ends_when_a_friend_lights_up_a_foe()
    {
        Begin("minato", "akari");
        FillPools();
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        var room = Run.Floor.Ground.Rooms.MaxBy(room => room.Width)!;
        room.IsDark = true;
        Run.Warp(Leader, room.Corner);
        Run.Floor.Move(Run.Party.Members[1], room.Corner.Step(Direction.South, 3));
        Run.TakeEvents();
        Play.Controls.Tap(room.Corner.Step(Direction.East, 5));
        Assert.True(Play.Advance(core.Options.Value));
        Run.Spawn(Tables.Species["kingslime"], 40, Run.Party.Members[1].At.Step(Direction.South))!.FallAsleep();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Null(Play.CurrentWalk);
    }

    /// <summary>That he is there is no news, but that he comes up is.</summary>
    [Fact]
    public void A_walk_ends_when_a_foe_comes_up_and_the_player_hears_why()
    {
        Begin("minato");
        FillPools();
        var foe = Meet("slime", distance: 4);
        Play.Do(new(Act.Face, Facing: Leader.At.DirectionTo(foe.At).Turn(1)));
        Play.TakeNews();
        Play.Controls.Tap(Leader.At.Step(Leader.At.DirectionTo(foe.At), 3));
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal(1, Leader.At.StepsTo(foe.At));
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FOE));
    }

    /// <summary>Whoever takes the party in hand some other way has given up where it was going. A finger that stays all the same is in vain.</summary>
    [Theory, InlineData("ring"), InlineData("time"), InlineData("automatic play"), InlineData("the one who walks"), InlineData("ring", true)]
    public void Another_button_ends_a_walk(string button, bool isHeld = false)
    {
        Begin("minato");
        var goal = Run.Floor.Ground.CellsOf(Run.Floor.Ground.RoomAt(Leader.At)!).MaxBy(cell => cell.StepsTo(Leader.At));
        var controls = Play.Controls;
        if (isHeld) controls.Touch(goal);
        if (isHeld) controls.EndLongTap();
        else controls.Tap(goal);
        Assert.True(Play.Advance(core.Options.Value));
        if (button == "ring") controls.Ring = Leader.At.DirectionTo(goal).Turn(4);
        else if (button == "time") controls.IsWaitButtonHeld = true;
        else if (button == "automatic play") controls.AutoButton = 1;
        else controls.Tap(new(Leader.At.Step(Direction.North), IsOnControlledMember: true));
        Assert.Equal(button != "the one who walks", Play.Advance(core.Options.Value));
        controls.Ring = null;
        controls.IsWaitButtonHeld = false;
        controls.AutoButton = 0;
        Assert.False(Play.Advance(core.Options.Value));
        Assert.Equal(isHeld, controls.IsRefused);
    }

    /// <summary>The one who goes hides the next cell, and is still seen to arrive.</summary>
    [Fact]
    public void Taps_in_quick_succession_all_count()
    {
        Begin("minato");
        FillPools();
        var way = Run.Floor.Ground.Cells().First(cell => Enumerable.Range(0, 4).All(steps => Run.Floor.Ground[cell.Step(Direction.North, steps)] == Tile.Room));
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Warp(Leader, way);
        for (int tap = 1; tap < 4; tap++)
        {
            Play.Controls.Tap(new(Leader.At.Step(Direction.North), IsOnControlledMember: true));
            Play.Advance(core.Options.Value);
            Assert.Equal(way.Step(Direction.North, tap), Leader.At);
        }
    }

    /// <summary>
    /// The player taps t and the party comes to e: the end, a branch, before a thing, or where it sees a foe. It also stops on a hidden trap (T).
    /// Who taps nearer means just that, and so does whoever taps a thing (R) or a foe (M), or chose the place on the map (x).
    /// A chest that nobody saw there (V) stays closed.
    /// </summary>
    [Theory]
    [InlineData("----e -#### t#### -#### @####")]
    [InlineData("--e-- -#-#- t#-#- -#-#- @####")]
    [InlineData("-er-- -#### t#### -#### @####")]
    [InlineData("-e-m- -#### t#### -#### @####")]
    [InlineData("----- -#### -#### e#### @####")]
    [InlineData("----- T#### t#### -#### @####")]
    [InlineData("----- -#### R#### -#### @####")]
    [InlineData("----- -#### x#### -#### @####")]
    [InlineData("----- V#### e#### -#### @####")]
    [InlineData("----- -#### M#### e#### @####")]
    [InlineData("---e# -#### --### #-### #@###", true)]
    [InlineData("===ee ===ee ==### ==### @=###", true)]
    [InlineData("===ee ===ee ==### ==### =@###", true)]
    [InlineData("--### --### ---@# -t### --### ee### ee###", true)]
    [InlineData("###-- --e-- ##-## ##-## ##@##", true)]
    public void A_passage_leads_round_its_bends(string place, bool isHeld = false)
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 30)] }));
        var run = Play.Run;
        var floor = Play.Run.Floor;
        var rock = floor.Ground.Cells().First(corner => Plan(corner).All(spot => floor.Ground.Has(spot.At) && floor.Ground.RoomAt(spot.At) == null && !floor.IsKnown(spot.At)));
        foreach (var (mark, at) in Plan(rock)) floor.Ground[at] = mark == '#' ? Tile.Wall : place.Contains('=') ? Tile.Road : Tile.Path;
        var spots = Plan(rock).DistinctBy(spot => spot.Mark).ToDictionary(spot => spot.Mark, spot => spot.At);
        if (spots.TryGetValue('r', out var thing)) run.Place(run.NewItem(Tables.Items["STONE_PEBBLE"]), thing);
        if (spots.TryGetValue('m', out var foe)) run.Spawn(Tables.Species["slime"], 1, foe)!.FallAsleep();
        if (spots.TryGetValue('R', out var wanted)) run.Place(run.NewItem(Tables.Items["STONE_PEBBLE"]), wanted);
        if (spots.TryGetValue('V', out var chest)) run.Place(run.NewItem(Tables.Chests[0]), chest);
        if (spots.TryGetValue('T', out var trap)) run.Place(run.NewItem(Tables.Items["TRAP_SPIKE"]), trap);
        var prey = spots.TryGetValue('M', out var hunted) ? run.Spawn(Tables.Species["slime"], 1, hunted) : null;
        prey?.FallAsleep();
        run.Warp(run.Party.Leader, spots['@']);
        // That he is there is no news any more.
        Play.Do(new(Act.Face, Facing: Direction.North));
        var ends = Plan(rock).Where(spot => "eRTx".Contains(spot.Mark)).Select(spot => spot.At).ToArray();
        Play.Controls.Tap(prey != null ? new Spot(hunted, prey.Id) : new Spot(spots.GetValueOrDefault('t', spots.GetValueOrDefault('V', ends[0])), WasTappedOnMap: spots.ContainsKey('x')));
        var finger = spots.GetValueOrDefault('t', spots['@'].Step(Direction.North, 2));
        for (int step = 0; step < 40; step++)
        {
            // The picture goes with the party, and a finger that stays points as far ahead as before.
            if (isHeld) Play.Controls.Touch(new Cell(run.Party.Leader.At.X + finger.X - spots['@'].X, run.Party.Leader.At.Y + finger.Y - spots['@'].Y));
            if (isHeld && step == 0) Play.Controls.EndLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
        Play.Controls.Touch(null);
        Assert.False(Play.Advance(core.Options.Value));
        Assert.Contains(run.Party.Leader.At, ends);
        Assert.False(Play.IsUnderway);
        Assert.NotEqual(true, prey?.IsAlive);
        Assert.Equal(spots.ContainsKey('V'), floor.ItemAt(chest) is { Type.IsSolid: true });

        // With rock around it.
        IEnumerable<(char Mark, Cell At)> Plan(Cell corner) =>
            $"####### {place} #######".Split(' ').SelectMany((line, y) => $"#{line}#"[..7].Select((mark, x) => (mark, new Cell(corner.X + x, corner.Y + y))));
    }

    /// <summary>It points out of a room, and the picture moves below it. Where a choice is left, or the passage ends, it may stop.</summary>
    [Fact]
    public void A_finger_that_stays_leads_through_each_passage()
    {
        List<string> stuck = [];
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(100))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var door in ground.Rooms.SelectMany(room => room.Thresholds))
            {
                LeaveAlone();
                Play.Run.Warp(leader, door);
                var way = Directions.All.First(way => !way.IsDiagonal() && ground[door.Step(way.Turn(4))] == Tile.Room);
                HashSet<Cell> passed = [];
                do
                {
                    LeaveAlone();
                    Play.Controls.Touch(leader.At.Step(way, 3));
                    if (passed.Count == 0) Play.Controls.EndLongTap();
                    Play.Controls.AdvanceTime(0.2f);
                }
                while (passed.Add(leader.At) && Play.Advance(core.Options.Value));
                Play.Controls.Touch(null);
                bool isThrough = passed.Any(cell => cell == door ? WaysFrom(cell) > 1 : ground.RoomAt(cell) != null || ground[cell] == Tile.Road || WaysFrom(cell) > 2);
                if (!isThrough && (leader.At == door || WaysFrom(leader.At) > 1)) stuck.Add($"{dungeon}: from {door} to {leader.At}");
            }

            int WaysFrom(Cell cell) => Directions.All.Count(way => !way.IsDiagonal() && ground[cell.Step(way)] is Tile.Path or Tile.Road);
            void LeaveAlone() => floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
        }
        Assert.Empty(stuck);
    }

    /// <summary>
    /// The finger stays as far from the party as at first (t from @). It leads into a passage that it pointed at (e), however steeply, and along the wall
    /// where there is none. Lifted soon, it was only slow to tap.
    /// </summary>
    [Theory]
    [InlineData("#e##### #-##### #t##### ....... ....... ......@")]
    [InlineData("####### ####t## e...... ....... ....... ......@")]
    [InlineData("####### ####### ######t .....@e")]
    [InlineData("....... ....... @t.o..e ....... .......")]
    [InlineData("....... ......e @.too.. ...oo.. .......")]
    [InlineData("..@.... ....... ....... ...t... ##e####")]
    [InlineData("..@.... ....... ....... .t..... ##e####")]
    [InlineData("######### e...c.t.@ .........")]
    [InlineData("....... ....... @..t..e ######.# ######..")]
    [InlineData("####### ####### ....... ..t.... ....... ....@..", true)]
    public void A_finger_that_stays_leads_where_it_pointed(string place, bool isSlow = false)
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 10)] }));
        var run = Play.Run;
        var ground = Play.Run.Floor.Ground;
        var leader = run.Party.Leader;
        var corner = ground.Rooms[0].Corner;
        Dictionary<char, Cell> spots = [];
        foreach (var cell in ground.Cells()) ground[cell] = Tile.Wall;
        ground.Rooms[0].Thresholds.Clear();
        foreach (var item in run.Floor.Items.ToArray()) run.Floor.Remove(item);
        run.Floor.Beings.FindAll(being => being != leader).ForEach(run.Floor.Remove);
        foreach (var (y, line) in place.Split(' ').Index())
            foreach (var (x, mark) in line.Index())
            {
                Cell at = new(corner.X + x, corner.Y + y);
                ground[at] = mark is '#' or 'o' || mark == 't' && line.Contains('#') && place.StartsWith("####") ? Tile.Wall : line.Contains('#') ? Tile.Path : Tile.Room;
                spots[mark] = at;
            }
        if (spots.TryGetValue('c', out var closed)) run.Place(run.NewItem(Tables.Items["DOOR_1"]), closed);
        run.Warp(leader, spots['@']);
        run.TakeEvents();
        var (x0, y0) = (spots['t'].X - spots['@'].X, spots['t'].Y - spots['@'].Y);
        for (int turn = 0; turn < 30; turn++)
        {
            if (!isSlow || turn == 0) Play.Controls.Touch(new Cell(leader.At.X + x0, leader.At.Y + y0));
            if (turn == 0) Play.Controls.EndLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
            if (isSlow) Play.Controls.Touch(null);
        }
        Assert.Equal(spots[isSlow ? 't' : 'e'], leader.At);
    }

    /// <summary>There is something to see first, and perhaps somebody who sleeps. Whoever still holds the finger there goes on, and not back.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_finger_that_stays_leads_into_the_next_room_only_after_one_stop(bool isInhabited)
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 30)] }));
        var floor = Play.Run.Floor;
        var ground = Play.Run.Floor.Ground;
        var leader = Play.Run.Party.Leader;
        var door = ground.Rooms.SelectMany(room => room.Thresholds).Last();
        var way = Directions.All.First(way => !way.IsDiagonal() && ground[door.Step(way.Turn(4))] == Tile.Room);
        Play.Run.Warp(leader, door);
        List<Cell> stops = [];
        Being[] sleepers = isInhabited ? [.. ground.Rooms.Where(room => room != ground.RoomAt(door)).Select(room => Play.Run.Spawn(Tables.Species["slime"], 1, room.Middle)).OfType<Being>()] : [];
        foreach (var sleeper in sleepers) sleeper.FallAsleep();
        for (int turn = 0; turn < 120 && stops.Count < 2; turn++)
        {
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            floor.Beings.FindAll(being => being != leader && !sleepers.Contains(being)).ForEach(floor.Remove);
            Play.Controls.Touch(leader.At.Step(way, 2));
            if (turn == 0) Play.Controls.EndLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
            if (Play.Controls.Finger.LongTapSpot == null) continue;
            stops.Add(leader.At);
            Play.Controls.EndLongTap();
            for (int step = 0; step < 2; step++) Play.Advance(core.Options.Value);
            stops.Add(leader.At);
        }
        Assert.NotNull(ground.RoomAt(stops[0]));
        Assert.NotEqual(ground.RoomAt(door), ground.RoomAt(stops[0]));
        Assert.NotNull(ground.RoomAt(stops[1]));
        Assert.NotEqual(stops[0], stops[1]);
    }

    /// <summary>In a cave a door may lie in the corner between two walls.</summary>
    [Fact]
    public void A_finger_that_stays_leads_out_only_where_it_points()
    {
        List<string> astray = [];
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(40))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var start in ground.Rooms.Select(room => room.Middle).Where(cell => ground[cell] == Tile.Room))
                foreach (var way in Directions.All.Where(way => !way.IsDiagonal()))
                {
                    Play.Run.Warp(leader, start);
                    for (int turn = 0; turn < 20 && ground[leader.At] == Tile.Room; turn++)
                    {
                        floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                        Play.Controls.Touch(leader.At.Step(way, 2));
                        if (turn == 0 || Play.Controls.Finger.LongTapSpot != null) Play.Controls.EndLongTap();
                        Play.Advance(core.Options.Value);
                        Play.Controls.AdvanceTime(0.2f);
                    }
                    var door = leader.At;
                    var sides = new[] { leader.At.Step(way.Turn(2)), leader.At.Step(way.Turn(-2)) };
                    if (ground[door] != Tile.Room && (ground[door.Step(way.Turn(4))] != Tile.Room || ground[door.Step(way)] == Tile.Wall && sides.Any(side => ground[side] == Tile.Room)))
                        astray.Add($"{dungeon.Code} from {start} {way}: {door}");
                    Play.Halt();
                    Play.Controls.Touch(null);
                }
        }
        Assert.Empty(astray);
    }

    /// <summary>The finger points at the wall, and a little away from the door beside the party.</summary>
    [Fact]
    public void A_finger_that_stays_leads_along_the_wall_past_no_door()
    {
        List<string> astray = [];
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(40))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var room in ground.Rooms.Where(room => room.Thresholds.Count == 1))
                foreach (var (way, side) in Directions.All.Where(way => !way.IsDiagonal()).SelectMany(way => new[] { (way, way.Turn(2)), (way, way.Turn(-2)) }))
                {
                    var door = room.Thresholds[0];
                    var from = door.Step(way, -1).Step(side);
                    if (ground[from.Step(way)] != Tile.Wall || ground[from] != Tile.Room || ground[from.Step(side)] != Tile.Room) continue;
                    floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                    Play.Run.Warp(leader, from);
                    Play.Controls.Touch(from.Step(way, 2));
                    Play.Controls.EndLongTap();
                    Play.Controls.Touch(from.Step(way, 2).Step(side), hasMoved: true);
                    for (int turn = 0; turn < 2; turn++) Play.Advance(core.Options.Value);
                    if (leader.At != door) astray.Add($"{dungeon}: {from} to {leader.At}, not {door}");
                    Play.Controls.Touch(null);
                    Play.Halt();
                }
        }
        Assert.Empty(astray);
    }

    /// <summary>Nobody who holds a finger wants to leave.</summary>
    [Fact]
    public void A_finger_that_stays_leads_onto_no_way_out_behind_a_door()
    {
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(40))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var (door, way) in ground.Rooms.SelectMany(room => room.Thresholds).SelectMany(door => Directions.All.Select(way => (door, way)))
                .Where(at => !at.way.IsDiagonal() && ground[at.door.Step(at.way)] == Tile.Room && ground[at.door.Step(at.way, -1)] is Tile.Path or Tile.Road))
                foreach (int aside in new[] { -2, 0, 2 })
                {
                    foreach (var item in floor.Items.ToArray()) floor.Remove(item);
                    Play.Run.Warp(leader, door.Step(way, -1));
                    Play.Run.Place(Play.Run.NewItem(Tables.WayOut(Play.Run)), door.Step(way));
                    for (int turn = 0; turn < 12; turn++)
                    {
                        floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                        Play.Controls.Touch(leader.At.Step(way, 3).Step(way.Turn(2), aside));
                        if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.EndLongTap();
                        Play.Advance(core.Options.Value);
                        Play.Controls.AdvanceTime(0.2f);
                        Assert.NotEqual(door.Step(way), leader.At);
                    }
                    Play.Controls.Touch(null);
                    Play.Halt();
                }
        }
    }

    /// <summary>However soon the party is there. Lifted at once, it was only a slow tap into the room.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_finger_that_stays_stops_at_a_near_door(bool isLifted)
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 30)] }));
        var floor = Play.Run.Floor;
        var ground = Play.Run.Floor.Ground;
        var leader = Play.Run.Party.Leader;
        foreach (var item in floor.Items.ToArray()) floor.Remove(item);
        floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
        var (door, way) = ground.Rooms.SelectMany(room => room.Thresholds).SelectMany(door => Directions.All.Select(way => (door, way)))
            .First(at => !at.way.IsDiagonal() && ground[at.door.Step(at.way, 2)] == Tile.Room && ground[at.door.Step(at.way, -2)] == Tile.Path && ground.RoomAt(at.door.Step(at.way, -2)) == null);
        Play.Run.Warp(leader, door.Step(way, -2));
        Play.Controls.Touch(door.Step(way, 2));
        Play.Controls.EndLongTap();
        for (int turn = 0; turn < 3; turn++)
        {
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.1f);
        }
        Assert.Equal(door, leader.At);
        if (isLifted) Play.Controls.Touch(null);
        for (int turn = 0; turn < 5; turn++) Play.Advance(core.Options.Value);
        Assert.Equal(isLifted ? door.Step(way, 2) : door, leader.At);
    }

    /// <summary>The passage may have led round, so that the finger points elsewhere now.</summary>
    [Fact]
    public void A_finger_that_stays_in_a_door_leads_into_the_room()
    {
        List<string> astray = [];
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(100))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var door in ground.Rooms.SelectMany(room => room.Thresholds))
            {
                var way = Directions.All.First(way => !way.IsDiagonal() && ground[door.Step(way.Turn(4))] == Tile.Room);
                Play.Run.Warp(leader, door);
                Cell? stop = null;
                bool isInside = false;
                for (int turn = 0, steps = 0; turn < 80; turn++)
                {
                    floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                    Play.Controls.Touch(leader.At.Step(way, 3));
                    if (Play.Controls.Finger.LongTapSpot != null)
                    {
                        if (turn > 0) stop ??= leader.At;
                        Play.Controls.EndLongTap();
                    }
                    Play.Advance(core.Options.Value);
                    Play.Controls.AdvanceTime(0.2f);
                    isInside |= stop != null && ground[leader.At] == Tile.Room;
                    if (stop == null || ++steps < 6) continue;
                    if (!isInside) astray.Add($"{dungeon}: from {stop} to {leader.At}");
                    break;
                }
                Play.Controls.Touch(null);
            }
        }
        Assert.Empty(astray);
    }

    /// <summary>The picture lags a step behind, so that the finger soon seems to be on the party itself, which may stand on the next of two doors.</summary>
    [Fact]
    public void A_finger_that_points_into_a_room_leads_nobody_out_again()
    {
        List<string> astray = [];
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(100))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var (door, way) in ground.Rooms.SelectMany(room => room.Thresholds).SelectMany(door => Directions.All.Select(way => (door, way)))
                .Where(at => !at.way.IsDiagonal() && ground[at.door.Step(at.way)] == Tile.Room
                    && Enumerable.Range(1, 2).All(steps => ground[at.door.Step(at.way, -steps)] is Tile.Path or Tile.Road) && ground.RoomAt(at.door.Step(at.way, -2)) == null))
                foreach (int aside in new[] { -1, 0, 1 })
                {
                    Play.Controls.Touch(null);
                    while (Play.Advance(core.Options.Value)) { }
                    Play.Run.Warp(leader, door.Step(way, -2));
                    Play.Do(new(Act.Face, Facing: way));
                    List<Cell> trodden = [leader.At];
                    var shown = leader.At;
                    for (int frame = 0; frame < 60 && trodden.Count < 12; frame++)
                    {
                        floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                        Play.Controls.Touch(shown.Step(way).Step(way.Turn(2), aside));
                        if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.EndLongTap();
                        Play.Advance(core.Options.Value);
                        Play.Controls.AdvanceTime(0.1f);
                        if (frame % 2 == 1) shown = leader.At;
                        if (leader.At != trodden[^1]) trodden.Add(leader.At);
                    }
                    int inside = trodden.FindIndex(cell => ground[cell] == Tile.Room);
                    // Whoever goes on for long has left by another door.
                    if (inside >= 0 && trodden.Count - inside is > 1 and < 5 && ground[trodden[inside + 1]] != Tile.Room) astray.Add($"{dungeon}: {string.Join(' ', trodden)}");
                }
        }
        Assert.Empty(astray);
    }

    /// <summary>The finger is on a wall, or the one who goes cannot walk. It may have led there for long, and go on after a stop.</summary>
    [Theory, InlineData(Direction.NorthWest, ""), InlineData(Direction.SouthEast, "pinned"), InlineData(Direction.NorthWest, "", true)]
    public void A_finger_that_stays_sees_that_it_is_in_vain(Direction way, string status, bool hasLed = false)
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Corner;
        Run.Warp(Leader, corner);
        if (status != "") Leader.AddStatus(Tables.Statuses[status]);
        if (hasLed)
        {
            Run.Warp(Leader, corner.Step(Direction.East));
            Play.Controls.Touch(corner);
            Play.Controls.EndLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(5);
            Play.Advance(core.Options.Value);
            Play.Controls.Finger.Pause();
        }
        Play.Controls.Touch(corner.Step(way));
        Play.Controls.EndLongTap();
        for (int turn = 0; turn < 6; turn++)
        {
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
        Assert.Equal((true, corner), (Play.Controls.IsRefused, Leader.At));
    }

    [Fact]
    public void A_finger_that_is_drawn_back_leads_back_also_after_a_stop()
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast);
        Run.Warp(Leader, corner);
        Run.TakeEvents();
        Play.Controls.Touch(corner.Step(Direction.East, 4));
        Play.Controls.EndLongTap();
        for (int step = 0; step < 2; step++) Assert.True(Play.Advance(core.Options.Value));
        Play.Controls.Finger.Pause();
        Play.Advance(core.Options.Value);
        Play.Controls.EndLongTap();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(corner.Step(Direction.East, 3), Leader.At);
        Play.Controls.Touch(corner, hasMoved: true);
        for (int step = 0; step < 3; step++) Play.Advance(core.Options.Value);
        Assert.Equal(corner, Leader.At);
    }

    /// <summary>However near it is, it tells a direction, and not what the party wants.</summary>
    [Fact]
    public void A_finger_that_stays_leads_over_goods_and_takes_none()
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast));
        var goods = Run.NewItem(Tables.Items["STONE_PEBBLE"]);
        goods.IsGoods = true;
        Run.Place(goods, Leader.At.Step(Direction.East));
        Play.Controls.Touch(goods.At);
        Play.Controls.EndLongTap();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal((goods.At, goods), (Leader.At, Run.Floor.ItemAt(Leader.At)));
    }

    /// <summary>He sleeps, and the party has long seen him. Whoever still holds the finger there when it has stopped wants to go on, but not up to somebody who is awake.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_finger_that_stays_leads_up_to_a_foe_only_after_a_stop(bool isGuarded)
    {
        Begin("minato");
        FillPools();
        var foe = Meet("slime", distance: 5);
        foe.FallAsleep();
        if (isGuarded) Run.Spawn(Tables.Species["slime"], 1, foe.At.Step(Leader.At.DirectionTo(foe.At).Turn(2)))!.NextTurn = int.MaxValue / 2;
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.Touch(foe.At);
        Play.Controls.EndLongTap();
        for (int distance = 2; distance > 0; distance--)
        {
            for (int turn = 0; turn < 10; turn++)
            {
                Play.Controls.Touch(foe.At);
                Play.Advance(core.Options.Value);
            }
            Assert.Equal(isGuarded ? 3 : distance, Leader.At.StepsTo(foe.At));
            Assert.Equal(distance == 2, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FOE)));
            Assert.Equal(isGuarded, Play.Controls.Finger.IsHalted);
            if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.EndLongTap();
        }
    }

    /// <summary>It was told what lies there, and has stayed on. A foe who comes into sight stops the party for a moment.</summary>
    [Fact]
    public void A_finger_that_stays_on_a_thing_has_it_fetched_also_after_a_stop()
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast));
        Run.TakeEvents();
        var thing = Run.NewItem(Tables.Items["STONE_PEBBLE"]);
        Run.Place(thing, Leader.At.Step(Direction.East, 3));
        Play.Controls.Touch(thing.At);
        Play.Controls.Finger.WaitWhileReading();
        Play.Controls.EndLongTap();
        Assert.True(Play.Advance(core.Options.Value));
        Run.Spawn(Tables.Species["slime"], 1, Leader.At.Step(Direction.South, 3))!.FallAsleep();
        while (Play.Advance(core.Options.Value)) { }
        Assert.NotEqual(thing.At, Leader.At);
        Play.Controls.EndLongTap();
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal(thing.At, Leader.At);
    }

    /// <summary>He sleeps beside a corner that the party goes round.</summary>
    [Fact]
    public void A_finger_that_stays_leads_round_a_corner_past_a_foe()
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Middle;
        for (int x = 0; x < 6; x++) Run.Floor.Ground[corner.Step(Direction.South).Step(Direction.West, x)] = Tile.Wall;
        Run.Warp(Leader, corner.Step(Direction.West));
        Run.Spawn(Tables.Species["slime"], 1, corner.Step(Direction.NorthEast).Step(Direction.East))!.FallAsleep();
        Play.Do(new(Act.Face, Facing: Direction.North));
        Hold(Direction.SouthEast, turns: 8);
        Assert.True(Leader.At.Y > corner.Y);
    }

    /// <summary>It would lead no farther, however long it stayed.</summary>
    [Fact]
    public void No_finger_is_asked_to_stay_before_a_foe_who_is_awake()
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms.MaxBy(room => room.Width)!.Corner.Step(Direction.South, 2));
        Play.Do(new(Act.Face, Facing: Direction.North));
        Hold(Direction.East, turns: 1);
        Run.Spawn(Tables.Species["slime"], 1, Leader.At.Step(Direction.East, 4))!.NextTurn = int.MaxValue / 2;
        Hold(Direction.East, turns: 1);
        Assert.True(Play.Controls.Finger.IsHalted);
    }

    /// <summary>The corner keeps them apart, but not after the next step.</summary>
    [Fact]
    public void A_finger_that_stays_leads_to_no_foe_who_is_awake_behind_a_corner()
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Middle;
        for (int x = 0; x < 6; x++) Run.Floor.Ground[corner.Step(Direction.West, x)] = Tile.Wall;
        Run.Warp(Leader, corner.Step(Direction.NorthWest));
        Play.Do(new(Act.Face, Facing: Direction.North));
        Hold(Direction.East, turns: 1);
        Run.Spawn(Tables.Species["slime"], 1, corner.Step(Direction.East))!.NextTurn = int.MaxValue / 2;
        Hold(Direction.East, turns: 8);
        Assert.Equal((corner.Step(Direction.North), true), (Leader.At, Play.Controls.Finger.IsHalted));
    }

    /// <summary>Nobody holds a finger quite straight.</summary>
    [Theory, InlineData(1), InlineData(-1)]
    public void A_finger_that_stays_on_a_wall_leads_up_to_it_and_not_along_it(int aside)
    {
        Begin("minato");
        FillPools();
        var room = Run.Floor.Ground.Rooms.MaxBy(room => room.Width)!;
        Run.Warp(Leader, new(room.Middle.X, room.Corner.Y + 2));
        Run.TakeEvents();
        int column = Leader.At.X;
        Play.Do(new(Act.Face, Facing: Direction.South));
        for (int turn = 0; turn < 12; turn++)
        {
            Play.Controls.Touch(Leader.At.Step(Direction.North, 3).Step(Direction.East, aside));
            if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.EndLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
        Assert.InRange(Leader.At.X, column - 1, column + 1);
        Assert.Equal(room.Corner.Y, Leader.At.Y);
    }

    /// <summary>Nor does a slow one. The party stays where it was thrown.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_leads_no_farther_than_a_trap(bool isSlow)
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.South, 2));
        Run.Place(Run.NewItem(Tables.Items["TRAP_SPRING"]), Leader.At.Step(Direction.East));
        var landing = Leader.At.Step(Direction.East, 5);
        Play.Controls.Touch(Leader.At.Step(Direction.East, 3));
        if (isSlow) Play.Controls.EndLongTap();
        if (isSlow) Assert.True(Play.Advance(core.Options.Value));
        Play.Controls.Touch(null);
        for (int turn = 0; turn < 5; turn++) Play.Advance(core.Options.Value);
        Assert.Equal(landing, Leader.At);
    }

    /// <summary>It has thrown the party beyond where the finger pointed, and perhaps beside a foe who is awake. Then no finger is asked to stay.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_finger_that_stays_leads_on_the_same_way_after_a_trap(bool isGuarded)
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.South, 2));
        var trap = Leader.At.Step(Direction.East);
        Run.Place(Run.NewItem(Tables.Items["TRAP_SPRING"]), trap);
        var landing = trap.Step(Direction.East, 4);
        if (isGuarded) Run.Spawn(Tables.Species["slime"], 1, landing.Step(Direction.South))!.NextTurn = int.MaxValue / 2;
        Play.Do(new(Act.Face, Facing: Direction.North));
        List<int> passed = [];
        int stops = 0;
        for (int turn = 0; turn < 8; turn++)
        {
            Hold(Direction.East, turns: 1);
            passed.Add(Leader.At.X);
            if (Play.Controls.Finger.LongTapSpot != null) stops++;
        }
        Assert.Equal(passed.Order(), passed);
        Assert.Contains(landing.X, passed);
        Assert.Equal((isGuarded, isGuarded ? 0 : 1), (Leader.At == landing, stops));
    }

    /// <summary>The picture has moved since, and the finger is beyond him.</summary>
    [Fact]
    public void A_finger_that_stays_leads_round_a_foe_who_stands_where_it_pointed()
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Middle.Step(Direction.West, 2));
        var foe = Run.Spawn(Tables.Species["slime"], 1, Leader.At.Step(Direction.East, 2))!;
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Direction.North));
        Hold(Direction.East, turns: 6);
        Assert.Equal((true, foe.MaxHp), (Leader.At.X > foe.At.X, foe.Hp));
    }

    /// <summary>The friend strikes whom he meets, and would soon be alone with him. Whoever still holds the finger there when the party has stopped wants to go on.</summary>
    [Fact]
    public void A_finger_that_stays_leads_away_from_a_fight_only_after_a_stop()
    {
        Begin("minato", "akari");
        FillPools();
        var foe = Meet("kingslime", distance: 2);
        foe.Hurt(1, null);
        foe.FallAsleep();
        var friend = Run.Party.Members[1];
        var away = foe.At.DirectionTo(Leader.At);
        Run.Floor.Move(friend, foe.At.Step(away));
        Play.Do(new(Act.Face, Facing: away));
        Play.Controls.Touch(Leader.At.Step(away, 2));
        Play.Controls.EndLongTap();
        for (int turn = 0; turn < 4; turn++) Play.Advance(core.Options.Value);
        Assert.Equal((true, null), (foe.Hp < foe.MaxHp, Play.CurrentWalk));
        var stop = Leader.At;
        Play.Controls.EndLongTap();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(stop.Step(away), Leader.At);
    }

    /// <summary>The first blow is news. After that the player knows, and a tap is meant as it is.</summary>
    [Fact]
    public void A_tap_leads_past_a_fight_that_the_player_knows_of()
    {
        Begin("minato", "akari");
        FillPools();
        var friend = Run.Party.Members[1];
        var foe = Meet("kingslime", distance: 2);
        Run.Floor.Move(friend, foe.At.Step(foe.At.DirectionTo(Leader.At)));
        Play.Do(new(Act.Wait));
        var goal = Run.Floor.Ground.CellsOf(Run.Floor.Ground.RoomAt(Leader.At)!).Where(cell => Run.Floor.CanHoldItem(cell) && cell.StepsTo(Leader.At) == 3).MaxBy(cell => cell.SquaredDistanceTo(foe.At));
        Play.Controls.Tap(goal);
        Play.TakeNews();
        for (int turn = 0; turn < 3; turn++) Play.Advance(core.Options.Value);
        Assert.Contains(Play.TakeNews(), told => told.Event is Wounded or Missed);
        Assert.Equal(goal, Leader.At);
    }

    [Theory, InlineData(4, true), InlineData(90, false)]
    public void Whoever_goes_for_a_foe_stops_in_danger(int wound, bool goesOn)
    {
        Begin("minato");
        var foe = Meet("slime", distance: 4);
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        Assert.True(Play.Advance(core.Options.Value));
        Leader.Hurt(Leader.MaxHp * wound / 100, foe);
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(goesOn, Play.CurrentWalk != null);
    }

    /// <summary>Some strike over two cells, and past their friends.</summary>
    [Fact]
    public void Whoever_gets_at_a_foe_from_afar_does_not_go_up_to_him()
    {
        Begin("haruka", "akari");
        var foe = Meet("slime", distance: 2);
        var at = Leader.At;
        foe.FallAsleep();
        Run.Floor.Move(Run.Party.Members[1], at.Step(at.DirectionTo(foe.At)));
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal((at, true), (Leader.At, foe.Hp < foe.MaxHp));
    }

    /// <summary>The way there first leads away from it.</summary>
    [Fact]
    public void A_place_on_the_map_means_the_nearest_known_one()
    {
        Begin("minato");
        var at = Run.Floor.Ground.Rooms[0].Corner;
        List<Cell> way = [at];
        foreach (var (on, steps) in new[] { (Direction.East, 7), (Direction.South, 6), (Direction.West, 7) })
            for (int step = 0; step < steps; step++) way.Add(way[^1].Step(on));
        foreach (var cell in Run.Floor.Ground.Cells()) Run.Floor.Ground[cell] = way.Contains(cell) ? Tile.Path : Tile.Wall;
        foreach (var room in Run.Floor.Ground.Rooms) room.IsDark = true;
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Floor.Move(Leader, at);
        way.ForEach(Run.Floor.MarkKnown);
        Play.Controls.Confirm(new(way[^1].Step(Direction.South, 2), WasTappedOnMap: true));
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal(way[^1], Leader.At);
    }

    [Fact]
    public void Whoever_cannot_change_places_hears_why()
    {
        Begin("minato", "akari");
        FillPools();
        var friend = Run.Party.Members[1];
        Run.Floor.Move(friend, Directions.All.Select(way => Leader.At.Step(way)).First(cell => Run.Floor.CanHoldItem(cell) && (Run.Floor.BeingAt(cell) ?? friend) == friend));
        Leader.AddStatus(Tables.Statuses["pinned"]);
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.TakeNews();
        Play.Controls.Tap(friend.At);
        Play.Advance(core.Options.Value);
        Assert.Contains(Play.TakeNews(), told => told.Event is Hindered);
    }

    /// <summary>They come into sight with the last step before the blow, or farther off. A single one who sleeps is left alone.</summary>
    [Theory, InlineData(1, 3), InlineData(2, 3), InlineData(1, 5)]
    public void Whoever_goes_for_a_foe_stops_for_a_crowd(int others, int distance)
    {
        Begin("minato");
        FillPools();
        var foe = Meet("slime", distance);
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        Assert.True(Play.Advance(core.Options.Value));
        foreach (var way in new[] { Direction.North, Direction.South }.Take(others)) Run.Spawn(Tables.Species["slime"], 1, foe.At.Step(way))!.FallAsleep();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(others == 1, Play.CurrentWalk != null);
    }

    /// <summary>The party knew of him and of another one who is awake, and the player has chosen him on the map.</summary>
    [Fact]
    public void Whoever_goes_for_a_foe_does_not_stop_when_he_comes_into_sight()
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 30)] }));
        var run = Play.Run;
        var floor = Play.Run.Floor;
        foreach (var item in floor.Items.ToArray()) floor.Remove(item);
        floor.Beings.FindAll(being => being.Side != Side.Party).ForEach(floor.Remove);
        var foe = run.Spawn(Tables.Species["slime"], 1, floor.Ground.Cells().First(cell => floor.Ground[cell] == Tile.Room && !run.Sees(cell)))!;
        foe.FallAsleep();
        run.Spawn(Tables.Species["slime"], 1, Directions.All.Select(way => foe.At.Step(way)).First(floor.CanHoldItem))!.NextTurn = int.MaxValue / 2;
        run.SensesMonsters = true;
        foreach (var cell in floor.Ground.Cells()) floor.MarkKnown(cell);
        Play.Controls.Confirm(new(foe.At, foe.Id));
        for (int step = 0; step < 100 && Play.Advance(core.Options.Value); step++) { }
        Assert.True(foe.Hp < foe.MaxHp || !foe.IsAlive);
    }

    /// <summary>Wherever in the wall it is.</summary>
    [Fact]
    public void A_finger_that_stays_leads_through_a_room_to_the_door_on_its_side()
    {
        List<string> stuck = [];
        int tried = 0;
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(100))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var cell in ground.Cells()) floor.MarkKnown(cell);
            foreach (var room in ground.Rooms)
                foreach (var way in Directions.All.Where(way => !way.IsDiagonal()))
                {
                    var doors = room.Thresholds.Where(door => ground[door.Step(way.Turn(4))] == Tile.Room && room.Middle.DirectionTo(door).TurnsTo(way) <= 1).ToArray();
                    if (doors.Length == 0 || ground[room.Middle] != Tile.Room) continue;
                    tried++;
                    Play.Run.Warp(leader, room.Middle);
                    for (int turn = 0; turn < 40 && !doors.Contains(leader.At); turn++)
                    {
                        floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                        Play.Controls.Touch(leader.At.Step(way, 2));
                        if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.EndLongTap();
                        Play.Advance(core.Options.Value);
                        Play.Controls.AdvanceTime(0.2f);
                    }
                    if (!doors.Contains(leader.At)) stuck.Add($"{dungeon}: {way} from {room.Middle} to {leader.At}, and not to {string.Join(' ', doors)}");
                    Play.Controls.Touch(null);
                }
        }
        // It does not go far round a wall that juts in.
        Assert.True(stuck.Count <= tried / 20, string.Join('\n', stuck));
    }

    /// <summary>A wall juts into the way along the edge of a room. A tap on the ring is only for that one step.</summary>
    [Theory, InlineData(0.1f, false), InlineData(0.2f, true)]
    public void The_ring_leads_round_what_juts_in_while_it_is_held(float turn, bool leadsRound)
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Corner;
        Run.Warp(Leader, corner);
        Run.Floor.Ground[corner.Step(Direction.East)] = Tile.Wall;
        Play.Controls.Ring = Direction.East;
        for (int step = 0; step < 4; step++)
        {
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(turn);
        }
        Assert.Equal(leadsRound, Leader.At != corner);
    }

    /// <summary>Where a foe stands, whom nobody can strike from there, the player only hears why.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_on_the_ring_leads_round_a_corner(bool meetsFoe)
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Corner;
        Run.Warp(Leader, corner);
        Run.Floor.Ground[corner.Step(Direction.East)] = Tile.Wall;
        if (meetsFoe) Run.Spawn(Tables.Species["slime"], 1, corner.Step(Direction.SouthEast))!.FallAsleep();
        Play.Advance(core.Options.Value);
        Play.TakeNews();
        Play.Controls.Ring = Direction.SouthEast;
        Play.Advance(core.Options.Value);
        Assert.Equal(meetsFoe ? corner : corner.Step(Direction.South), Leader.At);
        Assert.Equal(meetsFoe, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_RING_CORNER)));
    }

    /// <summary>A bat over water, and a chest.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_on_the_ring_strikes_where_one_cannot_step(bool isChest)
    {
        Begin("minato");
        FillPools();
        var at = Run.Floor.Ground.Rooms[0].Middle;
        var there = at.Step(Direction.SouthEast);
        Run.Warp(Leader, at);
        if (isChest) Run.Place(Run.NewItem(Tables.Ores[0]), there);
        else
        {
            Run.Floor.Ground[there] = Tile.Water;
            Run.Spawn(Tables.Species["bat"], 1, there)!.FallAsleep();
        }
        Run.LookAround();
        Play.Advance(core.Options.Value);
        Play.TakeNews();
        Play.Controls.Ring = Direction.SouthEast;
        Play.Advance(core.Options.Value);
        Assert.Equal(at, Leader.At);
        Assert.Contains(Play.TakeNews(), told => told.Event is Acted blow && blow.Who == Leader.Id);
    }

    /// <summary>However early it was pressed, and wherever it has led before; and the next one as well, where all take orders.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Each_press_of_the_ring_begins_anew(bool takesOrders)
    {
        Begin("minato", "akari");
        FillPools();
        var start = Run.Floor.Ground.Rooms[0].Middle;
        Run.Warp(Leader, start);
        Run.Warp(Run.Party.Members[1], start.Step(Direction.West));
        if (takesOrders) Play.Do(new(Act.CommandAll));
        for (int press = 0; press < 2; press++)
        {
            Play.Controls.Ring = Direction.East;
            Play.Controls.AdvanceTime(0.4f);
            Play.Advance(core.Options.Value);
            Play.Controls.Ring = null;
            if (!takesOrders && press == 0) Run.Warp(Leader, start);
        }
        Assert.Equal(start.Step(Direction.East), Leader.At);
        Assert.Equal(start, Run.Party.Members[1].At);
    }

    /// <summary>Round all bends, and not on into where it has been.</summary>
    [Fact]
    public void The_ring_leads_along_a_passage_while_it_is_held()
    {
        Begin("minato");
        var passage = BuildRing();
        Run.Floor.Ground[passage[^1]] = Tile.Wall;
        Play.Controls.Ring = Leader.At.DirectionTo(passage[1]);
        for (int step = 0; step < 20; step++)
        {
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
        Assert.Equal(passage[^2], Leader.At);
    }

    /// <summary>Two abreast, where the cell beside is as near as the next one.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void The_ring_leads_straight_on_along_a_wide_passage(int lane)
    {
        Begin("minato");
        foreach (var cell in Run.Floor.Ground.Cells()) Run.Floor.Ground[cell] = cell.Y is 4 or 5 ? Tile.Path : Tile.Wall;
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Floor.Move(Leader, new(10, 4 + lane));
        Play.Controls.Ring = Direction.West;
        for (int step = 0; step < 5; step++)
        {
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.4f);
            Assert.Equal(4 + lane, Leader.At.Y);
        }
        Assert.True(Leader.At.X < 8);
    }

    /// <summary>Whoever wants to stop there can let go, and all others go on.</summary>
    [Fact]
    public void The_ring_waits_a_moment_beside_a_thing()
    {
        Begin("minato");
        FillPools();
        var at = Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast);
        Run.Warp(Leader, at);
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Place(Run.NewItem(Tables.Items["STONE_PEBBLE"]), at.Step(Direction.East, 4).Step(Direction.South));
        Run.LookAround();
        Play.Controls.Ring = Direction.East;
        while (Play.Advance(core.Options.Value)) Play.Controls.AdvanceTime(0.4f);
        Assert.Equal(at.Step(Direction.East, 3), Leader.At);
        Play.Controls.AdvanceTime(0.7f);
        Assert.True(Play.Advance(core.Options.Value));
    }

    /// <summary>It has heard of it by a scroll, and nobody has been there yet.</summary>
    [Fact]
    public void A_tap_on_a_thing_in_the_dark_leads_there()
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 30)] }));
        var run = Play.Run;
        var floor = Play.Run.Floor;
        foreach (var item in floor.Items.ToArray()) floor.Remove(item);
        var goal = floor.Ground.Cells().Last(cell => floor.Ground[cell] == Tile.Room && !floor.IsKnown(cell));
        run.Place(run.NewItem(Tables.Items["STONE_PEBBLE"]), goal);
        floor.ItemAt(goal)!.IsSeen = true;
        Play.Controls.Confirm(goal);
        do floor.Beings.FindAll(being => being.Side != Side.Party).ForEach(floor.Remove);
        while (Play.Advance(core.Options.Value));
        Assert.Equal(goal, run.Party.Leader.At);
    }

    /// <summary>It has led, and tells no way any more.</summary>
    [Fact]
    public void A_finger_that_is_drawn_to_the_one_who_goes_stops_him()
    {
        Begin("minato");
        var ring = BuildRing();
        Run.Floor.Move(Leader, ring[4]);
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Touch(ring[6]);
        Play.Controls.EndLongTap();
        Play.Controls.AdvanceTime(1);
        Assert.True(Play.Advance(core.Options.Value));
        var at = Leader.At;
        for (int turn = 0; turn < 5; turn++)
        {
            Play.Controls.Touch(at, hasMoved: turn == 0);
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
        Assert.Equal(at, Leader.At);
    }

    /// <summary>The player knows of the wounds, and has stayed all the same.</summary>
    [Fact]
    public void A_finger_that_stays_leads_on_through_poison()
    {
        Begin("minato");
        var ring = BuildRing();
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Touch(ring[3]);
        Play.Controls.EndLongTap();
        Play.Advance(core.Options.Value);
        Leader.Hurt(Leader.MaxHp / 3, null);
        Play.Advance(core.Options.Value);
        Assert.Null(Play.CurrentWalk);
        Play.Controls.EndLongTap();
        var from = Leader.At;
        for (int turn = 0; turn < 3; turn++)
        {
            Leader.Hurt(1, null);
            Play.Controls.Touch(Leader.At.Step(Direction.East, 2));
            Play.Controls.AdvanceTime(0.2f);
            Assert.True(Play.Advance(core.Options.Value));
        }
        Assert.NotEqual(from, Leader.At);
    }

    /// <summary>Only whoever ends there is asked whether to leave.</summary>
    [Theory, InlineData(1), InlineData(3)]
    public void A_tap_behind_stairs_leads_over_them(int goal)
    {
        Begin("minato");
        var ring = BuildRing();
        Run.Place(Run.NewItem(Tables.Items["STAIRS_DOWN"]), ring[1]);
        Run.Floor.ItemAt(ring[1])!.IsSeen = true;
        Play.Controls.Tap(ring[goal]);
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal((ring[goal], goal == 1), (Leader.At, Run.Question?.Ask == Ask.Stairs));
    }

    /// <summary>Nobody has looked there yet, and the known way round is long. The map shows only that one.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Only_whoever_points_from_the_map_means_the_way_that_it_shows(bool isExact)
    {
        core.Runs.Begin(new(0), Enter(setup => setup with { Dungeon = Tables.Dungeons["D11010"] }, "minato"));
        var ring = BuildRing(Run.Floor.Ground.Rooms.First(room => !Run.Floor.IsKnown(room.Middle)));
        foreach (var cell in ring[5..]) Run.Floor.MarkKnown(cell);
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Confirm(new(ring[5], WasTappedOnMap: isExact));
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(isExact ? ring[^1] : ring[1], Leader.At);
    }

    /// <summary>There is no other way. The player hears why nobody goes.</summary>
    [Fact]
    public void A_tap_behind_a_foe_is_no_blow()
    {
        Begin("minato");
        var ring = BuildRing();
        foreach (var cell in ring) Run.Floor.MarkKnown(cell);
        Being[] foes = [.. new[] { ring[1], ring[^1] }.Select(cell => Run.Spawn(Tables.Species["slime"], 1, cell)!)];
        foreach (var foe in foes) foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.TakeNews();
        Play.Controls.Tap(ring[3]);
        for (int turn = 0; turn < 5; turn++) Play.Advance(core.Options.Value);
        Assert.Equal(ring[0], Leader.At);
        Assert.All(foes, foe => Assert.Equal(foe.MaxHp, foe.Hp));
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FOE));
    }

    /// <summary>A passage without an end, with the leader in its first cell.</summary>
    List<Cell> BuildRing(Room? room = null)
    {
        var ground = Run.Floor.Ground;
        var corner = (room ?? Run.Floor.Ground.Rooms[0]).Corner;
        var ring = new[] { Direction.East, Direction.South, Direction.West, Direction.North }.SelectMany(way => Enumerable.Repeat(way, 4))
            .Aggregate(new List<Cell> { corner }, (cells, way) => [.. cells, cells[^1].Step(way)])[1..];
        foreach (var cell in ground.Cells()) ground[cell] = ring.Contains(cell) ? Tile.Path : Tile.Wall;
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Floor.Move(Leader, ring[0]);
        return ring;
    }

    /// <summary>He is as fast as the party, and runs in a ring.</summary>
    [Fact]
    public void Whoever_goes_for_a_thief_gives_up_in_the_end()
    {
        Begin("minato");
        var ring = BuildRing();
        var thief = Run.Spawn(Tables.Species["crow"], 10, ring[3])!;
        thief.NextTurn = int.MaxValue / 2;
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Tap(new Spot(thief.At, thief.Id));
        int steps = 0;
        for (; Play.Advance(core.Options.Value); steps++) Run.Floor.Move(thief, ring[(ring.IndexOf(Leader.At) + 3) % ring.Count]);
        Assert.InRange(steps, 3, 30);
        Assert.Equal((null, true), (Play.CurrentWalk, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_AWAY))));
    }

    /// <summary>That he strikes whom one goes for is no news, but that one may fall is.</summary>
    [Theory, InlineData(10, 5), InlineData(50, 10), InlineData(100, 20), InlineData(100, 5, true)]
    public void Whoever_goes_for_a_foe_stops_when_it_costs_too_much(int life, int blow, bool goesOn = false)
    {
        Begin("minato");
        var ring = BuildRing();
        var foe = Run.Spawn(Tables.Species["slime"], 1, ring[6])!;
        foe.NextTurn = int.MaxValue / 2;
        Leader.RegainLife(Leader.MaxHp * life / 100 - Leader.Hp);
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        for (int turn = 0; turn < 3; turn++)
        {
            if (turn > 0) Leader.Hurt(Leader.MaxHp * blow / 100, foe);
            Play.Advance(core.Options.Value);
        }
        Assert.Equal(goesOn, Play.CurrentWalk != null);
    }

    /// <summary>He flies up to whoever comes, and away again.</summary>
    [Fact]
    public void Whoever_goes_for_a_foe_stops_when_he_strikes_and_gets_away()
    {
        Begin("minato");
        var ring = BuildRing();
        var bat = Run.Spawn(Tables.Species["bat"], 1, ring[3])!;
        bat.NextTurn = int.MaxValue / 2;
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Tap(new Spot(bat.At, bat.Id));
        int blows = 0;
        for (; blows < 10 && Play.Advance(core.Options.Value); blows++)
        {
            Run.Floor.Move(bat, ring[(ring.IndexOf(Leader.At) + 3) % ring.Count]);
            Leader.Hurt(1, bat);
        }
        Assert.InRange(blows, 1, 3);
    }

    /// <summary>A second tap is for whoever wants to step on it.</summary>
    [Fact]
    public void A_tap_on_a_trap_leads_beside_it()
    {
        Begin("minato");
        FillPools();
        var trap = Leader.At.Step(Direction.East, Leader.At.X > Run.Floor.Ground.Width / 2 ? -3 : 3);
        Run.Place(Run.NewItem(Tables.Items["TRAP_SPIKE"]), trap);
        Run.Floor.ItemAt(trap)!.IsSeen = true;
        for (int tap = 1; tap >= 0; tap--)
        {
            Play.Controls.Tap(trap);
            while (Play.Advance(core.Options.Value)) { }
            Assert.Equal(tap, Leader.At.StepsTo(trap));
        }
    }

    /// <summary>And not to where it is nearer as the crow flies.</summary>
    [Fact]
    public void A_walk_leads_up_to_the_trap_that_bars_its_way()
    {
        Begin("minato");
        FillPools();
        var from = Run.Floor.Ground.Rooms[0].Corner;
        Run.Warp(Leader, from);
        foreach (var cell in Run.Floor.Ground.Cells())
            Run.Floor.Ground[cell] = cell.Y == from.Y && cell.X >= from.X && cell.X <= from.X + 4 || cell.X == from.X && cell.Y >= from.Y && cell.Y <= from.Y + 4
                || cell.Y == from.Y + 4 && cell.X >= from.X && cell.X <= from.X + 4 ? Tile.Path : Tile.Wall;
        foreach (var cell in Run.Floor.Ground.Cells().Where(cell => Run.Floor.Ground[cell] == Tile.Path)) Run.Floor.MarkKnown(cell);
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        var trap = from.Step(Direction.South, 3);
        Run.Place(Run.NewItem(Tables.Items["TRAP_SPIKE"]), trap);
        Run.Floor.ItemAt(trap)!.IsSeen = true;
        Play.TakeNews();
        Play.Controls.Tap(from.Step(Direction.SouthEast, 4));
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal(trap.Step(Direction.North), Leader.At);
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_TRAP));
    }

    [Theory, InlineData("TRAP_SPIKE", true), InlineData("STONE_PEBBLE", false)]
    public void Whoever_is_cut_off_by_a_trap_hears_so(string thing, bool isTold)
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast, 2));
        var door = Leader.At.Step(Direction.South);
        foreach (var way in Directions.All)
            if (Leader.At.Step(way) != door) Run.Floor.Ground[Leader.At.Step(way)] = Tile.Wall;
        Run.Place(Run.NewItem(Tables.Items[thing]), door);
        Run.Floor.ItemAt(door)!.IsSeen = true;
        Play.TakeNews();
        Play.Controls.Tap(door.Step(Direction.South));
        Play.Advance(core.Options.Value);
        Assert.Equal(isTold, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_TRAP)));
    }

    [Fact]
    public void A_ring_that_is_held_stops_for_foes_until_it_is_pressed_again()
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast));
        Play.TakeNews();
        Play.Controls.Ring = Direction.East;
        Assert.True(Play.Advance(core.Options.Value));
        // However long a tap is, it is one step.
        Play.Controls.AdvanceTime(0.3f);
        Assert.False(Play.Advance(core.Options.Value));
        Play.Controls.AdvanceTime(0.3f);
        Meet("slime", distance: 2).FallAsleep();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FOE));
        Play.Controls.Ring = Direction.SouthEast;
        Assert.False(Play.Advance(core.Options.Value));
        // However short the next press is.
        Play.Controls.Ring = null;
        Play.Controls.Ring = Direction.South;
        Play.Controls.Ring = null;
        Assert.True(Play.Advance(core.Options.Value));
        Assert.False(Play.Advance(core.Options.Value));
    }

    [Fact]
    public void Time_that_is_held_stops_with_the_first_blow_until_the_button_is_pressed_again()
    {
        Begin("minato");
        Meet("slime");
        // That he is there is no news any more.
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        int blows = 0;
        Play.Changed = events => blows += events.Count(happened => happened is Wounded);
        for (int press = 1; press <= 2; press++)
        {
            Play.Controls.IsWaitButtonHeld = false;
            Play.Controls.IsWaitButtonHeld = true;
            for (int turn = 0; turn < 20 && Play.Advance(core.Options.Value); turn++) Play.Controls.AdvanceTime(1);
            Assert.Equal((press, false), (blows, Play.Controls.IsWaiting));
        }
    }

    /// <summary>He was in sight before, and has not struck yet.</summary>
    [Fact]
    public void Time_that_is_held_stops_when_a_foe_comes_up()
    {
        Begin("minato");
        FillPools();
        var foe = Meet("slime", distance: 4);
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.IsWaitButtonHeld = true;
        for (int turn = 0; turn < 20 && Play.Advance(core.Options.Value); turn++) Play.Controls.AdvanceTime(1);
        Assert.Equal((1, Leader.MaxHp), (foe.At.StepsTo(Leader.At), Leader.Hp));
    }

    [Fact]
    public void Whoever_gets_orders_one_by_one_takes_one_step_for_a_tap()
    {
        Begin();
        Assert.True(Play.ToggleOrdersForAll());
        Play.Controls.Tap(Run.Floor.Ground.CellsOf(Run.Floor.Ground.RoomAt(Leader.At)!).First(cell => Run.Party.Members.All(member => member.At.StepsTo(cell) > 2)));
        Assert.True(Play.Advance(core.Options.Value));
        Assert.False(Play.Advance(core.Options.Value));
        Assert.Equal(2, Run.Actor.Id);
    }

    /// <summary>The finger stays that way from the party, also when it has stopped.</summary>
    void Hold(Direction way, int turns)
    {
        for (int turn = 0; turn < turns; turn++)
        {
            Play.Controls.Touch(Leader.At.Step(way, 2));
            if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.EndLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
    }

    void FillPools()
    {
        var ground = Run.Floor.Ground;
        foreach (var cell in ground.Cells())
            if (ground[cell] == Tile.Water) ground[cell] = Tile.Room;
    }
}
